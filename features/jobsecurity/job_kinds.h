// What the device says to the kinds of job that the printer offers.
#pragma once

#include "blocks/job_blocks.h"
#include "settings/states/device_support.h"

class JobKinds {
public:
    JobKinds(IConfigurator* configurator, DWORD featureId, IDevMode* settings);

    const ValueList& GetOffered() const { return m_kinds; }
    bool IsOffered(WORD kind) const { return m_kinds.Contains(kind); }
    DeviceAnswer GetAnswer() const { return static_cast<DeviceAnswer>(m_support.GetAnswer()); }
    LONGLONG GetResponse(WORD kind) const;

    // The printer asks who is there when the job is fetched, so that it needs no password.
    bool IsBlocked(WORD kind) const {
        return m_support.HasAnswered() && GetResponse(kind) == kResponseBlocked;
    }
    bool CanHavePassword(WORD kind) const {
        return !IsBlocked(kind) && !(kind == kJobPrivate && GetAnswer() == kDeviceLimitsStore);
    }

private:
    static CCoreArrayEx<std::int64_t> ReadKinds(DWORD featureId, IDevMode* settings);

    const CCoreArrayEx<std::int64_t> m_kinds;
    const DeviceSupport m_support;
};
