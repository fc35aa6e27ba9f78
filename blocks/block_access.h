// Reads and writes the whole record of a feature.
#pragma once

#include <type_traits>

#include "interfaces/dev_mode_interface.h"

// Answers whether the settings hold the record; without it the record is all zeros.
template <class Record>
bool ReadBlock(IDevMode* settings, DWORD id, Record& record) {
    static_assert(std::is_trivially_copyable_v<Record>);
    record = {};
    if (!settings) return false;
    const DWORD size = settings->GetFeatureData(id, &record, sizeof(record));
    return size != 0 && size <= sizeof(record);
}

template <class Record>
Record ReadBlock(IDevMode* settings, DWORD id) {
    Record record;
    ReadBlock(settings, id, record);
    return record;
}

template <class Record>
bool WriteBlock(IDevMode* settings, DWORD id, const Record& record) {
    static_assert(std::is_trivially_copyable_v<Record>);
    return settings && settings->SetFeatureData(id, &record, sizeof(record)) != 0;
}
