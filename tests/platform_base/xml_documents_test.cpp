// XML documents through the interfaces that the driver uses.
#include <gtest/gtest.h>
#include <sys/inotify.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/automation/class_factory.h"
#include "platform/machine/machine.h"
#include "platform/modules/module_table.h"
#include "platform/text/text_conversion.h"
#include "platform/xml/dom_interfaces.h"
#include "tests/support/temporary_folder.h"

namespace {

namespace fs = std::filesystem;
using Document = ComPtr<IXMLDOMDocument2>;
using Node = ComPtr<IXMLDOMNode>;

// Has to be the same uri that kTicket binds to f, or created elements would need a declaration of
// their own.
constexpr std::u16string_view kFrame = u"http://example.com/frame";

// CoCreateInstance hands out a reference that is already counted, and Adopt takes it over for the
// returned pointer.
Document NewDocument() {
    void* document = nullptr;
    CoCreateInstance(CLSID_DOMDocument60, nullptr, CLSCTX_INPROC_SERVER, IXMLDOMDocument2::kId,
                     &document);
    return Document::Adopt(static_cast<IXMLDOMDocument2*>(document));
}

// The start value 7 is neither VARIANT_TRUE nor VARIANT_FALSE, so a text counts as loaded when
// loadXML itself has written VARIANT_TRUE. The HRESULT plays no part.
bool Load(const Document& document, std::u16string_view text) {
    VARIANT_BOOL loaded = 7;
    document->loadXML(OwnedBstr(text).Get(), &loaded);
    return loaded == VARIANT_TRUE;
}

Document Loaded(std::u16string_view text) {
    Document document = NewDocument();
    EXPECT_TRUE(Load(document, text));
    return document;
}

// The text is turned into UTF-8 to be compared with narrow literals and printed by a failing test.
std::string Xml(const Document& document) {
    OwnedBstr text;
    document->get_xml(text.Receive());
    return ToUtf8(text.View());
}

// Null for a document without an element, which the tests use to see that a document is empty.
Node Root(const Document& document) {
    ComPtr<IXMLDOMElement> root;
    document->get_documentElement(root.Receive());
    return root.Get();
}

// Parent can be a Document or a Node, and a relative path starts there. An expression that matches
// nothing gives a null node and no failure; the test fails when the call itself does.
template <class Parent>
Node Select(const Parent& from, std::u16string_view expression) {
    Node node;
    EXPECT_TRUE(SUCCEEDED(from->selectSingleNode(OwnedBstr(expression).Get(), node.Receive())));
    return node;
}

// A null node gives an empty name.
std::string NameOf(const Node& node) {
    OwnedBstr name;
    if (node) node->get_nodeName(name.Receive());
    return ToUtf8(name.View());
}

// "(null)" for a value that is no text.
std::string ValueOf(const Node& node) {
    // A null node gives "(missing)", so that an absent attribute can be told from a node that has
    // no text as its value, such as an element.
    OwnedVariant value;
    if (!node) return "(missing)";
    node->get_nodeValue(value.Receive());
    if (value.vt != VT_BSTR) return "(null)";
    return ToUtf8({value.bstrVal, SysStringLen(value.bstrVal)});
}

// The node has to be an element, because the converted pointer is used without a check. An absent
// attribute comes back as "(missing)" through ValueOf.
std::string Attribute(const Node& element, std::u16string_view name) {
    Node attribute;
    element.As<IXMLDOMElement>()->getAttributeNode(OwnedBstr(name).Get(), attribute.Receive());
    return ValueOf(attribute);
}

// The value is handed over as text; a number goes to setAttribute directly, as the count of -3
// does below.
void SetAttribute(const Node& element, std::u16string_view name, std::u16string_view value) {
    EXPECT_EQ(
        element.As<IXMLDOMElement>()->setAttribute(OwnedBstr(name).Get(), OwnedVariant(value)),
        S_OK);
}

// The new element belongs to the document but has no parent, so searches and the written text
// don't show it until it is appended. An empty uri means no namespace.
Node Create(const Document& document, std::u16string_view name, std::u16string_view uri) {
    Node node;
    document->createNode(OwnedVariant(NODE_ELEMENT), OwnedBstr(name).Get(), OwnedBstr(uri).Get(),
                         node.Receive());
    return node;
}

// List can be an attribute map or a node list. Reading goes on from the list's own position and
// leaves it at the end, so a second reading of the same list needs reset() first.
template <class List>
std::string Names(const ComPtr<List>& list) {
    std::string names;
    Node node;
    while (list->nextNode(node.Receive()) == S_OK) names += NameOf(node) + " ";
    return names;
}

// Elements are shown by their ID and other nodes by their value, each followed by a blank, in the
// order of the list. Two text nodes "T" and "wo" give "T wo ", so split texts stay visible. An
// expression that fails gives "refused", one without matches an empty string.
std::string Found(const Node& from, std::u16string_view expression) {
    ComPtr<IXMLDOMNodeList> list;
    if (FAILED(from->selectNodes(OwnedBstr(expression).Get(), list.Receive()))) return "refused";
    std::string ids;
    Node node;
    while (list->nextNode(node.Receive()) == S_OK)
        ids += (node.As<IXMLDOMElement>() ? Attribute(node, u"ID") : ValueOf(node)) + " ";
    return ids;
}

// A ticket of another program: prefixes of its own, an encoding that its text doesn't have.
constexpr std::u16string_view kTicket =
    u"<?xml version=\"1.0\" encoding=\"UTF-16\"?>\r\n"
    u"<f:PrintTicket version=\"1\" xmlns:f=\"http://example.com/frame\" "
    u"xmlns:k=\"http://example.com/"
    u"words\" xmlns:x=\"http://example.com/types\">\r\n"
    u"  <f:Feature name=\"k:Duplex\"><f:Option name=\"k:OneSided\"/></f:Feature>\r\n"
    u"  <f:Feature name=\"k:Paper\"><f:Option name=\"k:A4\"> </f:Option></f:Feature>\r\n"
    u"</f:PrintTicket>";

// Gives each test a freshly loaded ticket on which selections know the prefix f. The tests change
// the document freely, as no other test sees it.
class XmlTicket : public testing::Test {
protected:
    XmlTicket() {
        ticket_->setProperty(OwnedBstr(u"SelectionLanguage").Get(), OwnedVariant(u"XPath"));
        ticket_->setProperty(OwnedBstr(u"SelectionNamespaces").Get(),
                             OwnedVariant(u"xmlns:f='http://example.com/frame'"));
    }

    // Initialized before the constructor's body, so the selection properties are set on a document
    // that is already loaded.
    Document ticket_ = Loaded(kTicket);
};

// Namespace declarations are written before other attributes, so version, the first attribute in
// kTicket, comes last on the root. The single blank in the second option goes too, which makes it
// an empty element.
TEST_F(XmlTicket, ComesBackAsItWasRead) {
    // Blank texts between elements are gone, the declaration is a node like others.
    const std::string text =
        "<?xml version=\"1.0\" encoding=\"UTF-16\"?>\n"
        "<f:PrintTicket xmlns:f=\"http://example.com/frame\" xmlns:k=\"http://example.com/words\" "
        "xmlns:x=\"http://example.com/types\" version=\"1\">"
        "<f:Feature name=\"k:Duplex\"><f:Option name=\"k:OneSided\"/></f:Feature>"
        "<f:Feature name=\"k:Paper\"><f:Option name=\"k:A4\"/></f:Feature></f:PrintTicket>";
    EXPECT_EQ(Xml(ticket_), text);
    // Reading the written text again has to give exactly the same text, so nothing shifts or is
    // added with each round.
    EXPECT_TRUE(Load(ticket_, ToWide(text)));
    EXPECT_EQ(Xml(ticket_), text);

    Node declaration;
    ticket_->get_firstChild(declaration.Receive());
    DOMNodeType type = 0;
    declaration->get_nodeType(&type);
    EXPECT_EQ(type, NODE_PROCESSING_INSTRUCTION);
    EXPECT_EQ(NameOf(declaration), "xml");

    Node removed;
    // The declaration can be taken out like another child. A new one has to be put in front of the
    // root, since an XML declaration must start the text.
    ticket_->removeChild(declaration.Get(), removed.Receive());
    ticket_->createProcessingInstruction(OwnedBstr(u"xml").Get(),
                                         OwnedBstr(u"version=\"1.0\" encoding=\"UTF-8\"").Get(),
                                         declaration.Receive());
    EXPECT_EQ(ticket_->insertBefore(declaration.Get(), OwnedVariant(Root(ticket_).Get()), nullptr),
              S_OK);
    EXPECT_TRUE(Xml(ticket_).starts_with("<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<f:Print"));
}

TEST_F(XmlTicket, ListsItsNamespacesAmongTheAttributes) {
    const Node root = Root(ticket_);
    ComPtr<IXMLDOMNamedNodeMap> attributes;
    root->get_attributes(attributes.Receive());
    EXPECT_EQ(Names(attributes), "xmlns:f xmlns:k xmlns:x version ");
    EXPECT_EQ(Attribute(root, u"xmlns:k"), "http://example.com/words");
    EXPECT_EQ(Attribute(root, u"xmlns:n"), "(missing)");

    // A declaration set later goes to the end of the list behind version, while setting version
    // again changes its value and keeps its place.
    SetAttribute(root, u"xmlns:n", u"http://example.com/private");
    SetAttribute(root, u"version", u"2");
    // The number is stored as its text "-3", which joined to the version "2" gives the "2-3"
    // below.
    EXPECT_EQ(root.As<IXMLDOMElement>()->setAttribute(OwnedBstr(u"count").Get(), OwnedVariant(-3)),
              S_OK);
    // Without going back to the start, the map would yield nothing after the first reading. It
    // still has the four names from when it was fetched; a newly fetched map has six.
    attributes->reset();
    EXPECT_EQ(Names(attributes), "xmlns:f xmlns:k xmlns:x version ") << "no snapshot";
    root->get_attributes(attributes.Receive());
    EXPECT_EQ(Names(attributes), "xmlns:f xmlns:k xmlns:x version xmlns:n count ");
    EXPECT_EQ(Attribute(root, u"version") + Attribute(root, u"count"), "2-3");
}

TEST_F(XmlTicket, DeclaresNamespacesOnlyWhereTheyAreMissing) {
    // The uri is the one that f already has at the place where the element will stand, so it needs
    // no declaration there.
    const Node value = Create(ticket_, u"f:Value", kFrame);
    SetAttribute(value, u"x:type", u"integer");
    value->put_text(OwnedBstr(u"7").Get());
    const Node feature = Select(ticket_, u"//f:Feature");
    feature->appendChild(value.Get(), nullptr);
    feature->appendChild(Create(ticket_, u"Note", u"").Get(), nullptr);
    // Here the prefix f stands for another uri than on the root, so this element has to declare it
    // again for itself.
    feature->appendChild(Create(ticket_, u"f:Other", u"http://example.com/other").Get(), nullptr);
    const std::string written = Xml(ticket_);
    EXPECT_NE(written.find("<f:Value x:type=\"integer\">7</f:Value><Note/>"
                           "<f:Other xmlns:f=\"http://example.com/other\"/></f:Feature>"),
              std::string::npos)
        << written;

    // Read again, the type belongs to the namespace of its prefix, wherever its element goes.
    ASSERT_TRUE(Load(ticket_, ToWide(written)));
    const Node typed = Select(ticket_, u"//f:Value");
    // The old root has to leave first, because a document takes no second element.
    ticket_->removeChild(Root(ticket_).Get(), nullptr);
    EXPECT_EQ(ticket_->appendChild(typed.Get(), nullptr), S_OK);
    // No ancestor declares f and x any more. The element now carries both declarations itself, or
    // its text could not be read again.
    EXPECT_TRUE(
        Xml(ticket_).ends_with("<f:Value x:type=\"integer\" xmlns:f=\"http://example.com/frame\""
                               " xmlns:x=\"http://example.com/types\">7</f:Value>"))
        << Xml(ticket_);
}

TEST_F(XmlTicket, IsEmptiedAroundAKeptPart) {
    const Node kept = Select(ticket_, u"//f:Feature[./@name='k:Paper']");
    Node root = Root(ticket_);
    Node clone;
    // A shallow copy: the root's attributes and namespace declarations without its features.
    root->cloneNode(VARIANT_FALSE, clone.Receive());
    Node parent;
    root->get_parentNode(parent.Receive());
    EXPECT_EQ(parent->removeChild(root.Get(), nullptr), S_OK);
    // Lets go of the old tree, so that the kept feature has to last through the test's own
    // reference to it.
    root.Reset();
    // A second document element, the node itself and a foreign node have no place.
    EXPECT_EQ(ticket_->appendChild(clone.Get(), nullptr), S_OK);
    EXPECT_TRUE(FAILED(ticket_->appendChild(kept.Get(), nullptr)));
    EXPECT_TRUE(FAILED(kept->appendChild(kept.Get(), nullptr)));
    EXPECT_TRUE(FAILED(clone->appendChild(Root(Loaded(u"<a/>")).Get(), nullptr)));

    Node copy;
    // The deep copy is taken before the original moves, and has its own option below it.
    kept->cloneNode(VARIANT_TRUE, copy.Receive());
    // Appending moves the feature out of the old tree. It then stands in the document and can be
    // the reference for the insertion that follows.
    EXPECT_EQ(clone->appendChild(kept.Get(), nullptr), S_OK);
    EXPECT_EQ(clone->insertBefore(copy.Get(), OwnedVariant(kept.Get()), nullptr), S_OK);
    // Renaming the copy must leave the original at k:Paper, as the text below shows.
    SetAttribute(copy, u"name", u"k:Copy");
    const std::string written = Xml(ticket_);
    EXPECT_TRUE(written.ends_with(
        "xmlns:x=\"http://example.com/types\" version=\"1\">"
        "<f:Feature name=\"k:Copy\"><f:Option name=\"k:A4\"/></f:Feature>"
        "<f:Feature name=\"k:Paper\"><f:Option name=\"k:A4\"/></f:Feature></f:PrintTicket>"))
        << written;
}

TEST_F(XmlTicket, LeavesItsNodesToWhoeverHoldsThem) {
    // Both nodes belong to the content that the next load replaces, and are held across it.
    const Node root = Root(ticket_);
    const Node option = Select(ticket_, u"//f:Option");
    ASSERT_TRUE(Load(ticket_, u"<f:New xmlns:f='http://example.com/frame'/>"));
    EXPECT_TRUE(Select(ticket_, u"/f:New")) << "prefixes of selections outlive the content";
    Node parent;
    root->get_parentNode(parent.Receive());
    EXPECT_FALSE(parent);
    // A node of the replaced content can't be put into the new one, although both came from the
    // same document object.
    EXPECT_TRUE(FAILED(Root(ticket_)->appendChild(option.Get(), nullptr)));

    // The document stays for its own nodes.
    const Node fresh = Root(ticket_);
    // Gives up the fixture's own reference. The new root still has to find its document as parent,
    // while the old option keeps its attributes.
    ticket_.Reset();
    EXPECT_EQ(Attribute(option, u"name"), "k:OneSided");
    fresh->get_parentNode(parent.Receive());
    EXPECT_EQ(NameOf(parent), "#document");
}

TEST(XmlDocument, FindsNodesByPath) {
    const Document document = Loaded(
        u"<Page ID='page'><Controls>"
        u"<Control ID='a'><Items><Item ID='1'>One</Item><Item "
        u"ID='2'>T<b/>wo</Item></Items></Control>"
        u"<Control ID='b'><Help>it's \"b\"</Help><Controls ID='in'><Control ID='c'/></Controls>"
        u"</Control><Control ID='d'/></Controls></Page>");
    // The searches start from Page, not from the document. Therefore "./Controls/Control" leaves
    // out c, which lies deeper, and "/Controls" finds nothing, as a leading slash goes back to the
    // document.
    const Node page = Root(document);
    // Results come in document order and without duplicates: c lies below two Controls elements,
    // yet "//Controls//Control/@ID" lists it once. [.='Two'] compares the whole text of the item,
    // "T" and "wo" around the empty b, while text()[.='One'] compares a single text node.
    // Positions and a bare literal as condition are refused, but a prefix that nobody has declared
    // just finds nothing.
    constexpr struct {
        std::u16string_view expression;
        const char* ids;
    } kCases[] = {
        {u"./Controls/Control", "a b d "},
        {u"Controls/Control", "a b d "},
        {u"//Control", "a b c d "},
        {u"//Controls/Control", "a b c d "},
        {u"//Controls//Control/@ID", "a b c d "},
        {u".//Controls//Control", "a b c d "},
        {u"/Page", "page "},
        {u"/Controls", ""},
        {u"./Controls/Control/@ID", "a b d "},
        {u"./Controls/Control[@ID='d' or @ID='x'or ./@ID=\"a\"]", "a d "},
        {u"./Controls/Control[Help][@ID='b']/Controls/Control", "c "},
        {u"./Controls/Control[@ID='a']/Items/Item[text()[.='One']]", "1 "},
        {u"./Controls/Control[@ID='a']/Items/Item[.='Two']/text()", "T wo "},
        {u"//Control[Help=concat('it', \"'\", 's \"b\"')]", "b "},
        {u"//Control[@ID='a' or '']", "refused"},
        {u"//Control[1]", "refused"},
        {u"//f:Control", ""},
        {u"", "refused"},
    };
    for (const auto& c : kCases)
        EXPECT_EQ(Found(page, c.expression), c.ids) << ToUtf8(c.expression);
}

TEST(XmlDocument, FindsWhatCameAndMoved) {
    const Document document = Loaded(u"<Page><Control ID='a'/><Group/></Page>");
    const Node page = Root(document);
    // Makes a control with an ID that stands nowhere yet; the caller has to place it.
    const auto new_control = [&](std::u16string_view id) {
        const Node control = Create(document, u"Control", u"");
        SetAttribute(control, u"ID", id);
        return control;
    };
    // This search comes before the changes, so that a result kept from it would show up in the
    // later ones.
    EXPECT_EQ(Found(page, u"//Control"), "a ");

    const Node group = Create(document, u"Group", u"");
    const Node b = new_control(u"b");
    group->appendChild(b.Get(), nullptr);
    EXPECT_EQ(Found(page, u"//Control"), "a ") << "b stands nowhere yet";
    page->appendChild(group.Get(), nullptr);
    EXPECT_EQ(Found(page, u"//Control"), "a b ");
    // Selects the first of the two groups, the one from the loaded text. It stands before the
    // appended group, so c is listed before b.
    Select(page, u"./Group")->appendChild(new_control(u"c").Get(), nullptr);
    EXPECT_EQ(Found(page, u"//Control"), "a c b ");
    // Moves b out of its group to the place before a. It must appear once, not in both places.
    page->insertBefore(b.Get(), OwnedVariant(Select(page, u"./Control").Get()), nullptr);
    EXPECT_EQ(Found(page, u"//Control"), "b a c ");
    // A null text removes the children of the first group, and c with them.
    Select(page, u"./Group")->put_text(nullptr);
    EXPECT_EQ(Found(page, u"//Control"), "b a ");
}

TEST(XmlDocument, CarriesALongTextThroughAFile) {
    const TemporaryFolder folder;
    const std::string path = folder.Path("preset.qtx");
    MachineScope machine;
    // Paths on drive C lead into the temporary folder, so C:\preset.qtx is the file at path.
    machine->drives[u'c'].folder = folder.Path();

    // The settings of a preset: lines that end with CR LF, and characters that need an escape.
    std::u16string settings;
    // Each line has 76 + 2 units, so 400 lines make 31200 units. A reader of XML turns a plain CR
    // LF into LF, so the CRs survive only if they are written as references.
    for (int line = 0; line < 400; ++line)
        settings += std::u16string(76, u'A' + line % 26) + u"\r\n";
    settings += u"<é&\U0001F5A8>==";
    const Document document = NewDocument();
    const Node preset = Create(document, u"Preset", u"");
    document->appendChild(preset.Get(), nullptr);
    // A plain line break in an attribute would be read back as a blank, and U+0001 has no place in
    // XML 1.0 at all. The first has to be escaped, the second comes back as U+FFFD.
    SetAttribute(preset, u"ID", u"a\n\"b\" \u0001");
    preset->put_text(OwnedBstr(settings).Get());
    EXPECT_EQ(document->save(OwnedVariant(u"C:\\preset.qtx")), S_OK);
    // Saving doesn't create the missing folder, it fails.
    EXPECT_TRUE(FAILED(document->save(OwnedVariant(u"C:\\missing\\preset.qtx"))));

    // The string gets the size of the file, so the read below fills it in one go.
    std::string file(fs::file_size(path), '\0');
    std::ifstream(path).read(file.data(), std::streamsize(file.size()));
    const Document read = Loaded(ToWide(file));
    EXPECT_EQ(ValueOf(Select(read, u"/Preset/text()")), ToUtf8(settings));
    EXPECT_EQ(Attribute(Root(read), u"ID"), "a\n\"b\" \uFFFD");
    EXPECT_EQ(ValueOf(Root(read)), "(null)");

    // A file is UTF-8, and has to say so to other readers.
    EXPECT_TRUE(Load(document, u"<?xml version='1.0' encoding='UTF-16' standalone='yes'?><a/>"));
    // Writes over the first file. The encoding in the declaration changes to UTF-8, while its
    // quotes and the standalone part stay.
    EXPECT_EQ(document->save(OwnedVariant(u"C:\\preset.qtx")), S_OK);
    std::string declaration;
    std::getline(std::ifstream(path), declaration);
    EXPECT_EQ(declaration, "<?xml version='1.0' encoding='UTF-8' standalone='yes'?>");
}

TEST(XmlDocument, KeepsOneTextForOneRun) {
    const Document document = NewDocument();
    constexpr std::u16string_view kText =
        u"<a> <b>x &amp; <![CDATA[<y>]]>&#122;</b> <c b='&lt;&amp;#38;&amp;'> </c></a>";
    ASSERT_TRUE(Load(document, kText));
    // The text, the CDATA section and the reference &#122;, a z, form a single text node.
    EXPECT_EQ(ValueOf(Select(document, u"/a/b/text()")), "x & <y>z");
    // References are resolved once: &amp;#38; becomes &#38; and is not read a second time as an
    // ampersand.
    EXPECT_EQ(Attribute(Select(document, u"/a/c"), u"b"), "<&#38;&");
    EXPECT_FALSE(Select(document, u"//c/text()"));
    document->put_preserveWhiteSpace(VARIANT_TRUE);
    // The text has to be loaded again, as the blank is no longer in the tree of the first load.
    ASSERT_TRUE(Load(document, kText));
    EXPECT_EQ(ValueOf(Select(document, u"//c/text()")), " ");
}

TEST(XmlDocument, RefusesHostileTexts) {
    const TemporaryFolder folder;
    const std::string secret = folder.Write("secret", "secret");
    // The watch has to start after the file is written, or writing it would count as opening it.
    // It doesn't block, so reading without an event returns at once.
    const int watch = inotify_init1(IN_NONBLOCK);
    ASSERT_GE(inotify_add_watch(watch, secret.c_str(), IN_OPEN), 0);

    std::u16string deep;
    for (int i = 0; i < 100000; ++i) deep += u"<a>";
    std::u16string twoBytesEach;
    // Puts a zero unit behind each character, as if the bytes of UTF-16 had been widened one by
    // one.
    for (const char unit : std::string("<?xml version='1.0'?><a/>"))
        (twoBytesEach += unit) += u'\0';
    const std::u16string file = ToWide(secret);
    // A document type is refused even when it is harmless: the nested entities would grow to just
    // 4 * 4 * 8 = 128 characters, and "<!DOCTYPE a>" declares nothing. The last text is well
    // formed, so its forty million blanks have to be refused for their length.
    const std::u16string cases[] = {
        u"<!DOCTYPE a [<!ENTITY e SYSTEM 'file://" + file + u"'>]><a>&e;</a>",
        u"<!DOCTYPE a SYSTEM 'file://" + file + u"'><a/>",
        u"<!DOCTYPE a [<!ENTITY b 'bbbbbbbb'><!ENTITY c '&b;&b;&b;&b;'>]><a>&c;&c;&c;&c;</a>",
        u"<!DOCTYPE a><a/>",
        u"<a>&e;</a>",
        u"<p:a/>",
        u"<a p:b='1'/>",
        u"<a xmlns:p:q='http://example.com/frame'/>",
        u"<a><b></a>",
        u"<a/><a/>",
        u"no document",
        u"",
        deep,
        twoBytesEach,
        u"<a/>" + std::u16string(40'000'000, u' '),
    };
    const Document document = NewDocument();
    for (const std::u16string& text : cases) {
        // Cut to 80 bytes, as some of these texts are far too long for a message.
        SCOPED_TRACE(ToUtf8(text).substr(0, 80));
        // Gives the document some content first, so that the checks below show that a failed load
        // also clears what was there.
        ASSERT_TRUE(Load(document, u"<old/>"));
        EXPECT_FALSE(Load(document, text));
        EXPECT_FALSE(Root(document));
        EXPECT_EQ(Xml(document), "");
    }
    char event[256];
    // With no event waiting, read gives -1; an opened file would give the size of an event.
    EXPECT_EQ(read(watch, event, sizeof event), -1) << "the file was opened";
    close(watch);
}

TEST(XmlDocument, IsFoundUnderEveryIdAndLibrary) {
    constexpr struct {
        const CLSID& id;
        LPCWSTR text;
    } kClasses[] = {
        {CLSID_DOMDocument60, u"{88D96A05-F192-11D4-A65F-0040963251E5}"},
        {CLSID_DOMDocument40, u"{88D969C0-F192-11D4-A65F-0040963251E5}"},
        {CLSID_DOMDocument30, u"{F5078F32-C551-11D3-89B9-0000F81FE221}"},
        {CLSID_DOMDocument26, u"{F5078F1B-C551-11D3-89B9-0000F81FE221}"},
        {CLSID_DOMDocument, u"{F6D90F11-9C73-11D3-B32E-00C04F990BB4}"},
    };
    MachineScope machine;
    const auto create = [](const CLSID& id) {
        Document document;
        return CoCreateInstance(id, nullptr, CLSCTX_INPROC_SERVER, IXMLDOMDocument2::kId,
                                reinterpret_cast<void**>(document.Receive()));
    };
    for (const auto& c : kClasses) {
        EXPECT_EQ(create(c.id), S_OK);
        // Listing the id's text as missing makes the same call fail that has just succeeded.
        machine->missingClasses.insert(c.text);
        EXPECT_EQ(create(c.id), REGDB_E_CLASSNOTREG);
    }
    CLSID id;
    ASSERT_EQ(CLSIDFromProgID(u"MSXML.DOMDocument", &id), S_OK);
    // The five ids above are missing by now, so the name has to lead to yet another id.
    EXPECT_EQ(create(id), S_OK);
    machine->missingClasses.insert(u"MSXML.DOMDocument");
    EXPECT_EQ(CLSIDFromProgID(u"MSXML.DOMDocument", &id), CO_E_CLASSSTRING);

    // A string of its own, because CoLoadLibrary takes a pointer to text that isn't const.
    std::u16string name = u"msxml3.dll";
    const HINSTANCE library = CoLoadLibrary(name.data(), TRUE);
    const auto get_class =
        reinterpret_cast<DllGetClassObjectFunction>(GetProcAddress(library, "DllGetClassObject"));
    ASSERT_TRUE(get_class);
    ComPtr<IClassFactory> factory;
    // The library hands out the class although its id is listed as missing, so this way doesn't
    // depend on registration.
    ASSERT_EQ(get_class(CLSID_DOMDocument30, IClassFactory::kId,
                        reinterpret_cast<void**>(factory.Receive())),
              S_OK);
    Document document;
    EXPECT_EQ(factory->CreateInstance(nullptr, IXMLDOMDocument2::kId,
                                      reinterpret_cast<void**>(document.Receive())),
              S_OK);
    EXPECT_TRUE(Load(document, u"<a/>"));
    CoFreeLibrary(library);
    // The same set also holds names of libraries, and then loading gives null.
    machine->missingClasses.insert(name);
    EXPECT_EQ(CoLoadLibrary(name.data(), TRUE), nullptr);
}

}  // namespace
