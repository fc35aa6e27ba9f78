/*
 * Carries the separator mode and its paper source between the settings block, print tickets and
 * capabilities, and puts changes into words. The modes come from the model's profile, and the same
 * function makes their option names in all three conversions, so that a written ticket can be
 * matched again when it is read. Mode 0 stands without a source: tickets and change texts leave it
 * out.
 */
#include "features/covers/separator_core.h"

#include "blocks/block_access.h"
#include "blocks/cover_blocks.h"
#include "interfaces/configurator_interface.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"
#include "printticket/media_option.h"

namespace {

constexpr MediaNames kSource = {Private(u"SourceID"), Private(u"Source")};
// In the capabilities an option refers to these parameters, while a ticket's option holds the
// source itself under the names above.
constexpr MediaNames kSourceParameters = {Private(u"DocumentSeparatorSourceID"),
                                          Private(u"DocumentSeparatorSource")};

// Stored tickets know modes by these names, with a digit in front as it is.
PrintSchemaName GetModeName(const ConfigItem* item) {
    return {GetPrintSchemaNameText(item, false)};
}

}  // namespace

// --- Tickets ---

bool CFeatureOhpSeparatorCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    const ConfigElement* modes = GetProfile();
    if (!option || !modes) return false;
    const PrintSchemaName name = option.GetName();
    for (const ConfigItem* item : modes->GetItems()) {
        if (GetModeName(item) != name) continue;
        // Starting from the stored block keeps the old source when the ticket asks for mode 0.
        auto separator = ReadBlock<SeparatorData>(target, GetFeatureId());
        separator.Mode = static_cast<WORD>(item->GetValue());
        if (separator.Mode != 0)
            separator.Source = ReadMediaOption(GetConfigurator(), kFeaturePaperSource, option,
                                               kSource, separator.Source);
        return WriteBlock(target, GetFeatureId(), separator);
    }
    // An option name that no item of the profile has leaves the settings as they were.
    return false;
}

bool CFeatureOhpSeparatorCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto separator = ReadBlock<SeparatorData>(source, GetFeatureId());
    const ConfigItem* mode =
        GetConfigurator()->FindItem(GetFeatureId(), u"VALUE=%u", separator.Mode);
    // A stored mode that the profile doesn't list has no option name, so no option is written for
    // it.
    if (!mode) return false;
    const CPSOption option = CPSOption::Create(*ticket, GetModeName(mode));
    if (separator.Mode != 0)
        WriteMediaOption(option, kSource, GetPaperSourceInfo(GetConfigurator(), separator.Source));
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

// --- Capabilities ---

bool CFeatureOhpSeparatorCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    const ConfigElement* modes = GetProfile();
    if (!modes) return false;
    for (const ConfigItem* item : modes->GetItems()) {
        const CPSOption option = CPSOption::CreateConstrained(*capabilities, GetModeName(item));
        if (item->GetValue() != 0) AddMediaParameterRefs(option, kSource, kSourceParameters);
        feature.AppendChild(option);
    }
    capabilities->AppendToRoot(feature);
    const auto separator = ReadBlock<SeparatorData>(source, GetFeatureId());
    // Written whatever the present mode is, because the options of all modes but 0 refer to these
    // parameters.
    WritePaperSourceParameterDefs(*capabilities, kSourceParameters,
                                  GetPaperSourceInfo(GetConfigurator(), separator.Source));
    return true;
}

// --- Words ---

std::u16string CFeatureOhpSeparatorCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<SeparatorData>(first, GetFeatureId());
    const auto now = ReadBlock<SeparatorData>(second, GetFeatureId());
    ChangeText text;
    if (now.Mode != old.Mode) {
        const std::u16string mode = DescribeValue(now.Mode);
        text.Add(GetControlText(u"OhpSeparatorMode"), mode.empty() ? DescribeMissingValue() : mode);
        // A source would mean little beside a mode that has no text, so the description ends here.
        if (mode.empty()) return text.Text();
    }
    // Going from mode 0 to 1 names the source even if its number is the same in both settings,
    // because it had no effect before.
    if (now.Mode != 0 && HasModelFlag(u"PAPERSOURCE") &&
        (old.Mode == 0 || now.Source != old.Source))
        text.Add(GetControlText(u"OhpSeparatorSource"),
                 GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(kFeaturePaperSource),
                              now.Source));
    return text.Text();
}
