#include "run_program/documents.h"

#include <iconv.h>

#include <iostream>
#include <iterator>
#include <optional>
#include <regex>

#include "platform/automation/class_factory.h"
#include "platform/files/file_access.h"
#include "platform/text/text_conversion.h"
#include "platform/xml/dom_interfaces.h"
#include "run_program/messages.h"

namespace {

constexpr std::size_t kIndent = 2;

std::optional<std::string> ReadBytes(const std::string& file) {
    if (file == "-") return std::string(std::istreambuf_iterator(std::cin), {});
    const auto bytes = ReadHostFile(file);
    if (!bytes) return std::nullopt;
    return std::string(bytes->begin(), bytes->end());
}

// As XML has it: a byte-order mark or the first sign tells UTF-16, the declaration any other.
std::string FindEncoding(std::string_view bytes) {
    using namespace std::string_view_literals;
    if (bytes.starts_with("\xFF\xFE") || bytes.starts_with("<\0"sv)) return "UTF-16LE";
    if (bytes.starts_with("\xFE\xFF") || bytes.starts_with("\0<"sv)) return "UTF-16BE";
    constexpr std::size_t kLongestDeclaration = 200;
    const std::string start(bytes.substr(0, kLongestDeclaration));
    std::smatch declared;
    // A declaration that can be read byte by byte isn't UTF-16, whatever it says: such files come
    // from programs that write a document's text without looking at it.
    const std::regex declaration(R"(^<\?xml[^>]*encoding\s*=\s*["'](?!UTF-16)([\w.-]+))",
                                 std::regex::icase);
    return std::regex_search(start, declared, declaration) ? declared.str(1) : "UTF-8";
}

// Nothing for an unknown encoding, or bytes that it doesn't have.
std::optional<std::u16string> Decode(std::string bytes) {
    const iconv_t converter = iconv_open("UTF-16LE", FindEncoding(bytes).c_str());
    if (converter == reinterpret_cast<iconv_t>(-1)) return std::nullopt;
    std::u16string text(bytes.size(), u'\0');
    char* from = bytes.data();
    char* to = reinterpret_cast<char*>(text.data());
    std::size_t unread = bytes.size();
    std::size_t unused = text.size() * sizeof(char16_t);
    iconv(converter, &from, &unread, &to, &unused);
    iconv_close(converter);
    if (unread != 0) return std::nullopt;
    text.resize(text.size() - unused / sizeof(char16_t));
    return text;
}

// Elements that hold others get lines of their own. Where tag follows tag there is no text, and
// inside a text both signs are written as entities.
std::string Indented(std::string_view xml) {
    std::string text;
    std::size_t depth = 0;
    while (!xml.empty()) {
        const std::size_t end = std::min(xml.find("><"), xml.size() - 1) + 1;
        const std::string_view line = xml.substr(0, end);
        xml.remove_prefix(end);
        const bool closes = line.starts_with("</");
        const bool isWhole = line.ends_with("/>") || line.ends_with("?>") ||
                             (!closes && line.rfind("</") != line.npos);
        if (closes && depth > 0) --depth;
        text.append(depth * kIndent, ' ').append(line);
        if (!text.ends_with('\n')) text += '\n';
        if (!closes && !isWhole) ++depth;
    }
    return text;
}

Document NewDocument() {
    void* made = nullptr;
    CoCreateInstance(CLSID_DOMDocument60, nullptr, CLSCTX_INPROC_SERVER, IXMLDOMDocument2::kId,
                     &made);
    return Document::Adopt(static_cast<IXMLDOMDocument2*>(made));
}

}  // namespace

Document ReadDocument(const std::string& file) {
    const std::string name = file == "-" ? "Standard input" : file;
    const std::optional<std::string> bytes = ReadBytes(file);
    if (!bytes) {
        Complain(name + " can't be read.");
        return nullptr;
    }
    const Document document = NewDocument();
    VARIANT_BOOL isLoaded = VARIANT_FALSE;
    if (const auto text = Decode(*bytes)) document->loadXML(OwnedBstr(*text).Get(), &isLoaded);
    if (isLoaded) return document;
    Complain(name + " isn't a sound XML document.");
    return nullptr;
}

void PrintDocument(const Document& document) {
    OwnedBstr text;
    document->get_xml(text.Receive());
    std::cout << Indented(ToUtf8(text.View()));
}
