// OK and Apply: every shown page has its say, and the last one acts for the whole sheet.
#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/job_blocks.h"
#include "core/log.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "pages/change_validation.h"
#include "pages/model_change.h"
#include "pages/page.h"
#include "platform/dialogs/message_box.h"
#include "platform/windows/message_loop.h"
#include "presets/preset_store.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "settings/store/document_request.h"

namespace {

constexpr std::size_t kReportRoom = 16384;

// For developers: what applying changes in the DEVMODE.
void ShowDevModeChanges(CCommonPageData& data, HWND owner) {
    const ConfigElement* debug =
        data.GetConfigurator()->GetProfile(FeatureIdNameMap::GetName(kFeatureDebug));
    if (!debug || !debug->GetBoolAttribute(u"SHOWDMCHANGES")) return;
    std::u16string report(kReportRoom, u'\0');
    data.GetWorking()->CompareDevMode(data.GetDocument()->GetDevModePtr(), report.data(),
                                      kReportRoom);
    if (report.front()) MessageBoxW(owner, report.c_str(), u"DEVMODE CHANGES", MB_OK);
}

// The job monitor shows stored jobs of this user.
void StoreJobMonitorUser(IConfigurator* configurator, IDevMode* settings) {
    std::u16string keyWord;
    if (const ConfigElement* maker =
            configurator->GetProfile(FeatureIdNameMap::GetName(kFeatureOEM)))
        if (const ConfigAttribute* monitor = maker->FindAttribute(u"JOBMONITOR"))
            keyWord = monitor->GetValue();
    if (keyWord.empty()) keyWord = configurator->GetRegistryKeyName();
    keyWord += u"JM";
    const auto job = ReadBlock<PrintHoldData>(settings, kFeaturePrintHold);
    CRegistryHandler(configurator, u"", 0, keyWord.c_str())
        .SetString(configurator->GetPrinterName(), std::u16string(FieldText(job.UserName)).c_str());
}

}  // namespace

LRESULT CPage::OnApplyNotification(PSHNOTIFY& notification) {
    if (!OnApplyFeatures()) return PSNRET_INVALID_NOCHANGEPAGE;
    if (!IsLastToApply()) return PSNRET_NOERROR;
    ApplySheet();
    const bool staysOpen = notification.lParam != 1;
    if (m_data.m_modelChanged)
        ChangeModelAndRecreatePages(*this, true, staysOpen);
    else if (staysOpen && m_data.AddPendingDifferences())  // by the last validation
        for (const auto& page : m_data.m_pages)
            if (page->m_hWnd) page->ReloadPendingFeatures(0);
    return PSNRET_NOERROR;
}

bool CPage::OnApplyFeatures() const {
    for (const auto& feature : m_features) {
        if (feature->Apply()) continue;
        std::u16string name;
        feature->GetFeatureName(name);
        LogFunctionLine(kInsideFunction, u"CPage::OnApplyFeatures",
                        u"The feature \"%s\" could not be applied!", name);
        return false;
    }
    return true;
}

// Pages that were never shown have no window and aren't asked.
bool CPage::IsLastToApply() const {
    for (auto page = m_data.m_pages.rbegin(); page != m_data.m_pages.rend(); ++page)
        if ((*page)->m_hWnd) return page->get() == this;
    return false;
}

void CPage::ValidateAll() const {
    ValidateDevModeChange(0, m_data.GetShown(), m_data.GetWorking(), m_data.GetDefaults());
    ShowDevModeChanges(m_data, m_hWnd);
}

void CPage::ApplySheet() {
    m_data.m_wasApplied = true;
    ValidateAll();
    m_data.GetDocument()->CopyFrom(m_data.GetWorking());
    RefreshPageControls();
    UpdateLastUsedPreset();
    const SheetRequest& request = m_data.GetRequest();
    // Settings of another model are stored when the queue has got that model, and only then.
    if (request.kind != SheetKind::Popup && request.readOnly == 0 && !m_data.m_modelChanged)
        Commit();
    StoreJobMonitorUser(GetConfigurator(), m_data.GetWorking());
}

void CPage::UpdateLastUsedPreset() const {
    if (CPresetData* presets = m_data.GetPresets()) presets->SetLastUsed(m_data.GetDocument());
}

// Hands the settings to the caller, keeps what lies outside of a DEVMODE, and tells the sheet.
void CPage::Commit() {
    const SheetRequest& request = m_data.GetRequest();
    IDevMode* document = m_data.GetDocument();
    if (request.header) CopyToCaller(document, *request.header);
    if (request.kind == SheetKind::Device) {
        document->StorePrinterData(true);
        GetConfigurator()->PrinterDataStored(document);
    } else {
        document->StoreDocumentData(request.documentDataArg1, request.documentDataArg2);
    }
    ReportApplied(request);
}

void CPage::ReportApplied(const SheetRequest& sheet) const {
    const HPROPSHEETPAGE page = sheet.kind == SheetKind::Device ? GetPageHandle() : nullptr;
    const LONG_PTR told =
        sheet.CallSheet(CPSFUNC_SET_RESULT, reinterpret_cast<LPARAM>(page), CPSUI_OK);
    LogLastError();
    LogFunctionLine(kInsideFunction, u"CPage::OnApply", u"CPSFUNC_SET_RESULT returned [%d]", told);
}

// --- A page that is a dialog of its own ---

void CPage::StartModalDialog() {
    constexpr struct {
        int id;
        LPCWSTR text;
    } buttons[] = {{IDOK, u"OK"}, {IDCANCEL, u"Cancel"}, {IDHELP, u"Help"}};
    for (const auto& button : buttons)
        SetWindowTextW(GetDlgItem(m_hWnd, button.id), GetPageText(button.text).c_str());
    RefreshPageControls();
    RefreshAllFeatures();
}

void CPage::OnOk() {
    if (!OnApplyFeatures()) return;
    ValidateAll();
    EndDialog(m_hWnd, IDOK);
}

void CPage::OnClose() {
    EndDialog(m_hWnd, IDCANCEL);
}
