// What the host keeps in a queue's printer data beside the driver's own values: the installed
// options, and custom papers.
#pragma once

#include <vector>

#include "interfaces/configurator_interface.h"

class CPrinterRegistryHandler;
struct ConfigNode;

// The error code that reading the value would give.
DWORD ProbePrinterValue(CPrinterRegistryHandler& printer, LPCWSTR name);

// The driver keeps some of the printer's settings itself; the host keeps the others.
bool IsKeptByDriver(DWORD id);
bool IsInstalledOption(DWORD id);
void StoreInstalledOptions(IConfigurator& configurator, IDevMode& settings,
                           const std::vector<DWORD>& ids);
// What the queue has never stored comes from the defaults where it is the printer's alone.
void ApplyInstalledOptions(IConfigurator& configurator, IDevMode& settings, IDevMode& defaults);

// Takes over what the device reports, by feature names; true when an option changed.
bool TakeReportedOptions(IDevMode& settings, const ConfigNode& report);

// Where the driver's custom papers are found again.
void StoreCustomPapersForUser(IConfigurator& configurator, const CustomPaperList& papers,
                              bool device);
void StoreCustomPapersForPrinter(IConfigurator& configurator, const CustomPaperList& papers,
                                 bool device);

// The queue's driver values as bytes. What makes it a queue of its own model stays behind.
bool ExportQueueValues(IConfigurator& configurator, ByteList& values);
bool ImportQueueValues(IConfigurator& configurator, const ByteList& values);
