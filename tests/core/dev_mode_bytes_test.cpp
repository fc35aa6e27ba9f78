// Bytes from outside that claim to be a DEVMODE.
#include <gtest/gtest.h>

#include <vector>

#include "core/dev_mode_services.h"

namespace {

TEST(DevModeBytes, AreTakenOnlyWhole) {
    const struct {
        std::size_t length;
        WORD size;
        WORD extra;
        bool whole;
    } cases[] = {
        {220, 220, 0, true},    {320, 220, 100, true},  {400, 220, 100, true},
        {320, 220, 101, false}, {319, 220, 100, false}, {320, 219, 0, false},
        {219, 220, 0, false},   {0, 0, 0, false},       {320, 65535, 65535, false},
    };
    for (const auto& test : cases) {
        // Exactly as long as told, so that the address checker sees each byte read too many.
        std::vector<BYTE> bytes(test.length);
        if (test.length >= 72) {
            auto* devMode = reinterpret_cast<DEVMODEW*>(bytes.data());
            devMode->dmSize = test.size;
            devMode->dmDriverExtra = test.extra;
        }
        EXPECT_EQ(CheckDevModeBytes(bytes.data(), bytes.size()) != nullptr, test.whole)
            << test.length << " " << test.size << " " << test.extra;
    }
    EXPECT_EQ(CheckDevModeBytes(nullptr, 220), nullptr);
}

}  // namespace
