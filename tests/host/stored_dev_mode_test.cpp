// Programs, queues and presets keep DEVMODEs for years: what an earlier release stored must read
// the same. The file was written by such a release, for c1. Never make it anew.
#include <cstring>
#include <fstream>

#include "blocks/block_access.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "host/private_part.h"
#include "tests/support/host_fixture.h"

namespace {

class StoredDevMode : public HostTest {
protected:
    CDevModeHolder Read(LPCWSTR printer = u"c1") {
        return CDevModeHolder(host.CreateDevMode(host.FindPrinter(printer),
                                                 reinterpret_cast<DEVMODEW*>(bytes.data()), false));
    }
    // In the place where that release kept the cover of this feature.
    void PutCover(DWORD id, std::size_t offset, const CoverPageData& cover) {
        std::memcpy(&bytes.at(sizeof(DEVMODEW) + kPrivateLayout.blocks[id].offset + offset), &cover,
                    sizeof(cover));
    }

    std::ifstream file{PROJECT_FOLDER "/tests/host/stored_dev_mode_c1.bin", std::ios::binary};
    std::vector<char> bytes{std::istreambuf_iterator<char>(file), {}};
};

// The first word of each block, and of each run of added words, tells whose it is and where.
TEST_F(StoredDevMode, EveryBlockIsWhereItWas) {
    ASSERT_EQ(bytes.size(), sizeof(DEVMODEW) + kPrivateLayout.size);
    const CDevModeHolder settings = Read();
    const auto expectMark = [&](DWORD id, std::size_t offset) {
        WORD word = 0;
        std::memcpy(&word, &ReadFeatureBlock(id, settings.Get()).at(offset), sizeof(word));
        EXPECT_EQ(word, id << 8 | (offset & 0xFF) | 1) << "feature " << id << " at " << offset;
    };
    for (const PrivateBlock& block : kPrivateBlocks)
        for (DWORD id = block.first; id <= block.last; ++id)
            if (id != kFeatureCoverPage) expectMark(id, 0);
    for (const AddedWords& words : kAddedWords) expectMark(words.feature, words.offset);
}

// That release had two records for covers, and no paper size in the one of the special pages.
TEST_F(StoredDevMode, KeepsItsCover) {
    const auto expectCover = [&](LPCWSTR printer, const std::vector<int>& expected) {
        const CDevModeHolder read = Read(printer);
        const CDevModeHolder copy(read->Clone(read.Get(), kPlainCopy));
        for (const CoverPageData& cover :
             {ReadBlock<CoverPageData>(copy.Get(), kFeatureCoverPage),
              ReadBlock<SpecialPagesData>(copy.Get(), kFeatureSpecialPages).Cover})
            EXPECT_EQ((std::vector<int>{cover.Mode, cover.Option, cover.Type, cover.Source,
                                        cover.Size.Value}),
                      expected);
    };
    expectCover(u"c1", {kCoverFrontAndBack, 4, 3, 2, 9});

    PutCover(kFeatureSpecialPages, offsetof(SpecialPagesData, Cover), {});
    PutCover(kFeatureCoverPage, 0, {kCoverBack, 3, 1, 6, {.Value = 11}});
    expectCover(u"m1", {kCoverBack, 3, 1, 6, 11});

    // Once switched off, it doesn't come back from its old place.
    const CDevModeHolder settings = Read(u"m1");
    WriteBlock(settings.Get(), kFeatureCoverPage, CoverPageData{kCoverNone, 1});
    const CDevModeHolder copy(settings->Clone(settings.Get(), kPlainCopy));
    EXPECT_EQ(ReadBlock<CoverPageData>(copy.Get(), kFeatureCoverPage).Mode, kCoverNone);
}

}  // namespace
