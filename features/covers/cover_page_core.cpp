/*
 * Connects the cover block in the settings with CoverOptions, which does the work on tickets and
 * capabilities, and words the differences between two settings. Each conversion builds a fresh
 * CoverOptions from the settings at hand, as these tell which sides are possible. Model flags
 * decide which paper properties are converted and mentioned.
 */
#include "features/covers/cover_page_core.h"

#include "blocks/block_access.h"
#include "features/covers/cover_options_core.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"
#include "settings/states/dev_mode_states.h"

CoverOptions CFeatureFrontBackCoverCore::GetOptions(IDevMode* settings) const {
    return CoverOptions(GetConfigurator(), settings,
                        {.size = HasModelFlag(u"PAPERSIZE"),
                         .type = HasModelFlag(u"PAPERTYPE"),
                         .source = HasModelFlag(u"PAPERSOURCE")});
}

// --- Tickets and capabilities ---

bool CFeatureFrontBackCoverCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    // Starts from the stored cover, so what the ticket leaves open keeps its value. The block is
    // written back only if Read succeeds.
    auto cover = ReadBlock<CoverPageData>(target, GetFeatureId());
    return GetOptions(target).Read(*ticket, cover) && WriteBlock(target, GetFeatureId(), cover);
}

bool CFeatureFrontBackCoverCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    return GetOptions(source).Write(ReadBlock<CoverPageData>(source, GetFeatureId()), *ticket);
}

bool CFeatureFrontBackCoverCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    return GetOptions(source).Offer(ReadBlock<CoverPageData>(source, GetFeatureId()),
                                    *capabilities);
}

bool CFeatureFrontBackCoverCore::ConvertDevModeToPrintTicketIfSupported(CPSParser* tested,
                                                                        IDevMode* source,
                                                                        CPSParser* ticket) {
    // One ticket is asked whether it has a cover feature, another receives the result. An answer
    // of no gives false and leaves the receiving ticket alone.
    return tested && CoverOptions::AreIn(*tested) && ConvertDevModeToPrintTicket(source, ticket);
}

// --- Words ---

std::u16string CFeatureFrontBackCoverCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<CoverPageData>(first, GetFeatureId());
    const auto now = ReadBlock<CoverPageData>(second, GetFeatureId());
    ChangeText text;
    if (now.Mode != old.Mode) {
        const std::u16string mode = DescribeValue(now.Mode);
        text.Add(GetControlText(u"CoverMode"), mode.empty() ? DescribeMissingValue() : mode);
        // A mode without a text is reported as missing, and the rest is dropped, since details of
        // an unknown mode would tell the reader nothing.
        if (mode.empty()) return text.Text();
    }
    // When covers were turned off, the mode is the whole news; option and paper no longer count.
    if (now.Mode == kCoverNone) return text.Text();

    // All of a new cover is news.
    const auto add = [&](LPCWSTR control, CapabilityType feature, WORD before, WORD after) {
        // Going from no covers to a front cover with option 1 names the option even if the old
        // record already held 1, because it had no effect before.
        if (old.Mode != kCoverNone && after == before) return;
        const std::u16string value =
            GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(feature), after);
        // Only an option without a text is called missing. For paper the empty text is passed on
        // as it is.
        const bool isMissing = value.empty() && feature == kFeatureCoverOption;
        text.Add(GetControlText(control), isMissing ? DescribeMissingValue() : value);
    };
    add(u"CoverOption", kFeatureCoverOption, old.Option, now.Option);
    if (HasModelFlag(u"PAPERSIZE") &&
        (old.Mode == kCoverNone || HasOwnCoverSize(GetConfigurator(), now)))
        add(u"CoverSize", kFeaturePaperSize, old.Size.Value, now.Size.Value);
    if (HasModelFlag(u"PAPERSOURCE"))
        add(u"CoverSource", kFeaturePaperSource, old.Source, now.Source);
    if (HasModelFlag(u"PAPERTYPE")) add(u"CoverType", kFeaturePaperType, old.Type, now.Type);
    return text.Text();
}
