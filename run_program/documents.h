// Documents of the print schema on their way in and out of the program.
#pragma once

#include <string>

#include "platform/automation/com_pointer.h"

struct IXMLDOMDocument2;
using Document = ComPtr<IXMLDOMDocument2>;

// From a file, or from standard input when the name is "-". Null, and a line on standard error,
// when it can't be read.
Document ReadDocument(const std::string& file);

// To standard output, an element a line.
void PrintDocument(const Document& document);
