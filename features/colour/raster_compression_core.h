// Data part of raster compression: how strongly page data is packed on its way to the printer.
//
// Some models have the driver's own levels, others name theirs. In documents and on the page both
// are one setting.
#pragma once

#include <vector>

#include "framework/feature_core.h"

// Under which both are described.
inline constexpr std::u16string_view kCompressionDescription = u"RasterCompression";

struct CompressionLevel {
    WORD value;
    std::u16string text;
};

class CFeatureRasterCompressionCore : public CFeatureCore {
public:
    CFeatureRasterCompressionCore(IConfigurator* configurator, DWORD featureId);

    bool ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) override;
    bool ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) override;
    bool GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) override;
    std::u16string Compare(IDevMode* first, IDevMode* second) override;

    std::vector<CompressionLevel> GetLevels() const;

private:
    // A level as documents know it.
    struct Option {
        WORD value;
        std::u16string name;
    };
    std::vector<Option> GetOptions() const;
    bool HasOwnLevels() const;
};
