#include "features/presets/preset_choice.h"

#include "features/jobsecurity/print_hold_dialog.h"
#include "features/jobsecurity/print_mode_dialog.h"
#include "pages/page.h"
#include "platform/windows/input.h"
#include "presets/preset_store.h"

namespace {

CPresetData& GetPresets(CPage& page) {
    return *page.GetData().GetPresets();
}

void Load(CPage& page, const CPreset& preset) {
    GetPresets(page).Select(preset);
    page.GetData().m_selectedChange = -1;
    page.LoadDevMode(preset.m_applicable.Get());
}

// Printers without print modes ask for the password where they ask for all else about a held job.
bool RunJobDialog(IConfigurator* configurator, CPreset& preset) {
    IDevMode* settings = preset.m_applicable.Get();
    if (GetModelElement(configurator, kFeaturePrintMode)) {
        auto job = ReadBlock<PrintModeData>(settings, kFeaturePrintMode);
        if (!CPrintModeDlg(configurator, settings, job, true).Run(GetActiveWindow())) return false;
        WriteBlock(settings, kFeaturePrintMode, job);
        preset.KeepJobDetails(kFeaturePrintMode);
        return true;
    }
    auto job = ReadBlock<PrintHoldData>(settings, kFeaturePrintHold);
    if (!CPrintHoldDlg(configurator, settings, job).Run(GetActiveWindow())) return false;
    WriteBlock(settings, kFeaturePrintHold, job);
    preset.KeepJobDetails(kFeaturePrintHold);
    return true;
}

}  // namespace

bool HasSecretJob(CPage& page, CPreset& preset) {
    return preset.GetWarningState(page.GetConfigurator(), page.GetDefaultDevMode()) ==
           PresetWarning::SecurePrint;
}

bool AsksForJobDetails(CPage& page, CPreset& preset) {
    return preset.m_showsWarning && HasSecretJob(page, preset);
}

void ChoosePreset(CPage& page, int index) {
    CPreset* preset = GetPresets(page).GetPreset(index);
    if (!preset) return;
    if (AsksForJobDetails(page, *preset))
        EditSecurePrintDetails(page, index);
    else
        Load(page, *preset);
}

void EditSecurePrintDetails(CPage& page, int index) {
    CPresetData& presets = GetPresets(page);
    CPreset* preset = presets.GetPreset(index);
    if (!preset || !HasSecretJob(page, *preset)) return;
    if (RunJobDialog(page.GetConfigurator(), *preset)) {
        presets.NoteChange();
        Load(page, *preset);
    } else if (preset->m_showsWarning && !AsksForJobDetails(page, *presets.GetLastUsed())) {
        Load(page, *presets.GetLastUsed());
    }
}
