// A preset: a complete set of settings that has a name.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/dev_mode_holder.h"
#include "platform/types/basic_types.h"

class IConfigurator;

// What choosing a preset brings along that one should know before.
enum class PresetWarning {
    NotKnown,  // until somebody asked
    None,
    SecurePrint,
    AccountingByPassword,
    AccountingByPin,
};

bool IsSecretJob(IDevMode* settings);       // a private one, or one for a secure box
bool LacksJobPassword(IDevMode* settings);  // though it is a secret one

class CPreset {
public:
    CPreset() = default;
    // As the user saves it, with a copy of the settings.
    CPreset(std::u16string_view name, IDevMode* settings);
    CPreset(const CPreset& other);  // with settings of its own
    CPreset& operator=(const CPreset&) = delete;

    // The settings to keep. They are the stored ones: what was changed to suit this printer must
    // not spread to others. The last-used preset keeps what was applied, as long as that is sound.
    IDevMode* GetDevMode(bool lastUsed) const;
    // Takes a copy, which is kept in place of what was read.
    void SetDevMode(IDevMode* settings);
    // The user has filled in this record of the applicable settings. The preset asks no more.
    void KeepJobDetails(DWORD featureId);
    // Where its job lacks the password, choosing the preset asks for one.
    void AskForMissingPassword();

    PresetWarning GetWarningState(IConfigurator* configurator, IDevMode* defaults);

    // As shown, and as kept: a built-in preset keeps the keys of its texts.
    std::u16string m_name;
    std::u16string m_storedName;
    std::u16string m_description;
    std::u16string m_storedDescription;
    WORD m_icon = 0;
    CDevModeHolder m_applicable;  // made fit for this printer: what choosing the preset loads
    CDevModeHolder m_stored;      // as read, if it was read
    // Protected secrets that couldn't be opened. They are stored again: the key may come back.
    std::vector<BYTE> m_closedSecrets;

    bool m_isReadOnly = false;
    bool m_isCompatible = false;  // the stored settings suit this printer as they are
    bool m_isShared = false;      // with all users of the printer
    bool m_showsWarning = false;
    bool m_hasDetails = false;

private:
    PresetWarning m_warning = PresetWarning::NotKnown;
};
