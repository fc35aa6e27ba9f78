// What documents say beside the features.
#pragma once

class CPSParser;
class IConfigurator;
class IDevMode;

// Every document that is handed out begins with this declaration, once.
void WriteXmlDeclaration(CPSParser& document);

// In capabilities: the printer's default settings as a whole, without passwords and PINs, because
// documents are kept and sent.
void WriteDevModeSnapshotDef(CPSParser& capabilities, IDevMode* defaults);

// In capabilities: the size of the sheet, and the part of it that can be printed on.
void WriteImageableSize(IConfigurator* configurator, CPSParser& capabilities, IDevMode* settings);
