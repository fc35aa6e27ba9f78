// Which features take part in documents, and in which order.
#pragma once

class CPSParser;
class IConfigurator;
class IDevMode;

// Later settings can depend on earlier ones, so all walks go by ascending feature id. A feature
// that fails, or that the ticket doesn't speak of, doesn't keep the others from their work.
//
// Installed options don't travel in tickets of printers with a namespace of their own, but
// validation looks at them everywhere.
enum class TicketScope { Conversion, Validation };

void ReadPrintTicketFeatures(IConfigurator* configurator, CPSParser& ticket, IDevMode* target,
                             TicketScope scope = TicketScope::Conversion);
void WriteFeatures(IConfigurator* configurator, IDevMode* source, CPSParser& ticket,
                   TicketScope scope = TicketScope::Conversion);
void WriteCapabilities(IConfigurator* configurator, IDevMode* source, CPSParser& capabilities);
