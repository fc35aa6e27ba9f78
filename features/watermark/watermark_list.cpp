#include "features/watermark/watermark_list.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "core/registry.h"
#include "interfaces/configurator_interface.h"
#include "printer/printer_texts.h"

std::vector<WatermarkData> ListWatermarks(IConfigurator* configurator) {
    std::vector<WatermarkData> watermarks;
    WatermarkData watermark{};
    while (configurator->GetWatermark(static_cast<DWORD>(watermarks.size()), &watermark))
        watermarks.push_back(watermark);
    return watermarks;
}

// The host reads the list; it knows these values.
void SaveWatermarkList(IConfigurator* configurator, std::span<const WatermarkData> watermarks) {
    constexpr LPCWSTR kData = u"Data";
    CRegistryHandler registry(configurator, u"UI", 0, nullptr);
    registry.SetSection(u"WM");
    int index = 0;
    for (const WatermarkData& watermark : watermarks)
        registry.SetBinary(kData, &watermark, sizeof(watermark), ++index);
    registry.DeleteValuesFrom(kData, index + 1);
    const auto count = static_cast<DWORD>(watermarks.size());
    registry.SetBinary(u"Count", &count, sizeof(count));
}

// Tickets bring the text that predefined watermarks print, not their keys.
int FindWatermark(IConfigurator* configurator, std::span<const WatermarkData> watermarks,
                  const WatermarkData& sought) {
    const auto printed = [configurator](const WatermarkData& watermark) {
        return GetWatermarkPrintText(configurator, FieldText(watermark.Text));
    };
    const auto found = std::ranges::find(watermarks, printed(sought), printed);
    return found == watermarks.end() ? -1 : static_cast<int>(found - watermarks.begin());
}
