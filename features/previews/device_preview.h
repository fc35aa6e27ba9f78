// The printer and the settings of the job: pointing at a part of the picture tells its settings,
// and a click on a tray takes it.
#pragma once

#include "features/previews/device_parts.h"
#include "features/previews/printer_preview.h"

class CFeaturePreviewDevice final : public CFeaturePreviewPrinter {
public:
    CFeaturePreviewDevice(IConfigurator* configurator, DWORD featureId)
        : CFeaturePreviewPrinter(configurator, featureId, true) {}

    std::u16string Compare(IDevMode* first, IDevMode* second) override;
    bool LoadFromSettings(IDevMode* settings) override;
    bool UpdateFromSettings(IDevMode*) override { return true; }
    bool SaveToSettings(IDevMode* settings) override;

protected:
    bool OnCreate(IDevMode* working) override;
    void FillSummary(Summary& summary, IDevMode& settings) override;
    void ShowPicture(IDevMode& settings) override;
    void OnMouseMove(WPARAM keys, POINT point) override;
    void OnLButtonDown(WPARAM keys, POINT point) override;
    void OnMouseLeave() override { Highlight(nullptr); }

private:
    const DevicePart* FindPartAt(POINT point) const;
    void Highlight(const DevicePart* part);  // null: none
    std::u16string GetJobPaperName(IDevMode& settings) const;
    void AddTray(Summary& summary, WORD source, IDevMode& settings) const;
    void AddSorting(Summary& summary, IDevMode& settings) const;

    CBitmapMaskHelper m_parts;
    const DevicePart* m_hovered = nullptr;
    PreviewDeviceData m_trays{};
};
