#include "presets/preset_record.h"

#include <cstring>

#include "core/dev_mode_services.h"
#include "interfaces/dev_mode_interface.h"
#include "presets/preset.h"
#include "presets/protected_secrets.h"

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
    std::vector<BYTE> GetRest() const { return {m_bytes.begin(), m_bytes.end()}; }

private:
    std::span<const BYTE> m_bytes;
};

std::optional<PresetRecord> MakeRecord(const CPreset& preset, bool lastUsed, bool keepsSecrets) {
    IDevMode* settings = preset.GetDevMode(lastUsed);
    const CDevModeHolder copy(settings->Clone(settings, kPlainCopy));
    if (!copy) return std::nullopt;
    ClearAdminCredentials(copy.Get());
    const SecretFields secrets = ReadSecretFields(copy.Get());
    ClearSecretFields(copy.Get());

    const auto* bytes = reinterpret_cast<const BYTE*>(copy->GetDevModePtr());
    PresetRecord record{.name = preset.m_storedName,
                        .description = preset.m_storedDescription,
                        .icon = preset.m_icon,
                        .isShared = preset.m_isShared,
                        .isReadOnly = preset.m_isReadOnly,
                        .showsWarning = preset.m_showsWarning,
                        .hasDetails = preset.m_hasDetails,
                        .settings = {bytes, bytes + copy->GetSize()},
                        .secrets = {}};
    if (auto kept = keepsSecrets ? ProtectSecrets(secrets) : std::nullopt) {
        // The warning of accounting whose secrets are closed mustn't outlast the key's return.
        if (!preset.m_closedSecrets.empty() && !record.hasDetails) record.showsWarning = false;
        record.secrets = kept->empty() ? preset.m_closedSecrets : std::move(*kept);
        return record;
    }
    if (LacksJobPassword(copy.Get())) record.showsWarning = record.hasDetails = true;
    // Accounting is entered on its page: the preset only tells what it needs.
    if (secrets.AccountingPassword[0] || secrets.AccountingPinCode[0]) record.showsWarning = true;
    return record;
}

}  // namespace

std::optional<PresetRecord> MakeOwnRecord(const CPreset& preset, bool lastUsed) {
    return MakeRecord(preset, lastUsed, true);
}

std::optional<PresetRecord> MakePublicRecord(const CPreset& preset) {
    return MakeRecord(preset, false, false);
}

std::vector<BYTE> WritePresetRecord(const PresetRecord& record) {
    RecordWriter writer;
    writer.AddText(record.name);
    writer.AddText(record.description);
    writer.Add(record.icon);
    for (const bool flag :
         {record.isShared, record.isReadOnly, record.showsWarning, record.hasDetails})
        writer.Add(BYTE{flag});
    writer.Add(static_cast<DWORD>(record.settings.size()));
    writer.Add(record.settings.data(), record.settings.size());
    writer.Add(record.secrets.data(), record.secrets.size());
    return writer.Take();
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
    record.secrets = reader.GetRest();
    return record;
}
