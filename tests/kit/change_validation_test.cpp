// The message that tells what a change has done.
#include "pages/change_validation.h"

#include "blocks/eco_blocks.h"
#include "tests/support/kit_fixture.h"

namespace {

TEST_F(KitTest, LongLinesOfAConflictAreCutOrWrapped) {
    const std::string word(75, 'w');
    host.SetChanges(*ReadConfigText(
        ToWide("<changes><texts><section name='PrintDensity'><t k='PrintDensity'>Print " + word +
               "</t></section></texts></changes>")));
    printer.Load();
    for (const bool shorten : {true, false}) {
        const CDevModeHolder settings = Settings();
        WriteBlock(settings.Get(), kFeaturePrintDensity, WORD{1});
        WriteBlock(settings.Get(), kFeatureTonerSave, kTonerSaveOn);
        std::u16string message;
        EXPECT_TRUE(UIValidationManager::ValidateUI(&printer, kFeatureTonerSave, defaults.Get(),
                                                    settings.Get(), defaults.Get(), &message,
                                                    shorten, nullptr, nullptr));
        const std::string line =
            shorten ? "Print " + word.substr(0, 44) + "..."
                    : "Print\n  " + word.substr(0, 69) + "\n  " + word.substr(69) + ": Normal";
        EXPECT_THAT(ToUtf8(message), testing::EndsWith("These were changed:\n  " + line));
    }
}

}  // namespace
