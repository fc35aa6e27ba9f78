// Reads a text into an empty tree.
#pragma once

#include <string_view>

#include "platform/xml/dom_tree.h"

// Texts come from outside: no DOCTYPE, so no entities of the document's own, nothing that points to
// other files, and the parser's limits on size and depth. False: what was read so far is useless.
bool ReadXml(std::u16string_view text, bool keep_blanks, DomTree& tree);
