// Settings that are kept outside of a DEVMODE: in the printer's data, in the user's registry, and
// for a moment in its cache.
#include "core/dev_mode_services.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "platform/spooler/printer_queues.h"
#include "platform/values/registry.h"
#include "tests/settings/settings_fixture.h"

namespace {

// One set of settings writes to the printer's data or the user's registry, and a fresh one from
// Make() reads it back, so whatever arrives there went through the store. Raw registry handlers
// look at the stored form or plant values of their own. The clock stands still at 1000 ticks and
// moves only by Wait(), which makes the age of the cache exact. Faults of the queue and the
// registry are switched on for single calls and off again before the results are read.
class StoredSettings : public SettingsTest {
protected:
    StoredSettings() {
        machine->clock.running = false;
        machine->clock.ticks = 1000;
    }
    void Wait(ULONGLONG milliseconds) { machine->clock.ticks += milliseconds; }

    static std::size_t CountTrayOptions(IDevMode& settings) {
        return settings.GetFeatureData(kFeatureAdvancedTrayOptions, nullptr, 0) /
               sizeof(AdvancedTrayOptionEntry);
    }
};

TEST_F(StoredSettings, PrinterDataServesAllUsers) {
    // The entry {2, 11, 3, 0} is the one looked up by 2 below, and its 3 is the Type expected
    // there.
    const AdvancedTrayOptionEntry trays[] = {{1, 9, 0, 0}, {2, 11, 3, 0}};
    const DWORD off = 0;
    const CDevModeHolder settings = Make();
    settings->SetFeatureData(kFeatureAdvancedTrayOptions, trays, sizeof(trays));
    settings->SetFeatureData(kFeatureLiveUpdate, &off, sizeof(off));
    settings->StorePrinterData(true);
    CPrinterRegistryHandler data(&printer, false);
    // Starts at 9, so a buffer that was never written can't pass for the expected 1.
    BYTE duplex = 9;
    DWORD type = 0;
    DWORD size = 0;
    EXPECT_EQ(data.GetData(u"printDuplexSupported", &type, &duplex, 1, &size, u"DsDriver"), 0u);
    EXPECT_EQ(duplex, 1);

    // The waits add up: the second round runs 100100 ms after the store, not 100000.
    for (const ULONGLONG age : {100, 100000}) {  // from the cache, then from the printer
        Wait(age);
        const CDevModeHolder other = Make();
        other->ApplyPrinterData();
        // Asserted rather than expected, because the next line uses the found entry without
        // looking whether there is one.
        ASSERT_EQ(CountTrayOptions(*other.Get()), 2u);
        EXPECT_EQ(other->FindAdvancedTrayOption(2)->Type, 3);
        EXPECT_EQ(ReadField(other.Get(), kFeatureLiveUpdate), 0);
    }

    // Taking the last option away counts at once, though the cache is young.
    settings->SetFeatureData(kFeatureAdvancedTrayOptions, nullptr, 0);
    settings->StorePrinterData(true);
    const CDevModeHolder other = Make();
    // Both trays are put in first. Only a read that takes them out again can then give 0, while
    // settings without trays would prove nothing.
    other->SetFeatureData(kFeatureAdvancedTrayOptions, trays, sizeof(trays));
    other->ApplyPrinterData();
    EXPECT_EQ(CountTrayOptions(*other.Get()), 0u);
}

TEST_F(StoredSettings, UsersKeepTheirEcoSwitches) {
    // New settings for each call, so that only the registry carries anything from one call to the
    // next.
    const auto apply = [this](const Settings& given, const ConstraintField& field) {
        const CDevModeHolder settings = Make(given);
        settings->ApplyDocumentData();
        return ReadField(settings.Get(), field);
    };
    CRegistryHandlerEx user(&printer);
    DWORD stored = 9;
    // At first the given 2 stays and is written to the registry. Later the stored value wins, so a
    // stored 1 turns a given 2 into 1. A given 0 stays 0 even then.
    EXPECT_EQ(apply({{kFeatureEcoPrintingPreview, 2}}, kFeatureEcoPrintingPreview), 2);
    EXPECT_EQ(user.GetDword(u"EVPDEnable", &stored), 0);
    EXPECT_EQ(stored, 2u);
    user.SetDword(u"EVPDEnable", 1);
    EXPECT_EQ(apply({{kFeatureEcoPrintingPreview, 2}}, kFeatureEcoPrintingPreview), 1);
    EXPECT_EQ(apply({{kFeatureEcoPrintingPreview, 0}}, kFeatureEcoPrintingPreview), 0);

    // The question before a job needs a device that prints economically.
    user.SetDword(u"ShowConfirmDlg", 1);
    // The stored 1 doesn't count while the printer has no economic printing. Storing the settings
    // in that state must not replace the user's 1 by their 0 either.
    EXPECT_EQ(apply({}, kFeatureEcoPrintingConfirm), 0);
    Make({{kFeatureEcoPrintingConfirm, 0}})->StoreDocumentData(0, 0);
    EXPECT_EQ(user.GetDword(u"ShowConfirmDlg", &stored), 0);
    EXPECT_EQ(stored, 1u);
    Change({{}, {u"device/eco@status=1"}});
    EXPECT_EQ(apply({{kFeatureEcoPrinting, 2}}, kFeatureEcoPrintingConfirm), 1);

    // What the user chose on the sheet is what the next document gets.
    const Settings chosen = {
        {kFeatureEcoPrinting, 2}, {kFeatureEcoPrintingConfirm, 0}, {kFeatureEcoPrintingPreview, 2}};
    machine->registryFaults.writes = true;
    // A failed write has to show in the result. The same call succeeds as soon as the registry
    // takes writes again.
    EXPECT_FALSE(Make(chosen)->StoreDocumentData(0, 0));
    machine->registryFaults.writes = false;
    EXPECT_TRUE(Make(chosen)->StoreDocumentData(0, 0));
    // The same call gave 1 before the choice was stored. The preview below likewise gets the
    // stored 2 instead of its own 1.
    EXPECT_EQ(apply({{kFeatureEcoPrinting, 2}}, kFeatureEcoPrintingConfirm), 0);
    EXPECT_EQ(apply({{kFeatureEcoPrintingPreview, 1}}, kFeatureEcoPrintingPreview), 2);
}

TEST_F(StoredSettings, ANewPrinterStoresItsDefaults) {
    const CDevModeHolder settings = Make({{kFeatureLiveUpdate, 0}, {kFeatureCopies, 7}});
    // While the queue refuses writes, storing has to return false.
    FindPrinterQueue(u"Plain")->mayWrite = false;
    EXPECT_FALSE(settings->StorePrinterData(true));
    FindPrinterQueue(u"Plain")->mayWrite = true;
    EXPECT_TRUE(settings->StorePrinterData(true));

    // Goes back to the defaults before it stores: the 7 copies become 1, and LiveUpdate, stored as
    // 0 just before, becomes 1.
    EXPECT_TRUE(settings->InitAndStore());
    EXPECT_EQ(ReadField(settings.Get(), kFeatureCopies), 1);
    // A DWORD of 1 is kept as four bytes, the lowest first.
    EXPECT_EQ(CPrinterRegistryHandler(&printer, false).GetBinary(u"LiveUpdate"),
              (std::vector<BYTE>{1, 0, 0, 0}));
}

// The settings hold defaults in their place. Only a choice of the user replaces such a value.
TEST_F(StoredSettings, WhatCantBeReadIsNotOverwritten) {
    const std::vector<BYTE> odd(16, 7);
    // The size says 8 while 16 bytes are stored, so the two contradict each other. LiveUpdate and
    // EMFSpooling get 16 bytes as well, where four are normal.
    const DWORD tooFew = 8;
    CPrinterRegistryHandler data(&printer, true);
    data.SetData(u"AdvTrayOptionsSize", REG_DWORD, &tooFew, sizeof(tooFew));
    for (const LPCWSTR name : {u"AdvTrayOptions", u"LiveUpdate", u"EMFSpooling"})
        data.SetData(name, REG_BINARY, odd.data(), 16);
    Change({{}, {u"device/eco@status=1"}});
    CRegistryHandlerEx user(&printer);
    user.SetDword(u"ShowConfirmDlg", 1);
    machine->registryFaults.reads[u"ShowConfirmDlg"] = true;

    const CDevModeHolder settings = Make();
    ApplyDevModeData(&printer, settings.Get(), false);
    // The one value that is changed after reading, and so the one whose unreadable data may be
    // replaced, here by four zero bytes.
    Put(*settings.Get(), {{kFeatureEMFSpooling, 0}});
    settings->StorePrinterData(true);
    settings->StoreDocumentData(0, 0);

    EXPECT_EQ(data.GetBinary(u"AdvTrayOptions"), odd);
    EXPECT_EQ(data.GetBinary(u"LiveUpdate"), odd);
    EXPECT_EQ(data.GetBinary(u"EMFSpooling"), std::vector<BYTE>(4, 0));
    // The fault has to go first, or this read would fail too and asks would stay 0.
    machine->registryFaults.reads.clear();
    DWORD asks = 0;
    user.GetDword(u"ShowConfirmDlg", &asks);
    EXPECT_EQ(asks, 1u);
}

// The cached defaults live until the configuration changes, and are never trusted blindly.
TEST_F(StoredSettings, DefaultsAreCachedWithTheConfiguration) {
    CRegistryHandlerEx cache(&printer, u"ScratchData");
    const CDevModeHolder changed = Make({{kFeatureCopies, 7}});
    // Puts the settings with 7 copies in the place of the cached defaults, cut off at the given
    // size. New settings that show 7 were therefore made from the cache.
    const auto store = [&](DWORD size) {
        cache.SetBinary(u"DevMode_", changed->GetDevModePtr(), size);
    };
    const auto copies = [this] { return ReadField(Make().Get(), kFeatureCopies); };

    store(changed->GetSize());
    EXPECT_EQ(copies(), 7);
    store(changed->GetSize() - 1);  // the end is missing
    EXPECT_EQ(copies(), 1);
    // The whole copy is back, so only the changed model can be the reason for the 1 below. The 7
    // would still be allowed by the new maximum of 9.
    store(changed->GetSize());
    Change({{}, {}, {u"Copies MAX=9"}});
    EXPECT_EQ(copies(), 1);
}

}  // namespace
