// Texts on their way between UTF-16 and the code pages.
#include "core/narrow_text.h"

#include <gtest/gtest.h>

namespace {

TEST(NarrowText, ComesBackAsItWasAndNullStaysNull) {
    const CMultiByteToWideCharT<CP_UTF8> wide("Größe €");
    EXPECT_EQ(std::u16string(wide), u"Größe €");
    EXPECT_STREQ(CWideCharToMultiByteT<CP_UTF8>(static_cast<LPCWSTR>(wide)), "Größe €");
    EXPECT_EQ(static_cast<LPCWSTR>(CMultiByteToWideCharT<CP_ACP>(nullptr)), nullptr);
}

}  // namespace
