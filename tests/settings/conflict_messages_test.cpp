// The text that explains a list of reasons.
#include "settings/states/conflict_messages.h"

#include <gtest/gtest.h>

#include "core/arrays.h"
#include "tests/support/plain_configurator.h"

namespace {

// Knows a text for each key but one.
class Texts : public PlainConfigurator {
public:
    // Gives back the key in brackets, so a message shows which texts were asked for and in what
    // order. NoAutoConfig comes back bare, as the key itself, and the message for it has to stay
    // empty.
    void GetString(LPWSTR buffer, DWORD room, LPCWSTR, LPCWSTR key) override {
        const std::u16string_view name = key;
        CopyText(buffer, room, name == u"NoAutoConfig" ? name : u"[" + std::u16string(name) + u"]");
    }
};

TEST(ConflictMessages, ListReasonsUnlessOneOutweighsThem) {
    const struct {
        std::vector<FeatureReason> reasons;
        LPCWSTR message;
    } cases[] = {
        {{}, u""},
        {{kReasonSwitchOffNup, kReasonSwitchOffDuplex},
         u"[UsageTipText]\n  [SwitchOffNup]\n  [SwitchOffDuplex]"},
        {{kReasonQsmInstalled, kReasonZQLOnlyDevice, kReasonSetHDD}, u"[ZQLOnlyDevice]"},
        {{kReasonNoAutoConfig}, u""},
        {{kReasonNotSupportedStaplerForPosition}, u"[NotSupportedStaplerForPosition]"},
        {{kReasonNotSupportedStaplerForPosition, kReasonSwitchOffMixedCopies},
         u"[UsageTipText]\n  [SwitchOffGrayCopies]\n[NotSupportedStaplerForPosition]"},
    };
    Texts texts;
    // An ordinary reason is indented under the heading. The one for ZQLOnlyDevice silences the
    // others and stands alone without a heading. The stapler's text is a sentence of its own: it
    // follows the list without an indent, even if its reason was added first.
    for (const auto& test : cases) {
        FeatureReasonList reasons;
        for (const FeatureReason reason : test.reasons) reasons.Add(reason);
        EXPECT_EQ(ComposeConflictMessage(reasons, &texts, u""), test.message);
    }
    // Reason 99 still has a key, while 0 and 100 lie outside the range and give an empty one.
    EXPECT_EQ(GetFeatureReasonKey(99), std::u16string(u"EcoTurnOff"));
    EXPECT_EQ(GetFeatureReasonKey(100), std::u16string());
    EXPECT_EQ(GetFeatureReasonKey(0), std::u16string());
}

}  // namespace
