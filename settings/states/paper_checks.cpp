// What the model says of papers, and what papers forbid.
#include <algorithm>
#include <charconv>
#include <iterator>

#include "blocks/block_access.h"
#include "printer/model_records.h"
#include "settings/states/dev_mode_states.h"
#include "settings/states/reasons.h"

namespace {

constexpr WORD kUsualEnvelopeType = 8;

constexpr LPCWSTR kHasOwnSource = u"PAPERSOURCE";
constexpr LPCWSTR kHasOwnSize = u"PAPERSIZE";
constexpr LPCWSTR kHasOwnType = u"PAPERTYPE";

constexpr WORD OrUsual(int value, WORD usual) {
    return value ? static_cast<WORD>(value) : usual;
}

// A number in words of the model, without the heap: lists ask this for each of their values.
struct NumberText {
    explicit NumberText(WORD number) {
        char digits[5];
        char* end = std::to_chars(digits, std::end(digits), number).ptr;
        *std::copy(digits, end, text) = u'\0';
    }
    WCHAR text[6];
};

}  // namespace

// --- The model's papers ---

WORD CDevModeStates::GetEnvelopePaperType() const {
    return OrUsual(GetModelNumber(kFeaturePaperType, u"ENVELOPE"), kUsualEnvelopeType);
}

WORD CDevModeStates::GetFirstTraySource() const {
    return static_cast<WORD>(GetModelNumber(kFeaturePaperSource, u"TRAY1"));
}

WORD CDevModeStates::GetAutoSource() const {
    return OrUsual(GetModelNumber(kFeaturePaperSource, u"AUTO"), kAutomaticSource);
}

bool CDevModeStates::HasFitPage() const {
    return HasModelFlag(kFeatureLayoutOptions, u"FITPAGE");
}
bool CDevModeStates::HasPsFitPage() const {
    return HasModelFlag(kFeatureScaling, u"PSFITPAGE");
}

bool CDevModeStates::PaperSizeHasFlag(LPCWSTR flag, WORD size) {
    if (size == 0) size = Value(kFeaturePaperSize);
    const ConfigItem* item = m_configurator->FindItem(kFeaturePaperSize, u"VALUE=%u", size);
    return item && item->GetBoolAttribute(flag);
}

// --- Paper that covers, separators and end pages have of their own ---

// The list of special pages has no place for a cover's size, and a printed cover is a page of the
// document.
bool HasOwnCoverSize(IConfigurator* configurator, const CoverPageData& cover) {
    const ConfigElement* covers = configurator->GetFeatureNode(kFeatureCoverPage);
    return cover.Option == kCoverBlank && covers && covers->GetBoolAttribute(kHasOwnSize) &&
           !configurator->GetFeatureNode(kFeatureSpecialPages);
}

bool CDevModeStates::IsOhpSeparatorOn(WORD* source) {
    const auto separator = ReadBlock<SeparatorData>(this, kFeatureTransparencySeparator);
    if (separator.Mode == 0) return false;
    if (source)
        *source =
            HasModelFlag(kFeatureTransparencySeparator, kHasOwnSource) ? separator.Source : WORD{0};
    return true;
}

std::optional<WORD> CDevModeStates::GetCoverField(const ConstraintField& field, LPCWSTR attribute) {
    if (Value(kFeatureCoverPage) == kCoverNone || !HasModelFlag(kFeatureCoverPage, attribute))
        return std::nullopt;
    return Value(field);
}

std::optional<WORD> CDevModeStates::GetCoverSource() {
    return GetCoverField(field::kCoverSource, kHasOwnSource);
}
std::optional<WORD> CDevModeStates::GetCoverSize() {
    if (!HasOwnCoverSize(m_configurator, ReadBlock<CoverPageData>(this, kFeatureCoverPage)))
        return std::nullopt;
    return GetCoverField(field::kCoverSize, kHasOwnSize);
}
std::optional<WORD> CDevModeStates::GetCoverType() {
    return GetCoverField(field::kCoverType, kHasOwnType);
}

std::optional<WORD> CDevModeStates::GetPageType(DWORD pageId) {
    const auto page = ReadBlock<EndPageData>(this, pageId);
    if (page.Source == 0 || !HasModelFlag(pageId, kHasOwnType)) return std::nullopt;
    return page.Type;
}

bool CDevModeStates::IsConstrainedByPageSource(DWORD id, DWORD pageId) {
    return HasModelFlag(pageId, kHasOwnSource) &&
           IsFeatureConstrained(id, kFeaturePaperSource,
                                ReadBlock<EndPageData>(this, pageId).Source);
}

bool CDevModeStates::IsConstrainedByPageType(DWORD id, DWORD pageId) {
    const std::optional<WORD> type = GetPageType(pageId);
    return type && IsFeatureConstrained(id, kFeaturePaperType, *type);
}

bool CDevModeStates::IsConstrainedByCoverSource(DWORD id) {
    const std::optional<WORD> source = GetCoverSource();
    return source && IsFeatureConstrained(id, kFeaturePaperSource, *source);
}

bool CDevModeStates::IsConstrainedByCoverType(DWORD id) {
    const std::optional<WORD> type = GetCoverType();
    return type && IsFeatureConstrained(id, kFeaturePaperType, *type);
}

bool CDevModeStates::IsConstrainedByCoverSize(DWORD id) {
    const std::optional<WORD> size = GetCoverSize();
    return size && IsConstrainedByPaperSize(id, *size);
}

// --- What a paper size forbids ---

// An entry of the model that covers the question decides, whatever it answers; only without one
// does the paper's keyword count.
template <class AskBySize, class AskByKeyword>
bool CDevModeStates::IsForbiddenByPaper(WORD size, AskBySize askBySize, AskByKeyword askByKeyword) {
    if (size == 0 && HasCapability(kCapabilityLockMode)) return false;
    // The model's constraints know one number for all papers that are not standard.
    const WORD asked = std::min(size, kFreeCustomPaper);
    ConfigConstraint* record = nullptr;
    const bool forbidden = askBySize(asked, &record);
    if (size == kFreeCustomPaper || size >= kUserCustomPaper)
        return CheckCustomPaperLimits(forbidden, record, size);
    if (record) return forbidden;
    const ConfigItem* item = m_configurator->FindItem(kFeaturePaperSize, u"VALUE=%u", asked);
    const ConfigAttribute* keyword = item ? item->FindAttribute(u"PPDKEYWORD") : nullptr;
    return keyword ? askByKeyword(keyword->GetValue().c_str()) : forbidden;
}

bool CDevModeStates::IsConstrainedByPaperSize(DWORD id, WORD size) {
    return IsForbiddenByPaper(
        size,
        [&](WORD asked, ConfigConstraint** record) {
            return m_configurator->IsFeatureConstrained(id, kFeaturePaperSize, asked, record);
        },
        [&](LPCWSTR keyword) {
            return m_configurator->IsFeatureConstrainedByKeyword(id, kFeaturePaperSize, keyword);
        });
}

bool CDevModeStates::IsValueConstrainedByPaperSize(DWORD id, WORD value, WORD size, DWORD paperId) {
    return IsForbiddenByPaper(
        size,
        [&](WORD asked, ConfigConstraint** record) {
            return m_configurator->IsValueConstrained(id, value, paperId, asked, record);
        },
        [&](LPCWSTR keyword) {
            return m_configurator->IsValueConstrainedByKeyword(id, NumberText(value).text, paperId,
                                                               keyword);
        });
}

bool CDevModeStates::CheckDuplexPaper(Reasons& reasons) {
    const OutputPaper paper = GetOutputPaper();
    const DWORD duplex = GetDuplexFeatureId();
    const bool bySize = IsValueConstrainedByPaperSize(duplex, kDuplexShortEdge, paper.size);
    const bool byType = IsValueConstrainedByFeature(duplex, kDuplexShortEdge, kFeaturePaperType);
    if (bySize) reasons.Add(paper.fitted ? kReasonChangeFitToPageSize : kReasonChangePaperSize);
    if (byType) reasons.Add(kReasonChangePaperType);
    return bySize || byType;
}
