/*
 * Turns the nodes below a given one into XML text. Write takes its children in order, WriteNode
 * picks the form for each kind, and WriteElement calls it again for what is inside, all adding to
 * text_. declared_ is a stack of the namespace declarations in force, so that an element that was
 * moved or cloned gets those it lacks.
 */
#include "platform/xml/xml_writing.h"

#include <vector>

namespace {

// Empty for what can stand as it is. A reader turns unescaped returns, and any blank of an
// attribute, into something else. Control characters have no place in a document: one of them would
// make the whole unreadable.
std::u16string_view EscapeFor(char16_t unit, bool in_attribute) {
    // Letters and surrogates leave here; the switch sees only units up to '>' and the last two.
    if (unit > u'>' && unit < 0xFFFE) return {};
    switch (unit) {
        case u'<':
            return u"&lt;";
        case u'>':
            // Escaped everywhere, so "]]>" can't appear in text, where XML forbids it.
            return u"&gt;";
        case u'&':
            return u"&amp;";
        case u'\r':
            return u"&#13;";
        case u'"':
            return in_attribute ? u"&quot;" : u"";
        case u'\t':
            return in_attribute ? u"&#9;" : u"";
        case u'\n':
            return in_attribute ? u"&#10;" : u"";
        default:
            return unit < u' ' || unit >= 0xFFFE ? u"\uFFFD" : u"";
    }
}

class XmlWriter {
public:
    std::u16string Write(const DomNode& top) {
        for (const DomNode* node = top.firstChild; node; node = node->next) {
            WriteNode(*node);
            // Line breaks go between nodes at the top only; inside an element they would be read
            // as text.
            if (node->next) text_ += u'\n';
        }
        // Moves the text out, so a writer serves for one call.
        return std::move(text_);
    }

private:
    struct Declaration {
        std::u16string_view prefix;
        std::u16string_view uri;
    };

    void WriteNode(const DomNode& node) {
        switch (node.type) {
            case NODE_ELEMENT:
                return WriteElement(node);
            case NODE_TEXT:
                return WriteEscaped(node.value, false);
            case NODE_COMMENT:
                return WriteParts({u"<!--", node.value, u"-->"});
            default:
                return WriteParts({u"<?", node.name, u" ", node.value, u"?>"});
        }
    }

    void WriteElement(const DomNode& element) {
        const std::size_t outer = declared_.size();
        WriteParts({u"<", element.name});
        // All of the element's own declarations must be on the stack before Declare runs, or it
        // could write one of them a second time.
        for (DomNode* node = element.firstAttribute; node; node = node->next) {
            WriteAttribute(node->name, node->value);
            if (node->DeclaresNamespace())
                declared_.push_back({node->localStart ? node->LocalName() : u"", node->value});
        }
        Declare(element, outer);
        for (DomNode* node = element.firstAttribute; node; node = node->next)
            if (node->uri) Declare(*node, outer);

        if (element.firstChild) {
            text_ += u'>';
            for (DomNode* node = element.firstChild; node; node = node->next) WriteNode(*node);
            WriteParts({u"</", element.name, u">"});
        } else {
            text_ += u"/>";
        }
        // What this element declared ends with it and must not count for its siblings.
        declared_.resize(outer);
    }

    // What the element itself declares, from `outer` on, stands, even for another address.
    void Declare(const DomNode& node, std::size_t outer) {
        const std::u16string_view prefix = node.Prefix();
        const std::u16string_view uri = node.uri ? *node.uri : std::u16string_view();
        if (prefix == u"xml" || (uri.empty() && !prefix.empty())) return;
        std::u16string_view known;
        // Goes backwards, so the innermost declaration counts. An element without prefix and
        // address inside xmlns="a" finds "a" as known and gets xmlns=""; at the top, known and uri
        // are both empty and nothing is written.
        for (std::size_t i = declared_.size(); i-- > 0;) {
            if (declared_[i].prefix != prefix) continue;
            if (i >= outer) return;
            known = declared_[i].uri;
            break;
        }
        if (known.data() == uri.data() || known == uri) return;
        WriteAttribute(prefix.empty() ? u"xmlns" : u"xmlns:" + std::u16string(prefix), uri);
        // Lets a second attribute with this prefix find the declaration instead of repeating it.
        declared_.push_back({prefix, uri});
    }

    void WriteAttribute(std::u16string_view name, std::u16string_view value) {
        WriteParts({u" ", name, u"=\""});
        WriteEscaped(value, true);
        text_ += u'"';
    }

    void WriteEscaped(std::u16string_view text, bool in_attribute) {
        std::size_t written = 0;
        for (std::size_t i = 0; i < text.size(); ++i) {
            // For "a<b" the escape comes at 1: "a" and "&lt;" are added, written becomes 2, and
            // the last line adds "b".
            const std::u16string_view escape = EscapeFor(text[i], in_attribute);
            if (escape.empty()) continue;
            text_ += text.substr(written, i - written);
            text_ += escape;
            written = i + 1;
        }
        text_ += text.substr(written);
    }

    void WriteParts(std::initializer_list<std::u16string_view> parts) {
        for (std::u16string_view part : parts) text_ += part;
    }

    std::u16string text_;
    std::vector<Declaration> declared_;  // by the open elements
};

}  // namespace

std::u16string WriteXml(const DomNode& top) {
    return XmlWriter().Write(top);
}
