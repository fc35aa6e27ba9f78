#include "presets/preset.h"

#include "blocks/block_access.h"
#include "blocks/job_blocks.h"
#include "presets/preset_matching.h"

namespace {

CDevModeHolder CopyOf(IDevMode* settings) {
    return CDevModeHolder(settings ? settings->Clone(settings, 0) : nullptr);
}

PresetWarning FindWarning(IConfigurator* configurator, IDevMode* defaults, IDevMode* settings) {
    for (const DWORD id : CollectDifferingFeatures(configurator, defaults, settings)) {
        if (id == kFeatureJobAccounting) {
            const WORD mode = ReadBlock<JobAccountingData>(settings, id).Mode;
            if (mode == kAccountingUserId) return PresetWarning::AccountingByPassword;
            if (mode == kAccountingPinCode) return PresetWarning::AccountingByPin;
        } else if (id == kFeaturePrintHold || id == kFeaturePrintMode) {
            if (ReadBlock<PrintHoldData>(settings, kFeaturePrintHold).Mode == kJobPrivate)
                return PresetWarning::SecurePrint;
        }
    }
    return PresetWarning::None;
}

}  // namespace

CPreset::CPreset(std::u16string_view name, IDevMode* settings) : m_name(name), m_storedName(name) {
    SetDevMode(settings);
}

CPreset::CPreset(const CPreset& other)
    : m_name(other.m_name),
      m_storedName(other.m_storedName),
      m_description(other.m_description),
      m_storedDescription(other.m_storedDescription),
      m_icon(other.m_icon),
      m_applicable(CopyOf(other.m_applicable.Get())),
      m_stored(CopyOf(other.m_stored.Get())),
      m_isReadOnly(other.m_isReadOnly),
      m_isCompatible(other.m_isCompatible),
      m_isShared(other.m_isShared),
      m_showsWarning(other.m_showsWarning),
      m_hasDetails(other.m_hasDetails) {}

IDevMode* CPreset::GetDevMode(bool lastUsed) const {
    const bool isAsApplied = (lastUsed && m_isCompatible) || !m_stored;
    return isAsApplied ? m_applicable.Get() : m_stored.Get();
}

void CPreset::SetDevMode(IDevMode* settings) {
    if (!settings) return;
    m_isCompatible = true;
    m_applicable = CopyOf(settings);
    m_stored.Release();
    m_warning = PresetWarning::NotKnown;
}

PresetWarning CPreset::GetWarningState(IConfigurator* configurator, IDevMode* defaults) {
    if (m_warning == PresetWarning::NotKnown)
        m_warning = FindWarning(configurator, defaults, m_applicable.Get());
    return m_warning;
}
