#include "features/watermark/watermark_list.h"

#include "core/registry.h"
#include "interfaces/configurator_interface.h"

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
