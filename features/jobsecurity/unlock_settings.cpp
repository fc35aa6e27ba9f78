/*
 * Keeps which parts of a fixed feature are open for editing, one flag for each part. The
 * constructor finds out whether the feature is fixed and loads the flags, Toggle flips them in
 * memory, and Save writes them to the registry for the next time.
 */
#include "features/jobsecurity/unlock_settings.h"

#include "core/arrays.h"
#include "core/registry.h"
#include "framework/feature_core.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/windows/window_tree.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"

UnlockSettings::UnlockSettings(IConfigurator* configurator, DWORD featureId, IDevMode* settings,
                               std::span<const UnlockPart> parts, bool isForPreset)
    : m_configurator(configurator),
      m_featureId(featureId),
      m_parts(parts),
      m_isOpen(parts.size(), false),
      m_isAdministrator(configurator->GetCapabilityFlags() & kCapabilityLockMode) {
    CCoreArrayEx<FeatureReason> reasons;
    // Being disabled isn't enough, since a conflict can do that too. The reason has to be that the
    // feature is preinstalled.
    m_isFixed = settings->GetFeatureState(featureId, &reasons, kAllChecks) == kStateDisabled &&
                reasons.Contains(kReasonPreinstalledFeature);
    m_hasButtons = m_isFixed && m_isAdministrator && !isForPreset;
    // Flags that aren't loaded stay false. An administrator who edits a preset thus has no
    // buttons, and every part counts as closed.
    if (m_hasButtons || (m_isFixed && !m_isAdministrator)) Load();
}

std::u16string UnlockSettings::GetValueName(const UnlockPart& part) const {
    return std::u16string(FeatureIdNameMap::GetName(m_featureId)) + part.value;
}

void UnlockSettings::Load() {
    CRegistryHandlerEx registry(m_configurator);
    for (std::size_t i = 0; i < m_parts.size(); ++i) {
        DWORD value = 0;
        // A stored 0 counts as an answer and keeps the part closed; the model's attribute decides
        // only when there is no value.
        const bool isKept = registry.GetDword(GetValueName(m_parts[i]).c_str(), &value) == 0;
        m_isOpen[i] =
            isKept ? value != 0 : HasModelFlag(m_configurator, m_featureId, m_parts[i].attribute);
    }
}

void UnlockSettings::Save() const {
    // Without buttons the flags can't have been changed by the user, so there is nothing to write.
    if (!m_hasButtons) return;
    CRegistryHandlerEx registry(m_configurator);
    for (std::size_t i = 0; i < m_parts.size(); ++i)
        registry.SetDword(GetValueName(m_parts[i]).c_str(), m_isOpen[i]);
}

bool UnlockSettings::IsButton(BYTE id) const {
    for (const UnlockPart& part : m_parts)
        if (id == part.button) return true;
    return false;
}

bool UnlockSettings::IsOpen(BYTE control) const {
    for (std::size_t i = 0; i < m_parts.size(); ++i)
        if (m_parts[i].controls.Contains(control)) return m_isOpen[i];
    // A control that belongs to no part is never open.
    return false;
}

void UnlockSettings::Toggle(BYTE button) {
    for (std::size_t i = 0; i < m_parts.size(); ++i)
        if (m_parts[i].button == button) m_isOpen[i] = !m_isOpen[i];
}

void UnlockSettings::ShowButtons(HWND dialog) const {
    if (!m_hasButtons) return;
    const std::u16string lock = LoadUiText(m_configurator, {}, u"Lock");
    const std::u16string unlock = LoadUiText(m_configurator, {}, u"Unlock");
    // The button names what a click will do, so an open part shows "Lock".
    for (std::size_t i = 0; i < m_parts.size(); ++i)
        SetWindowTextW(GetDlgItem(dialog, m_parts[i].button),
                       (m_isOpen[i] ? lock : unlock).c_str());
}
