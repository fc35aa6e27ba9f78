/*
 * Parses XML text with libxml2 and builds the nodes of a DomTree straight from the parser's
 * callbacks. Content trims the text, Read sets up the parser, and the callbacks add nodes to
 * open_, whose content is being read. Text gathers in text_ until a tag, comment or instruction
 * makes EndText turn it into a node. ReadXml fills the caller's tree and adds the XML declaration
 * afterwards; FindXmlFault reads into a tree of its own and gives back only the first fault.
 */
#include "platform/xml/xml_reading.h"

#include <libxml/parserInternals.h>

#include <memory>

#include "platform/text/text_conversion.h"
#include "platform/xml/dom_nodes.h"

namespace {

// In UTF-16 units. Tickets, presets and model lists stay far below; whatever is larger would only
// take the memory.
constexpr std::size_t kLongestText = 32 * 1024 * 1024;

// What the parser reports, in UTF-8.
std::string_view Narrow(const xmlChar* text) {
    // An instruction without data comes with a null pointer, which becomes an empty view.
    return text ? reinterpret_cast<const char*>(text) : std::string_view();
}

// Attribute values and characters come without a closing zero, so they need both bounds.
std::string_view Narrow(const xmlChar* start, const xmlChar* end) {
    return {reinterpret_cast<const char*>(start), static_cast<std::size_t>(end - start)};
}

// Gathers the bits of all bytes: a single one at 0x80 or above leaves the high bit set.
bool IsAscii(std::string_view text) {
    unsigned char bits = 0;
    for (char unit : text) bits |= static_cast<unsigned char>(unit);
    return bits < 0x80;
}

// Builds the tree while the parser reads.
class TreeBuilder {
public:
    TreeBuilder(DomTree& tree, bool keep_blanks)
        : tree_(tree), open_(&tree.Top()), keepBlanks_(keep_blanks) {}

    bool Read(const std::string& text) {
        // Frees the parser on each way out. parser_ is good only while Read runs, which is when
        // the callbacks use it.
        const std::unique_ptr<xmlParserCtxt, decltype(&xmlFreeParserCtxt)> parser(
            xmlCreateMemoryParserCtxt(text.data(), static_cast<int>(text.size())),
            xmlFreeParserCtxt);
        // No fault is noted here, as Note needs the parser; FindXmlFault then gives its own
        // message.
        if (!parser) return false;
        parser_ = parser.get();
        *parser->sax = Handler();
        // The callbacks get this pointer as self.
        parser->userData = this;
        // The text is UTF-8 by now, whatever encoding its declaration names, so that name must be
        // ignored. XML_PARSE_NONET keeps the parser off the network.
        xmlCtxtUseOptions(parser_, XML_PARSE_NONET | XML_PARSE_IGNORE_ENC);
        xmlParseDocument(parser_);
        // A refusal of the builder counts even where the parser has no complaint.
        return parser->wellFormed && parser->nsWellFormed && !refused_;
    }

    const std::optional<XmlFault>& Fault() const { return fault_; }

private:
    static xmlSAXHandler Handler() {
        xmlSAXHandler handler = {};
        // libxml2 uses serror and the element functions with namespaces only when it finds this
        // mark.
        handler.initialized = XML_SAX2_MAGIC;
        handler.internalSubset = [](void* self, const xmlChar*, const xmlChar*, const xmlChar*) {
            auto& builder = *static_cast<TreeBuilder*>(self);
            // Comes before the stop, so that line and reason are noted while the parser still
            // stands at the DOCTYPE.
            builder.Refuse("A DOCTYPE isn't allowed");
            xmlStopParser(builder.parser_);  // before it reads any entity
        };
        handler.serror = [](void* self, xmlError* error) {
            // Warnings leave a text readable, so they don't count as faults.
            if (error->level != XML_ERR_WARNING)
                static_cast<TreeBuilder*>(self)->Note(error->message ? error->message : "");
        };
        handler.startElementNs = [](void* self, const xmlChar* name, const xmlChar* prefix,
                                    const xmlChar* uri, int declarations, const xmlChar** declared,
                                    int attributes, int, const xmlChar** attribute) {
            auto& builder = *static_cast<TreeBuilder*>(self);
            // The element comes first, since declarations and attributes are added to open_, which
            // it becomes here. libxml2 hands out declarations in pairs and attributes in groups of
            // five pointers, hence the steps below.
            builder.StartElement(prefix, name, uri);
            for (int i = 0; i < declarations; ++i, declared += 2)
                builder.AddDeclaration(declared[0], declared[1]);
            for (int i = 0; i < attributes; ++i, attribute += 5) builder.AddAttribute(attribute);
        };
        handler.endElementNs = [](void* self, const xmlChar*, const xmlChar*, const xmlChar*) {
            static_cast<TreeBuilder*>(self)->EndElement();
        };
        // Without a function of their own, CDATA sections are reported as characters.
        handler.characters = [](void* self, const xmlChar* text, int length) {
            static_cast<TreeBuilder*>(self)->AddText(Narrow(text, text + length));
        };
        // Whether blanks count is decided in EndText, not by the parser.
        handler.ignorableWhitespace = handler.characters;
        handler.comment = [](void* self, const xmlChar* text) {
            static_cast<TreeBuilder*>(self)->AddNode(NODE_COMMENT, u"#comment", Narrow(text));
        };
        handler.processingInstruction = [](void* self, const xmlChar* target, const xmlChar* data) {
            auto& builder = *static_cast<TreeBuilder*>(self);
            builder.AddNode(NODE_PROCESSING_INSTRUCTION, builder.Keep(Narrow(target)),
                            Narrow(data));
        };
        return handler;
    }

    void Refuse(std::string_view reason) {
        refused_ = true;
        Note(reason);
    }

    void Note(std::string_view reason) {
        // Messages of libxml2 end with a line break; it is cut off, with whatever follows.
        if (!fault_) fault_ = {parser_->input->line, ToWide(reason.substr(0, reason.find('\n')))};
    }

    // ASCII has one unit for each byte, so it is widened right into the tree's memory. Other text
    // is converted first and then copied.
    std::u16string_view Keep(std::string_view text) {
        if (!IsAscii(text)) return tree_.Keep(ToWide(text));
        if (text.empty()) return {};
        char16_t* copy = tree_.NewText(text.size());
        std::copy(text.begin(), text.end(), copy);
        return {copy, text.size()};
    }

    std::u16string_view KeepName(const xmlChar* prefix, const xmlChar* name) {
        if (!prefix) return Keep(Narrow(name));
        // name_ is only a buffer that the next call overwrites; Keep makes the lasting copy.
        name_.assign(Narrow(prefix)).append(1, ':').append(Narrow(name));
        return Keep(name_);
    }

    // The parser has one pointer for each address, and few are in use at a time.
    NamespaceUri UriOf(const xmlChar* uri) {
        if (!uri) return nullptr;
        for (const auto& [pointer, known] : uris_)
            if (pointer == uri) return known;
        // The eight places form a ring: a ninth address takes the place of the first. Should the
        // first come back, KeepUri finds its old pointer again, so equal addresses still share
        // one.
        uris_[nextUri_] = {uri, tree_.KeepUri(ToWide(Narrow(uri)))};
        const NamespaceUri kept = uris_[nextUri_].second;
        nextUri_ = (nextUri_ + 1) % std::size(uris_);
        return kept;
    }

    DomNode& NewNode(LONG type, const xmlChar* prefix, const xmlChar* name, const xmlChar* uri) {
        // The node is made all the same, so that the callbacks that follow have one to work on;
        // Read fails at the end.
        if (prefix && !uri) Refuse("Nothing declares a prefix");
        DomNode& node = *tree_.NewNode(type, KeepName(prefix, name), {});
        node.uri = UriOf(uri);
        return node;
    }

    void StartElement(const xmlChar* prefix, const xmlChar* name, const xmlChar* uri) {
        // Text before the tag belongs to the outer node, so it must be added before open_ changes.
        EndText();
        DomNode& element = NewNode(NODE_ELEMENT, prefix, name, uri);
        open_->Append(element);
        open_ = &element;
    }

    void EndElement() {
        // Here the text belongs to the element that ends. Behind the document element, open_ is
        // the top node again.
        EndText();
        open_ = open_->parent;
    }

    void AddDeclaration(const xmlChar* prefix, const xmlChar* uri) {
        static const xmlChar* const kDeclaration = BAD_CAST "xmlns";
        DomNode& attribute = *tree_.NewNode(
            NODE_ATTRIBUTE, prefix ? KeepName(kDeclaration, prefix) : std::u16string_view(u"xmlns"),
            {});
        // For xmlns="" there is no address and the value stays empty. The uri of the declaration
        // itself stays null, so the writer doesn't look for a namespace for it.
        if (const NamespaceUri kept = UriOf(uri)) attribute.value = *kept;
        open_->AppendAttribute(attribute);
    }

    // Name, prefix, address, start and end of the value.
    void AddAttribute(const xmlChar** parts) {
        DomNode& attribute = NewNode(NODE_ATTRIBUTE, parts[1], parts[0], parts[2]);
        const std::string_view value = Narrow(parts[3], parts[4]);
        attribute.value = value.find('&') == value.npos ? Keep(value) : Keep(WithAmpersands(value));
        open_->AppendAttribute(attribute);
    }

    // As long as entities are not expanded, the parser hands out each "&" of a value as "&#38;".
    static std::string WithAmpersands(std::string_view value) {
        std::string text;
        while (!value.empty()) {
            // For "a&#38;b" the first round takes "a&" and drops "#38;", the second takes "b",
            // which makes "a&b". Without an ampersand, the round takes all that is left.
            const std::size_t end = std::min(value.find('&'), value.size() - 1) + 1;
            text += value.substr(0, end);
            value.remove_prefix(end);
            if (text.back() == '&' && value.starts_with("#38;")) value.remove_prefix(4);
        }
        return text;
    }

    // Text comes in pieces and is one node up to the next tag, comment or instruction.
    void AddText(std::string_view text) {
        if (!IsAscii(text)) {
            text_ += ToWide(text);
            return;
        }
        const std::size_t length = text_.size();
        text_.resize(length + text.size());
        std::copy(text.begin(), text.end(), text_.begin() + length);
    }

    void EndText() {
        // Blanks between tags, such as line breaks and indents, are dropped unless asked for. Text
        // with anything else in it keeps all of its blanks.
        const bool blank = text_.find_first_not_of(u" \t\r\n") == text_.npos;
        if (!text_.empty() && (keepBlanks_ || !blank))
            open_->Append(*tree_.NewNode(NODE_TEXT, kTextName, tree_.Keep(text_)));
        text_.clear();
    }

    void AddNode(LONG type, std::u16string_view name, std::string_view value) {
        // The waiting text stands before this node, so it is added first.
        EndText();
        open_->Append(*tree_.NewNode(type, name, Keep(value)));
    }

    DomTree& tree_;
    DomNode* open_;  // the element whose content is being read
    const bool keepBlanks_;
    bool refused_ = false;
    std::optional<XmlFault> fault_;  // the first one
    xmlParserCtxt* parser_ = nullptr;
    std::u16string text_;
    std::string name_;
    std::pair<const xmlChar*, NamespaceUri> uris_[8] = {};
    std::size_t nextUri_ = 0;
};

// The declaration is a node like other instructions, but the parser keeps it to itself.
void AddXmlDeclaration(std::u16string_view text, DomTree& tree) {
    constexpr std::u16string_view kBlanks = u" \t\r\n";
    constexpr std::u16string_view kStart = u"<?xml";
    // The blank tells the declaration from "<?xml-stylesheet". The text has been read without a
    // fault before, so this unit and the closing "?>" are there.
    if (!text.starts_with(kStart) || kBlanks.find(text[kStart.size()]) == kBlanks.npos) return;
    const std::size_t end = text.find(u"?>");
    text = text.substr(kStart.size(), end - kStart.size());
    const std::size_t first = text.find_first_not_of(kBlanks);
    const std::size_t last = text.find_last_not_of(kBlanks);
    // For <?xml version="1.0"?> the end is at 19 and the cut text has 14 units; first is 1 and
    // last is 13, which leaves the 13 units of version="1.0".
    DomNode& declaration = *tree.NewNode(NODE_PROCESSING_INSTRUCTION, u"xml",
                                         tree.Keep(text.substr(first, last + 1 - first)));
    // The parser's nodes are in the tree already, and the declaration has to stand before them.
    tree.Top().Insert(declaration, tree.Top().firstChild);
}

// Zeros end a text. Further in, the parser would take them for another encoding.
std::u16string_view Content(std::u16string_view text) {
    // The byte order mark has to go, as AddXmlDeclaration looks for "<?xml" at the very start.
    if (text.starts_with(u'\xFEFF')) text.remove_prefix(1);
    return text.substr(0, text.find(u'\0'));
}

}  // namespace

std::optional<XmlFault> FindXmlFault(std::u16string_view text) {
    // Nobody takes a reference on this tree, so it can live on the stack; dropping a last one
    // would delete it.
    DomTree tree(nullptr);
    TreeBuilder builder(tree, false);
    if (builder.Read(ToUtf8(Content(text)))) return std::nullopt;
    return builder.Fault().value_or(XmlFault{1, u"Document is empty"});
}

bool ReadXml(std::u16string_view text, bool keep_blanks, DomTree& tree) {
    text = Content(text);
    // A UTF-16 unit takes at most three bytes in UTF-8, so the longest text has 100,663,296 bytes
    // and its size fits the int that the parser wants.
    if (text.size() > kLongestText) return false;
    if (!TreeBuilder(tree, keep_blanks).Read(ToUtf8(text))) return false;
    AddXmlDeclaration(text, tree);
    return true;
}
