#include "presets/preset_record.h"

#include <cstring>

#include "core/dev_mode_services.h"
#include "interfaces/dev_mode_interface.h"
#include "presets/preset.h"

namespace {

// Texts are kept with a 16-bit length in front and no terminator.
constexpr std::size_t kLongestText = 0xFFFF;

class RecordWriter {
public:
    template <class Number>
    void Add(Number number) {
        Add(&number, sizeof(number));
    }
    void AddText(std::u16string_view text) {
        text = text.substr(0, kLongestText);
        Add(static_cast<WORD>(text.size()));
        Add(text.data(), text.size() * sizeof(WCHAR));
    }
    void Add(const void* data, std::size_t size) {
        const auto* bytes = static_cast<const BYTE*>(data);
        m_bytes.insert(m_bytes.end(), bytes, bytes + size);
    }
    std::vector<BYTE> Take() { return std::move(m_bytes); }

private:
    std::vector<BYTE> m_bytes;
};

class RecordReader {
public:
    explicit RecordReader(std::span<const BYTE> bytes) : m_bytes(bytes) {}

    bool Read(void* target, std::size_t size) {
        if (m_bytes.size() < size) return false;
        if (size != 0) std::memcpy(target, m_bytes.data(), size);
        m_bytes = m_bytes.subspan(size);
        return true;
    }
    template <class Number>
    bool Read(Number& number) {
        return Read(&number, sizeof(number));
    }
    bool Read(bool& flag) {
        BYTE byte;
        if (!Read(byte)) return false;
        flag = byte != 0;
        return true;
    }
    bool Read(std::u16string& text) {
        WORD length;
        if (!Read(length) || m_bytes.size() < length * sizeof(WCHAR)) return false;
        text.resize(length);
        return Read(text.data(), length * sizeof(WCHAR));
    }
    bool Read(std::vector<BYTE>& bytes) {
        DWORD size;
        if (!Read(size) || m_bytes.size() < size) return false;
        bytes.resize(size);
        return Read(bytes.data(), size);
    }

private:
    std::span<const BYTE> m_bytes;
};

}  // namespace

std::vector<BYTE> WritePresetRecord(const CPreset& preset, IDevMode& settings) {
    RecordWriter record;
    record.AddText(preset.m_storedName);
    record.AddText(preset.m_storedDescription);
    record.Add(preset.m_icon);
    for (const bool flag :
         {preset.m_isShared, preset.m_isReadOnly, preset.m_showsWarning, preset.m_hasDetails})
        record.Add(BYTE{flag});
    record.Add(settings.GetSize());
    record.Add(settings.GetDevModePtr(), settings.GetSize());
    return record.Take();
}

std::optional<PresetRecord> ReadPresetRecord(std::span<const BYTE> bytes) {
    RecordReader reader(bytes);
    PresetRecord record;
    const bool isWhole = reader.Read(record.name) && reader.Read(record.description) &&
                         reader.Read(record.icon) && reader.Read(record.isShared) &&
                         reader.Read(record.isReadOnly) && reader.Read(record.showsWarning) &&
                         reader.Read(record.hasDetails) && reader.Read(record.settings);
    if (!isWhole || !CheckDevModeBytes(record.settings.data(), record.settings.size()))
        return std::nullopt;
    return record;
}
