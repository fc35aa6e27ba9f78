// A panel that tells how much the present settings save. It has no setting of its own.
#pragma once

#include "blocks/eco_blocks.h"
#include "controls/status_icon.h"
#include "framework/feature.h"
#include "preview/drawing_tools.h"

// Shows figures derived from the settings and the model's parameters, and writes nothing back. The
// ids and the Part offsets have to be changed together.
class CFeatureEcoSimulation : public CFeature {
public:
    // Each line has five controls, from its icon to its arrow.
    enum Control : BYTE {
        kFrame = 11,
        // The lines own the ids 12 to 16, 17 to 21 and 22 to 26.
        kCarbonDioxide,
        kEnergy = kCarbonDioxide + 5,
        kPaper = kEnergy + 5,
        kFootnote = kPaper + 5,
        kFirstSeparator,
        kSecondSeparator,
    };
    // Offsets from the first id of a line. A sixth part would run into the next line unless the
    // steps of 5 above grow too.
    enum Part : BYTE { kIcon, kLabel, kUpTo, kFigure, kArrow };

    using CFeature::CFeature;

    int GetHeight(IDevMode*) override;
    bool LoadFromSettings(IDevMode* settings) override;
    bool SaveToSettings(IDevMode*) override { return false; }
    bool UpdateState(IDevMode* settings) override;
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    std::span<const SettingRow> GetRows() const override;
    bool OnCreate(IDevMode* working) override;

private:
    // Has to equal the number of rows in kLines.
    static constexpr int kLineCount = 3;
    struct Line {
        CFIcon icon;
        CFIcon arrow;
    };

    void CreateLine(int line, const RECT& place);
    void CreateSeparator(BYTE id, const RECT& frame, int top);
    void FitFonts();
    void ShowFigure(BYTE line, int percent);
    HBRUSH OnColor(WPARAM context, LPARAM control);

    // Read once in OnCreate and used for each estimate after that.
    EcoSimulationParameters m_model = kDefaultEcoSimulation;
    Line m_lines[kLineCount];
    // The controls and OnColor use the bare handles, so these holders must outlive that use.
    PreviewFeature::DrawingHolder m_textFont;
    PreviewFeature::DrawingHolder m_figureFont;
    PreviewFeature::DrawingHolder m_separatorBrush;
};
