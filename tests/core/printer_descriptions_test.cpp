// Descriptions of features and dialogs, as the configurator hands them out.
#include <gmock/gmock.h>

#include "core/xml_document.h"
#include "printer/feature_description.h"
#include "tests/support/plain_configurator.h"

namespace {

// ReverseKey is followed by a line break and a second line, and of the two items just one has a
// PSNAME, so a reader has to cut texts and cope with gaps. The Empty feature has neither a NAME
// nor children.
constexpr std::u16string_view kLayout =
    uR"(<Layout>
 <Feature ID="Duplex" NAME="DuplexName"><Tooltip>DuplexTip</Tooltip><Help>duplex</Help>
  <Controls>
   <Control ID="Reverse">ReverseKey
second line<Tooltip>ReverseTip</Tooltip><Help>reverse</Help></Control>
   <Control ID="Level">LevelKey<Items>
     <Item ID="Low" PSNAME="psk:Low">LowKey</Item><Item ID="High">HighKey</Item></Items></Control>
  </Controls>
  <Messages><Message ID="Off">OffKey</Message></Messages></Feature>
 <Feature ID="Empty"/>
</Layout>)";

class DescribingConfigurator : public PlainConfigurator {
public:
    DescribingConfigurator() {
        VARIANT_BOOL loaded = VARIANT_FALSE;
        m_layout.GetDocument()->loadXML(OwnedBstr(kLayout).Get(), &loaded);
    }
    // Detach hands the node's reference to the caller, which has to release it. The count goes up
    // on every request, found or not, so a test can tell whether a description is kept after the
    // first read.
    void GetLayoutNode(IXMLDOMNode** node, LPCWSTR id) override {
        ++nodesAsked;
        *node = m_layout.SelectDocumentNode(u"//Feature[@ID=%s]", XPathLiteral(id)).Detach();
    }
    // Section and key come back joined: Duplex.DuplexTip shows that the lookup used section Duplex
    // and key DuplexTip.
    void GetString(LPWSTR buffer, DWORD room, LPCWSTR section, LPCWSTR key) override {
        CopyText(buffer, room, Format(u"%s.%s", section, key));
    }

    int nodesAsked = 0;

private:
    CDomParser m_layout;
};

TEST(PrinterDescriptions, AnswerForThingControlsAndItems) {
    DescribingConfigurator configurator;
    const CFeatureDescriptor duplex(&configurator, u"Duplex");
    // Construction must not touch the layout; the node is asked for once a getter needs it.
    EXPECT_EQ(configurator.nodesAsked, 0);

    EXPECT_EQ(duplex.GetName(), u"DuplexName");
    EXPECT_EQ(duplex.GetHelp(), u"duplex");
    EXPECT_EQ(duplex.GetDescription().tooltip, u"Duplex.DuplexTip");
    EXPECT_THAT(duplex.GetControlIds(), testing::ElementsAre(u"Reverse", u"Level"));
    const ControlDesc reverse = duplex.GetControlDesc(u"Reverse");
    EXPECT_EQ(reverse.id, u"Reverse");
    // The key ends at the line break, so the second line of the control's text must not show up
    // here.
    EXPECT_EQ(reverse.textKey, u"ReverseKey");
    EXPECT_EQ(reverse.text, u"Duplex.ReverseKey");
    EXPECT_EQ(reverse.tooltip, u"Duplex.ReverseTip");
    EXPECT_EQ(duplex.GetFirstControlDesc().id, u"Reverse");
    EXPECT_EQ(duplex.GetControlHelp(u"Reverse"), u"reverse");
    EXPECT_EQ(duplex.GetItemText(u"Level", u"High"), u"Duplex.HighKey");
    EXPECT_EQ(duplex.GetItems(u"Level")[0].printSchemaName, u"psk:Low");
    EXPECT_EQ(duplex.FindItemIdByText(u"Level", u"LowKey"), u"Low");
    EXPECT_EQ(duplex.GetMessage(u"Off"), u"OffKey");
    // Dozens of controls ask on each page.
    EXPECT_LE(configurator.nodesAsked, 2);
}

TEST(PrinterDescriptions, WhatIsMissingHasNoText) {
    DescribingConfigurator configurator;
    // A full feature, an empty one, an id the layout lacks and an empty id must answer alike.
    for (const LPCWSTR id : {u"Duplex", u"Empty", u"Unknown", u""}) {
        const CFeatureDescriptor thing(&configurator, id);
        // Both kinds of quotes occur in this id, so neither kind alone could enclose it in a path.
        EXPECT_EQ(thing.GetControlDesc(u"No'such\"one").id, u"");
        EXPECT_EQ(thing.GetControlText(u""), u"");
        EXPECT_EQ(thing.GetItemDesc(u"Level", u"None").text, u"");
        EXPECT_EQ(thing.GetMessage(u"None"), u"");
    }
    const CFeatureDescriptor alone(nullptr, u"Duplex");
    EXPECT_EQ(alone.GetDescription().text, u"");
    // Without a configurator there is nothing to translate with, and the key itself serves as the
    // text.
    EXPECT_EQ(alone.LoadText(u"Key"), u"Key");
}

TEST(PrinterDescriptions, AreReadAnewFromAnotherElement) {
    DescribingConfigurator configurator;
    CFeatureDescriptor thing(&configurator, u"Empty");
    EXPECT_EQ(thing.GetName(), u"");
    XmlNode duplex;
    configurator.GetLayoutNode(duplex.Receive(), u"Duplex");
    // GetName has already read Empty by now, so loading must drop what was kept and take even the
    // id from the new node.
    thing.LoadFromNode(duplex.Get());
    EXPECT_EQ(thing.GetID(), u"Duplex");
    EXPECT_EQ(thing.GetControlText(u"Level"), u"Duplex.LevelKey");
}

}  // namespace
