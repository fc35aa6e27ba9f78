// What the device says when it is asked for the values of a setting.
#pragma once

#include "core/arrays.h"
#include "interfaces/configurator_interface.h"

enum DeviceAnswer : WORD {
    kDeviceAnswered = 2,      // the responses count
    kDeviceLimitsDisk = 8,    // no job may be kept on the disk
    kDeviceLimitsStore = 16,  // private jobs may not be kept
};

enum DeviceResponse : LONGLONG {
    kResponseFree = 1,
    kResponseRefused = 2,
    kResponseBlocked = 4,
};

class DeviceSupport {
public:
    DeviceSupport(IConfigurator* configurator, const ValueList& values)
        : m_answer(configurator->QueryDeviceSupport(values, &m_responses)) {}
    DeviceSupport(IConfigurator* configurator, LONGLONG value)
        : DeviceSupport(configurator, ListOf(value)) {}

    WORD GetAnswer() const { return m_answer; }
    bool HasAnswered() const { return m_answer == kDeviceAnswered; }
    // A value that the device passes over is accepted.
    LONGLONG GetResponse(int index) const {
        return index < m_responses.GetSize() ? m_responses[index] : LONGLONG{kResponseFree};
    }

private:
    static ValueList ListOf(LONGLONG value) {
        ValueList values;
        values.Add(value);
        return values;
    }

    ValueList m_responses;
    WORD m_answer;
};
