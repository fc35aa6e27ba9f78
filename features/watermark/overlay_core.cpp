#include "features/watermark/overlay_core.h"

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/watermark_blocks.h"
#include "printer/change_text.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"
#include "printticket/switch_feature.h"

namespace {

constexpr PSKeyword kPath = Private(u"OverlayPath");
constexpr PSKeyword kPathParameter = Private(u"DocumentOverlayOverlayPath");
constexpr DWORD kMaxPath = std::size(OverlayData{}.Path);
constexpr PSKeyword kConfirm = Private(u"ConfirmPrintOverlay");

const CDMOptionConverter& Modes() {
    return *CPSMap::GetConverter(kFeatureOverlay);
}

}  // namespace

std::u16string GetFileNameFromPath(std::u16string_view path) {
    return std::u16string(path.substr(path.rfind(u'\\') + 1));
}

// --- Documents ---

bool CFeatureOverlayCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    const CPSOption option = feature.GetOption();
    if (!option) return false;
    auto overlay = ReadBlock<OverlayData>(target, GetFeatureId());
    const int mode = Modes().IndexOf(Private(option.GetName().name));
    overlay.Mode = mode < 0 ? WORD{kOverlayNone} : static_cast<WORD>(Modes()[mode].value);
    if (overlay.Mode != kOverlayNone) {
        // A path that was cut would be that of another file.
        const auto path = GetScoredText(option, kPath);
        if (!path || path->size() >= kMaxPath) return false;
        SetFieldText(overlay.Path, *path);
    }
    if (overlay.Mode == kOverlayLoad)
        if (const CPSFeature confirm = feature.GetSubFeature(kConfirm))
            overlay.Confirm = ReadSwitch(confirm).value_or(false);
    return WriteBlock(target, GetFeatureId(), overlay);
}

bool CFeatureOverlayCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto overlay = ReadBlock<OverlayData>(source, GetFeatureId());
    const PSKeyword mode = Modes().GetOption(overlay.Mode);
    if (mode.name.empty()) return false;
    const CPSOption option = CPSOption::Create(*ticket, mode);
    if (overlay.Mode != kOverlayNone) AddScoredText(option, kPath, FieldText(overlay.Path));
    feature.AppendChild(option);
    if (overlay.Mode == kOverlayLoad)
        feature.AppendChild(CreateSwitch(*ticket, kConfirm, overlay.Confirm != 0));
    return ticket->AppendToRoot(feature);
}

bool CFeatureOverlayCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    for (const DMOption& mode : Modes()) {
        const CPSOption option = CPSOption::Create(*capabilities, mode.keyword);
        if (mode.value != kOverlayNone) AddScoredParameter(option, kPath, kPathParameter);
        feature.AppendChild(option);
    }
    const CPSFeature confirm = CPSFeature::Create(*capabilities, kConfirm);
    for (const PSKeyword option : {kOn, kOff})
        confirm.AppendChild(CPSOption::Create(*capabilities, option));
    feature.AppendChild(confirm);
    if (!capabilities->AppendToRoot(feature)) return false;
    CPSParameterDef::ReplaceString(
        *capabilities, {.name = kPathParameter, .defaultValue = u"", .maxLength = kMaxPath});
    return true;
}

// --- Words ---

std::u16string CFeatureOverlayCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<OverlayData>(first, GetFeatureId());
    const auto now = ReadBlock<OverlayData>(second, GetFeatureId());
    const bool hasNewMode = now.Mode != old.Mode;
    if (now.Mode == kOverlayNone)
        return hasNewMode ? GetItemText(u"OverlayCombo", u"None") : std::u16string();

    ChangeText text;
    const std::u16string file = GetFileNameFromPath(FieldText(now.Path));
    if (hasNewMode)
        text.Add(LoadMessageText(now.Mode == kOverlayLoad ? u"LoadStatus" : u"CreateStatus"), file);
    else if (FieldText(now.Path) != FieldText(old.Path))
        text.Add(file);
    if (now.Mode == kOverlayLoad && (hasNewMode || now.Confirm != old.Confirm))
        text.Add(GetControlText(u"ConfirmCheck"), GetOnOffText(now.Confirm != 0));
    return text.Text();
}
