// A setting chosen on the command line: Duplex=LongEdge, Copies=3.
#pragma once

#include <string>

class IDevMode;
class PrinterSession;

// As on a page: other settings follow. Answers with an exit code; what went wrong stands on
// standard error.
int ChooseSetting(PrinterSession& session, IDevMode* settings, const std::string& choice);
