// Tries a record that a dialog edits among the other settings, which stay as they are.
#pragma once

#include <cstring>
#include <optional>
#include <string>

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "core/dev_mode_holder.h"
#include "interfaces/lists.h"

class IConfigurator;

class RecordTrial {
public:
    RecordTrial(IConfigurator* configurator, DWORD featureId, IDevMode* settings);

    // Corrects what doesn't go with the other settings. False when nothing had to change; else the
    // message, if one is asked for, says what did and why.
    template <class Record>
    bool Fit(Record& record, std::u16string* message = nullptr) {
        Begin(&record, sizeof(record));
        const bool isCorrected = Correct(message);
        if (isCorrected) ReadBlock(m_trial.Get(), m_featureId, record);
        return isCorrected;
    }

    // Nothing when the record can stand as it is; else the reasons, if there are any.
    template <class Record>
    std::optional<std::u16string> FindObstacle(const Record& record) {
        Begin(&record, sizeof(record));
        CCoreArrayEx<FeatureReason> reasons;
        // Other settings may have been waiting for a correction that nobody has to know of.
        const bool isKept = !Correct(reasons) || (reasons.IsEmpty() && IsStill(record));
        return isKept ? std::optional<std::u16string>() : Describe(reasons);
    }

    // The settings with the record that was tried last.
    IDevMode* GetSettings() const { return m_trial.Get(); }
    IDevMode* GetDefaults() const { return m_defaults.Get(); }

private:
    void Begin(const void* record, DWORD size);
    bool Correct(std::u16string* message);
    bool Correct(FeatureReasonList& reasons);
    std::u16string Describe(const FeatureReasonList& reasons) const;
    template <class Record>
    bool IsStill(const Record& record) const {
        const auto now = ReadBlock<Record>(m_trial.Get(), m_featureId);
        return std::memcmp(&now, &record, sizeof(record)) == 0;
    }

    IConfigurator* const m_configurator;
    const DWORD m_featureId;
    IDevMode* const m_settings;
    CDevModeHolder m_defaults;  // the trial refers to them, so it goes first
    CDevModeHolder m_trial;
};
