// XML documents: files and texts from outside, and paths that hold any text.
#include "core/xml_document.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "platform/files/path_map.h"
#include "platform/machine/machine.h"

namespace {

constexpr LPCWSTR kFile = u"C:\\settings.xml";

// Binary mode keeps line ends and the byte order mark exactly as the cases spell them.
void WriteFile(std::string_view content) {
    std::ofstream(HostPath(kFile), std::ios::binary) << content;
}

// Names come from tickets and files: none may end the path's quotes and go on as a path.
TEST(XmlDocument, FindsNamesWithAnyQuotes) {
    CDomParser parser;
    ASSERT_TRUE(parser.UseXPath());
    const XmlNode root = parser.CreateNode(u"Items");
    ASSERT_TRUE(parser.AppendToDocument(root));
    // Between them the names hold either quote, both at once, a piece of path that would be true
    // for every item, nothing at all, and 300 characters.
    const std::u16string names[] = {u"plain",
                                    u"it's",
                                    u"5\" wide",
                                    u"'\"' both \"'",
                                    u"' or '1",
                                    u"",
                                    std::u16string(300, u'n')};
    for (const std::u16string& name : names) {
        const XmlNode item = parser.CreateNode(u"Item");
        CDomParser::SetAttribute(item, u"ID", name);
        CDomParser::AppendChild(root, item);
    }
    for (const std::u16string& name : names) {
        const XmlNodeList found = parser.SelectDocumentNodes(u"//Item[@ID=%s]", XPathLiteral(name));
        // Exactly one hit is the point: a name that escaped from its quotes could match other
        // items or none.
        ASSERT_EQ(CDomParser::GetNodeCount(found), 1);
        EXPECT_EQ(CDomParser::GetAttributeValue(CDomParser::GetNextNode(found), u"ID"), name);
    }
}

TEST(XmlDocument, LoadsOnlySoundFiles) {
    // A byte order mark and blanks before the XML declaration are accepted, and both kinds of line
    // end read as a single line feed. Text without an element, an unclosed element and a document
    // type with an external entity must be refused.
    const struct {
        std::string_view content;
        bool loads;
    } cases[] = {
        {"\xEF\xBB\xBF<a>one\r\ntwo</a>", true},
        {"  \n<?xml version='1.0' encoding='iso-8859-1'?><a>one\ntwo</a>", true},
        {"no element", false},
        {"", false},
        {"<a>one", false},
        {"<!DOCTYPE a [<!ENTITY e SYSTEM 'file:///etc/passwd'>]><a>&e;</a>", false},
    };
    const MachineScope machine;
    for (const auto& test : cases) {
        WriteFile(test.content);
        CDomParser parser;
        ASSERT_TRUE(parser.SetFileName(kFile));
        EXPECT_EQ(parser.EnsureLoaded(), test.loads) << test.content;
        if (!test.loads) continue;
        EXPECT_EQ(CDomParser::GetNodeText(parser.GetDocumentElement()), u"one\ntwo");
        // With true, the text ends at its first line break.
        EXPECT_EQ(CDomParser::GetNodeText(parser.GetDocumentElement(), true), u"one");
    }
}

TEST(XmlDocument, ReadsAnotherFileOnlyAfterItsNameChanged) {
    const MachineScope machine;
    WriteFile("<first/>");
    CDomParser parser;
    parser.SetFileName(kFile);
    // Setting a name reads nothing, and this getter doesn't load either; GetDocumentElement does.
    EXPECT_FALSE(parser.GetDocumentFirstChild());
    EXPECT_EQ(CDomParser::GetNodeName(parser.GetDocumentElement()), u"first");
    WriteFile("<second/>");
    // The same name again keeps the loaded document, even though the file's content has changed.
    parser.SetFileName(kFile);
    EXPECT_EQ(CDomParser::GetNodeName(parser.GetDocumentElement()), u"first");
    // Names are compared with regard to case, so another spelling of the same file counts as a
    // change and has it read anew.
    parser.SetFileName(u"c:\\SETTINGS.xml");
    EXPECT_EQ(CDomParser::GetNodeName(parser.GetDocumentElement()), u"second");
}

TEST(XmlDocument, FallsBackToOlderAndUnregisteredKinds) {
    const MachineScope machine;
    // This is a reference into the running machine, so the entries add up: every step below finds
    // fewer kinds of documents than the one before.
    auto& missing = ThisMachine().missingClasses;
    const char16_t* const kinds[] = {
        u"{88D96A05-F192-11D4-A65F-0040963251E5}", u"{88D969C0-F192-11D4-A65F-0040963251E5}",
        u"{F5078F32-C551-11D3-89B9-0000F81FE221}", u"{F5078F1B-C551-11D3-89B9-0000F81FE221}",
        u"{F6D90F11-9C73-11D3-B32E-00C04F990BB4}"};
    missing.insert(std::begin(kinds), std::end(kinds));
    // The program id gives a document of the first kind, which knows no XPath.
    {
        CDomParser old;
        EXPECT_TRUE(old.EnsureLoaded());
        // A document can be had, but a request for XPath fails and leaves the parser without one,
        // rather than with a document that would misread paths.
        EXPECT_FALSE(old.UseXPath());
        EXPECT_FALSE(old.GetDocument());
    }
    missing.insert(u"MSXML.DOMDocument");
    missing.insert(u"msxml6.dll");
    {
        // With the program id and the newest library gone too, an older library still has to
        // provide a document that knows XPath.
        CDomParser fromLibrary;
        EXPECT_TRUE(fromLibrary.UseXPath());
    }
    for (const char16_t* library : {u"msxml4.dll", u"msxml3.dll", u"msxml2.dll"})
        missing.insert(library);
    // Now nothing is left to create a document from, and loading must fail.
    EXPECT_FALSE(CDomParser().EnsureLoaded());
}

}  // namespace
