// The editor of special pages follows the kind of page, and what the settings allow.
#include <algorithm>

#include "features/covers/special_pages.h"
#include "framework/page_interface.h"
#include "pages/change_validation.h"
#include "platform/windows/input.h"

namespace {

constexpr WORD kSheetAfterPage = 2113;
constexpr WORD kSheetBeforePages = 2114;
constexpr WORD kOtherPaper = 2115;

// Of covers by their sides, and by how they are printed.
constexpr struct {
    CapabilityType feature;
    WORD value;
    WORD picture;
} kCoverPictures[] = {
    {kFeatureCoverPage, kCoverFront, 2108},
    {kFeatureCoverPage, kCoverBack, 2109},
    {kFeatureCoverPage, kCoverFrontAndBack, 2110},
    {kFeatureCoverOption, 1, 2111},
    {kFeatureCoverOption, 2, 2003},
    {kFeatureCoverOption, 3, 2003},
    {kFeatureCoverOption, 4, 2112},
};

// Where a trial puts the page; any will do.
constexpr PageRange kAnyPage{1, 1};

WORD FindPicture(CapabilityType feature, WORD value) {
    for (const auto& known : kCoverPictures)
        if (known.feature == feature && known.value == value) return known.picture;
    return 0;
}

}  // namespace

const CFeatureSpecialPages::Kind CFeatureSpecialPages::kKinds[3] = {
    {PageKind::Cover, u"Cover", 177, 176},
    {PageKind::Insert, u"Insert", 207, 206},
    {PageKind::Exception, u"Exception", 204, 201},
};

const CFeatureSpecialPages::Kind& CFeatureSpecialPages::FindKind(PageKind kind) {
    return *std::ranges::find(kKinds, kind, &Kind::kind);
}

// --- The editor's page among the other settings ---

// With that page alone. What can be said against covers is said of the setting for printers that
// have no other special pages.
CDevModeHolder CFeatureSpecialPages::MakeTrial() const {
    IDevMode* working = GetWorkingDevMode();
    if (!working) return CDevModeHolder();
    CDevModeHolder trial(working->Clone(working, 0));
    trial->SetDefaultDevMode(GetPage()->GetDefaultDevMode());
    trial->SetScratchDevMode(GetPage()->GetScratchDevMode());
    SpecialPagesList pages;
    if (GetKind() == PageKind::Insert) pages.AddInsertPages(ReadInsert(), {kAnyPage});
    if (GetKind() == PageKind::Exception) pages.AddExceptionPages(ReadException(), {kAnyPage});
    WriteBlock(trial.Get(), GetFeatureId(), pages.ToBlock());
    if (GetKind() == PageKind::Cover) WriteBlock(trial.Get(), kFeatureCoverPage, ReadCover());
    return trial;
}

// The user has chosen one thing; the others make way.
void CFeatureSpecialPages::FitToSettings() {
    const CDevModeHolder trial = MakeTrial();
    const bool isCover = GetKind() == PageKind::Cover;
    if (!trial ||
        !ValidateDevModeChange(isCover ? DWORD{kFeatureCoverPage} : DWORD{GetFeatureId()}, nullptr,
                               trial.Get(), GetPage()->GetDefaultDevMode(), false))
        return;
    if (isCover) {
        const auto cover = ReadBlock<CoverPageData>(trial.Get(), kFeatureCoverPage);
        if (cover.Mode == kCoverNone) return;
        ShowPaper(cover.Source, cover.Type);
        m_cover.Mode = cover.Mode;
        m_cover.Option = cover.Option;
        return;
    }
    const SpecialPagesList pages(ReadBlock<SpecialPagesData>(trial.Get(), GetFeatureId()));
    if (const auto row = pages.FindRowForPage(PageKind::Insert, kAnyPage.first)) {
        const InsertRecord& insert = pages.GetInsert(*row);
        ShowPaper(insert.Source, insert.Type);
    } else if (const auto range = pages.FindRowForPage(PageKind::Exception, kAnyPage.first)) {
        const ExceptionRecord& exception = pages.GetException(*range);
        ShowPaper(exception.Source, exception.Type);
        m_duplexMode = exception.Duplex;
    }
}

// The first value that is free takes the place of one that isn't offered; 0: there is none.
WORD CFeatureSpecialPages::PickValue(const Column& column, IDevMode* trial, WORD value) const {
    if ((this->*column.column).Find(value) >= 0) return value;
    for (const PictureColumn::Choice& choice : GetChoices(column, trial))
        if (trial->TryFeatureValue(column.tried, choice.value, nullptr) != kValueRefused)
            return choice.value;
    return 0;
}

// --- What shows ---

void CFeatureSpecialPages::ShowPanels() {
    static constexpr struct {
        BYTE first;
        BYTE end;
        PageKind kind;
    } kPanels[] = {
        {kBefore, kExceptionCaption, PageKind::Insert},
        {kExceptionCaption, kPaperFrame, PageKind::Exception},
        {kOptionFrame, kDuplexFrame, PageKind::Cover},
        {kDuplexFrame, kDuplexFrame + 1, PageKind::Exception},
        {kCovers + 1, kOptions, PageKind::Cover},
        {kOptions, kDuplex, PageKind::Cover},
        {kDuplex, kEnd, PageKind::Exception},
    };
    for (const auto& panel : kPanels)
        for (BYTE id = panel.first; id < panel.end; ++id) ShowControl(id, panel.kind == GetKind());
}

WORD CFeatureSpecialPages::FindKindPicture() const {
    if (GetKind() == PageKind::Exception) return kOtherPaper;
    if (GetKind() == PageKind::Insert)
        return m_before.IsChecked() ? kSheetBeforePages : kSheetAfterPage;
    return FindPicture(kFeatureCoverPage, m_cover.Mode);
}

void CFeatureSpecialPages::UpdateEditor() {
    if (GetState() == kStateHidden) return;
    const CDevModeHolder trial = MakeTrial();
    if (!trial) return;
    if (GetKind() == PageKind::Cover) {
        m_cover.Mode = PickValue(kColumns[0], trial.Get(), m_cover.Mode);
        m_cover.Option = PickValue(kColumns[1], trial.Get(), m_cover.Option);
        m_isCoverFree =
            m_cover.Mode != kCoverNone && m_cover.Option != 0 &&
            trial->TryFeatureValue(kFeatureCoverPage, m_cover.Mode, nullptr) != kValueRefused;
    }
    ShowPanels();
    m_covers.Select(m_cover.Mode);
    m_covers.Show(FindKindPicture());
    m_options.Select(m_cover.Option);
    m_options.Show(FindPicture(kFeatureCoverOption, m_cover.Option));
    m_duplex.Select(m_duplexMode);
    m_duplexPictures.LoadFromSettings(trial.Get());
    m_duplex.Show(m_duplexPictures.Find(m_duplexMode));

    for (const Column& column : kColumns) {
        if (column.kind == GetKind())
            (this->*column.column)
                .UpdateStates(trial.Get(), column.tried, GetState(), GetToolTips(), *this);
        else  // reasons would show over what stands there now
            for (UINT id = column.id + 1; id < column.id + 20u; ++id)
                GetToolTips()->RemoveTool(GetFirstId() | id);
    }
    const bool isEnabled = GetState() == kStateEnabled;
    EnableWindow(m_insertPages, isEnabled && m_after.IsChecked());
    EnableWindow(GetControl(kInsertExample), isEnabled && m_after.IsChecked());
    UpdateButtons();
}

bool CFeatureSpecialPages::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeature::UpdateState(settings);
    UpdateEditor();
    return hasChanged;
}
