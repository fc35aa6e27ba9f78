/*
 * Carries the duplex mode and the reversed order between settings, print tickets and capabilities,
 * and words their changes. The three conversions return false without writing anything if the
 * feature is hidden in the settings. A ticket holds the printer's own default as the public option
 * for off plus a private switch that is on, and reading the ticket joins the two again. The unit
 * and the manual feature use the same names in documents and differ there by the text Auto or
 * Manual.
 */
#include "features/layout/duplex_core.h"

#include "blocks/block_access.h"
#include "blocks/layout_blocks.h"
#include "core/arrays.h"
#include "features/layout/own_feature_core.h"
#include "printer/change_text.h"
#include "printer/model_records.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"
#include "printticket/switch_feature.h"
#include "settings/states/dev_mode_states.h"

namespace {

constexpr PSKeyword kDuplex = Public(u"JobDuplexAllDocumentsContiguously");
constexpr PSKeyword kMode = Public(u"DuplexMode");
constexpr PSKeyword kPrinterDefault = Private(u"JobDuplexPrinterDefault");
constexpr PSKeyword kReverse = Private(u"DocumentDuplexReverse");

// The manual feature uses this converter too, so the map must hold one under kFeatureDuplex
// whichever feature the printer has.
const CDMOptionConverter& Modes() {
    return *CPSMap::GetConverter(kFeatureDuplex);
}

// Booklets are always two-sided, and turn like books.
WORD GetPrintedMode(IDevMode* settings, WORD mode) {
    // For a booklet the stored mode is ignored, so even a job set to off goes into the ticket as
    // two-sided.
    if (ReadBlock<LayoutOptionsData>(settings, kFeatureLayoutOptions).Type != kLayoutBooklet)
        return KnownDuplexMode(mode);
    const auto orientation = ReadBlock<OrientationData>(settings, kFeatureOrientation);
    // Any orientation other than portrait turns at the short edge.
    return orientation.Orientation == kPortrait ? kDuplexLongEdge : kDuplexShortEdge;
}

}  // namespace

bool CFeatureDuplexCore::TakesPart(IDevMode* settings) const {
    return settings->GetFeatureState(GetFeatureId(), nullptr, kAllChecks) != kStateHidden;
}

// A printer with a duplex unit starts with its own default, whether the model lists it or not.
bool CFeatureDuplexCore::HasPrinterDefault() const {
    if (GetFeatureId() == kFeatureDuplex) return true;
    // The manual feature has this default only if a profile is there and lists it.
    return GetProfile() && GetProfile()->FindItemByValue(kDuplexPrinterDefault);
}

std::u16string_view CFeatureDuplexCore::GetModeText() const {
    return GetFeatureId() == kFeatureDuplexManual ? u"Manual" : u"Auto";
}

bool CFeatureDuplexCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || !TakesPart(target)) return false;
    const CPSOption option = ticket->GetOption(kDuplex);
    // A ticket that says nothing of duplex leaves the target as it is.
    if (!option) return false;
    // Starts from the stored block, so that the order of the pages survives a ticket without the
    // reverse feature.
    auto duplex = ReadBlock<DuplexData>(target, GetFeatureId());
    duplex.Mode = static_cast<WORD>(Modes().GetValue(option.GetName()));
    // The public feature can't say that the printer is to choose.
    if (duplex.Mode == kDuplexOff && HasPrinterDefault() &&
        ReadSwitch(ticket->GetFeature(kPrinterDefault)) == true)
        duplex.Mode = kDuplexPrinterDefault;
    // If the feature is there, anything but a clear "on" switches the reversed order off.
    if (const CPSFeature reverse = ticket->GetFeature(kReverse))
        duplex.Reverse = ReadSwitch(reverse) == true;
    return WriteBlock(target, GetFeatureId(), duplex);
}

bool CFeatureDuplexCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !TakesPart(source)) return false;
    const auto duplex = ReadBlock<DuplexData>(source, GetFeatureId());
    const WORD mode = GetPrintedMode(source, duplex.Mode);
    const bool isPrinterDefault = mode == kDuplexPrinterDefault;
    // Both go first, because the reverse switch is written again for two-sided modes only; one
    // from an earlier conversion would otherwise stay in a one-sided ticket.
    for (PSKeyword name : {kPrinterDefault, kReverse}) ticket->GetFeature(name).Remove();
    ticket->AppendToRoot(CreateSwitch(*ticket, kPrinterDefault, isPrinterDefault));

    const CPSFeature feature = ticket->RecreateFeature(kDuplex);
    const CPSOption option =
        CPSOption::Create(*ticket, Modes().GetOption(isPrinterDefault ? WORD{kDuplexOff} : mode));
    AddScoredText(option, kMode, GetModeText());
    feature.AppendChild(option);
    // The order matters only with two sides, so other modes write no switch for it.
    if (IsTwoSided(mode))
        AppendOwnFeature(GetConfigurator(), feature,
                         CreateSwitch(*ticket, kReverse, duplex.Reverse != 0));
    return ticket->AppendToRoot(feature);
}

bool CFeatureDuplexCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities || !TakesPart(source)) return false;
    const CPSFeature feature = capabilities->RecreateOffer(kDuplex, GetName());
    CCoreArrayEx<std::int64_t> offered;
    source->GetVisibleOptions(GetFeatureId(), &offered);
    for (const LONGLONG mode : offered) {
        const PSKeyword name = Modes().GetOption(static_cast<int>(mode));
        // The printer's default is offered as a switch of its own further down, and a mode without
        // a public name can't be offered at all.
        if (mode == kDuplexPrinterDefault || name.name.empty()) continue;
        const CPSOption option =
            CPSOption::CreateWithDisplayName(*capabilities, name, DescribeValue(mode));
        AddScoredText(option, kMode, GetModeText());
        feature.AppendChild(option);
    }

    const CPSFeature printerDefault =
        capabilities->RecreateOffer(kPrinterDefault, u"Duplex Printer Default");
    const CPSFeature reverse = capabilities->RecreateFeature(kReverse);
    // One loop fills both switches. The printer default lists "on" only where the printer has such
    // a default, but "off" in either case; the reverse switch gets both.
    for (PSKeyword name : {kOn, kOff}) {
        if (name == kOff || HasPrinterDefault())
            printerDefault.AppendChild(CPSOption::Create(*capabilities, name));
        reverse.AppendChild(CPSOption::Create(*capabilities, name));
    }
    capabilities->AppendToRoot(printerDefault);
    AppendOwnFeature(GetConfigurator(), feature, reverse);
    return capabilities->AppendToRoot(feature);
}

std::u16string CFeatureDuplexCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<DuplexData>(first, GetFeatureId());
    const auto now = ReadBlock<DuplexData>(second, GetFeatureId());
    ChangeText text;
    if (now.Mode != old.Mode) {
        CCoreArrayEx<std::int64_t> offered;
        second->GetVisibleOptions(GetFeatureId(), &offered);
        // With no visible option there is nothing to report, not even a changed page order.
        if (offered.IsEmpty()) return {};
        // A mode that the second settings don't offer is reported as missing, and the page order
        // is then left out.
        if (!offered.Contains(now.Mode)) return DescribeMissingValue();
        text.Add(DescribeValue(now.Mode));
    }
    // Judged by the new mode: going from two-sided and reversed to off names the mode alone, even
    // if the reversed order changed as well.
    if (IsTwoSided(now.Mode) && now.Reverse != old.Reverse)
        text.Add(GetControlText(u"ReverseDuplex"), GetOnOffText(now.Reverse != 0));
    return text.Text();
}
