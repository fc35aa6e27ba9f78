// Finds nodes by path, in the part of XPath that descriptions, tickets and preset files need.
#pragma once

#include <string_view>
#include <vector>

#include "platform/xml/dom_nodes.h"

//   ./a/b  a  .//a  /a  //a       elements; a prefix must be one of the tree's selection prefixes
//   ./a/text()  ./a/@id  .        texts, an attribute, the node itself
//   a[@id='x' or @id="y"][b]      such a path holds when it finds something, or finds this text
//   concat('it', "'", 's')        a text with both kinds of quotation marks
//
// What is found comes in document order. False for anything else: it isn't understood.
bool SelectFirst(DomNode& from, std::u16string_view expression, DomNode*& found);
bool SelectAll(DomNode& from, std::u16string_view expression, std::vector<DomNode*>& found);
