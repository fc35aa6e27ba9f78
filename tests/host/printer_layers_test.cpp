// Printers as layers of files, and what changes while they are in use.
#include "core/owned_lists.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_string.h"
#include "printer/printer_texts.h"
#include "tests/host/tiny_host.h"
#include "tests/support/temporary_folder.h"

namespace {

using testing::ElementsAre;

// Copies the entries into strings, so that the matchers compare and print texts.
std::vector<std::u16string> Texts(const AutoTextList& list) {
    return {list.begin(), list.end()};
}

TEST_F(TinyHost, LaysAPrinterOverAnother) {
    const ConfigElement* sizes = tiny2.GetFeatureNode(kFeaturePaperSize);
    // The upper layer adds an attribute to A4, while the value 9 remains: items with the same name
    // are merged, not replaced.
    EXPECT_TRUE(sizes->FindItemByName(u"A4")->GetBoolAttribute(u"LARGE"));
    EXPECT_EQ(sizes->FindItemByName(u"A4")->GetValue(), 9);
    EXPECT_EQ(sizes->GetItems().GetSize(), 3);
    EXPECT_EQ(tiny2.GetFeatureNode(kFeaturePaperType)->GetItems().GetSize(), 1);
    // A feature that the upper layer takes away is absent, so callers get null and not an empty
    // node.
    EXPECT_EQ(tiny2.GetFeatureNode(kFeatureStapler), nullptr);
    // The module prefix is taken over from the printer below, but the registry key is its own.
    // Otherwise the two printers would share their stored values.
    EXPECT_EQ(std::u16string(tiny2.GetModulePrefix()), u"z:\\tiny\\tiny");
    EXPECT_EQ(std::u16string(tiny2.GetRegistryKeyName()), u"TinyTwo");
}

// Builds its own host over a copy of the real folders instead of using TinyHost, so that it can
// add broken printers without touching the project.
TEST(PrinterFolders, AreCopiedToAddAPrinter) {
    const TemporaryFolder copies;
    const std::filesystem::path root = copies.Path();
    std::filesystem::copy(PROJECT_FOLDER "/host/printers", root,
                          std::filesystem::copy_options::recursive);
    // An unchanged copy brings the same queue name along. The host tells the two apart by adding
    // the folder's name, which is checked further down.
    std::filesystem::copy(root / "m1", root / "same", std::filesystem::copy_options::recursive);
    copies.Write("small/printer.xml", "<printer base='m1' queue='Small'/>");
    copies.Write("small/model.xml", "<model><remove name='TonerSave'/></model>");
    copies.Write("typo/printer.xml", "<printer base='m1' queue='Typo'/>");
    // The feature is still open when the model is closed on the third line, and that is the line
    // the message has to name.
    copies.Write("typo/model.xml", "<model>\n <feature name='Copies'>\n</model>");
    copies.Write("pages/printer.xml", "<printer base='m1' queue='Pages'/>");
    // XML distinguishes upper and lower case, so this end tag doesn't match its start.
    copies.Write("pages/layout.xml", "<layout>\n</Layout>");

    // The store and the machine are made before the host and, as locals, destroyed after it, so
    // they are there for as long as it lives. The folders are complete by then, too.
    const EmptyStore store;
    const MachineScope machine;
    CoreHost host{root};
    // A faulty printer can still be found by its queue name. Load is what fails, and GetProblem
    // then tells the file and the line.
    EXPECT_FALSE(host.FindPrinter(u"Typo")->Load());
    EXPECT_THAT(ToUtf8(host.FindPrinter(u"Typo")->GetProblem()),
                testing::HasSubstr("typo/model.xml, line 3: faulty XML (Opening and ending tag"));
    EXPECT_FALSE(host.FindPrinter(u"Pages")->Load());
    EXPECT_THAT(ToUtf8(host.FindPrinter(u"Pages")->GetProblem()),
                testing::HasSubstr("pages/layout.xml, line 2: faulty XML (Opening and ending tag"));
    EXPECT_EQ(std::u16string(host.FindPrinter(u"same")->GetQueueName()), u"Small Office (same)");
    EXPECT_NE(host.FindPrinter(u"same")->GetFeatureNode(kFeatureTonerSave), nullptr);
    EXPECT_EQ(host.FindPrinter(u"Small")->GetFeatureNode(kFeatureTonerSave), nullptr);
}

TEST_F(TinyHost, KeepsRecordsWhileNothingChanges) {
    const ConfigElement* copies = tiny.GetFeatureNode(kFeatureCopies);
    const DWORD stamp = tiny.GetConfigurationStamp();
    // Loading again without a change must keep the records, since others hold plain pointers to
    // them.
    EXPECT_TRUE(tiny.Load());
    EXPECT_EQ(tiny.GetFeatureNode(kFeatureCopies), copies);
    EXPECT_EQ(tiny.GetConfigurationStamp(), stamp);

    // Set by the driver and not by the files, so it has to be carried over when the next line
    // makes the records be built anew.
    tiny.SetFeatureAttribute(kFeatureCopies, u"LOCK", true);
    control.SetAttribute(u"Copies", u"", u"MAX", u"5");
    EXPECT_EQ(tiny.GetFeatureNode(kFeatureCopies)->GetIntAttribute(u"MAX"), 5);
    EXPECT_TRUE(tiny.GetFeatureNode(kFeatureCopies)->GetBoolAttribute(u"LOCK"));
    EXPECT_NE(tiny.GetConfigurationStamp(), stamp);
    // The pointer taken at the start still leads to the old value, 99. Replaced records must stay
    // alive, and they don't change under their holder.
    EXPECT_EQ(copies->GetIntAttribute(u"MAX"), 99);  // a page may still hold the old record

    machine->userLocale.paper = u"1";
    // Taken after the change of the paper, so the comparison below is about the device's status
    // alone.
    const DWORD otherLocale = tiny.GetConfigurationStamp();
    control.Override(u"tiny", u"device/eco@status", u"3");
    EXPECT_NE(tiny.GetConfigurationStamp(), otherLocale);
}

TEST_F(TinyHost, SwitchesVariantsAtTheNextLoad) {
    control.Variant(u"Tiny Two", u"lock");
    // The variant has been chosen but not loaded, so the printer still shows its former state.
    EXPECT_EQ(tiny2.GetCapabilityFlags(), 0u);
    EXPECT_TRUE(tiny2.Load());
    EXPECT_EQ(tiny2.GetCapabilityFlags(), kCapabilityLockMode);
    EXPECT_EQ(tiny2.GetFeatureNode(kFeatureCopies)->GetIntAttribute(u"MAX"), 5);
    control.Variant(u"Tiny Two", u"missing");
    // An unknown variant makes Load fail, yet the records of the last good state remain, so a
    // caller that goes on after the failure still finds features.
    EXPECT_FALSE(tiny2.Load());
    EXPECT_NE(tiny2.GetFeatureNode(kFeatureCopies), nullptr);
}

TEST_F(TinyHost, FindsTextsInSectionAndLanguage) {
    EXPECT_EQ(LoadUiText(&tiny, u"PaperSize", u"A4"), u"A4 sheet");
    EXPECT_EQ(LoadUiText(&tiny, u"PaperSize", u"On"), u"On");
    // A key without a text comes back as it is. GetValueText below differs: a value that no item
    // has gives an empty text.
    EXPECT_EQ(LoadUiText(&tiny, u"PaperSize", u"Unknown"), u"Unknown");
    EXPECT_EQ(GetValueText(&tiny, u"PaperSize", 9), u"A4 sheet");
    EXPECT_EQ(GetValueText(&tiny, u"PaperSize", 77), u"");
    // This yields the key of a message, not the message. A name without an entry is returned
    // unchanged.
    EXPECT_EQ(LookUpMessageKey(&tiny, u"Duplex", u"Tip"), u"TipKey");
    EXPECT_EQ(LookUpMessageKey(&tiny, u"Duplex", u"Other"), u"Other");

    control.Language(u"de");
    // The language, too, takes effect at the next load.
    tiny.Load();
    EXPECT_EQ(LoadUiText(&tiny, u"PaperSize", u"On"), u"Ein");
    EXPECT_EQ(LoadUiText(&tiny, u"PaperSize", u"A4"), u"A4 sheet");  // not translated
    EXPECT_EQ(std::u16string(tiny.GetLanguageValue()), u"de");
}

// Watermarks are named by keys in brackets, or hold a text of the user's own.
TEST_F(TinyHost, TranslatesOnlyWatermarksOfItsOwn) {
    const struct {
        // What the user sees on the screen. The printed text can differ, as for the draft; the
        // copy has the same text in both places.
        LPCWSTR text;
        LPCWSTR shown;
        LPCWSTR printed;
    } cases[] = {{u"<draft>", u"Draft", u"DRAFT"},
                 {u"<copy>", u"Copy", u"Copy"},
                 {u"<other>", u"<other>", u"<other>"},
                 {u"Duplex", u"Duplex", u"Duplex"}};
    // An unknown key keeps its brackets. Duplex is a feature's name and still isn't translated,
    // since a text without brackets belongs to the user.
    for (const auto& test : cases) {
        WCHAR text[kTextRoom];
        DWORD length = kTextRoom;
        tiny.GetWatermarkText(test.text, text, &length);
        EXPECT_EQ(std::u16string(text), test.shown);
        // The length is passed by pointer: it goes in as the room and may come back changed, so it
        // is set again before the second call.
        length = kTextRoom;
        tiny.GetWatermarkPrintText(test.text, text, &length);
        EXPECT_EQ(std::u16string(text), test.printed);
    }
}

TEST_F(TinyHost, ListsPagesAndTheirFeatures) {
    // Each list is tied to the printer that fills it. Receive hands out the place for the result.
    AutoTextList pages(&tiny), wider(&tiny), features(&tiny), own(&tiny);
    tiny.GetDocumentPageIds(pages.Receive(), false);
    tiny.GetDocumentPageIds(wider.Receive(), true);
    // The flag widens the answer, here by Copies. Without it, just the page's own features are
    // listed.
    tiny.GetPageFeatureNames(features.Receive(), u"Layout", true);
    tiny.GetPageFeatureNames(own.Receive(), u"Layout", false);
    EXPECT_THAT(Texts(pages), ElementsAre(u"Layout"));
    EXPECT_THAT(Texts(wider), ElementsAre(u"Layout", u"Extra"));
    EXPECT_THAT(Texts(features), ElementsAre(u"Duplex", u"PaperSize", u"Copies"));
    EXPECT_THAT(Texts(own), ElementsAre(u"Duplex", u"PaperSize"));

    WCHAR page[kTextRoom];
    // Copies is missing from the page's own features, yet it is still found on that page.
    tiny.GetFeaturePageId(page, kTextRoom, u"Copies");
    EXPECT_EQ(std::u16string(page), u"Layout");

    XmlNode description;
    tiny.GetLayoutNode(description.Receive(), u"Duplex");
    // From here on, control is this node and hides the fixture's member of the same name.
    const XmlNode control = CDomParser::SelectSingleNode(description, u"./Controls/Control");
    EXPECT_EQ(CDomParser::GetNodeText(control), u"ReverseDuplex");
    // The node still holds the answer for Duplex. An unknown feature has to empty it, or a caller
    // would go on with the wrong description.
    tiny.GetLayoutNode(description.Receive(), u"Unknown");
    EXPECT_FALSE(description);
}

}  // namespace
