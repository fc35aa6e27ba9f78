// What a queue starts with, from the printer's files.
#pragma once

class HostJournal;
class PrinterConfigurator;

// Copies the printer's own files to drive C, and writes the values of printer.xml into registry and
// printer data unless the queue had them before.
void SetUpQueue(PrinterConfigurator& printer);

// Gives the queue the default settings of the model that it has now.
void ResetQueueDevMode(PrinterConfigurator& printer, HostJournal& journal);
