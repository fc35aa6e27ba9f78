// DEVMODEs that come from and go to other programs, whatever their headers say.
#include <cstring>

#include "blocks/field_text.h"
#include "blocks/watermark_blocks.h"
#include "core/dev_mode_services.h"
#include "platform/machine/last_error.h"
#include "platform/spooler/printer_queues.h"
#include "settings/store/checksum_stamp.h"
#include "settings/store/document_request.h"
#include "tests/settings/settings_fixture.h"

namespace {

// Settings from the printer's queue, a program's buffer and the driver's defaults meet here, and
// the cases check which of them wins. Store() puts settings into the queue and Open() gives the
// handle through which a request finds them. Other cases go the opposite way, into a caller's
// buffer, or compare, validate and stamp the settings. Sizes, flags and names in the headers are
// often wrong or incomplete on purpose. The handle stays in the fixture, which closes it after the
// case.
class WholeDevModes : public SettingsTest {
protected:
    void TearDown() override {
        SettingsTest::TearDown();
        // Cases that never call Open() leave the handle null.
        if (queue) ClosePrinter(queue);
    }
    // Call it once in a case: a second handle would take the place of the first, and only the last
    // one is closed.
    HANDLE Open() {
        OpenPrinterW(u"Plain", &queue, nullptr);
        return queue;
    }
    // The printer's stored settings.
    void Store(IDevMode& settings) {
        // The whole size is copied, so the driver's private part behind the public one is stored
        // too.
        const auto* bytes = reinterpret_cast<const BYTE*>(settings.GetDevModePtr());
        FindPrinterQueue(u"Plain")->devMode.assign(bytes, bytes + settings.GetSize());
    }

    HANDLE queue = nullptr;
};

TEST_F(WholeDevModes, RequestStartsFromTheBestThereIs) {
    // The 5 copies tell that a result came from the queue, as 8 tells of the program's settings
    // and 1 of the defaults. The watermark's letter lies in a field that a plain DEVMODEW doesn't
    // have.
    const CDevModeHolder stored = Make({{kFeatureCopies, 5}, {{kFeatureWatermark, 12}, u'W'}});
    const CDevModeHolder given = Make({{kFeatureCopies, 8}});
    DEVMODEW publicOnly{};
    publicOnly.dmSize = sizeof(publicOnly);
    // Only the orientation is declared valid. The rest has to come from the settings underneath,
    // so the stored 5 copies stay and the 77 must not appear.
    publicOnly.dmFields = DM_ORIENTATION;
    publicOnly.dmOrientation = kLandscape;
    publicOnly.dmCopies = 77;  // not said to hold a value
    // Without DM_IN_BUFFER the input is ignored and the stored settings count. With the flag but
    // without an input the defaults are taken, even if settings are stored.
    const struct {
        bool hasStored;
        const DEVMODEW* input;
        DWORD mode;
        WORD copies;
        WORD orientation;
        bool fromNonDefault;
    } cases[] = {
        {true, given->GetDevModePtr(), DM_IN_BUFFER, 8, kPortrait, true},
        {true, given->GetDevModePtr(), 0, 5, kPortrait, true},
        {true, &publicOnly, DM_IN_BUFFER, 5, kLandscape, true},
        {true, nullptr, DM_IN_BUFFER, 1, kPortrait, true},  // the printer's defaults
        {false, nullptr, 0, 1, kPortrait, true},
    };
    Open();
    for (const auto& test : cases) {
        // Emptied for each row, or the settings of an earlier row would still be there where none
        // are expected.
        FindPrinterQueue(u"Plain")->devMode.clear();
        if (test.hasStored) Store(*stored.Get());
        CDevModeHolder settings;
        // Starts as the opposite of what is expected, so a call that leaves it alone fails.
        bool fromNonDefault = !test.fromNonDefault;
        ASSERT_TRUE(
            GetDocumentDevMode(&printer, queue, &settings, test.input, test.mode, &fromNonDefault));
        EXPECT_EQ(ReadField(settings.Get(), kFeatureCopies), test.copies);
        EXPECT_EQ(ReadField(settings.Get(), kFeatureOrientation), test.orientation);
        EXPECT_EQ(fromNonDefault, test.fromNonDefault);
        // What an application can't know stays.
        if (test.copies == 5) {
            EXPECT_EQ(ReadField(settings.Get(), {kFeatureWatermark, 12}), u'W');
        }
    }
    // The printer's defaults are no longer the defaults with a program's settings over them.
    for (const DWORD mode : {DWORD{0}, DWORD{DM_IN_BUFFER}}) {
        CDevModeHolder settings;
        bool fromNonDefault = false;
        ASSERT_TRUE(
            GetDocumentDevMode(&printer, nullptr, &settings, &publicOnly, mode, &fromNonDefault));
        // There is no queue here, so the base is the defaults. With mode 0 they stay as they are
        // and the flag is false. With DM_IN_BUFFER the orientation is laid over them and the flag
        // is true.
        EXPECT_EQ(fromNonDefault, mode == DM_IN_BUFFER);
    }
    CDevModeHolder none;
    bool flag = false;
    EXPECT_FALSE(GetDocumentDevMode(&printer, queue, nullptr, nullptr, 0, &flag));
    EXPECT_EQ(GetLastError(), ERROR_INVALID_DATA);
    // This time there is a place for the result, so the failure comes from making the settings,
    // and the error code has to say so.
    control.FailNext(u"CreateDevMode", 9);
    EXPECT_FALSE(GetDocumentDevMode(&printer, queue, &none, nullptr, 0, &flag));
    EXPECT_EQ(GetLastError(), ERROR_NOT_ENOUGH_MEMORY);
}

// Programs copy a shorter name over a longer one.
TEST_F(WholeDevModes, PaperIsTheSameWhateverFollowsItsName) {
    const CDevModeHolder settings = Make();
    const CDevModeHolder other = Make();
    SetFieldText(settings->GetDevModePtr()->dmFormName, u"A4");
    // This is what remains when "A4" and its end mark are copied over "Letter". The 7 characters
    // include the mark in the middle and the one at the end. The comparison has to stop at the
    // first.
    std::copy_n(u"A4\0ter", 7, other->GetDevModePtr()->dmFormName);
    EXPECT_EQ(CompareFeatureData(kFeaturePaperSize, settings.Get(), other.Get()), 0);

    PaperSizeData paper{9, 2970, 2100, u"A4\0ter", 0};
    WriteBlock(other.Get(), kFeaturePaperSize, paper);
    // Index 3 held the "t" after the end mark. Writing the block clears such remains instead of
    // copying them.
    EXPECT_EQ(other->GetDevModePtr()->dmFormName[3], 0);
}

// The address checker watches the ends of the buffers.
TEST_F(WholeDevModes, NothingIsWrittenBeyondTheCallersRoom) {
    const CDevModeHolder settings = Make();
    const DWORD size = settings->GetSize();
    // A cbOut that isn't 0 decides alone, so size - 1 is too little even if the header claims
    // 0xFFFF. With a cbOut of 0 the header's own sizes count: a claim of size is enough, one byte
    // less is not. Without DM_OUT_BUFFER nothing is copied, however large the room.
    const struct {
        DWORD room;     // of the buffer
        DWORD cbOut;    // as the caller says
        DWORD claimed;  // by the header in the buffer
        DWORD mode;
        bool copied;
    } cases[] = {
        {size, size, 0, DM_OUT_BUFFER, true}, {size - 1, size - 1, 0xFFFF, DM_OUT_BUFFER, false},
        {size, 0, size, DM_OUT_BUFFER, true}, {size - 1, 0, size - 1, DM_OUT_BUFFER, false},
        {size, size, 0, DM_IN_PROMPT, false},
    };
    for (const auto& test : cases) {
        // Exactly as large as the row says, so that a single byte too many lies outside of the
        // allocation.
        const std::unique_ptr<BYTE[]> buffer(new BYTE[test.room]);
        auto* out = reinterpret_cast<DEVMODEW*>(buffer.get());
        out->dmSize = test.claimed ? sizeof(DEVMODEW) : 0;
        // The claim is split as in a real header: the public part goes into dmSize and the rest
        // into dmDriverExtra.
        out->dmDriverExtra = static_cast<WORD>(test.claimed ? test.claimed - sizeof(DEVMODEW) : 0);
        DOCUMENTPROPERTYHEADER header{};
        header.pdmOut = out;
        header.cbOut = test.cbOut;
        header.fMode = test.mode;
        EXPECT_EQ(CopyToCaller(settings.Get(), header), test.copied);
        // The result alone isn't enough: the public part of the buffer must match after a copy and
        // must not after a refusal.
        EXPECT_EQ(std::memcmp(out, settings->GetDevModePtr(), sizeof(DEVMODEW)) == 0, test.copied);
    }
    DOCUMENTPROPERTYHEADER nowhere{};
    nowhere.fMode = DM_OUT_BUFFER;
    EXPECT_FALSE(CopyToCaller(settings.Get(), nowhere));
}

TEST_F(WholeDevModes, DifferencesAreListedAsFarAsTheyFit) {
    const CDevModeHolder settings = Make({{kFeatureCopies, 3}});
    DEVMODEW other = *settings->GetDevModePtr();
    WCHAR text[2000];
    EXPECT_EQ(settings->CompareDevMode(&other, text, 2000), 0u);
    other.dmCopies = 1;
    other.dmOrientation = -1;
    // Each line leads from the other DEVMODE's value to the one in these settings. The orientation
    // is a signed 16-bit field, widened with its sign, so -1 is shown as 0xffffffff.
    const std::u16string expected =
        u"DEVMODE::dmOrientation: -1 (0xffffffff) -> 1 (0x1)\n"
        u"DEVMODE::dmCopies: 1 (0x1) -> 3 (0x3)\n";
    EXPECT_EQ(settings->CompareDevMode(&other, text, 2000), expected.size());
    EXPECT_EQ(text, expected);
    // The two lines have 89 characters, and yet a room of 100 gives only the two dots. A caller
    // needs clearly more room than the text itself takes.
    EXPECT_EQ(settings->CompareDevMode(&other, text, 100), 2u);
    EXPECT_EQ(text, std::u16string(u".."));

    OverlayFileHeader overlay{kOverlayFileMagic, 9, kLandscape, 0, {}};
    FeatureIdList differing;
    EXPECT_FALSE(settings->ComparePaperFields(&overlay, &differing));
    EXPECT_EQ(ListOf(differing), std::vector<DWORD>{kFeatureOrientation});
    overlay.Orientation = kPortrait;
    // The list may be left out when only the answer matters.
    EXPECT_TRUE(settings->ComparePaperFields(&overlay, nullptr));
}

// Printing from another program validates without a sheet, and so without settings to fall back to.
TEST_F(WholeDevModes, ValidationNeedsNoHelpers) {
    Change({{u"<forbid name='Duplex' values='1 2' by='PaperType' when='3'/>"}});
    const CDevModeHolder settings = Make({{kFeatureDuplex, 1}, {kFeaturePaperType, 3}});
    const CDevModeHolder defaults = Make();
    // NeedValidate returns true for settings that are settled and false for those that still have
    // to be validated. Here it is false before the validation, true after it, and false again once
    // TonerSave is written.
    EXPECT_FALSE(settings->NeedValidate(false));
    settings->SetDefaultDevMode(defaults.Get());
    EXPECT_TRUE(settings->ValidateDevMode(true));
    // The value comes from the defaults set above. PaperType, on which the rule depends, isn't the
    // one that gives way.
    EXPECT_EQ(ReadField(settings.Get(), kFeatureDuplex), 0);
    EXPECT_EQ(settings->GetPrivateData(), 5023u);
    // A pass that finds nothing to correct returns false and puts the private data back to 0.
    EXPECT_FALSE(settings->ValidateDevMode(true));
    EXPECT_EQ(settings->GetPrivateData(), 0u);
    EXPECT_TRUE(settings->NeedValidate(false));

    Put(*settings.Get(), {{kFeatureTonerSave, 2}});
    EXPECT_FALSE(settings->NeedValidate(false));

    // Without anything to fall back to, nothing is lost.
    settings->SetDefaultDevMode(nullptr);
    Put(*settings.Get(), {{kFeatureDuplex, 1}});
    // Duplex is 1 again, but there is no default to replace it with, so the pass reports no change
    // and keeps the value.
    EXPECT_FALSE(settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr));
    EXPECT_EQ(ReadField(settings.Get(), kFeatureDuplex), 1);
}

// The printing side reads both words from the DEVMODE.
TEST_F(WholeDevModes, TheStampTellsOfTheSurroundings) {
    const Texts secure = {u"AutoConfiguration SecureReleaseMode=true"};
    const LPCWSTR responses =
        u"device/response=<response kind='0' value='2'/><response kind='10' value='7'/>";
    // Each kind has two bits, and kind k starts at bit 5 + 2k: kind 0 at 5, kind 1 at 7, kind 9 at
    // 23, kind 10 at 25. 0x15555 has nine ones, one in every second bit, and the shift by 7 puts
    // them on kinds 1 to 9.
    constexpr DWORD othersFree = 0x15555 << 7;  // 1 for each of the kinds 1 to 9
    // Flag 1 is set in every row, and the others come from the row's printer. The last two rows
    // differ only in the SecureReleaseMode attribute, without which the release word stays 0. The
    // answer 7 for kind 10 arrives as 3, the most that two bits can hold.
    const struct {
        PrinterChanges printer;
        DWORD flags;
        DWORD release;
    } cases[] = {
        {{}, 1, 0},
        {{{}, {u"environment@networkPort=1", u"environment@rawDatatype=1"}}, 1 | 8 | 128, 0},
        {{{}, {u"environment@filePort=1", u"environment@netInstalled=0"}}, 1 | 16 | 256, 0},
        {{{}, {u"environment@ownPrintProcessor=0", u"environment@directPrinting=1"}},
         1 | 32 | 64,
         0},
        {{{u"<feature name='EcoOptions'/>"}, {}, {}, {kFeatureEcoPrinting}}, 1 | 4, 0},
        {{{}, {u"device/eco@status=1"}}, 1 | 2, 0},
        {{{}, {u"device@support=2", responses}}, 1, 0},
        {{{}, {u"device@support=2", responses}, secure}, 1, 2 | 2 << 5 | othersFree | 3 << 25},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        Change(test.printer);
        const CDevModeHolder settings = Make();
        settings->Stamp();
        PrivateHead head;
        // The private part begins right behind the public DEVMODEW, which is where adding 1 to the
        // pointer leads.
        std::memcpy(&head, settings->GetDevModePtr() + 1, sizeof(head));
        EXPECT_EQ(DWORD{head.CapabilityFlags}, test.flags);
        EXPECT_EQ(DWORD{head.SecureReleaseMode}, test.release);
    }

    // A universal queue may have had another model when it was stamped.
    const CDevModeHolder settings = Make();
    settings->Stamp();
    EXPECT_TRUE(settings->NeedValidate(true));
    // The settings and their stamp are the same as before. Only the printer has become a universal
    // one, and that alone is enough to make the answer false.
    Change({{}, {u"flags@universal=1"}});
    EXPECT_FALSE(settings->NeedValidate(true));
}

TEST(Checksum, IsAdler32) {
    EXPECT_EQ(Adler32("Wikipedia", 9), 0x11E60398u);
    // No bytes leave the start value of 1, and the pointer isn't needed then.
    EXPECT_EQ(Adler32(nullptr, 0), 1u);
    // Without any reduction on the way the high sum would reach about 15.7 billion here, far more
    // than 32 bits hold.
    const std::vector<BYTE> full(11105, 255);  // sums come near to their limits
    DWORD low = 1;
    DWORD high = 0;
    for (const BYTE byte : full) {
        // The slow way, with a reduction after every byte. Neither sum can then overflow, which
        // makes this a reference for faster code.
        low = (low + byte) % 65521;
        high = (high + low) % 65521;
    }
    EXPECT_EQ(Adler32(full.data(), full.size()), high << 16 | low);
}

}  // namespace
