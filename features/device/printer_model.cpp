/*
 * Lets the user choose which printer a universal queue stands for, and has the pages of the sheet
 * built again when that choice changes. The model lives in the settings, in m_model and in the
 * selected row of the list. LoadFromSettings and ShowModel carry it towards the list,
 * SaveToSettings carries it back. Code that sets m_model itself therefore has to call ShowModel
 * before ReportChange, or the old row would win. Detection on the device runs on request and, with
 * automatic selection, when the sheet is applied and the port has changed.
 */
#include "features/device/printer_model.h"

#include <algorithm>

#include "framework/questions.h"
#include "interfaces/configurator_interface.h"
#include "pages/page.h"
#include "platform/window_library/control_wrappers.h"
#include "printer/change_text.h"
#include "printer/model_controller.h"
#include "printer/printer_info.h"

namespace {

// Models for all other printers stand at the end of the list.
constexpr struct {
    // The name is the key in the list of models and the value kept in the settings; the text is
    // only for display.
    const char16_t* name;
    const char16_t* text;  // unless the list of models has one
} kGenericModels[] = {
    {kGenericProModel, u"Velmora Generic Pro"},
    {kUnsupportedColorModel, u"Velmora Generic Printer - Color"},
    {kUnsupportedMonoModel, u"Velmora Generic Printer - B/W"},
};

bool IsAutoSelectOn(IDevMode* settings) {
    return ReadBlock<WORD>(settings, kFeatureXLDPrinterModelAutoSelect) != 0;
}

}  // namespace

// --- Controls ---

std::span<const SettingRow> CFeatureXLDPrinterModel::GetRows() const {
    using Self = CFeatureXLDPrinterModel;
    // The lower button hangs on the bottom edge. With both buttons the height is 48, so it takes
    // 34 to 48. Alone it gets a height of 31 and moves up to 17 to 31, the place of the missing
    // one.
    static constexpr SettingRow kRows[] = {
        {kModel, u"*Combo", kInto<&Self::m_list>, {kColumn, 0, kRight, 14}, {kCaption, u"*Static"}},
        {kAutoSelect, u"*AutoSelectCheck", kInto<&Self::m_autoSelect>, {0, 17, kColumn, 31}},
        {kUpdateNow, u"*UpdateButton", kButton, {kRight - 92, 17, kRight, 31}},
        {kAddQueue, u"*AddQueueButton", kButton, {kRight - 92, kBottom - 14, kRight, kBottom}},
    };
    return kRows;
}

// GetHeight counts the buttons with this same test, so the rows and the room for them agree.
bool CFeatureXLDPrinterModel::HasRow(BYTE id) const {
    return (id != kUpdateNow || HasModelFlag(u"UPDATENOW")) &&
           (id != kAddQueue || HasModelFlag(u"ADDQUEUE"));
}

int CFeatureXLDPrinterModel::GetHeight(IDevMode*) {
    // Each present button counts as 1. One gives 14 + 17 = 31 units, two give 14 + 34 = 48.
    const int buttons = HasRow(kUpdateNow) + HasRow(kAddQueue);
    return 14 + (buttons == 0 ? 13 : 17 * buttons);
}

bool CFeatureXLDPrinterModel::OnCreate(IDevMode* working) {
    CFeature::OnCreate(working);
    // Has to come before a model is shown, because ShowModel can select only what m_listed already
    // contains.
    FillList();
    // The shield on buttons that ask for elevation exists since Vista.
    if (IsWindowsVistaOrLater()) CButton(GetControl(kAddQueue)).SetShield(true);
    return true;
}

const XldModelList& CFeatureXLDPrinterModel::GetModels() {
    // Read at the first use and then kept. An empty list counts as not yet read, so the next call
    // tries again.
    if (m_models.empty()) LoadXldModelList(GetConfigurator(), &m_models);
    return m_models;
}

// The driver name from the list of models goes first, then the built-in text of a generic model,
// and the bare name is the last resort.
std::u16string CFeatureXLDPrinterModel::DescribeModel(const std::u16string& model) {
    const auto known = GetModels().find(model);
    if (known != m_models.end() && !known->second.DrvName.empty()) return known->second.DrvName;
    const auto generic =
        std::ranges::find(kGenericModels, model, [](const auto& row) { return row.name; });
    return generic == std::end(kGenericModels) ? model : generic->text;
}

void CFeatureXLDPrinterModel::FillList() {
    const auto isGeneric = [](const std::u16string& name) {
        return std::ranges::any_of(kGenericModels,
                                   [&name](const auto& row) { return name == row.name; });
    };
    // The rows carry indexes into m_listed, so the vector and the combo box must be rebuilt
    // together.
    m_listed.clear();
    // Two passes put the generic models last. Known models A, Generic Pro and B become A, B and
    // Generic Pro. The second pass follows the order of kGenericModels and skips those that the
    // list of models lacks.
    for (const auto& [name, info] : GetModels())
        if (!isGeneric(name)) m_listed.push_back(name);
    for (const auto& generic : kGenericModels)
        if (m_models.contains(generic.name)) m_listed.emplace_back(generic.name);
    m_list.ResetContent();
    for (std::size_t i = 0; i < m_listed.size(); ++i)
        m_list.AddItem(DescribeModel(m_listed[i]), static_cast<LONGLONG>(i));
}

// --- Between settings and controls ---

void CFeatureXLDPrinterModel::ShowModel() {
    // FillList gave each row its index in m_listed as item data, so the distance from the start is
    // the value to select.
    const auto row = std::ranges::find(m_listed, m_model);
    if (row != m_listed.end()) m_list.SelectItemByData(row - m_listed.begin());
}

bool CFeatureXLDPrinterModel::LoadFromSettings(IDevMode* settings) {
    m_model = GetModelFromDevMode(settings);
    ShowModel();
    m_autoSelect.SetCheck(IsAutoSelectOn(settings));
    return true;
}

// A model that the list doesn't know stays until the user picks another one.
bool CFeatureXLDPrinterModel::SaveToSettings(IDevMode* settings) {
    // A negative value means that no row is selected. Then the model stays untouched, while the
    // check box is still written below.
    if (const LONGLONG row = m_list.GetSelectedItemData(); row >= 0) {
        m_model = m_listed[static_cast<std::size_t>(row)];
        SetModelToDevMode(settings, m_model);
    }
    return WriteBlock(settings, kFeatureXLDPrinterModelAutoSelect, WORD{m_autoSelect.IsChecked()});
}

std::u16string CFeatureXLDPrinterModel::Compare(IDevMode* first, IDevMode* second) {
    // With only one side there is nothing to compare. Otherwise the text names the values of the
    // second settings, and only where they differ from the first.
    if (!first || !second) return {};
    ChangeText text;
    const std::u16string model = GetModelFromDevMode(second);
    if (model != GetModelFromDevMode(first))
        text.Add(GetControlText(GetControlName(kCaption)), DescribeModel(model));
    const bool isAutomatic = IsAutoSelectOn(second);
    if (isAutomatic != IsAutoSelectOn(first))
        text.Add(GetControlText(GetControlName(kAutoSelect)),
                 LoadText(isAutomatic ? u"On" : u"Off"));
    return text.Text();
}

// --- What the user does ---

BOOL CFeatureXLDPrinterModel::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                                   LPARAM lParam, LRESULT& result, DWORD mapId) {
    // The check box only reports its change, since it doesn't alter the model and so needs no new
    // pages.
    static constexpr MessageEntry kMap[] = {
        CommandTo<&CFeatureXLDPrinterModel::OnModel>(kModel, CBN_SELCHANGE),
        CommandTo<&CFeatureXLDPrinterModel::ReportChange>(kAutoSelect, BN_CLICKED),
        CommandTo<&CFeatureXLDPrinterModel::OnUpdateNow>(kUpdateNow, BN_CLICKED),
        CommandTo<&CFeatureXLDPrinterModel::OnAddQueue>(kAddQueue, BN_CLICKED),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

// This feature goes with the old pages, so that has to wait until the message is handled.
void CFeatureXLDPrinterModel::BuildPages(bool isFromDevice) {
    // The marks are set before the message is posted, so that whoever handles it finds them. The
    // second one tells a model read from the device from one picked by hand.
    CCommonPageData& data = PageOf(*GetPage()).GetData();
    data.m_modelChanged = true;
    data.m_modelChangeFlag2 = isFromDevice;
    PostMessageW(GetPage()->GetPageWindow(), kPagesToBuild, 0, 0);
}

void CFeatureXLDPrinterModel::OnModel() {
    // Has to be read before ReportChange, which brings the new row into the working settings.
    // Picking the same model again then builds nothing.
    const std::u16string before = GetModelFromDevMode(GetWorkingDevMode());
    ReportChange();
    if (GetModelFromDevMode(GetWorkingDevMode()) != before) BuildPages(false);
}

std::u16string CFeatureXLDPrinterModel::DetectModel() {
    bool isColor = false;
    const std::u16string model = ReadPrinterModelFromDevice(GetConfigurator(), &isColor);
    if (model.empty())
        AskQuestion(*this, u"DeviceDisconnectedText", u"DeviceDisconnectedTitle",
                    MB_ICONEXCLAMATION);
    // An empty name goes back as it is, after the message. An answer that the list doesn't know is
    // replaced by a generic model, chosen by whether the device prints in color.
    if (model.empty() || GetModels().contains(model)) return model;
    return isColor ? kUnsupportedColorModel : kUnsupportedMonoModel;
}

void CFeatureXLDPrinterModel::OnUpdateNow() {
    const std::u16string model = DetectModel();
    if (model.empty()) return;
    if (model != m_model) {
        // SaveToSettings takes the model from the selected row, so the row must change before the
        // change is reported.
        m_model = model;
        ShowModel();
        ReportChange();
        BuildPages(true);
        return;
    }
    // The same printer may have other trays now.
    GetConfigurator()->SetSheetActive(false);
    GetConfigurator()->PreparePrinterData(GetWorkingDevMode(), true);
    GetConfigurator()->SetSheetActive(true);
    // Comes after the printer data is prepared again, so that the features show the new state. The
    // model is the same, so the pages can stay.
    PageOf(*GetPage()).RefreshAllFeatures();
    GetPage()->GetPageBase()->OnDataChanged(nullptr);
}

void CFeatureXLDPrinterModel::OnAddQueue() {
    AddQueueForModel(GetConfigurator(), false, m_model.c_str(), GetWorkingDevMode());
}

// While the sheet was open the queue may have got another port, and with it another printer.
// A sheet that may only be looked at changes nothing.
bool CFeatureXLDPrinterModel::Apply() {
    CCommonPageData& data = PageOf(*GetPage()).GetData();
    if (data.GetRequest().readOnly != 0) return true;
    if (m_autoSelect.IsChecked()) {
        const CPrinterInfo queue(GetConfigurator()->GetQueueName());
        // The device is asked only if the queue could be opened and its port differs from the
        // remembered one.
        if (queue.Get() && queue.GetPortName() != data.m_portName) {
            // If the device doesn't answer, the model stays and applying goes on.
            const std::u16string model = DetectModel();
            if (!model.empty()) {
                m_model = model;
                ShowModel();
                ReportChange();
            }
        }
    }
    // Covers a model picked earlier as well as one just detected, so it must follow the
    // ReportChange above.
    if (GetModelFromDevMode(data.GetDocument()) != GetModelFromDevMode(data.GetWorking())) {
        data.m_modelChanged = true;
        data.m_modelChangeFlag2 = false;
    }
    return true;
}
