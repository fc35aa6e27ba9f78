// Data part of the page layout: pages a side, posters and booklets.
//
// Documents keep it in three features, each with a reader, a writer and an offer of its own:
// booklet_core, n_up_core and poster_core.
#pragma once

#include "blocks/layout_blocks.h"
#include "features/layout/layout_flags_core.h"
#include "framework/feature_core.h"

class CFeatureLayoutOptionsCore : public CFeatureCore {
public:
    using CFeatureCore::CFeatureCore;

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

private:
    // Pages a side have fields of their own inside a booklet.
    struct NupFields {
        WORD LayoutOptionsData::*pagesPerSideIndex;
        WORD LayoutOptionsData::*border;
        WORD LayoutOptionsData::*pageOrder;
    };
    static constexpr NupFields kSheetFields = {&LayoutOptionsData::PagesPerSideIndex,
                                               &LayoutOptionsData::Border,
                                               &LayoutOptionsData::PageOrder};
    static constexpr NupFields kBookletFields = {&LayoutOptionsData::BookletPagesPerSideIndex,
                                                 &LayoutOptionsData::BookletBorder,
                                                 &LayoutOptionsData::BookletPageOrder};

    static bool IsBooklet(const LayoutOptionsData& layout) {
        return layout.Type == kLayoutBooklet || layout.Type == kLayoutPreformattedBooklet;
    }
    bool HasNupInBooklet(const LayoutOptionsData& layout) const {
        return layout.Type == kLayoutBooklet && m_flags.nupInBooklet;
    }

    // False when the ticket doesn't say enough. The type changes only when the ticket asks for it.
    bool ConvertBookletPTToDM(CPSParser& ticket, LayoutOptionsData& layout, IDevMode* target) const;
    bool ConvertNupPTToDM(CPSParser& ticket, LayoutOptionsData& layout) const;
    bool ConvertPosterPTToDM(CPSParser& ticket, LayoutOptionsData& layout) const;

    bool ConvertBookletDMToPT(const LayoutOptionsData& layout, CPSParser& ticket,
                              IDevMode* source) const;
    bool ConvertNupDMToPT(const LayoutOptionsData& layout, CPSParser& ticket) const;
    bool ConvertPosterDMToPT(const LayoutOptionsData& layout, CPSParser& ticket) const;

    bool GetBookletPC(CPSParser& capabilities) const;
    bool GetNupPC(CPSParser& capabilities) const;
    bool GetPosterPC(CPSParser& capabilities, IDevMode* source) const;

    std::u16string DescribeBorder(WORD border) const;

    const LayoutFlags m_flags = ReadLayoutFlags(GetConfigurator());
};
