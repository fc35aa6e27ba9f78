// Finds another value for a setting whose value became forbidden.
#include "settings/states/value_pickers.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "printer/model_records.h"
#include "settings/states/dev_mode_states.h"
#include "settings/states/device_support.h"

namespace {

// The model's first item that passes.
template <class Passes>
std::optional<WORD> PickItem(IConfigurator* configurator, DWORD id, Passes passes) {
    const ConfigElement* element = configurator->GetFeatureNode(id);
    if (!element) return std::nullopt;
    for (const ConfigItem* item : element->GetItems())
        if (const WORD value = static_cast<WORD>(item->GetValue()); passes(value)) return value;
    return std::nullopt;
}

template <class Passes>
std::optional<WORD> PickPreferred(IConfigurator* configurator, DWORD id, WORD preferred,
                                  Passes passes) {
    if (passes(preferred)) return preferred;
    return PickItem(configurator, id, passes);
}

}  // namespace

// --- Media ---

JobMedia CDevModeStates::GetJobMedia() {
    return {GetOutputPaper(),
            GetCoverSize(),
            Value(kFeaturePaperType),
            GetCoverType(),
            GetPageType(kFeatureFirstPage),
            GetPageType(kFeatureLastPage)};
}

MediaConflicts CDevModeStates::FindMediaConflicts(DWORD id, WORD value, const JobMedia& media) {
    const auto byType = [&](std::optional<WORD> type) {
        return type && IsValueConstrained(id, value, kFeaturePaperType, *type);
    };
    return {IsValueConstrainedByPaperSize(id, value, media.paper.size),
            media.coverSize && IsValueConstrainedByPaperSize(id, value, *media.coverSize),
            byType(media.type),
            byType(media.coverType),
            byType(media.firstPageType),
            byType(media.lastPageType)};
}

// --- Output bins ---

bool BinConflicts::Any() const {
    return layout || percentScaling || fitToPage || media.Any() ||
           std::find(partners.begin(), partners.end(), true) != partners.end();
}

OutputBinContext CDevModeStates::GetOutputBinContext() {
    OutputBinContext context;
    for (std::size_t i = 0; i < kBinPartners.size(); ++i)
        context.partners[i] = Value(kBinPartners[i]);
    context.layout = GetConstrainingLayout();
    context.percentScaling = IsPercentScaling();
    context.media = GetJobMedia();
    return context;
}

BinConflicts CDevModeStates::FindBinConflicts(WORD bin, const OutputBinContext& context) {
    const auto isForbidden = [&](DWORD other, WORD value) {
        return IsValueConstrained(kFeatureOutputBin, bin, other, value);
    };
    BinConflicts conflicts;
    for (std::size_t i = 0; i < kBinPartners.size(); ++i) {
        const DWORD partner = kBinPartners[i].feature;
        const bool counts = partner != kFeatureBookletFinishing || context.layout == kLayoutBooklet;
        conflicts.partners[i] = counts && isForbidden(partner, context.partners[i]);
    }
    conflicts.layout = isForbidden(kFeatureLayoutOptions, context.layout);
    conflicts.percentScaling =
        context.percentScaling && isForbidden(kFeatureScaling, kScalingPercentage);
    conflicts.fitToPage =
        context.media.paper.fitted && isForbidden(kFeatureScaling, kScalingFitToPage);
    conflicts.media = FindMediaConflicts(kFeatureOutputBin, bin, context.media);
    return conflicts;
}

std::optional<WORD> CDevModeStates::PickOutputBin(const OutputBinContext& context, WORD preferred) {
    return PickPreferred(m_configurator, kFeatureOutputBin, preferred,
                         [&](WORD bin) { return !FindBinConflicts(bin, context).Any(); });
}

// --- Paper sources ---

PaperSourceContext CDevModeStates::GetPaperSourceContext(WORD size, WORD type) {
    return {size, type, m_configurator->GetManualFeederValue(),
            ReadBlock<OptionalTrayData>(this, kFeatureOptionalTray)};
}

SourceConflicts CDevModeStates::FindSourceConflicts(WORD source,
                                                    const PaperSourceContext& context) {
    return {IsValueConstrainedByPaperSize(kFeaturePaperSource, source, context.size),
            IsValueConstrained(kFeaturePaperSource, source, kFeaturePaperType, context.type),
            IsConstrainedByOptionalTrays(kFeaturePaperSource, source, context.trays),
            IsValueConstrained(kFeaturePaperSource, source, kFeatureOptionalMPManual,
                               context.manualFeeder)};
}

// Two-sided pages and booklets are turned by hand when the printer can't do it.
bool CDevModeStates::IsSourceConstrainedByManualDuplex(WORD source) {
    return IsDuplexUnitMissing() &&
           IsValueConstrainedByFeature(kFeaturePaperSource, source, kFeatureDuplexManual);
}
bool CDevModeStates::IsSourceConstrainedByBooklet(WORD source) {
    return IsBookletLayout() && IsDuplexUnitMissing() &&
           IsValueConstrained(kFeaturePaperSource, source, kFeatureDuplexManual, kDuplexLongEdge);
}

std::optional<WORD> CDevModeStates::PickPaperSource(const PaperSourceContext& context,
                                                    WORD preferred) {
    return PickPreferred(m_configurator, kFeaturePaperSource, preferred, [&](WORD source) {
        return !FindSourceConflicts(source, context).Any() &&
               !IsSourceConstrainedByManualDuplex(source) && !IsSourceConstrainedByBooklet(source);
    });
}

// Separators are another kind of paper than the pages: their source can't be found automatically,
// and the paper type says nothing of it.
std::optional<WORD> CDevModeStates::PickSeparatorSource(const PaperSourceContext& context,
                                                        WORD preferred) {
    const WORD automatic = GetAutoSource();
    return PickPreferred(m_configurator, kFeaturePaperSource, preferred, [&](WORD source) {
        const SourceConflicts conflicts = FindSourceConflicts(source, context);
        return source != automatic && !conflicts.paper && !conflicts.trays &&
               !conflicts.manualFeeder;
    });
}

// --- Paper types, qualities, trays ---

std::optional<WORD> CDevModeStates::PickPaperType(WORD size, WORD fallback) {
    const WORD first = IsEnvelopePaper(size) ? GetEnvelopePaperType() : fallback;
    return PickPreferred(m_configurator, kFeaturePaperType, first, [&](WORD type) {
        return !IsValueConstrainedByPaperSize(kFeaturePaperType, type, size);
    });
}

std::optional<WORD> CDevModeStates::PickQualityAllowedByLayout(WORD layoutType) {
    return PickItem(m_configurator, kFeatureQuality, [&](WORD quality) {
        return !IsValueConstrained(kFeatureQuality, quality, kFeatureLayoutOptions, layoutType);
    });
}

std::optional<WORD> CDevModeStates::PickValueAllowedByOptionalTrays(DWORD id, WORD current,
                                                                    const OptionalTrayData& trays) {
    return PickItem(m_configurator, id, [&](WORD value) {
        return value != current && !IsConstrainedByOptionalTrays(id, value, trays);
    });
}

// --- Places of staples and holes ---

bool CDevModeStates::IsStaplePositionConstrained(WORD position, WORD kind) const {
    return IsValueConstrained(kFeatureStaplePosition, position, kFeatureStapler, kind);
}

std::optional<WORD> CDevModeStates::PickFinishingPosition(const ConstraintField& field,
                                                          const FinishingPositionContext& context) {
    return PickItem(m_configurator, field.model, [&](WORD position) {
        const DWORD paperId = GetFeedPaperId(position, context.orientation);
        return !IsValueConstrainedByPaperSize(field.feature, context.kind, context.size, paperId) &&
               (field.feature != kFeatureStapler ||
                !IsStaplePositionConstrained(position, context.kind));
    });
}

// --- Kinds of held jobs ---

bool CDevModeStates::IsStoreValueRefused(WORD value, LONGLONG response) {
    switch (value) {
        case kJobNormal:
        case kJobProof:
        case kJobPrivate:
        case kJobDelay:
        case kJobSpool:
        case kJobStorePrint:
            return response == kResponseRefused;
        case kJobStore: {
            // A device that refuses secure boxes may still offer public ones.
            constexpr LONGLONG kPublicStore = kJobStore + 1;
            if (response == kResponseFree) return false;
            const DeviceSupport open(m_configurator, kPublicStore);
            return open.HasAnswered() && open.GetResponse(0) != kResponseFree;
        }
        default:
            return false;
    }
}

std::optional<WORD> CDevModeStates::PickValueAllowedByStorage(DWORD id, WORD preferred) {
    const StorageValues storage = GetStorageValues();
    const DeviceSupport first(m_configurator, preferred);
    const auto isAllowed = [&](WORD value, LONGLONG response) {
        return !IsValueConstrainedByStorage(id, value, storage) &&
               !(first.HasAnswered() && IsStoreValueRefused(value, response));
    };
    if (isAllowed(preferred, first.GetResponse(0))) return preferred;

    const ValueList values = GetItemValues(id);
    if (values.IsEmpty()) return std::nullopt;
    const DeviceSupport all(m_configurator, values);
    for (int i = 0; i < values.GetSize(); ++i) {
        const WORD value = static_cast<WORD>(values[i]);
        if (isAllowed(value, all.GetResponse(i))) return value;
    }
    return std::nullopt;
}
