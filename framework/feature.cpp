/*
 * Places a feature's controls on a page, keeps them in step with the constraint state of the
 * settings and tells the page what the user does. Create stores the parent, place, page and index
 * before OnCreate makes the controls. The index forms the high byte of the control ids, and
 * through it messages, tips and the search for controls find their way back to the feature.
 * Choices come in through Dispatch and leave through ReportChange. Compare needs no controls and
 * asks a data part made for that one call.
 */
#include "framework/feature.h"

#include "controls/control_interfaces.h"
#include "core/arrays.h"
#include "framework/feature_core.h"
#include "framework/message_box.h"
#include "framework/page_interface.h"
#include "platform/drawing/regions.h"
#include "platform/windows/input.h"
#include "printer/feature_names.h"
#include "settings/states/conflict_messages.h"

CFeature::CFeature(IConfigurator* configurator, DWORD featureId)
    : CControlOwner(configurator), m_featureId(static_cast<CapabilityType>(featureId)) {}

std::u16string CFeature::Compare(IDevMode* first, IDevMode* second) {
    // The data part lives only for this call. A feature id for which none is made gives an empty
    // text.
    const std::unique_ptr<IFeatureCore> core = CreateFeatureCore(GetConfigurator(), m_featureId);
    return core ? core->Compare(first, second) : std::u16string();
}

bool CFeature::Create(HWND parent, IXMLDOMNode* node, const RECT& rect, IDevMode* working,
                      IFeaturePage* page, BYTE index) {
    LoadFromNode(node);
    m_parent = parent;
    m_rect = rect;
    m_page = page;
    // GetFirstId is built from the index, so it has to be set before OnCreate makes controls with
    // ids.
    m_index = index;
    return OnCreate(working);
}

bool CFeature::OnCreate(IDevMode*) {
    CreateRows(m_rect);
    return true;
}

void CFeature::AttachToPage(IFeaturePage* page) {
    if (page) page->AddFeature(this);
}

void CFeature::GetRect(RECT& rect) {
    // m_rect keeps the unscrolled place. With a top of 100 and the page scrolled by 40, the result
    // has a top of 60.
    rect = Moved(m_rect, 0, m_page ? -m_page->GetScrollPosition() : 0);
}

std::u16string CFeature::GetID() const {
    const std::u16string id = CControlOwner::GetID();
    return id.empty() ? FeatureIdNameMap::GetName(m_featureId) : id;
}

std::vector<HWND> CFeature::GetControls() const {
    std::vector<HWND> controls = ChildWindows(m_parent);
    // The parent may hold the controls of other features too. An id of 0x0305 belongs to the
    // feature with index 3 and is dropped from the list of any other.
    std::erase_if(controls,
                  [this](HWND control) { return GetOwnerIndex(GetDlgCtrlID(control)) != m_index; });
    return controls;
}

void CFeature::EnableControls(bool enable) {
    for (const HWND control : GetControls()) EnableWindow(control, enable);
}

void CFeature::ShowControls(bool show) {
    for (const HWND control : GetControls()) ShowWindow(control, show ? SW_SHOW : SW_HIDE);
}

// The reasons of a disabled feature may change while it stays disabled.
bool CFeature::UpdateState(IDevMode* settings) {
    if (!settings) return false;
    CCoreArrayEx<FeatureReason> reasons;
    const DWORD before = m_state;
    m_state = settings->GetFeatureState(m_featureId, &reasons, m_skippedChecks);
    // An unchanged state ends here unless it is the disabled one, whose tip may need new words.
    if (m_state == before && m_state != kStateDisabled) return false;

    if (m_state == kStateHidden) ShowControls(false);
    if (before == kStateHidden) ShowControls(true);
    // From hidden to disabled, the controls are first shown and then disabled. From disabled to
    // disabled, they are left alone and only the text below is renewed.
    if (m_state == kStateEnabled || (m_state == kStateDisabled && before != kStateDisabled))
        EnableControls(m_state == kStateEnabled);
    std::u16string text;
    if (m_state == kStateDisabled)
        text = ComposeConflictMessage(reasons, GetConfigurator(), GetID());
    // The text is empty in any state but disabled, so leaving that state takes the old tip away.
    SetFeatureAreaTooltip(m_page, this, text.empty() ? nullptr : text.c_str());
    return true;
}

void CFeature::OnHelp(HELPINFO* info) {
    if (info) ShowHelpOf(static_cast<UINT>(info->iCtrlId));
}

BOOL CFeature::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                    LRESULT& result, DWORD mapId) {
    if (mapId != 0) return FALSE;
    if (message != WM_HELP) return ReflectNotification(window, message, wParam, lParam, result);
    OnHelp(reinterpret_cast<HELPINFO*>(lParam));
    result = 1;
    return TRUE;
}

BOOL CFeature::Dispatch(std::span<const MessageEntry> map, HWND window, UINT message, WPARAM wParam,
                        LPARAM lParam, LRESULT& result, DWORD mapId) {
    for (MessageEntry entry : map) {
        // Each entry is a copy, so the shared map stays as written. Entries that name controls get
        // the feature's index: with index 3, id 5 becomes 0x0305. Entries for plain messages carry
        // no control ids and pass unchanged.
        if (entry.kind != MessageEntry::Kind::Message) {
            entry.first = GetFirstId() | LocalId(entry.first);
            entry.last = GetFirstId() | LocalId(entry.last);
        }
        // Passing one entry at a time keeps the order of the map, and the first entry that handles
        // the message ends the search.
        if (CMessageMap::Dispatch({&entry, 1}, window, message, wParam, lParam, result, mapId))
            return TRUE;
    }
    return FALSE;
}

IToolTipSupport* CFeature::GetToolTips() {
    return m_page ? m_page->GetToolTips() : nullptr;
}

bool CFeature::HasModelFlag(std::u16string_view attribute) const {
    return ::HasModelFlag(GetConfigurator(), m_featureId, attribute);
}

IDevMode* CFeature::GetWorkingDevMode() const {
    return m_page ? m_page->GetWorkingDevMode() : nullptr;
}

void CFeature::ReportChange() {
    // Before Create there is no page, and the report is dropped.
    if (m_page) m_page->GetPageBase()->OnDataChanged(this);
}

void CFeature::ReportHover() {
    if (m_page) m_page->GetPageBase()->OnDataChanging(this);
}

void CFeature::ShowStaplePositionWarning() {
    if (IDevMode* working = GetWorkingDevMode())
        ShowStaplePositionBox(GetConfigurator(), working->GetStaplePositionWarning(),
                              GetActiveWindow());
}

void SetFeatureAreaTooltip(IFeaturePage* page, IFeature* feature, LPCWSTR text) {
    if (!page || !feature) return;
    IToolTipSupport* tips = page->GetToolTips();
    // The old tip goes first, so a null text only removes it and repeated calls leave a single
    // tip. The new one covers the place where the feature is scrolled at this moment.
    tips->RemoveTool(feature->GetIndex());
    if (!text) return;
    RECT rect{};
    feature->GetRect(rect);
    tips->AddRectTool(feature->GetIndex(), rect, text);
}
