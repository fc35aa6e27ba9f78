// Whatever a user picks on a sample printer, the settings settle at once and stay as they are.
#include "tests/settings/settings_fixture.h"

namespace {

// Each named printer is put through the same loop: every value its defaults offer is written into
// a fresh copy, which is then validated twice. The first pass may correct the copy. The second
// must return false and leave the dump as it was. The printer is looked up through the host, so
// the host has to be declared before it.
class SamplePrinters : public testing::TestWithParam<LPCWSTR> {
protected:
    SamplePrinters() { ValueStore::Shared().UseMemory(); }

    MachineScope machine;
    CoreHost host{PROJECT_FOLDER "/host/printers"};
    IConfigurator& printer = *host.FindPrinter(GetParam());
};

TEST_P(SamplePrinters, EveryOfferedValueSettles) {
    const CDevModeHolder defaults(host.CreateDevMode(&printer, nullptr, true));
    const CDevModeHolder scratch(host.CreateDevMode(&printer, nullptr, false));
    const auto validate = [](IDevMode& settings, DWORD changed) {
        return settings.Validate(nullptr, nullptr, nullptr, nullptr, nullptr, changed, nullptr);
    };
    EXPECT_FALSE(defaults->ValidateDevMode(true)) << "the printer's defaults aren't consistent";

    int values = 0;
    for (DWORD id = kFirstFeatureId; id <= kLastFeatureId; ++id) {
        ValueList offered;
        defaults->GetVisibleOptions(id, &offered);
        for (const LONGLONG value : offered) {
            SCOPED_TRACE(testing::Message()
                         << ToUtf8(FeatureIdNameMap::GetName(id)) << " = " << value);
            const CDevModeHolder settings(defaults->Clone(defaults.Get(), kPlainCopy));
            settings->SetDefaultDevMode(defaults.Get());
            settings->SetScratchDevMode(scratch.Get());
            // Fields take 16 bits, so the offered value is narrowed first. A feature whose write
            // returns false is skipped before it is counted.
            const WORD word = static_cast<WORD>(value);
            if (!WriteFeatureField(settings.Get(), static_cast<CapabilityType>(id), &word))
                continue;
            ++values;
            validate(*settings.Get(), id);
            EXPECT_NE(settings->GetPrivateData(), 1003u) << "never settles";
            // Copied after the first pass, so the comparison shows only what the second pass does.
            const CDevModeHolder before(settings->Clone(settings.Get(), kPlainCopy));
            EXPECT_FALSE(validate(*settings.Get(), id));
            EXPECT_EQ(HostControl::Dump(*settings.Get()), HostControl::Dump(*before.Get()));
            // True is the answer for settled settings, whatever the method's name suggests.
            EXPECT_TRUE(settings->NeedValidate(false));
        }
    }
    // With empty lists the loop would check nothing and still pass, so a minimum is asked for.
    EXPECT_GT(values, 20);
}

INSTANTIATE_TEST_SUITE_P(, SamplePrinters, testing::Values(u"c1", u"m1"),
                         [](const auto& test) { return ToUtf8(test.param); });

}  // namespace
