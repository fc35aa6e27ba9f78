// Every block of settings: its size, and its way through copies.
#include <cstring>

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "blocks/cover_blocks.h"
#include "blocks/device_blocks.h"
#include "blocks/eco_blocks.h"
#include "blocks/job_blocks.h"
#include "blocks/layout_blocks.h"
#include "core/timed_cache.h"
#include "tests/host/tiny_host.h"

namespace {

// Writes blocks of settings through the IDevMode interface and reads them back, on the tiny
// printer of the TinyHost fixture. A block is known by its feature id and its size in bytes. The
// first test fills plain blocks with a pattern that differs by id and follows them through a
// clone, a copy, the registry and a longer DEVMODE. Others take up blocks that don't simply keep
// what is written, because they share words with public DEVMODE fields, with other blocks or with
// what the model says, and DEVMODEs that come from elsewhere.
struct BlockSize {
    DWORD id;
    DWORD size;
};

// Blocks that keep whatever is written, the sizes that the driver's callers exchange.
std::vector<BlockSize> PlainBlocks() {
    std::vector<BlockSize> blocks = {
        {5, 14},    {23, 4},   {24, 4},   {29, 596},   {32, 80},   {35, 12},   {37, 522},
        {38, 524},  {51, 4},   {99, 4},   {102, 4},    {105, 594}, {124, 258}, {126, 4},
        {132, 240}, {135, 34}, {136, 80}, {140, 2480}, {151, 4},   {154, 4},   {156, 4},
        {157, 4},   {158, 4},  {159, 4},  {160, 4},    {108, 414}};
    for (const DWORD id :
         {7,   8,   10,  11,  12,  14,  18,  19,  20,  21,  22,  25,  26,  27,  28,  33,  34,  39,
          41,  42,  43,  44,  47,  48,  50,  52,  53,  54,  55,  56,  57,  58,  101, 103, 104, 106,
          107, 110, 111, 112, 113, 114, 115, 116, 117, 118, 119, 120, 121, 122, 125, 128, 129, 130,
          131, 133, 139, 141, 142, 144, 145, 148, 149, 150, 152, 153, 164, 165, 168, 194, 253})
        blocks.push_back({id, 2});
    for (DWORD id = 59; id <= 98; ++id) blocks.push_back({id, 2});
    return blocks;
}

// The start depends on the id, and each byte is 7 more than the one before, cut to eight bits:
// block 23 begins with 714 - 512 = 202, then 209. Since 31 is odd, ids below 256 begin with
// different bytes, so a block that lands in another's place shows.
std::vector<BYTE> Pattern(const BlockSize& block) {
    std::vector<BYTE> bytes(block.size);
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = static_cast<BYTE>(block.id * 31 + i * 7 + 1);
    return bytes;
}

std::vector<BYTE> Read(IDevMode& settings, DWORD id, DWORD size) {
    std::vector<BYTE> bytes(size);
    EXPECT_EQ(settings.GetFeatureData(id, bytes.data(), size), size) << id;
    return bytes;
}

TEST_F(TinyHost, KeepsEveryBlockThroughCopies) {
    const std::vector<BlockSize> blocks = PlainBlocks();
    const CDevModeHolder settings = Settings();
    for (const BlockSize& block : blocks) {
        const std::vector<BYTE> bytes = Pattern(block);
        // The whole list is written before contents are compared further down, so a block that
        // overlaps another is noticed.
        EXPECT_EQ(settings->SetFeatureData(block.id, bytes.data(), block.size), block.size)
            << block.id;
        EXPECT_EQ(settings->GetFeatureData(block.id, nullptr, 0), block.size) << block.id;
        // A buffer that is too short gets the needed size as the answer and isn't touched: the
        // 0x5A has to survive. No block here is smaller than two bytes, so one byte is too short
        // for each.
        BYTE shorter = 0x5A;
        EXPECT_EQ(settings->GetFeatureData(block.id, &shorter, 1), block.size) << block.id;
        EXPECT_EQ(shorter, 0x5A) << block.id;
    }
    const AdvancedTrayOptionEntry tray{1, 9, 0, 1};
    settings->SetFeatureData(kFeatureAdvancedTrayOptions, &tray, sizeof(tray));
    // Four bytes are the two characters without a closing zero; the clone has to report the same
    // length below.
    settings->SetFeatureData(kFeatureXLDPrinterModel, u"C1", 4);

    const CDevModeHolder clone(settings->Clone(settings.Get(), kPlainCopy));
    // Made from the DEVMODE alone, while the clone is made from the settings object; the checks of
    // the tray entry at the end rest on this difference.
    const CDevModeHolder copy(host.CreateDevMode(&tiny, settings->GetDevModePtr(), false));
    machine->clock.running = false;
    CRegistryDevMode(&tiny).Store(settings->GetDevModePtr(), settings->GetSize());
    const CDevModeHolder stored(
        host.CreateDevMode(&tiny, CRegistryDevMode(&tiny).GetData(), false));
    // As a later version of the driver would make it.
    const auto* bytes = reinterpret_cast<const BYTE*>(settings->GetDevModePtr());
    std::vector<BYTE> longer(bytes, bytes + settings->GetSize());
    longer.resize(longer.size() + 64);
    // Taken only after the resize, which may move the bytes. The count of private bytes in the
    // DEVMODE has to grow by the same 64, or it would not cover the longer buffer.
    auto* devMode = reinterpret_cast<DEVMODEW*>(longer.data());
    devMode->dmDriverExtra = static_cast<WORD>(devMode->dmDriverExtra + 64);
    const CDevModeHolder later(host.CreateDevMode(&tiny, devMode, false));
    for (IDevMode* other : {settings.Get(), clone.Get(), copy.Get(), stored.Get(), later.Get()})
        for (const BlockSize& block : blocks)
            EXPECT_EQ(Read(*other, block.id, block.size), Pattern(block)) << block.id;
    // These two stand beside the DEVMODE.
    EXPECT_NE(clone->FindAdvancedTrayOption(1), nullptr);
    EXPECT_EQ(copy->FindAdvancedTrayOption(1), nullptr);
    EXPECT_EQ(clone->GetFeatureData(kFeatureXLDPrinterModel, nullptr, 0), 4u);
}

TEST_F(TinyHost, ReadsNothingFromSettingsWithoutDevMode) {
    const CDevModeHolder settings = Settings();
    const CDevModeHolder empty(settings->Clone(nullptr, kPlainCopy));
    for (DWORD id = 0; id < 300; ++id) {
        const BYTE data[4] = {};
        EXPECT_EQ(empty->GetFeatureData(id, nullptr, 0), 0u) << id;
        EXPECT_EQ(empty->SetFeatureData(id, data, sizeof(data)), 0u) << id;
    }
    for (const DWORD id : {0, 100, 127, 188, 192, 1000})
        EXPECT_EQ(settings->GetFeatureData(id, nullptr, 0), 0u) << id;
}

// The public fields hold a part of these features, the private part the rest.
TEST_F(TinyHost, AddsWhatPublicFieldsLack) {
    const CDevModeHolder settings = Settings();
    DEVMODEW& devMode = *settings->GetDevModePtr();
    const ColorMatchingData matching{kMatchingIcm, 3, 4, 5, 2, u"Vivid", 1, 1, 3};
    WriteBlock(settings.Get(), kFeatureAdjustmentColorMatching, matching);
    EXPECT_EQ(devMode.dmICMIntent, 3u);
    // A later change to the public field wins when the block is read. With the 3 put back, the
    // block equals the written one byte for byte, so nothing else in it was lost.
    devMode.dmICMIntent = 1;
    auto read = ReadBlock<ColorMatchingData>(settings.Get(), kFeatureAdjustmentColorMatching);
    EXPECT_EQ(read.Intent, 1);
    read.Intent = 3;
    EXPECT_EQ(std::memcmp(&read, &matching, sizeof(read)), 0);

    WriteBlock(settings.Get(), kFeatureOrientation, OrientationData{kLandscape, 180, 1});
    devMode.dmOrientation = kPortrait;
    const auto orientation = ReadBlock<OrientationData>(settings.Get(), kFeatureOrientation);
    EXPECT_EQ(orientation.Orientation, kPortrait);
    EXPECT_EQ(orientation.Rotation, 180);
    // Without this bit the public orientation doesn't count, so the read fails and the target's
    // rotation stays 0, although 180 was written before.
    devMode.dmFields &= ~DM_ORIENTATION;
    OrientationData none{};
    EXPECT_FALSE(ReadBlock(settings.Get(), kFeatureOrientation, none));
    EXPECT_EQ(none.Rotation, 0);
}

TEST_F(TinyHost, ShowsTheDuplexThatIsInEffect) {
    const CDevModeHolder settings = Settings();
    const auto mode = [&](DWORD id) { return ReadBlock<DuplexData>(settings.Get(), id).Mode; };
    // A reference into the DEVMODE, so each check sees what the last write made of the public
    // field: 1 is one-sided, 2 the long edge, 3 the short edge.
    const SHORT& shown = settings->GetDevModePtr()->dmDuplex;
    WriteBlock(settings.Get(), kFeatureDuplexUnit, WORD{1});
    WriteBlock(settings.Get(), kFeatureDuplex, DuplexData{kDuplexLongEdge, 1});
    WriteBlock(settings.Get(), kFeatureDuplexManual, DuplexData{kDuplexShortEdge, 0});
    EXPECT_EQ(shown, 2);
    WriteBlock(settings.Get(), kFeatureDuplexUnit, WORD{0});  // now by hand
    EXPECT_EQ(shown, 3);
    EXPECT_EQ(mode(kFeatureDuplex), kDuplexLongEdge);

    // The public field has no value for the printer's default, so it shows 1, and yet the block
    // still reads as the default and not as off.
    WriteBlock(settings.Get(), kFeatureDuplexManual, DuplexData{kDuplexPrinterDefault, 0});
    EXPECT_EQ(shown, 1);
    EXPECT_EQ(mode(kFeatureDuplexManual), kDuplexPrinterDefault);
    settings->GetDevModePtr()->dmDuplex = 2;  // an application's choice
    EXPECT_EQ(mode(kFeatureDuplexManual), kDuplexLongEdge);
}

TEST_F(TinyHost, SharesWordsBetweenBlocks) {
    const CDevModeHolder settings = Settings();
    IDevMode* all = settings.Get();

    // Held jobs under both of their ids; callers write the longer record to either.
    PrintModeData job{};
    job.Mode = kJobPrivate;
    job.UserBoxIndex = 7;
    // The longer record is accepted under the id of held jobs, but the box number 7 doesn't come
    // back: the other id reads 0.
    EXPECT_NE(all->SetFeatureData(kFeaturePrintHold, &job, sizeof(job)), 0u);
    EXPECT_EQ(ReadBlock<PrintModeData>(all, kFeaturePrintMode).Mode, kJobPrivate);
    EXPECT_EQ(ReadBlock<PrintModeData>(all, kFeaturePrintMode).UserBoxIndex, 0);

    // The cover is the end of the special pages.
    WriteBlock(all, kFeatureCoverPage, CoverPageData{kCoverBack, 3});
    EXPECT_EQ(ReadBlock<SpecialPagesData>(all, kFeatureSpecialPages).Cover.Option, 3);

    // The unit of lengths is the preview's.
    WriteBlock(all, kFeaturePreviewLayout, WORD{1});
    WriteBlock(all, kFeatureLayoutOptions, LayoutOptionsData{});
    EXPECT_EQ(ReadBlock<LayoutOptionsData>(all, kFeatureLayoutOptions).Inch, 1);

    // The largest memory is the model's, whatever was written.
    WriteBlock(all, kFeatureAvailableMemory, AvailableMemoryData{102400, 0});
    // The 0 that was written is ignored: 65536 comes back, and 262144 once the printer memory is
    // set to 1, while the available 102400 stays as written.
    EXPECT_EQ(ReadBlock<AvailableMemoryData>(all, kFeatureAvailableMemory).Largest, 65536u);
    WriteBlock(all, kFeaturePrinterMemory, WORD{1});
    const auto memory = ReadBlock<AvailableMemoryData>(all, kFeatureAvailableMemory);
    EXPECT_EQ(memory.Available, 102400u);
    EXPECT_EQ(memory.Largest, 262144u);

    WriteBlock(all, kFeaturePreviewDevice, PreviewDeviceData{1, 5});
    EXPECT_EQ(ReadBlock<WORD>(all, kFeaturePaperSource), 1);
    EXPECT_EQ(ReadBlock<WORD>(all, kFeatureOutputBin), 5);

    // Eco printing rules the ordinary settings; only its type and password are its own.
    WriteBlock(all, kFeatureDuplexUnit, WORD{1});
    EcoPrintingData eco{};
    eco.EcoType = kEcoPrinting;
    eco.Duplex.Mode = kDuplexLongEdge;
    eco.Password[0] = u'p';
    WriteBlock(all, kFeatureEcoPrinting, eco);
    EXPECT_EQ(ReadBlock<DuplexData>(all, kFeatureDuplex).Mode, kDuplexLongEdge);
    // Switching the plain duplex off shows up in the eco block as well, but its type and password
    // stay.
    WriteBlock(all, kFeatureDuplex, DuplexData{});
    eco = ReadBlock<EcoPrintingData>(all, kFeatureEcoPrinting);
    EXPECT_EQ(eco.EcoType, kEcoPrinting);
    EXPECT_EQ(eco.Duplex.Mode, kDuplexOff);
    EXPECT_EQ(eco.Password[0], u'p');

    // Numbers are taken as words as well, fonts in any length up to the room.
    const WORD one = 1;
    EXPECT_EQ(all->SetFeatureData(kFeatureEcoPrintingPreview, &one, sizeof(one)), 2u);
    EXPECT_EQ(ReadBlock<DWORD>(all, kFeatureEcoPrintingPreview), 1u);
    const std::vector<BYTE> fonts(5000, 1);
    // A list that is too long is refused with 0 rather than cut; the length that is accepted
    // becomes the block's size.
    EXPECT_EQ(all->SetFeatureData(kFeatureSubstitutionTable, fonts.data(), 5000), 0u);
    EXPECT_EQ(all->SetFeatureData(kFeatureSubstitutionTable, fonts.data(), 1000), 1000u);
    EXPECT_EQ(all->GetFeatureData(kFeatureSubstitutionTable, nullptr, 0), 1000u);
}

// What other programs hand in is taken whole or not at all.
TEST_F(TinyHost, TakesOnlyItsOwnDevModes) {
    const struct {
        ForeignDevMode kind;
        bool taken;
    } cases[] = {
        {ForeignDevMode::kPublicOnly, false},
        {ForeignDevMode::kOtherDriver, false},
        {ForeignDevMode::kUnterminatedTexts, true},
        {ForeignDevMode::kOutOfRangeFields, true},
    };
    for (const auto& test : cases) {
        const std::vector<BYTE> bytes = control.MakeForeign(u"tiny", test.kind);
        const auto* devMode = reinterpret_cast<const DEVMODEW*>(bytes.data());
        const CDevModeHolder settings(host.CreateDevMode(&tiny, devMode, false));
        ASSERT_EQ(static_cast<bool>(settings), test.taken) << static_cast<int>(test.kind);
        if (settings) {
            settings->ValidateDevMode(true);
            EXPECT_TRUE(settings->NeedValidate(false));
        }
    }
    // CreateDevMode gets a pointer without a length, so these two kinds go to the check that is
    // told how many bytes there are.
    for (const auto kind : {ForeignDevMode::kShort, ForeignDevMode::kOversizedHeader}) {
        const std::vector<BYTE> bytes = control.MakeForeign(u"tiny", kind);
        EXPECT_EQ(CheckDevModeBytes(bytes.data(), bytes.size()), nullptr);
    }
}

}  // namespace
