// Settings that exclude each other: which one gives way, which one is named as the cause, and what
// the user is told of his last change.
#pragma once

#include "tests/settings/settings_fixture.h"

struct RuleCase {
    LPCWSTR name;
    Settings given;
    PrinterChanges printer;
    DWORD changed;  // by the user
    Settings expected;
    std::vector<DWORD> marked;
    std::vector<DWORD> reasons;
};

class ConstraintRules : public SettingsTest {
protected:
    static constexpr DWORD kNeverSettled = 1003;

    // What settings fall back to differs from the defaults in these.
    Settings fallback;

    void Expect(const std::vector<RuleCase>& cases) {
        for (const RuleCase& test : cases) {
            SCOPED_TRACE(ToUtf8(test.name));
            Change(test.printer);
            // What the printer fixes is its default too.
            Settings fixed;
            for (const Setting& setting : test.given)
                for (const CapabilityType id : test.printer.locked)
                    if (setting.field.feature == id) fixed.push_back(setting);
            const CDevModeHolder defaults = Make(fixed);
            const CDevModeHolder scratch = Make(fallback);
            const CDevModeHolder settings = Make(test.given);
            const CDevModeHolder counters = Make();
            settings->SetDefaultDevMode(defaults.Get());
            settings->SetScratchDevMode(scratch.Get());
            FeatureIdList changed, reset, marked;
            FeatureReasonList reasons;
            settings->Validate(&changed, &reset, &marked, &reasons, counters.Get(), test.changed,
                               nullptr);
            for (const Setting& setting : test.expected)
                EXPECT_EQ(ReadField(settings.Get(), setting.field), setting.value)
                    << "feature " << setting.field.feature << " at " << setting.field.offset;
            EXPECT_EQ(ListOf(marked), test.marked);
            EXPECT_EQ(ListOf(reasons), test.reasons);

            EXPECT_NE(settings->GetPrivateData(), kNeverSettled);
            EXPECT_FALSE(settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr,
                                            test.changed, nullptr));
            EXPECT_TRUE(settings->NeedValidate(false));
        }
    }
};
