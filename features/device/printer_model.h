// Universal queues: the model of printer that the queue stands for.
#pragma once

#include "controls/combo_box.h"
#include "controls/hover_buttons.h"
#include "framework/feature.h"
#include "printer/model_list.h"

// Another model means other pages: the sheet builds them again as soon as the model is picked.
class CFeatureXLDPrinterModel : public CFeature {
public:
    enum Control : BYTE { kCaption = 11, kModel, kAutoSelect, kUpdateNow, kAddQueue };

    using CFeature::CFeature;

    std::u16string Compare(IDevMode* first, IDevMode* second) override;
    int GetHeight(IDevMode* working) override;
    bool LoadFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode* settings) override;
    bool Apply() override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool HasRow(BYTE id) const override;
    bool OnCreate(IDevMode* working) override;

private:
    const XldModelList& GetModels();
    std::u16string DescribeModel(const std::u16string& model);
    void FillList();
    void ShowModel();
    std::u16string DetectModel();  // empty when the device doesn't answer, which the user is told
    void BuildPages(bool isFromDevice);

    void OnModel();
    void OnUpdateNow();
    void OnAddQueue();

    XldModelList m_models;
    std::vector<std::u16string> m_listed;  // names of the models, by row
    std::u16string m_model;
    CComboBoxExt m_list;
    CFCheckBox m_autoSelect;
};
