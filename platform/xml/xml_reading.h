// Reads a text into an empty tree.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/xml/dom_tree.h"

// Texts come from outside: no DOCTYPE, so no entities of the document's own, nothing that points to
// other files, and the parser's limits on size and depth. False: what was read so far is useless.
bool ReadXml(std::u16string_view text, bool keep_blanks, DomTree& tree);

// For people who write XML by hand: the first thing that is wrong with a text, if any.
struct XmlFault {
    int line;
    std::u16string reason;
};
std::optional<XmlFault> FindXmlFault(std::u16string_view text);
