// Settings as rows of numbers: the driver's records consist of words, so a test can say the first
// fields of one.
#pragma once

#include <algorithm>
#include <vector>

#include "interfaces/dev_mode_interface.h"

struct SettingWords {
    DWORD id;
    std::vector<WORD> words;
};

inline std::vector<WORD> ReadWords(IDevMode& settings, DWORD id) {
    std::vector<WORD> words(settings.GetFeatureData(id, nullptr, 0) / sizeof(WORD));
    settings.GetFeatureData(id, words.data(), static_cast<DWORD>(words.size() * sizeof(WORD)));
    return words;
}

// The other fields stay.
inline void PutWords(IDevMode& settings, const SettingWords& setting) {
    std::vector<WORD> words = ReadWords(settings, setting.id);
    std::ranges::copy(setting.words, words.begin());
    settings.SetFeatureData(setting.id, words.data(),
                            static_cast<DWORD>(words.size() * sizeof(WORD)));
}
