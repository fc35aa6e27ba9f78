// The editor of special pages follows the kind of page, and what the settings allow.
#include <algorithm>
#include <cstring>

#include "controls/control_interfaces.h"
#include "core/arrays.h"
#include "features/covers/special_pages.h"
#include "features/layout/duplex.h"
#include "framework/control_set.h"
#include "framework/page_interface.h"
#include "pages/change_validation.h"
#include "platform/windows/input.h"
#include "platform/windows/window_place.h"
#include "settings/states/conflict_messages.h"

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

// Every value is free for this id, so a list that can't be used shows no sign.
constexpr DWORD kTriedNothing = 0;

// Where a trial puts the page; any will do.
constexpr PageRange kAnyPage{1, 1};

WORD FindPicture(CapabilityType feature, WORD value) {
    for (const auto& known : kCoverPictures)
        if (known.feature == feature && known.value == value) return known.picture;
    return 0;
}

}  // namespace

const CFeatureSpecialPages::Kind CFeatureSpecialPages::kKinds[3] = {
    {PageKind::Cover, u"Cover", kFieldCoverSource, kFieldCoverType},
    {PageKind::Insert, u"Insert", kFieldInsertSource, kFieldInsertType},
    {PageKind::Exception, u"Exception", kFieldExceptionSource, kFieldExceptionType},
};

const CFeatureSpecialPages::Kind& CFeatureSpecialPages::FindKind(PageKind kind) {
    return *std::ranges::find(kKinds, kind, &Kind::kind);
}

// --- The editor's page among the other settings ---

// The record that the rules fall back to: they find nothing to correct in it.
CoverPageData CFeatureSpecialPages::GetUnusedCover() const {
    auto cover = ReadBlock<SpecialPagesData>(GetPage()->GetScratchDevMode(), GetFeatureId()).Cover;
    cover.Mode = kCoverNone;
    return cover;
}

// The editor's page as the only special one.
SpecialPagesData CFeatureSpecialPages::ReadTriedPage() const {
    SpecialPagesList pages;
    pages.SetCover(GetKind() == PageKind::Cover ? ReadCover() : GetUnusedCover());
    if (GetKind() == PageKind::Insert) pages.AddInsertPages(ReadInsert(), {kAnyPage});
    if (GetKind() == PageKind::Exception) pages.AddExceptionPages(ReadException(), {kAnyPage});
    return pages.ToBlock();
}

CDevModeHolder CFeatureSpecialPages::CopyWithTriedPage() const {
    IDevMode* working = GetWorkingDevMode();
    CDevModeHolder copy(working->Clone(working, kPlainCopy));
    copy->SetDefaultDevMode(GetPage()->GetDefaultDevMode());
    copy->SetScratchDevMode(GetPage()->GetScratchDevMode());
    WriteBlock(copy.Get(), GetFeatureId(), ReadTriedPage());
    return copy;
}

// Settings to try single values on. The others have made way for the page already, or every value
// would be blamed for that.
CDevModeHolder CFeatureSpecialPages::MakeTrial() const {
    CDevModeHolder trial = CopyWithTriedPage();
    if (ValidateDevModeChange(GetFeatureId(), nullptr, trial.Get(), GetPage()->GetDefaultDevMode()))
        WriteBlock(trial.Get(), GetFeatureId(), ReadTriedPage());
    return trial;
}

// The user has chosen one thing; the editor's other choices make way. Other settings do so only
// when the page is added, or the page as a whole does, and that is when the user hears of it.
void CFeatureSpecialPages::FitToSettings() {
    GetToolTips()->HideTrackingTip();  // of an earlier choice
    const CDevModeHolder trial = MakeTrial();
    // A fixed cover has come back already, without a word. It is told against the settings before,
    // unless the user has only just turned to covers.
    const bool isCoverChanged = GetKind() == PageKind::Cover && m_shownKind == PageKind::Cover;
    IDevMode* const before = isCoverChanged ? GetWorkingDevMode() : nullptr;
    const SpecialPagesData tried = ReadTriedPage();
    if (before) WriteBlock(trial.Get(), GetFeatureId(), tried);
    std::u16string message;
    UIValidationManager::ValidateUI(GetConfigurator(), GetFeatureId(), before, trial.Get(),
                                    GetPage()->GetDefaultDevMode(), &message, true, nullptr,
                                    nullptr);
    const auto fitted = ReadBlock<SpecialPagesData>(trial.Get(), GetFeatureId());
    if (std::memcmp(&fitted, &tried, sizeof(tried)) == 0) return;

    if (CountInserts(fitted) > 0) {
        ShowPaper(fitted.Inserts[0].Source, fitted.Inserts[0].Type);
    } else if (CountExceptions(fitted) > 0) {
        ShowPaper(fitted.Exceptions[0].Source, fitted.Exceptions[0].Type);
        m_duplexMode = fitted.Exceptions[0].Duplex;
    } else if (GetKind() == PageKind::Cover && fitted.Cover.Mode != kCoverNone) {
        ShowPaper(fitted.Cover.Source, fitted.Cover.Type);
        m_cover = fitted.Cover;
    } else {
        return;
    }
    if (!message.empty()) GetToolTips()->ShowTrackingTip(message.c_str());
}

// 0: there is none.
WORD CFeatureSpecialPages::FindFreeValue(const Column& column, IDevMode* trial) const {
    for (const PictureColumn::Choice& choice : GetChoices(column, trial))
        if (trial->TryFeatureValue(column.tried, choice.value, nullptr) != kValueRefused)
            return choice.value;
    return 0;
}

// The first value that is free takes the place of one that isn't offered. False when there is none.
bool CFeatureSpecialPages::CompleteCover() {
    if (m_covers.Find(m_cover.Mode) < 0)
        m_cover.Mode = FindFreeValue(kColumns[0], CopyWithTriedPage().Get());
    if (m_options.Find(m_cover.Option) < 0)
        m_cover.Option = FindFreeValue(kColumns[1], CopyWithTriedPage().Get());
    return m_cover.Mode != kCoverNone && m_cover.Option != 0;
}

// --- What shows ---

// A column gives them the ids behind that of its picture.
std::vector<BYTE> CFeatureSpecialPages::GetRadios(const Column& column) const {
    std::vector<BYTE> radios;
    for (BYTE id = column.id + 1; GetControl(id); ++id) radios.push_back(id);
    return radios;
}

// The picture beside the covers is in no panel: it shows for all kinds.
void CFeatureSpecialPages::ShowPanels() {
    static constexpr struct {
        PageKind kind;
        ControlSet controls;
    } kPanels[] = {
        {PageKind::Insert, {kBefore, kAfter, kInsertPages, kInsertExample}},
        {PageKind::Exception,
         {kExceptionCaption, kExceptionPages, kExceptionExample, kDuplexFrame, kDuplex}},
        {PageKind::Cover, {kOptionFrame, kOptions}},
    };
    m_shownKind = GetKind();
    for (const auto& [kind, controls] : kPanels)
        for (const BYTE id : controls) ShowControl(id, kind == GetKind());
    for (const Column& column : kColumns)
        for (const BYTE id : GetRadios(column)) ShowControl(id, column.kind == GetKind());
}

WORD CFeatureSpecialPages::FindKindPicture() const {
    if (GetKind() == PageKind::Exception) return kOtherPaper;
    if (GetKind() == PageKind::Insert)
        return m_before.IsChecked() ? kSheetBeforePages : kSheetAfterPage;
    return FindPicture(kFeatureCoverPage, m_cover.Mode);
}

// The kind can be chosen in any case.
bool CFeatureSpecialPages::CanEdit() const {
    return GetState() == kStateEnabled && (GetKind() != PageKind::Cover || m_isAnyCoverFree);
}

void CFeatureSpecialPages::UpdateColumn(const Column& column, IDevMode* trial) {
    // Reasons would show over what stands there now.
    if (column.kind != GetKind()) {
        for (const BYTE id : GetRadios(column)) GetToolTips()->RemoveTool(GetFirstId() | id);
        return;
    }
    (this->*column.column).UpdateStates(trial, column.tried, GetState(), GetToolTips(), *this);

    // What excludes covers altogether is no reason of a single value, so no trial tells it.
    CCoreArrayEx<FeatureReason> reasons;
    if (column.kind != PageKind::Cover || GetState() != kStateEnabled || m_isAnyCoverFree ||
        GetWorkingDevMode()->GetFeatureState(kFeatureCoverPage, &reasons, kAllChecks) ==
            kStateEnabled)
        return;
    const std::u16string text = ComposeConflictMessage(reasons, GetConfigurator(), GetID());
    for (const BYTE id : GetRadios(column)) {
        EnableWindow(GetControl(id), FALSE);
        GetToolTips()->AddRectTool(GetFirstId() | id, RectInParent(GetControl(id)), text.c_str());
    }
}

void CFeatureSpecialPages::UpdateLists(IDevMode* trial) {
    for (const BYTE id :
         {kList, kPaperFrame, kSourceCaption, kSource, kTypeCaption, kType, kOptionFrame})
        EnableWindow(GetControl(id), CanEdit());
    const Kind& kind = FindKind(GetKind());
    const DWORD kindId = GetState() == kStateEnabled ? DWORD{GetFeatureId()} : kTriedNothing;
    m_kind.UpdateSelectedItemState(GetWorkingDevMode(), kindId);
    m_source.UpdateSelectedItemState(trial, CanEdit() ? kind.source : kTriedNothing);
    m_type.UpdateSelectedItemState(trial, CanEdit() ? kind.type : kTriedNothing);
}

void CFeatureSpecialPages::UpdateEditor() {
    if (GetState() == kStateHidden) return;
    const bool isCover = GetKind() == PageKind::Cover && CompleteCover();
    const CDevModeHolder trial = MakeTrial();
    m_isCoverFree = isCover && trial->TryFeatureValue(kFieldSpecialCoverMode, m_cover.Mode,
                                                      nullptr) != kValueRefused;
    m_isAnyCoverFree = m_isCoverFree || (isCover && FindFreeValue(kColumns[0], trial.Get()) != 0);

    ShowPanels();
    m_covers.Select(m_cover.Mode);
    m_covers.Show(FindKindPicture());
    m_options.Select(m_cover.Option);
    m_options.Show(FindPicture(kFeatureCoverOption, m_cover.Option));
    m_duplex.Select(m_duplexMode);
    const auto pages = ReadBlock<OrientationData>(trial.Get(), kFeatureOrientation);
    m_duplex.Show(FindDuplexPicture(m_duplexMode, false, pages));

    for (const Column& column : kColumns) UpdateColumn(column, trial.Get());
    UpdateLists(trial.Get());
    const bool hasPages = CanEdit() && m_after.IsChecked();
    EnableWindow(m_insertPages, hasPages);
    EnableWindow(GetControl(kInsertExample), hasPages);
    UpdateButtons();
}

bool CFeatureSpecialPages::UpdateState(IDevMode* settings) {
    const bool hasChanged = CFeature::UpdateState(settings);
    UpdateEditor();
    return hasChanged;
}
