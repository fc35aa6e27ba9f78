// What the user may still change in a setting that the administrator has fixed.
//
// The administrator, who runs the driver in lock mode, opens and closes the parts of the setting by
// a button beside each. The choice is kept with the printer.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "framework/control_set.h"
#include "platform/types/basic_types.h"

class IConfigurator;
class IDevMode;

// A part of a setting: its controls, and the one of them that opens and closes it.
struct UnlockPart {
    ControlSet controls;
    BYTE button;
    LPCWSTR value;      // of the printer's registry key, behind the name of the feature
    LPCWSTR attribute;  // of the model: counts until the registry has a value
};

class UnlockSettings {
public:
    // Presets are filled in without buttons.
    UnlockSettings(IConfigurator* configurator, DWORD featureId, IDevMode* settings,
                   std::span<const UnlockPart> parts, bool isForPreset = false);

    bool IsFixed() const { return m_isFixed; }
    bool IsAdministrator() const { return m_isAdministrator; }
    bool HasButtons() const { return m_hasButtons; }
    bool IsButton(BYTE id) const;
    bool IsOpen(BYTE control) const;  // within a fixed setting

    void Toggle(BYTE button);
    void ShowButtons(HWND dialog) const;
    void Save() const;  // only what buttons can have changed

private:
    void Load();
    std::u16string GetValueName(const UnlockPart& part) const;

    IConfigurator* const m_configurator;
    const DWORD m_featureId;
    const std::span<const UnlockPart> m_parts;
    std::vector<bool> m_isOpen;  // as the parts
    const bool m_isAdministrator;
    bool m_isFixed;
    bool m_hasButtons;
};
