// Writes a document as text.
#pragma once

#include <string>

#include "platform/xml/dom_nodes.h"

// Each part of the top stands on a line of its own, the rest is written as it is. Namespaces that a
// node needs and that its place doesn't declare are declared with it.
std::u16string WriteXml(const DomNode& top);
