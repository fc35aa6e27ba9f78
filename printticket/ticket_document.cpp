/*
 * Assembles complete tickets and capabilities in a fixed order: old content is cleared, namespaces
 * are declared, the parts are written, and the text is parsed again before it gets its XML
 * declaration.
 */
#include "printticket/ticket_document.h"

#include "printticket/ps_parameters.h"
#include "printticket/ticket_frame.h"

namespace {

// Parses the finished text once more, so that what goes out is known to be readable.
HRESULT Finish(CPSParser& document) {
    if (!document.Reload()) return E_FAIL;
    // Comes after Reload, so that the declaration is put into the document that goes out.
    WriteXmlDeclaration(document);
    return S_OK;
}

}  // namespace

HRESULT WritePrintTicketFeatures(IConfigurator* configurator, IDevMode* source, CPSParser& ticket,
                                 TicketScope scope) {
    if (!ticket.GetDocumentElement()) return E_INVALIDARG;
    ticket.ClearContent(true);
    ticket.DeclareNamespaces();
    WriteFeatures(configurator, source, ticket, scope);
    return Finish(ticket);
}

HRESULT WritePrintCapabilities(IConfigurator* configurator, IDevMode* defaults, IDevMode* settings,
                               CPSParser& capabilities) {
    capabilities.ClearContent(false);
    // A root that is already there is kept, so only a new document gets one.
    if (!capabilities.GetDocumentElement() && !capabilities.CreateRoot(u"PrintCapabilities"))
        return E_FAIL;
    capabilities.DeclareNamespaces();
    WriteDevModeSnapshotDef(capabilities, defaults);
    WriteImageableSize(configurator, capabilities, settings);
    WriteCapabilities(configurator, settings, capabilities);
    return Finish(capabilities);
}

bool HasPrintSchemaContent(CPSParser& ticket) {
    // One feature or one parameter value is enough.
    return ticket.GetFeature() || ticket.GetParameterInit();
}
