// The presets below a preview: which one the settings come from, in what they differ from the
// document, and buttons that keep them as a preset.
//
// Printers that list their presets on a page get the preset's name here and a button that saves a
// new one; others get an editor.
#pragma once

#include <memory>
#include <string_view>

#include "features/presets/settings_lists.h"

class CFeatureDescriptor;
class CPresetData;

enum class PresetMessage : BYTE {
    NameExists,
    NameExistsReadOnly,
    DeletePreset,
    NameRequired,
    DefaultName,
    IconRequired,
};

class CPresetControl {
public:
    // In pixels of the parent. The ids of the controls follow one another.
    struct SummaryPlacement {
        UINT firstId;
        RECT label;
        RECT box;
        RECT list;
        RECT leftButton;
        RECT middleButton;
        RECT rightButton;
    };
    static constexpr int kControlCount = 6;

    // Texts are those of the preview. Null where there are no presets: on sheets of the printer and
    // in popups.
    static std::unique_ptr<CPresetControl> Make(const CFeatureDescriptor& texts, CPage& page);
    CPresetControl(const CFeatureDescriptor& texts, CPage& page) : m_texts(texts), m_page(page) {}
    virtual ~CPresetControl() = default;

    void Create(const ControlParent& parent, const SummaryPlacement& placement);
    HWND GetLabel() const { return m_label; }
    // Finds the preset of the page's settings, for whatever else shows it.
    virtual void SelectPreset() = 0;
    void Update();  // shows the page's settings
    // For the time that it is hidden, until the next update: they belong to areas of the page.
    void RemoveReasonTips() const;
    // The list and, where presets are chosen here, their box. Buttons follow the preset.
    virtual void Enable(bool enable);
    // Of its controls. False for what the control itself wants to hear.
    virtual bool OnCommand(WORD code, HWND control) = 0;

    // --- For dialogs of presets ---
    CPage& GetPage() const { return m_page; }
    CPresetData& GetPresets() const;
    // Whether a preset can have the name; else the user reads why not.
    bool CheckName(const std::u16string& name, HWND owner) const;
    int ShowMessage(PresetMessage message, HWND owner) const;

protected:
    virtual void CreateBox(const ControlParent& parent, const SummaryPlacement& placement) = 0;
    virtual void ShowPreset() = 0;

    const CFeatureDescriptor& GetTexts() const { return m_texts; }
    std::u16string GetUntitledName() const;
    IDevMode* GetWorkingDevMode() const;
    // A disabled one explains itself.
    void EnableButton(HWND button, bool enable, std::u16string_view explanation) const;

private:
    const CFeatureDescriptor& m_texts;
    CPage& m_page;
    UINT m_firstId = 0;
    HWND m_label = nullptr;
    CPresetListOptions m_changes;
};
