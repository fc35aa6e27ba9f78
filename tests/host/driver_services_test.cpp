// The driver's services as a bound host serves them: settings objects, stored values, caches.
#include "blocks/block_access.h"
#include "blocks/job_blocks.h"
#include "core/configurator_lock.h"
#include "core/dev_mode_services.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "core/timed_cache.h"
#include "platform/machine/clock.h"
#include "platform/spooler/printer_queues.h"
#include "platform/types/result_codes.h"
#include "platform/values/registry.h"
#include "printer/paper_lists.h"
#include "tests/host/tiny_host.h"

namespace {

// A keyword leads to a key of its own, where the name is just the value and its index: X3, without
// the section. Otherwise the key is the printer's, and the name is put together from sub path,
// section, value and index, as in UIOverlayX.
TEST_F(TinyHost, StoresValuesUnderTheDriversNames) {
    const struct {
        LPCWSTR subPath;
        LPCWSTR keyWord;
        LPCWSTR section;
        // Zero is an index like any other and gives UIX0; kNoIndex leaves the number out.
        int index;
        std::u16string_view key;
        std::u16string_view value;
    } cases[] = {
        {nullptr, u"word", u"Overlay", 3, u"SOFTWARE\\Quoris\\word", u"X3"},
        {u"UI", nullptr, u"Overlay", kNoIndex, u"SOFTWARE\\Quoris\\Tiny\\Tiny", u"UIOverlayX"},
        {u"UI", nullptr, nullptr, 0, u"SOFTWARE\\Quoris\\Tiny\\Tiny", u"UIX0"},
    };
    for (const auto& test : cases) {
        CRegistryHandler registry(&tiny, test.subPath, 0, test.keyWord);
        registry.SetSection(test.section);
        EXPECT_EQ(registry.SetString(u"X", u"five!", test.index), 0);
        EXPECT_EQ(registry.GetString(u"X", test.index), u"five!");
        HKEY key = nullptr;
        // Looks past the handler with the plain API. Reading through the handler alone would also
        // succeed if writing and reading shared the same wrong name.
        ASSERT_EQ(
            RegOpenKeyExW(HKEY_CURRENT_USER, std::u16string(test.key).c_str(), 0, KEY_READ, &key),
            0);
        DWORD size = 0;
        // Without a buffer the call reports just the size in bytes.
        EXPECT_EQ(RegQueryValueExW(key, std::u16string(test.value).c_str(), nullptr, nullptr,
                                   nullptr, &size),
                  0);
        // Five characters and the terminator, at two bytes each.
        EXPECT_EQ(size, 12u);
        RegCloseKey(key);
    }
    // A text that another program stored without its terminator ends where it ends.
    CRegistryHandler registry(nullptr, nullptr, 0, u"word");
    // Four bytes are the two characters alone. A reader that counted on a terminator would run
    // past them.
    registry.SetBinary(u"Raw", u"ab", 4);
    EXPECT_EQ(registry.GetString(u"Raw"), u"ab");
    // A missing value reads as an empty text, so callers can't tell it from a stored empty one.
    EXPECT_EQ(registry.GetString(u"Missing"), u"");
}

TEST_F(TinyHost, KeepsCostlyBlocksForAMoment) {
    // Makes a new object for each call. What one call stores can therefore reach the next just
    // through the registry, as it would between processes.
    const auto cached = [&] {
        return CRegistryRetrictedDataT<DWORD>(&tiny, u"Cache", u"Key_", u"Data_", 300);
    };
    // With the clock stopped, time moves by AdvanceClock alone and the limits below can be hit
    // exactly.
    machine->clock.running = false;
    // 256 ticks before the end of the counter. 300 ticks later it stands at 44, and just an
    // unsigned difference still gives the right age.
    machine->clock.ticks = 0xFFFFFF00;  // the counter wraps in between
    const DWORD value = 7;
    EXPECT_TRUE(cached().Store(&value, sizeof(value)));
    AdvanceClock(300);
    // An age of exactly 300 is still accepted.
    ASSERT_TRUE(cached().HasData());  // and renews its age
    AdvanceClock(300);
    // 600 ticks after storing, this holds because the question before has renewed the age. One
    // tick more than 300 is then too old.
    ASSERT_TRUE(cached().HasData());
    EXPECT_EQ(*cached().GetData(), 7u);
    AdvanceClock(301);
    EXPECT_FALSE(cached().HasData());
    EXPECT_TRUE(cached().Store(&value, sizeof(value)));
    cached().Forget();
    EXPECT_FALSE(cached().HasData());
    // An empty block is refused, not stored as data of no length.
    EXPECT_FALSE(cached().Store(&value, 0));
}

TEST_F(TinyHost, ReadsPrinterDataAndWritesItWithRightsOnly) {
    EXPECT_TRUE(CPrinterRegistryHandler(&tiny, false).IsStatic());
    EXPECT_FALSE(CPrinterRegistryHandler(&tiny, false).IsAutoSelect());
    // The change is made through one object and read through another, so it must have reached the
    // printer's data.
    EXPECT_TRUE(CPrinterRegistryHandler(&tiny, true).SetAutoSelect(true));
    EXPECT_TRUE(CPrinterRegistryHandler(&tiny, false).IsAutoSelect());
    FindPrinterQueue(u"Tiny")->mayWrite = false;
    // Without the right to write, the handler gets no usable handle, and that is the error it
    // returns even though it was made for writing. The two bytes are the terminator of the empty
    // text.
    EXPECT_EQ(CPrinterRegistryHandler(&tiny, true).SetData(u"X", REG_SZ, u"", 2),
              ERROR_INVALID_HANDLE);
}

TEST_F(TinyHost, MakesSettingsForEachPurpose) {
    const CDevModeHolder defaults(AcquireDefaultDevMode(&tiny));
    ASSERT_TRUE(defaults);
    EXPECT_EQ(ReadBlock<PaperSizeData>(defaults.Get(), kFeaturePaperSize).Value, 9);
    // Starts after the first call, so the log holds just what the second one needs: a single
    // creation.
    control.Record();
    const CDevModeHolder again(AcquireDefaultDevMode(&tiny));
    EXPECT_THAT(control.GetCalls(u"CreateDevMode"), testing::ElementsAre(u"CreateDevMode(1, 1)"));
    EXPECT_TRUE(IsSameDevMode(defaults.Get(), again.Get()));

    // All take over what the device reports: the unit that it found, and a finisher's new name.
    const CDevModeHolder own(AcquireDevMode(&tiny, nullptr, false));
    // Made from the first object's DEVMODE, so this covers the path on which existing settings are
    // taken over.
    const CDevModeHolder copy(AcquireDevMode(&tiny, own->GetDevModePtr(), false));
    for (IDevMode* settings : {defaults.Get(), again.Get(), own.Get(), copy.Get()}) {
        EXPECT_EQ(ReadBlock<WORD>(settings, kFeatureDuplexUnit), 1);
        EXPECT_EQ(ReadBlock<WORD>(settings, kFeatureFinisher), 4);
    }
    WriteBlock(copy.Get(), kFeatureFinisher, WORD{0});
    EXPECT_NE(CompareFeatureData(kFeatureFinisher, copy.Get(), defaults.Get()), 0);
    // The result is the number of bytes copied, here one WORD. Where the source has nothing for a
    // feature, it is 0.
    EXPECT_EQ(CopyFeatureData(kFeatureFinisher, copy.Get(), defaults.Get()), 2u);
    EXPECT_EQ(CompareFeatureData(kFeatureFinisher, copy.Get(), defaults.Get()), 0);
    EXPECT_EQ(CopyFeatureData(kFeatureStapler2, copy.Get(), defaults.Get()), 0u);
    const AdvancedTrayOptionEntry tray{1, 9, 0, 0};
    copy->SetFeatureData(kFeatureAdvancedTrayOptions, &tray, sizeof(tray));
    // The source has no such entries. Copying must then also remove those of the target, as the
    // empty size query confirms; leaving them would make the two differ.
    EXPECT_EQ(CopyFeatureData(kFeatureAdvancedTrayOptions, copy.Get(), defaults.Get()), 0u);
    EXPECT_EQ(copy->GetFeatureData(kFeatureAdvancedTrayOptions, nullptr, 0), 0u);

    control.FailNext(u"CreateDevMode");
    // A failed creation gives an empty holder, which callers have to test before use.
    EXPECT_FALSE(CDevModeHolder(AcquireDevMode(&tiny, nullptr, false)));
}

TEST_F(TinyHost, GetsEverySettingsObjectBackOnce) {
    const int before = host.GetJournal().counters.devModes;
    CDevModeHolder holder = Settings();
    // Attaching the object that is already held must not release it, or the holder would keep a
    // dead pointer.
    holder.Attach(holder.Get());
    EXPECT_EQ(host.GetJournal().counters.devModes, before + 1);
    // The holder gives back the old object when it takes a new one, so the count stays at one more
    // than before.
    holder.Attach(host.CreateDevMode(&tiny, nullptr, false));
    EXPECT_EQ(host.GetJournal().counters.devModes, before + 1);
    // Detach passes the object on. The Release of the old holder must then do nothing, or the new
    // one would lose what it has just received.
    CDevModeHolder next(holder.Detach());
    holder.Release();
    EXPECT_TRUE(next);
    next.Release();
    // A second Release finds nothing left, so the count doesn't fall below its start.
    next.Release();
    EXPECT_EQ(host.GetJournal().counters.devModes, before);
}

TEST_F(TinyHost, IsLockedForOneEntryPoint) {
    HANDLE printer = nullptr;
    ASSERT_TRUE(OpenPrinterW(u"Tiny", &printer, nullptr));
    control.Record();
    {
        // The handle finds the printer although the name is wrong. Both locks end with this block,
        // the inner one first, before the checks below.
        const CConfiguratorLock byHandle(FindConfigurator(printer, u"unknown"), printer,
                                         u"unknown");
        // A nested lock without a handle of its own must leave the outer one's in place.
        const CConfiguratorLock nested(&tiny, nullptr, nullptr);
        EXPECT_EQ(tiny.GetPrinterHandle(), printer);
        EXPECT_EQ(host.GetJournal().counters.locks, 2);
    }
    EXPECT_THAT(control.GetCalls(u"SelectPrinterByName"), testing::IsEmpty());
    EXPECT_EQ(FindConfigurator(nullptr, u"unknown"), nullptr);
    // Entry points may find no printer and still make their lock, so a null configurator has to be
    // accepted.
    const CConfiguratorLock nothing(nullptr, printer, nullptr);
    ClosePrinter(printer);
    EXPECT_EQ(tiny.GetPrinterHandle(), nullptr);  // it was only lent
}

TEST_F(TinyHost, AnswersForItsDevice) {
    CCoreArrayEx<std::int64_t> kinds, responses;
    for (const int kind : {4, 6}) kinds.Add(kind);
    // The result isn't the number of kinds: two are asked in both calls, yet it is 2 here and 0
    // without the device. The list of responses has one entry for each kind either way.
    EXPECT_EQ(tiny.QueryDeviceSupport(kinds, &responses), 2);
    EXPECT_THAT(responses, testing::ElementsAre(1, 2));
    control.Override(u"tiny", u"device/box", u"<box number='1'/><box number='5' secure='1'/>");
    // Cleared at the start, so that a record which isn't filled can be recognised by its number 0.
    UserBoxRecord boxes[2]{};
    // Without a buffer the answer is the room needed for all boxes, in bytes.
    EXPECT_EQ(tiny.GetUserBoxes(nullptr, 0), sizeof(boxes));
    // With room for one of the two boxes, one is written and just its size is returned. The second
    // record must stay untouched.
    EXPECT_EQ(tiny.GetUserBoxes(boxes, sizeof(boxes[0])), sizeof(boxes[0]));
    EXPECT_EQ(boxes[1].Number, 0);

    control.Override(u"tiny", u"device@connected", u"0");
    EXPECT_EQ(tiny.QueryDeviceSupport(kinds, &responses), 0);
    EXPECT_THAT(responses, testing::ElementsAre(1, 1));
    EXPECT_EQ(tiny.GetUserBoxes(boxes, sizeof(boxes)), 0u);
}

// Installed options belong to the printer: what one user's device sheet stored, all others get.
TEST_F(TinyHost, KeepsInstalledOptionsInPrinterData) {
    // Without a connection the device can't report its finisher, so a 4 below can come from the
    // stored data alone.
    control.Override(u"tiny", u"device@connected", u"0");
    // Keeps the cached defaults from growing too old on their own. The last check then shows that
    // storing the options replaces them.
    machine->clock.running = false;
    // The temporary holder lives until the end of the full expression, so the value is copied
    // before the settings are given back.
    const auto getDefault = [this] {
        return ReadBlock<WORD>(CDevModeHolder(AcquireDefaultDevMode(&tiny)).Get(),
                               kFeatureFinisher);
    };
    EXPECT_EQ(getDefault(), 0);
    const CDevModeHolder device = Settings();
    WriteBlock(device.Get(), kFeatureFinisher, WORD{4});
    // Copies are no installed option. This value goes along to prove that it isn't stored for
    // everybody: new documents still start with 1.
    WriteBlock(device.Get(), kFeatureCopies, WORD{3});
    tiny.PrinterDataStored(device.Get());
    const CDevModeHolder document(AcquireDevMode(&tiny, nullptr, false));
    EXPECT_EQ(ReadBlock<WORD>(document.Get(), kFeatureFinisher), 4);
    EXPECT_EQ(ReadBlock<WORD>(document.Get(), kFeatureCopies), 1);
    EXPECT_EQ(getDefault(), 4) << "though the earlier ones are still young";
}

TEST_F(TinyHost, CarriesQueueSettingsToAnotherQueue) {
    const CDevModeHolder settings = Settings();
    const AdvancedTrayOptionEntry tray{1, 9, 0, 1};
    settings->SetFeatureData(kFeatureAdvancedTrayOptions, &tray, sizeof(tray));
    // The export works on what the queue has stored, so the trays and the paper sizes have to be
    // saved before it.
    settings->StorePrinterData(true);
    CustomPaperList papers;
    papers.Add(std::make_unique<PaperSizeData>(PaperSizeData{kUserCustomPaper, 900, 500, {}, 0}));
    tiny.StoreCustomPaperData(&papers, false);
    CCoreArrayEx<BYTE> values;
    EXPECT_TRUE(tiny.ExportQueueSettings(&values));
    // The bytes go to a different queue, so the entries found below can't be left over from the
    // first.
    EXPECT_TRUE(tiny2.ImportQueueSettings(values));
    const CDevModeHolder other(AcquireDevMode(&tiny2, nullptr, false));
    EXPECT_NE(other->FindAdvancedTrayOption(1), nullptr);
    EXPECT_EQ(LoadCustomPaperList(&tiny2, &papers, false), 1);
    // One missing byte is enough for the import to refuse the whole block.
    values.RemoveAt(values.GetSize() - 1);
    EXPECT_FALSE(tiny2.ImportQueueSettings(values));
}

}  // namespace
