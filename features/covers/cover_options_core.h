// Covers in documents. Front and back are a feature each; the option says how the cover is printed,
// its properties what paper it has. Two settings hold covers and share these words.
#pragma once

#include "blocks/cover_blocks.h"
#include "interfaces/configurator_interface.h"
#include "printticket/ps_document.h"

class IDevMode;

// What covers have of their own.
struct CoverMedia {
    bool size = true;
    bool type = true;
    bool source = true;
};

class CoverOptions {
public:
    // The settings tell on which sides the printer can put covers.
    CoverOptions(IConfigurator* configurator, IDevMode* settings, CoverMedia media = {});

    // Whether the document speaks of covers.
    static bool AreIn(CPSParser& document);

    // False, and no change, when the ticket says nothing that this printer knows.
    bool Read(CPSParser& ticket, CoverPageData& cover) const;
    // Puts both features anew. False for an option that the model doesn't have: the ticket then
    // says nothing of covers.
    bool Write(const CoverPageData& cover, CPSParser& ticket) const;
    // The cover is the default for applications that choose an option without its paper.
    bool Offer(const CoverPageData& cover, CPSParser& capabilities) const;

private:
    struct Side;
    static const Side kSides[];

    bool HasSide(const Side& side) const;
    PrintSchemaName GetName(const ConfigItem* item) const;
    int ReadValue(const CPSOption& option) const;
    void ReadMedia(const CPSOption& option, CoverPageData& cover) const;

    IConfigurator* m_configurator;
    WORD m_sides = 0;  // a CoverMode
    CoverMedia m_media;
};
