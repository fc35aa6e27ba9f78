#include "features/covers/first_last_page.h"

namespace {

enum : BYTE { kSource = 13, kType = 15 };

// Options of these fields, for the first page and for the last one.
constexpr DWORD kTypeOptions[] = {kFieldFirstPageType, kFieldLastPageType};
constexpr DWORD kSourceOptions[] = {kFieldFirstPageSource, kFieldLastPageSource};

}  // namespace

std::span<const SettingRow> CFeatureFirstLastPage::GetRows() const {
    static constexpr SettingRow kRows[] = {
        FrameRow(),
        ListRow(kSource, u"*Source", u"*SourceCombo"),
        ListRow(kType, u"*Type", u"*TypeCombo"),
    };
    return kRows;
}

bool CFeatureFirstLastPage::HasRow(BYTE id) const {
    return id != kType || HasModelFlag(u"PAPERTYPE");
}

ListField CFeatureFirstLastPage::GetField(BYTE id) const {
    const bool isLast = GetFeatureId() == kFeatureLastPage;
    if (id == kType) return {offsetof(EndPageData, Type), kTypeOptions[isLast], kFeaturePaperType};
    return {offsetof(EndPageData, Source), kSourceOptions[isLast], kFeaturePaperSource, true};
}

// Without a source of its own, the page is like the others.
bool CFeatureFirstLastPage::IsUsed(BYTE id) const {
    return id != kType || m_value.Source != 0;
}
