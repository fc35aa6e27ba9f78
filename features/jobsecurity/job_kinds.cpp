#include "features/jobsecurity/job_kinds.h"

#include "interfaces/dev_mode_interface.h"

CCoreArrayEx<std::int64_t> JobKinds::ReadKinds(DWORD featureId, IDevMode* settings) {
    CCoreArrayEx<std::int64_t> kinds;
    settings->GetVisibleOptions(featureId, &kinds);
    return kinds;
}

JobKinds::JobKinds(IConfigurator* configurator, DWORD featureId, IDevMode* settings)
    : m_kinds(ReadKinds(featureId, settings)), m_support(configurator, m_kinds) {}

LONGLONG JobKinds::GetResponse(WORD kind) const {
    const int index = m_kinds.Find(kind);
    return index < 0 ? LONGLONG{kResponseFree} : m_support.GetResponse(index);
}
