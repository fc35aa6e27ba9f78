#include "run_program/documents.h"

#include <iostream>
#include <iterator>
#include <optional>

#include "platform/automation/class_factory.h"
#include "platform/files/file_access.h"
#include "platform/text/text_conversion.h"
#include "platform/xml/dom_interfaces.h"
#include "run_program/messages.h"

namespace {

constexpr std::size_t kIndent = 2;

std::optional<std::string> ReadText(const std::string& file) {
    if (file == "-") return std::string(std::istreambuf_iterator(std::cin), {});
    const auto bytes = ReadHostFile(file);
    if (!bytes) return std::nullopt;
    return std::string(bytes->begin(), bytes->end());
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
    const std::optional<std::string> text = ReadText(file);
    if (!text) {
        Say(name + " can't be read.");
        return nullptr;
    }
    const Document document = NewDocument();
    // A byte-order mark may stand in front.
    const std::size_t start = std::min(text->find('<'), text->size());
    VARIANT_BOOL isLoaded = VARIANT_FALSE;
    document->loadXML(OwnedBstr(ToWide(text->substr(start))).Get(), &isLoaded);
    if (isLoaded) return document;
    Say(name + " isn't a sound XML document.");
    return nullptr;
}

void PrintDocument(const Document& document) {
    OwnedBstr text;
    document->get_xml(text.Receive());
    std::cout << Indented(ToUtf8(text.View()));
}
