/*
 * Keeps a preset's settings in up to two copies, the stored ones and those fitted to the printer,
 * and decides which one a caller gets. It also works out what a user should be warned of. That
 * answer is kept until SetDevMode or KeepJobDetails changes the settings it came from.
 */
#include "presets/preset.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/job_blocks.h"
#include "core/dev_mode_services.h"
#include "presets/preset_matching.h"

namespace {

CDevModeHolder CopyOf(IDevMode* settings) {
    return CDevModeHolder(settings ? settings->Clone(settings, kPlainCopy) : nullptr);
}

PrintModeData ReadJob(IDevMode* settings) {
    return ReadBlock<PrintModeData>(settings, kFeaturePrintHold);
}

// A secret job comes first: it alone makes the preset ask, and it can't do without its password.
PresetWarning FindWarning(IConfigurator* configurator, IDevMode* defaults, IDevMode* settings) {
    // Only what differs from the defaults can warn, so a secret job that is itself the default
    // gives no warning.
    const std::vector<DWORD> ids = CollectDifferingFeatures(configurator, defaults, settings);
    const auto differs = [&](DWORD id) { return std::ranges::find(ids, id) != ids.end(); };
    if ((differs(kFeaturePrintHold) || differs(kFeaturePrintMode)) && IsSecretJob(settings))
        return PresetWarning::SecurePrint;
    if (!differs(kFeatureJobAccounting)) return PresetWarning::None;
    const WORD mode = ReadBlock<JobAccountingData>(settings, kFeatureJobAccounting).Mode;
    if (mode == kAccountingUserId) return PresetWarning::AccountingByPassword;
    return mode == kAccountingPinCode ? PresetWarning::AccountingByPin : PresetWarning::None;
}

}  // namespace

bool IsSecretJob(IDevMode* settings) {
    const PrintModeData job = ReadJob(settings);
    return job.Mode == kJobPrivate || IsSecureUserBox(job);
}

bool LacksJobPassword(IDevMode* settings) {
    return IsSecretJob(settings) && !ReadJob(settings).Password[0];
}

// Without settings the preset has just its name, since SetDevMode ignores null.
CPreset::CPreset(std::u16string_view name, IDevMode* settings) : m_name(name), m_storedName(name) {
    SetDevMode(settings);
}

// Clones both settings, so that a change to one preset doesn't reach the other. The warning isn't
// copied and is worked out again when asked for. A new member has to be added here by hand.
CPreset::CPreset(const CPreset& other)
    : m_name(other.m_name),
      m_storedName(other.m_storedName),
      m_description(other.m_description),
      m_storedDescription(other.m_storedDescription),
      m_icon(other.m_icon),
      m_applicable(CopyOf(other.m_applicable.Get())),
      m_stored(CopyOf(other.m_stored.Get())),
      m_closedSecrets(other.m_closedSecrets),
      m_isReadOnly(other.m_isReadOnly),
      m_isCompatible(other.m_isCompatible),
      m_isShared(other.m_isShared),
      m_showsWarning(other.m_showsWarning),
      m_hasDetails(other.m_hasDetails) {}

// The preset keeps ownership of the result, which is null if it has no settings at all.
IDevMode* CPreset::GetDevMode(bool lastUsed) const {
    const bool isAsApplied = (lastUsed && m_isCompatible) || !m_stored;
    return isAsApplied ? m_applicable.Get() : m_stored.Get();
}

void CPreset::SetDevMode(IDevMode* settings) {
    if (!settings) return;
    m_isCompatible = true;
    // Copied before m_stored is released, because the caller may pass the very settings this
    // preset holds.
    m_applicable = CopyOf(settings);
    m_stored.Release();
    m_closedSecrets.clear();
    m_showsWarning = m_hasDetails = false;
    m_warning = PresetWarning::NotKnown;
}

void CPreset::KeepJobDetails(DWORD featureId) {
    // Just this one record goes over. The other stored settings keep their values from before the
    // fitting.
    if (m_stored) CopyFeatureData(featureId, m_stored.Get(), m_applicable.Get());
    m_showsWarning = false;
    m_warning = PresetWarning::NotKnown;
}

// Sets the flags but never clears them, so it can follow flags that were read from elsewhere.
void CPreset::AskForMissingPassword() {
    if (LacksJobPassword(GetDevMode(false))) m_showsWarning = m_hasDetails = true;
}

PresetWarning CPreset::GetWarningState(IConfigurator* configurator, IDevMode* defaults) {
    // The arguments count only while no answer is kept.
    if (m_warning == PresetWarning::NotKnown)
        m_warning = FindWarning(configurator, defaults, m_applicable.Get());
    return m_warning;
}
