// How the rules run, and those of colours, stored jobs and ports.
#include "tests/settings/rules_fixture.h"

namespace {

// Such settings go back to the printer's default, unless every option shows with its lock.
TEST_F(ConstraintRules, SettingsThatThePrinterFixes) {
    const Texts lock = {u"Finisher LOCK=true"};
    Expect({
        {u"a finisher that isn't there",
         {{kFeatureFinisher, 2}},
         {{}, {}, lock},
         0,
         {{kFeatureFinisher, 0}},
         {kFeatureFinisher},
         {}},
        {u"all options show",
         {{kFeatureFinisher, 2}},
         {{}, {u"flags@capability=1"}, lock},
         0,
         {{kFeatureFinisher, 2}},
         {},
         {}},
    });
}

// The printer has no second tray, and takes all paper from it: no pass can mend that.
TEST_F(ConstraintRules, PassesEndWhenNothingHelps) {
    Change({{u"<forbid name='PaperSource' values='2' by='OptionalTray2' when='0'/>"},
            {},
            {},
            {kFeaturePaperSource, kFeatureOptionalTray}});
    const CDevModeHolder defaults = Make({{kFeaturePaperSource, 2}});
    const CDevModeHolder scratch = Make({{{kFeatureOptionalTray, 2}, 1}});
    const CDevModeHolder settings = Make({{kFeaturePaperSource, 2}});
    settings->SetDefaultDevMode(defaults.Get());
    settings->SetScratchDevMode(scratch.Get());
    EXPECT_TRUE(settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, 0, nullptr));
    EXPECT_EQ(settings->GetPrivateData(), kNeverSettled);
    EXPECT_TRUE(settings->NeedValidate(false));
}

TEST_F(ConstraintRules, ColorAndQuality) {
    // Copies of a gray job would become gray ones.
    const LPCWSTR oneKind = u"<remove name='GrayCopies'/>";
    const LPCWSTR quality = u"<forbid name='Quality' values='0' by='LayoutOptions' when='1'/>";
    Expect({
        {u"a gray job has no colours to adjust",
         {{kFeatureColorMode, 0}, {{kFeatureAdjustmentLevels, 6}, 60}},
         {{oneKind}},
         kFeatureAdjustmentLevels,
         {{{kFeatureAdjustmentLevels, 6}, 50}, {kFeatureColorMode, 0}},
         {kFeatureAdjustmentLevels, kFeatureColorMode},
         {kReasonSetColor}},
        {u"fixed levels make the job a colour one",
         {{kFeatureColorMode, 0}, {{kFeatureAdjustmentLevels, 6}, 60}},
         {{oneKind}, {}, {}, {kFeatureAdjustmentLevels}},
         kFeatureColorMode,
         {{{kFeatureAdjustmentLevels, 6}, 60}, {kFeatureColorMode, 1}},
         {kFeatureColorMode, kFeatureAdjustmentLevels},
         {kReasonChangeColorAdjustmentSettings}},
        {u"a quality that the layout allows",
         {{kFeatureLayoutOptions, kLayoutNup}},
         {{quality}},
         kFeatureQuality,
         {{kFeatureQuality, 1}},
         {kFeatureQuality, kFeatureLayoutOptions},
         {kReasonSwitchOffNup}},
        {u"a document type against a compression that the printer fixes",
         {{kFeatureDocumentType, 1}, {kFeatureRasterCompression, 1}},
         {{}, {}, {}, {kFeatureRasterCompression}},
         kFeatureDocumentType,
         {{kFeatureDocumentType, 0}, {kFeatureRasterCompression, 1}},
         {kFeatureRasterCompression, kFeatureDocumentType},
         {}},
        {u"the colour mode waits while the user asks for gray",
         {{kFeatureGrayscaleAlways, 1}},
         {{oneKind}},
         kFeatureGrayscaleAlways,
         {{kFeatureColorMode, 1}},
         {},
         {}},
        {u"always gray",
         {{kFeatureGrayscaleAlways, 1}, {kFeatureDocumentType, 1}},
         {{oneKind}},
         kFeatureColorMode,
         {{kFeatureColorMode, 0}, {kFeatureDocumentType, 0}},
         {kFeatureDocumentType, kFeatureGrayscaleAlways, kFeatureColorMode},
         {kReasonSwitchOffGrayscaleAlways}},
        {u"a locked colour mode",
         {{kFeatureColorMode, 0}},
         {{oneKind}, {}, {u"ColorMode LOCK=true"}},
         kFeatureColorMode,
         {{kFeatureColorMode, 1}},
         {kFeatureColorMode},
         {}},
        {u"isn't overruled by the box for gray",
         {{kFeatureGrayscaleAlways, 1}},
         {{oneKind}, {}, {u"ColorMode LOCK=true"}},
         kFeatureGrayscaleAlways,
         {{kFeatureColorMode, 1}, {kFeatureGrayscaleAlways, 0}},
         {kFeatureGrayscaleAlways, kFeatureColorMode},
         {}},
    });

    // Such settings say nothing of colour.
    fallback = {{kFeatureGrayscaleAlways, 1}, {kFeatureColorMode, 0}};
    Expect({
        {u"always gray, as the printer's default is",
         {{kFeatureGrayscaleAlways, 1}},
         {{oneKind}},
         0,
         {{kFeatureColorMode, 0}},
         {kFeatureColorMode},
         {}},
        {u"a document type needs colour all the same",
         {{kFeatureColorMode, 0}, {kFeatureDocumentType, 1}},
         {{oneKind}},
         kFeatureColorMode,
         {{kFeatureColorMode, 1}, {kFeatureDocumentType, 1}},
         {kFeatureColorMode},
         {kReasonSetStandardDocumentType}},
    });
}

TEST_F(ConstraintRules, StoredJobsAndPorts) {
    const auto device = [](LPCWSTR support, LPCWSTR response) {
        return PrinterChanges{{}, {support, response}};
    };
    const ConstraintField store{kFeaturePrintMode, offsetof(PrintHoldData, StoreFlag)};
    const ConstraintField password{kFeaturePrintMode, offsetof(PrintHoldData, Password)};
    const ConstraintField jobName{kFeaturePrintMode, offsetof(PrintHoldData, JobName)};
    const ConstraintField ownPassword{kFeaturePrintHold, offsetof(PrintHoldData, Password)};
    const ConstraintField userId{kFeatureJobAccounting, offsetof(JobAccountingData, UserId)};
    const ConstraintField pinCode{kFeatureJobAccounting, offsetof(JobAccountingData, PinCode)};
    const ConstraintField accountPassword{kFeatureJobAccounting,
                                          offsetof(JobAccountingData, Password)};
    const ConstraintField permission{kFeatureJobAccounting,
                                     offsetof(JobAccountingData, Permission)};
    const LPCWSTR secureBox =
        u"<feature name='DefaultDEVMODE' merge='true'>"
        u"<item name='PrintMode' value='6' PASS='7' USERBOX='5' STORE='false'/></feature>";
    const LPCWSTR privateJob =
        u"<feature name='DefaultDEVMODE' merge='true'>"
        u"<item name='PrintHold' value='4' PASS='7' STORE='false'/></feature>";
    const LPCWSTR account =
        u"<feature name='DefaultDEVMODE' merge='true'>"
        u"<item name='JobAccounting' value='1' TYPE='1' PIN='4'/></feature>";
    const LPCWSTR groupAccount =
        u"<feature name='DefaultDEVMODE' merge='true'>"
        u"<item name='JobAccounting' value='1' TYPE='0' PASS='7' PERMISSION='true'/></feature>";
    const Settings proof = {{kFeaturePrintMode, kJobProof}, {store, 1}};
    Expect({
        {u"the device refuses stored proofs",
         proof,
         device(u"device@support=2", u"device/response=<response kind='3' value='2'/>"),
         0,
         {{kFeaturePrintMode, kJobProof}, {store, 0}},
         {kFeaturePrintMode},
         {kReasonSwitchOffSecureMode}},
        {u"a refused kind becomes the first that the device takes",
         {{kFeaturePrintMode, kJobDelay}},
         device(u"device@support=2",
                u"device/response=<response kind='8' value='2'/><response kind='0' value='2'/>"),
         0,
         {{kFeaturePrintMode, kJobProof}},
         {kFeaturePrintMode},
         {kReasonSwitchOffSecureMode}},
        {u"the device has neither secure boxes nor public ones",
         {{kFeaturePrintMode, kJobStore}},
         device(u"device@support=2",
                u"device/response=<response kind='6' value='2'/><response kind='7' value='2'/>"),
         0,
         {{kFeaturePrintMode, kJobNormal}},
         {kFeaturePrintMode},
         {kReasonSwitchOffSecureMode}},
        {u"the device keeps nothing on its disk",
         {{kFeaturePrintMode, kJobNormal}, {store, 1}},
         {{}, {u"device@support=8"}},
         0,
         {{store, 0}},
         {kFeaturePrintMode},
         {kReasonSwitchOffSecureMode}},
        {u"for a job that is also printed, the flag tells whose the box is",
         {{kFeaturePrintMode, kJobStorePrint}, {store, 1}},
         {{}, {u"device@support=8"}},
         0,
         {{kFeaturePrintMode, kJobStorePrint}, {store, 1}},
         {},
         {}},
        {u"the device wants no password",
         {{kFeaturePrintMode, kJobPrivate}, {password, u'1'}},
         device(u"device@support=2", u"device/response=<response kind='4' value='4'/>"),
         0,
         {{kFeaturePrintMode, kJobPrivate}, {password, 0}},
         {kFeaturePrintMode},
         {}},
        {u"an answer without responses refuses nothing",
         proof,
         device(u"device@support=2", u"device/response="),
         0,
         proof,
         {},
         {}},
        {u"a job needs the disk",
         {{kFeaturePrintMode, kJobStore}},
         {{u"<forbid name='PrintMode' values='6' by='OptionalHDD' when='0'/>"}},
         0,
         {{kFeaturePrintMode, kJobNormal}},
         {kFeaturePrintMode, kFeatureOptionalHDD},
         {}},
        {u"a fixed kind of job comes with its box, and with a password where there is none",
         {{kFeaturePrintMode, kJobNormal},
          {store, 1},
          {jobName, u'N'},
          {password, 0},
          {field::kUserBox, 0}},
         {{secureBox}, {}, {u"PrintMode LOCK=true"}},
         0,
         {{kFeaturePrintMode, kJobStore},
          {store, 0},
          {jobName, u'N'},
          {password, u'7'},
          {field::kUserBox, 5}},
         {kFeaturePrintMode},
         {}},
        {u"the user's own password stays",
         {{kFeaturePrintHold, kJobNormal}, {ownPassword, u'1'}},
         {{privateJob}, {}, {u"PrintHold LOCK=true"}},
         0,
         {{kFeaturePrintHold, kJobPrivate}, {ownPassword, u'1'}},
         {kFeaturePrintHold},
         {}},
        {u"a fixed account pays for documents from before, too",
         {{kFeatureJobAccounting, kAccountingUserId}, {pinCode, u'1'}, {userId, u'u'}},
         {{account}, {}, {u"JobAccounting LOCK=true"}},
         0,
         {{kFeatureJobAccounting, kAccountingPinCode}, {pinCode, u'4'}, {userId, u'u'}},
         {kFeatureJobAccounting},
         {}},
        {u"who has no account gets the whole fixed one, unsaid",
         {{kFeatureJobAccounting, kAccountingUserId}, {accountPassword, 0}, {permission, 0}},
         {{groupAccount}, {}, {u"JobAccounting LOCK=true"}},
         0,
         {{accountPassword, u'7'}, {permission, 1}},
         {},
         {}},
        {u"so does who had one of another kind",
         {{kFeatureJobAccounting, kAccountingPinCode},
          {pinCode, u'1'},
          {accountPassword, 0},
          {permission, 0}},
         {{groupAccount}, {}, {u"JobAccounting LOCK=true"}},
         0,
         {{kFeatureJobAccounting, kAccountingUserId},
          {pinCode, 0},
          {accountPassword, u'7'},
          {permission, 1}},
         {kFeatureJobAccounting},
         {}},
        {u"an ID of the user's own stays",
         {{kFeatureJobAccounting, kAccountingUserId},
          {userId, u'u'},
          {accountPassword, 0},
          {permission, 0}},
         {{groupAccount}, {}, {u"JobAccounting LOCK=true"}},
         0,
         {{userId, u'u'}, {accountPassword, 0}, {permission, 0}},
         {},
         {}},
        {u"a network port asks for no confirmation",
         {{field::kAccountingConfirm, 1}},
         {{}, {u"environment@networkPort=1", u"environment@networkPortRestricted=1"}},
         0,
         {{field::kAccountingConfirm, 0}},
         {kFeatureJobAccounting},
         {kReasonChangeNWPort}},
    });

    const CDevModeHolder settings = Make({{kFeaturePrinterMemory, 1}});
    const CDevModeHolder scratch = Make();
    settings->SetDefaultDevMode(scratch.Get());
    settings->SetScratchDevMode(scratch.Get());
    settings->Validate(nullptr, nullptr, nullptr, nullptr, nullptr, kFeaturePrinterMemory, nullptr);
    EXPECT_EQ(ReadBlock<AvailableMemoryData>(settings.Get(), kFeatureAvailableMemory).Available,
              262144u);
}

}  // namespace
