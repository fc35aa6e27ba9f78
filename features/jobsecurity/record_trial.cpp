/*
 * Tests an edited record inside a clone of the settings, so that corrections never touch the
 * settings themselves. Begin prepares the clone, one of the two Correct functions validates it
 * against the settings and the defaults, and the templates in the header read the outcome from the
 * clone.
 */
#include "features/jobsecurity/record_trial.h"

#include "core/dev_mode_services.h"
#include "pages/change_validation.h"
#include "settings/states/conflict_messages.h"

RecordTrial::RecordTrial(IConfigurator* configurator, DWORD featureId, IDevMode* settings)
    : m_configurator(configurator),
      m_featureId(featureId),
      m_settings(settings),
      m_defaults(AcquireDefaultDevMode(configurator)),
      m_trial(settings->Clone(settings, kPlainCopy)) {
    m_trial->SetDefaultDevMode(m_defaults.Get());
    m_trial->SetScratchDevMode(m_defaults.Get());
}

void RecordTrial::Begin(const void* record, DWORD size) {
    // Starts from the settings again each time; otherwise the corrections of an earlier trial
    // would carry over into this one.
    m_trial->CopyFrom(m_settings);
    m_trial->SetFeatureData(m_featureId, record, size);
}

bool RecordTrial::Correct(std::u16string* message) {
    return UIValidationManager::ValidateUI(m_configurator, m_featureId, m_settings, m_trial.Get(),
                                           m_defaults.Get(), message, true, nullptr, nullptr);
}

bool RecordTrial::Correct(FeatureReasonList& reasons) {
    return ValidateDevModeChange(m_featureId, m_settings, m_trial.Get(), m_defaults.Get(), nullptr,
                                 nullptr, nullptr, &reasons);
}

std::u16string RecordTrial::Describe(const FeatureReasonList& reasons) const {
    return ComposeConflictMessage(reasons, m_configurator, {});
}
