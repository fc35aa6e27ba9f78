#include "features/eco/eco_printing_core.h"

#include <algorithm>
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/eco_blocks.h"
#include "blocks/field_text.h"
#include "interfaces/configurator_interface.h"
#include "printer/model_records.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kPassword = Private(u"AdminForcedPassword");
constexpr PSKeyword kPasswordParameter = Private(u"JobEcoTypeAdminForcedPassword");
constexpr DWORD kMostCharacters = std::size(EcoPrintingData{}.Password) - 1;

// False, and no such feature in the ticket, for a value without keyword.
bool WriteChoice(CPSParser& ticket, DWORD keywords, WORD value, std::u16string_view password = {}) {
    const CPSFeature feature = ticket.RecreateFeature(*CPSMap::GetPrintSchemaName(keywords));
    const PSKeyword name = CPSMap::GetConverter(keywords)->GetOption(value);
    if (name.name.empty()) return false;
    const CPSOption option = CPSOption::Create(ticket, name);
    if (!password.empty()) AddScoredText(option, kPassword, password);
    feature.AppendChild(option);
    return ticket.AppendToRoot(feature);
}

// The details of other layouts don't count.
bool IsSameLayout(LayoutOptionsData first, const LayoutOptionsData& second) {
    first.PosterIndex = second.PosterIndex;
    first.PosterOverlap = second.PosterOverlap;
    first.Inch = second.Inch;
    return std::memcmp(&first, &second, sizeof(first)) == 0;
}

}  // namespace

// --- Documents ---

bool CFeatureEcoPrintingCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    EcoPrintingData eco;
    if (!ticket || !ReadBlock(target, GetFeatureId(), eco)) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    const PrintSchemaName name{option.GetName().name, true};
    eco.EcoType = static_cast<WORD>(CPSMap::GetConverter(GetFeatureId())->GetValue(name));
    SetFieldText(eco.Password, GetScoredText(option).value_or(u""));
    return WriteBlock(target, GetFeatureId(), eco);
}

bool CFeatureEcoPrintingCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    EcoPrintingData eco;
    return ticket && ReadBlock(source, GetFeatureId(), eco) &&
           WriteChoice(*ticket, GetFeatureId(), eco.EcoType, FieldText(eco.Password)) &&
           WriteChoice(*ticket, kFieldEcoDeviceStatus, eco.DeviceStatus);
}

bool CFeatureEcoPrintingCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature types = RecreatePSOffer(capabilities);
    for (const DMOption& type : *CPSMap::GetConverter(GetFeatureId())) {
        const CPSOption option = CPSOption::CreateConstrained(*capabilities, type.keyword);
        AddScoredParameter(option, kPassword, kPasswordParameter);
        types.AppendChild(option);
    }
    capabilities->AppendToRoot(types);
    CPSParameterDef::ReplaceString(
        *capabilities,
        {.name = kPasswordParameter, .defaultValue = {}, .maxLength = kMostCharacters});

    const CPSFeature states =
        capabilities->RecreateOffer(*CPSMap::GetPrintSchemaName(kFieldEcoDeviceStatus), {});
    for (const DMOption& state : *CPSMap::GetConverter(kFieldEcoDeviceStatus))
        states.OfferOptions({state.keyword});
    return capabilities->AppendToRoot(states);
}

// --- Words ---

std::u16string CFeatureEcoPrintingCore::Compare(IDevMode* first, IDevMode* second) {
    EcoPrintingData old;
    EcoPrintingData now;
    if (!ReadBlock(first, GetFeatureId(), old) || !ReadBlock(second, GetFeatureId(), now))
        return {};
    // The password itself is never shown.
    if (now.EcoType != old.EcoType || FieldText(now.Password) != FieldText(old.Password))
        return now.EcoType < std::size(kEcoTypeItems)
                   ? GetItemText(u"EcoPrintingTypesCombo", kEcoTypeItems[now.EcoType])
                   : LoadText(u"Changed");

    // The page of eco printing changes the finishing of booklets too.
    const bool isSameLayout = IsSameLayout(old.Layout, now.Layout) &&
                              ReadBlock<WORD>(first, kFeatureBookletFinishing) ==
                                  ReadBlock<WORD>(second, kFeatureBookletFinishing);
    // The settings themselves say how they changed.
    const bool hasDuplex =
        IsEcoFeature(kFeatureDuplex) && IsEcoValueApplicable(kFeatureDuplex, second);
    const bool isSame =
        (!hasDuplex ||
         (now.Duplex.Mode == old.Duplex.Mode && now.Duplex.Reverse == old.Duplex.Reverse)) &&
        (!IsEcoFeature(kFeatureColorMode) || now.ColorMode == old.ColorMode) &&
        (!IsEcoFeature(kFeatureQuality) || now.Quality == old.Quality) &&
        (!IsEcoFeature(kFeatureSkipBlankPages) || now.SkipBlankPages == old.SkipBlankPages) &&
        (!IsEcoFeature(kFeatureTonerSave) || now.TonerSave == old.TonerSave) &&
        (!IsEcoLayoutSupported() || isSameLayout);
    return isSame ? u"" : kChangedWithoutText;
}

// --- What the model lets eco printing change ---

bool CFeatureEcoPrintingCore::IsEcoFeature(DWORD id) const {
    return GetConfigurator() && GetConfigurator()->IsEcoControlled(id);
}

bool CFeatureEcoPrintingCore::IsEcoValueApplicable(DWORD id, IDevMode* settings) {
    return id != kFeatureDuplex || !settings || ReadBlock<WORD>(settings, kFeatureDuplexUnit) != 0;
}

bool CFeatureEcoPrintingCore::IsEcoOptionEnabled(std::u16string_view layout) const {
    return HasEcoOption(GetConfigurator(), layout);
}

bool CFeatureEcoPrintingCore::IsEcoLayoutSupported() const {
    return GetModelElement(GetConfigurator(), kFeatureLayoutOptions) &&
           (IsEcoOptionEnabled(kEcoNup) || IsEcoOptionEnabled(kEcoBooklet));
}
