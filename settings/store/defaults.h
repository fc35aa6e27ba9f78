// Writes the default settings of a printer, or of one preset of its model, feature by feature.
#pragma once

#include <initializer_list>

#include "blocks/block_access.h"
#include "settings/store/dev_mode_store.h"
#include "settings/store/profile_values.h"

class DefaultSettings {
public:
    DefaultSettings(CDevModeStore& settings, DWORD profileId);
    void Write();

private:
    void WriteWords();
    void WritePairs();
    void WritePaper();
    void WriteLayout();
    void WriteColors();
    void WriteExtraSheets();
    void WriteFinishing();
    void WritePrintMode();      // default_jobs.cpp
    void WriteJobAccounting();  // default_jobs.cpp
    void WriteEcoPrinting();

    WORD ReadWord(DWORD id, WORD builtIn);

    // A preset starts from the settings as they are.
    template <class Record>
    Record Start(DWORD id, Record record) {
        if (m_isPreset) m_settings.GetFeatureData(id, &record, sizeof(record));
        return record;
    }

    template <class Record>
    void WriteDefaults(DWORD id, const Record& builtIn,
                       std::initializer_list<ConstraintField> fields) {
        Record record = Start(id, builtIn);
        for (const ConstraintField& field : fields) m_profile.ReadDefault(field, &record);
        WriteBlock(&m_settings, id, record);
    }

    template <class Record, std::size_t count>
    void WriteItem(DWORD id, const Record& builtIn, const ItemWord (&words)[count]) {
        Record record = Start(id, builtIn);
        m_profile.ReadItem(id, words, &record);
        WriteBlock(&m_settings, id, record);
    }

    CDevModeStore& m_settings;
    IConfigurator* m_configurator;
    ProfileValues m_profile;
    bool m_isPreset;
    bool m_isMetric;

    // Later settings follow these.
    WORD m_source = 0;
    WORD m_type = 0;
    PaperSizeData m_paper{};
};
