#include "features/eco/eco_type_change.h"

#include "blocks/block_access.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "interfaces/configurator_interface.h"

namespace {

constexpr WORD EcoPrintingData::*kValues[] = {
    &EcoPrintingData::ColorMode, &EcoPrintingData::Quality, &EcoPrintingData::SkipBlankPages,
    &EcoPrintingData::TonerSave};

bool SavesPaper(const DuplexData& duplex) {
    return IsTwoSided(duplex.Mode);
}
bool SavesPaper(const LayoutOptionsData& layout) {
    return layout.Type == kLayoutNup || layout.Type == kLayoutBooklet;
}

// Settings that save paper are the user's own choice while eco printing is on, and a sign of the
// printer's one when it ends.
template <class Setting>
bool IsReplaced(EcoEffect effect, const Setting& setting) {
    return (effect != EcoEffect::Fill || !SavesPaper(setting)) &&
           (effect != EcoEffect::GoBack || SavesPaper(setting));
}

// The printer tells only the kind of layout and the pages per side; how these are arranged is the
// user's own choice. Of the driver's defaults, the borders and the order of pages aren't taken
// either while eco printing is off.
void TakeLayout(EcoEffect effect, const LayoutOptionsData& from, LayoutOptionsData& layout) {
    if (IsEcoInForce(effect)) {
        layout.Type = from.Type;
        layout.PagesPerSideIndex = from.PagesPerSideIndex;
        return;
    }
    const LayoutOptionsData own = layout;
    layout = from;
    if (effect == EcoEffect::GoBack) return;
    layout.Border = own.Border;
    layout.PageOrder = own.PageOrder;
}

}  // namespace

std::optional<EcoPrintingData> AskPrinterHowItSaves(IConfigurator* configurator) {
    EcoPrintingData printer{};
    if (!configurator->GetDeviceEcoSettings(&printer)) return std::nullopt;
    return printer;
}

EcoEffect ClassifyEcoType(IConfigurator* configurator, WORD type) {
    if (type == kEcoNone) return EcoEffect::Off;
    if (type == kEcoPrinting) return EcoEffect::Fill;
    if (type != kEcoPrinterDefault) return EcoEffect::Prescribe;
    const auto printer = AskPrinterHowItSaves(configurator);
    return printer && printer->EcoType != kEcoDeviceNone ? EcoEffect::Prescribe : EcoEffect::GoBack;
}

void ApplyEcoType(IConfigurator* configurator, WORD type, bool hasDuplexUnit,
                  const std::optional<EcoPrintingData>& printer, EcoPrintingData& eco) {
    const EcoEffect effect = ClassifyEcoType(configurator, type);
    EcoPrintingData source;
    if (IsEcoInForce(effect)) {
        if (!printer) return;
        source = *printer;
    } else {
        const CDevModeHolder defaults(CreateDevMode(configurator, nullptr, true));
        if (!ReadBlock(defaults.Get(), kFeatureEcoPrinting, source)) return;
    }
    if (effect == EcoEffect::Off) eco.DeviceStatus = source.DeviceStatus;
    if (hasDuplexUnit && IsReplaced(effect, eco.Duplex)) eco.Duplex = source.Duplex;
    if (IsReplaced(effect, eco.Layout)) TakeLayout(effect, source.Layout, eco.Layout);
    for (const auto value : kValues) {
        const bool isPrinters = printer && eco.*value == (*printer).*value;
        if (effect != EcoEffect::GoBack || isPrinters) eco.*value = source.*value;
    }
}
