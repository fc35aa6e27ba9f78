// One feature's data part by itself: its setting in a ticket, and back.
#pragma once

#include "interfaces/configurator_interface.h"
#include "interfaces/feature_core_interface.h"
#include "interfaces/feature_ids.h"
#include "printer/feature_names.h"
#include "printticket/ps_nodes.h"
#include "tests/support/setting_words.h"
#include "tests/tickets/ticket_fixture.h"

// A ticket with this content. Its prefixes are psf, psk and ns0000, the driver's own.
class TicketText {
public:
    explicit TicketText(std::string_view content = {})
        : m_document(
              LoadDocument("<psf:PrintTicket version='1'"
                           " xmlns:psf='http://schemas.microsoft.com/windows/2003/08/printing/"
                           "printschemaframework'"
                           " xmlns:psk='http://schemas.microsoft.com/windows/2003/08/printing/"
                           "printschemakeywords'"
                           " xmlns:xsi='http://www.w3.org/2001/XMLSchema-instance'"
                           " xmlns:xs='http://www.w3.org/2001/XMLSchema'"
                           " xmlns:ns0000='http://schemas.velmora.example/windows/2003/08/printing/"
                           "VELMORAPRINTER'>" +
                           std::string(content) + "</psf:PrintTicket>")) {
        m_parser.Attach(m_document.Get());
    }

    CPSParser* Parser() { return &m_parser; }
    std::string Text() const { return TextOf(m_document); }

private:
    Document m_document;
    CPSParser m_parser;
};

inline std::string WriteTicket(IFeatureCore& core, IDevMode& settings) {
    TicketText ticket;
    core.ConvertDevModeToPrintTicket(&settings, ticket.Parser());
    return ticket.Text();
}

inline std::string NameOf(DWORD id) {
    return ToUtf8(FeatureIdNameMap::GetName(id));
}
