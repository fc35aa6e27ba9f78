/*
 * Fetches the watermarks on offer, stores the list the user has edited, and finds a watermark in
 * such a list. Saving is a merge: the stored records are read first, those whose text was listed
 * are dropped, and the rest go behind the edited ones. A watermark is recognised by its text, not
 * by its other fields. The caller has to pass the list as it was shown, or deleted entries would
 * come back from the registry.
 */
#include "features/watermark/watermark_list.h"

#include <algorithm>
#include <cstring>
#include <limits>
#include <optional>

#include "blocks/field_text.h"
#include "core/log.h"
#include "core/numbered_list.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "platform/types/result_codes.h"
#include "printer/printer_texts.h"

namespace {

// The host reads the list; it knows these values.
constexpr LPCWSTR kData = u"Data";
constexpr LPCWSTR kCount = u"Count";
constexpr int kFirstNumber = 1;

using Record = std::vector<BYTE>;

// As they are, sound or not. Nothing when the registry fails.
std::optional<std::vector<Record>> ReadRecords(CRegistryHandler& registry) {
    // The first missing number ends the list without being an error: with a count of 5 and only
    // values 1 and 2 present, two records come back.
    std::vector<Record> records;
    Record bytes;
    LONG error = registry.ReadBinary(kCount, bytes);
    DWORD count = std::numeric_limits<DWORD>::max();  // a damaged one ends nothing
    if (bytes.size() == sizeof(count)) std::memcpy(&count, bytes.data(), sizeof(count));
    for (int number = kFirstNumber; error == ERROR_SUCCESS && records.size() < count; ++number) {
        error = registry.ReadBinary(kData, bytes, number);
        if (error == ERROR_SUCCESS) records.push_back(bytes);
    }
    if (error == ERROR_SUCCESS || error == ERROR_FILE_NOT_FOUND) return records;
    LogLine(u"SaveWatermarkList - can't read the stored list, error %d", error);
    // An empty optional, not an empty list, so that the caller can tell a failed read from a
    // registry that holds nothing.
    return {};
}

bool IsSound(const Record& record) {
    return record.size() == sizeof(WatermarkData);
}

std::u16string_view TextOf(const WatermarkData& watermark) {
    return FieldText(watermark.Text);
}

bool IsAmong(const Record& record, std::span<const WatermarkData> watermarks) {
    if (!IsSound(record)) return false;
    WatermarkData watermark;
    std::memcpy(&watermark, record.data(), sizeof(watermark));
    return std::ranges::find(watermarks, TextOf(watermark), TextOf) != watermarks.end();
}

}  // namespace

std::vector<WatermarkData> ListWatermarks(IConfigurator* configurator) {
    std::vector<WatermarkData> watermarks;
    WatermarkData watermark{};
    // The number gathered so far is the next index to ask for, so the first refusal ends the list.
    while (configurator->GetWatermark(static_cast<DWORD>(watermarks.size()), &watermark))
        watermarks.push_back(watermark);
    return watermarks;
}

void SaveWatermarkList(IConfigurator* configurator, std::span<const WatermarkData> watermarks,
                       std::span<const WatermarkData> listed) {
    CRegistryHandler registry(configurator, u"UI", 0, nullptr);
    registry.SetSection(u"WM");
    const auto stored = ReadRecords(registry);
    // Writing after a failed read would lose stored records that the user was not shown.
    if (!stored) return;

    // With A, a damaged X and C stored, A listed, and A and D edited, this becomes A, D, X, C. The
    // partition then makes it A, D, C, X, and the count is 4.
    std::vector<Record> records;
    for (const WatermarkData& watermark : watermarks) {
        const auto* bytes = reinterpret_cast<const BYTE*>(&watermark);
        records.emplace_back(bytes, bytes + sizeof(watermark));
    }
    for (const Record& record : *stored)
        if (!IsAmong(record, listed)) records.push_back(record);
    // The host's list ends at the first damaged one.
    std::ranges::stable_partition(records, IsSound);

    const auto count = static_cast<DWORD>(records.size());
    const auto write = [&](int number) {
        const Record& record = records[number - kFirstNumber];
        return registry.SetBinary(kData, record.data(), static_cast<DWORD>(record.size()), number);
    };
    WriteNumberedList(
        {.name = u"watermarks",
         .first = kFirstNumber,
         .size = static_cast<int>(count),
         .write = write,
         .writeCount = [&] { return registry.SetBinary(kCount, &count, sizeof(count)); },
         .remove = [&](int number) { return registry.DeleteValue(kData, number); }});
}

// Tickets bring the text that predefined watermarks print, not their keys.
int FindWatermark(IConfigurator* configurator, std::span<const WatermarkData> watermarks,
                  const WatermarkData& sought) {
    const auto printed = [configurator](const WatermarkData& watermark) {
        return GetWatermarkPrintText(configurator, TextOf(watermark));
    };
    // The whole list is searched for the same text first. Otherwise a predefined entry that prints
    // "DRAFT" at place 0 would win over the entry whose text is "DRAFT" at place 1.
    auto found = std::ranges::find(watermarks, TextOf(sought), TextOf);
    if (found == watermarks.end()) found = std::ranges::find(watermarks, printed(sought), printed);
    return found == watermarks.end() ? -1 : static_cast<int>(found - watermarks.begin());
}
