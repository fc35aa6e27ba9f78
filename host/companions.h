// Programs and libraries that the driver's companions are: stand-ins that answer as printer.xml
// says. A test takes one away by erasing its path from the machine's record.
#pragma once

class PrinterConfigurator;

// Puts the controller program and the model agent where the printer's configurator names them.
void InstallCompanions(const PrinterConfigurator& printer);
