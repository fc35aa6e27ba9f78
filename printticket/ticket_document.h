// Whole documents, from settings objects that are already made.
#pragma once

#include "platform/types/result_codes.h"
#include "printticket/ticket_walk.h"

// Puts the settings in the place of what the ticket said. E_INVALIDARG for a document without a
// root.
HRESULT WritePrintTicketFeatures(IConfigurator* configurator, IDevMode* source, CPSParser& ticket,
                                 TicketScope scope = TicketScope::Conversion);

// Replaces the document's content, or begins one. The defaults go in as a whole; what is offered,
// and the sheet's size, depend on the settings.
HRESULT WritePrintCapabilities(IConfigurator* configurator, IDevMode* defaults, IDevMode* settings,
                               CPSParser& capabilities);

// Whether a document says anything that a print ticket can say.
bool HasPrintSchemaContent(CPSParser& ticket);
