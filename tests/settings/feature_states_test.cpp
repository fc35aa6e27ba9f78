// When a setting may be changed, and what the user is told when not.
#include "tests/settings/settings_fixture.h"

namespace {

using ReasonIds = std::vector<DWORD>;

// One row of a table: the feature asked about, the settings it is asked with, the changes made to
// the printer, and the answer expected. Empty braces for the settings leave the defaults of the
// fixture in force, and empty braces for the reasons demand that none is given.
struct StateCase {
    DWORD id;
    Settings settings;
    // The lists go by position: rules of the model first, then texts that set device or
    // environment values, then texts that name a feature and a property, and last the features
    // that are locked. A text put in the wrong list still compiles, so keep the empty braces that
    // hold a place.
    PrinterChanges printer;
    DWORD state;
    // Compared as a whole list, so a missing reason, an extra one or another order fails the row.
    ReasonIds reasons;
};

// Short names that keep the rows readable. The third state, kStateHidden, is written out where a
// row expects it.
constexpr DWORD kFree = kStateEnabled;
constexpr DWORD kOff = kStateDisabled;

// Runs tables of StateCase rows. Tests that have to call the same settings object more than once,
// with its mode or flags changed in between, do so without the table.
class FeatureStates : public SettingsTest {
protected:
    // Each row starts anew: the printer is changed first and the settings are made after it, so
    // that they are built with the row's own printer in place.
    void Expect(const std::vector<StateCase>& cases) {
        for (std::size_t i = 0; i < cases.size(); ++i) {
            const StateCase& test = cases[i];
            // The loop shares its two checks among all rows, so the trace is what tells which row
            // failed. The index counts from zero, and a failed check doesn't stop the rows after
            // it.
            SCOPED_TRACE(testing::Message() << "case " << i << ", feature " << test.id);
            Change(test.printer);
            const CDevModeHolder settings = Make(test.settings);
            // A new list for each row keeps the reasons of one row out of the next.
            FeatureReasonList reasons;
            EXPECT_EQ(settings->GetFeatureState(test.id, &reasons, kAllChecks), test.state);
            EXPECT_EQ(ListOf(reasons), test.reasons);
        }
    }
};

// Rights, language and lock come first and stand alone.
TEST_F(FeatureStates, GeneralReasonsOutweighTheOthers) {
    // Gives one feature two obstacles at once: a model rule that excludes it under language 1, and
    // a lock. The row that uses it expects the language reason alone, which shows that language is
    // asked before the lock.
    const PrinterChanges everything = {
        {u"<forbid name='BlackOnly' by='EmulationLanguage' when='1'/>"},
        {},
        {},
        {kFeatureBlackOnly}};
    // With default settings the first row gives kReasonSetGrayscale. The second has the same
    // settings and adds a lock, and the lock replaces that reason instead of joining it.
    Expect({
        {kFeatureBlackOnly, {}, {}, kOff, {kReasonSetGrayscale}},
        {kFeatureBlackOnly,
         {},
         {{}, {}, {}, {kFeatureBlackOnly}},
         kOff,
         {kReasonPreinstalledFeature}},
        {kFeatureBlackOnly,
         {{kFeatureEmulationLanguage, 1}},
         everything,
         kOff,
         {kReasonIncompatibleLanguage}},
    });
    // Color mode 0 takes away the grayscale reason of the first row above, so a refusal below can
    // come only from the mode that is set next.
    const CDevModeHolder settings = Make({{kFeatureColorMode, 0}});
    FeatureReasonList reasons;
    // The mode stays on this object for the calls that follow. It shuts kFeatureBlackOnly but
    // leaves kFeatureAboutInfo free, so it doesn't close every feature.
    settings->SetMode(1);
    EXPECT_EQ(settings->GetFeatureState(kFeatureBlackOnly, &reasons, kAllChecks), kOff);
    EXPECT_EQ(ListOf(reasons), ReasonIds{kReasonNotEnoughPrivileges});
    EXPECT_EQ(settings->GetFeatureState(kFeatureAboutInfo, &reasons, kAllChecks), kFree);
    // Mode 1 is still set here; the feature is free only because the general checks are left out.
    EXPECT_EQ(settings->GetFeatureState(kFeatureBlackOnly, &reasons, kSkipGeneralChecks), kFree);
    // The test never empties the list itself after the refusal put a reason in it. It has to be
    // empty now because a later call cleared what the caller passed in.
    EXPECT_TRUE(reasons.IsEmpty());
}

// What the printer fixes is told alone; each flag stands for a group of features.
TEST_F(FeatureStates, PrinterFixesSettings) {
    // Nine features share eight single bits, since both toner settings answer to 16. A feature
    // that moves to another group needs its flag changed here.
    const struct {
        DWORD id;
        BYTE flag;
    } cases[] = {
        {kFeatureColorMode, 1},      {kFeatureDuplex, 2},     {kFeaturePaperSource, 4},
        {kFeaturePaperType, 8},      {kFeatureTonerSave, 16}, {kFeatureDriverTonerSave, 16},
        {kFeatureLayoutOptions, 32}, {kFeaturePrintMode, 64}, {kFeaturePaperSize, 128},
    };
    // One object serves all rows, and only its flags change between them.
    const CDevModeHolder settings = Make({{kFeatureGrayscaleAlways, 1}, {field::kRotation, 90}});
    for (const auto& test : cases) {
        // With a single bit set, the feature must be off for this one reason, and
        // IsFeaturePreinstalled must agree with GetFeatureState.
        settings->SetPreinstalledFlags(test.flag);
        FeatureReasonList reasons;
        EXPECT_EQ(settings->GetFeatureState(test.id, &reasons, kAllChecks), kOff) << test.id;
        EXPECT_EQ(ListOf(reasons), ReasonIds{kReasonPreinstalledFeature}) << test.id;
        EXPECT_TRUE(settings->IsFeaturePreinstalled(test.id)) << test.id;
        // Now every bit but the feature's own is set, which proves that it listens to no other.
        // For duplex, 0xFF & ~2 is 0xFD. The mask is needed because ~ works on an int, where ~2 is
        // -3. The new flags must replace the old ones, or the bit set above would still count.
        settings->SetPreinstalledFlags(0xFF & ~test.flag);
        EXPECT_FALSE(settings->IsFeaturePreinstalled(test.id)) << test.id;
    }
}

TEST_F(FeatureStates, ColorAndQuality) {
    // Two independent rules on one printer. The row that asks for fine trapping with default
    // settings is free under the same rules, so a rule counts only while the setting it names has
    // the value it names.
    const PrinterChanges fine = {{u"<forbid name='FineEdge' by='Quality' when='2'/>",
                                  u"<forbid name='FineTrapping' by='ColorMode' when='0'/>"}};
    // Several rows come in pairs that differ in one thing. Gray copies are off on a printer with
    // support=2 and free once color mode is 0. The CMS rows show both directions: kFeatureCMS02
    // asks for grayscale under the default color mode, while kFeatureCMS40 asks for color when the
    // mode is 0. Conditions that fail together are all told, as with color mode 0 and document
    // type 2 in the first row.
    Expect({
        {kFeatureAdjustmentColorMatching,
         {{kFeatureColorMode, 0}, {kFeatureDocumentType, 2}},
         {},
         kOff,
         {kReasonSetColor, kReasonSetStandardDocumentType}},
        {kFeatureGrayCopies, {}, {{}, {u"device@support=2"}}, kOff, {kReasonSetGrayscale}},
        {kFeatureGrayCopies, {{kFeatureColorMode, 0}}, {{}, {u"device@support=2"}}, kFree, {}},
        {kFeatureAllTextBlack,
         {{kFeatureTrueTypeMode, 2}, {kFeatureLayoutOptions, kLayoutPoster}},
         {},
         kOff,
         {kReasonSwitchOffTtGraphics, kReasonSwitchOffPoster}},
        {kFeatureFineEdge, {{kFeatureQuality, 2}}, fine, kOff, {kReasonChangeQuality}},
        {kFeatureFineTrapping, {{kFeatureColorMode, 0}}, fine, kOff, {kReasonSetColor}},
        {kFeatureFineTrapping, {}, fine, kFree, {}},
        // The second value has a place for gray jobs only.
        {kFeatureCMS01, {}, {}, kFree, {}},
        {kFeatureCMS02, {}, {}, kOff, {kReasonSetGrayscale}},
        {kFeatureCMS40, {{kFeatureColorMode, 0}}, {}, kOff, {kReasonSetColor}},
        {kFeatureBriskColorManager,
         {},
         {{}, {u"colourmanager@state=5"}},
         kOff,
         {kReasonDeviceNotConnected}},
    });
}

// A missing framework ends the list; the preview of savings then disappears.
TEST_F(FeatureStates, EcoPrinting) {
    // Sets a file port as well as the two framework values, so that the first row can check the
    // order: the port, then the poster, and the framework last.
    const PrinterChanges noFramework = {
        {},
        {u"environment@netSupported=0", u"environment@filePort=1", u"environment@netInstalled=0"}};
    // The literals join into a single text, one entry in the model's list. It names the two
    // settings, toner saving and quality, that the last three rows ask about.
    const LPCWSTR options =
        u"<feature name='EcoOptions'><default name='TonerSave' value='2'/>"
        u"<default name='Quality' value='1'/></feature>";
    // The last three rows all lock eco printing at 2 and differ in the status of the device. With
    // status 1 toner saving is off, with status 3 quality is off, and with status 0 toner saving
    // is free although the lock is still there. The lock alone therefore doesn't hold the
    // settings; the status decides too.
    Expect({
        {kFeatureEcoPrintingPreview,
         {{kFeatureLayoutOptions, kLayoutPoster}},
         noFramework,
         kOff,
         {kReasonChangeFilePort, kReasonSwitchOffPoster, kReasonSystemNotSupportNetFramework}},
        {kFeatureEcoPrintingSimulator, {{kFeatureEcoPrintingPreview, 1}}, {}, kStateHidden, {}},
        {kFeatureEcoPrintingConfirm, {{kFeatureEcoPrinting, 2}}, {}, kOff, {kReasonEcoTurnOn}},
        {kFeatureEcoPrintingConfirm,
         {{kFeatureEcoPrinting, 2}},
         {{}, {u"device/eco@status=1"}},
         kFree,
         {}},
        {kFeatureEcoPrinting,
         {},
         {{}, {u"environment@ecoForced=1", u"device/eco@password=green"}},
         kOff,
         {kReasonEcoAdminForcedOn}},
        // An empty password isn't the one of a printer that doesn't answer.
        {kFeatureEcoPrinting,
         {},
         {{}, {u"environment@ecoForced=1", u"device/eco@password=green", u"device@connected=0"}},
         kOff,
         {kReasonEcoAdminForcedOn}},
        // Locked eco printing takes care of its settings, if it is on.
        {kFeatureTonerSave,
         {{kFeatureEcoPrinting, 2}},
         {{options}, {u"device/eco@status=1"}, {}, {kFeatureEcoPrinting}},
         kOff,
         {kReasonEcoAdminForcedOn}},
        {kFeatureQuality,
         {{kFeatureEcoPrinting, 2}},
         {{options}, {u"device/eco@status=3"}, {}, {kFeatureEcoPrinting}},
         kOff,
         {kReasonEcoAdminForcedOn}},
        {kFeatureTonerSave,
         {{kFeatureEcoPrinting, 2}},
         {{options}, {u"device/eco@status=0"}, {}, {kFeatureEcoPrinting}},
         kFree,
         {}},
    });
}

// A feature stays free while any storage that can serve it is there.
TEST_F(FeatureStates, StoredJobsNeedStorage) {
    // Each of these two rules excludes stored jobs while one kind of storage is missing. Given
    // both, the default settings break both and get two reasons, but RAMDisk at 1 frees the
    // feature even though the disk rule is still broken.
    const LPCWSTR disk = u"<forbid name='PrintMode' by='OptionalHDD' when='0'/>";
    const LPCWSTR card = u"<forbid name='PrintMode' by='RAMDisk' when='0'/>";
    // The disk rule is in here too and would give kReasonSetHDD on its own, as the first row
    // shows. Only kReasonQsmPullPrint is expected, so pull printing is told in its place.
    const PrinterChanges managed = {
        {disk, u"<forbid name='PrintMode' by='BriskSecurityManager' when='2'/>"},
        {u"environment@qsmPullPrint=1"},
        {u"BriskSecurityManager X=1"}};
    // The value that a rule excludes decides the wording. A rule for OptionalHDD at 0 asks the
    // user to set the disk, and the rule for OptionalHDD at 1 in the last row asks him to switch
    // it off.
    Expect({
        {kFeaturePrintMode, {}, {{disk}}, kOff, {kReasonSetHDD}},
        {kFeaturePrintMode, {}, {{disk, card}}, kOff, {kReasonSetHDD, kReasonSetRAMDisk}},
        {kFeaturePrintMode, {{kFeatureRAMDisk, 1}}, {{disk, card}}, kFree, {}},
        {kFeaturePrintMode, {}, managed, kOff, {kReasonQsmPullPrint}},
        {kFeaturePrintMode,
         {{kFeatureGrayCopies, 1}, {kFeatureColorCopies, 1}},
         {},
         kOff,
         {kReasonSwitchOffMixedCopies}},
        {kFeatureJobEncryption, {}, {{}, {u"environment@publicKey=0"}}, kOff, {kReasonNoPubKey}},
        {kFeatureRAMDisk,
         {{kFeatureOptionalHDD, 1}},
         {{u"<forbid name='RAMDisk' by='OptionalHDD' when='1'/>"}},
         kOff,
         {kReasonSwitchOffHDD}},
    });
}

TEST_F(FeatureStates, LayoutAndScaling) {
    const Settings poster = {{kFeatureLayoutOptions, kLayoutPoster}};
    const Settings nup = {{kFeatureLayoutOptions, kLayoutNup}};
    // The percentage goes with the mode that uses it. The row for manual margins sets 80 without
    // the mode, and only the booklet is told there.
    const Settings scaled = {{kFeatureScaling, kScalingPercentage},
                             {field::kScalingPercentage, 80}};
    // Two obstacles to layouts, the file port and the raw data type, each with a reason of its
    // own.
    const PrinterChanges service = {
        {},
        {u"environment@systemContext=1", u"environment@filePort=1", u"environment@rawDatatype=1"}};
    // Keeps the context and the port of the printer above, drops the raw data type and sets the
    // capability flag. The port alone then no longer closes the layouts.
    const PrinterChanges lockMode = {
        {}, {u"environment@systemContext=1", u"environment@filePort=1", u"flags@capability=1"}};
    // Layout and scaling exclude each other from both sides: scaling to 80 percent closes the
    // layouts, and several pages per side close scaling. FITPAGE=true lifts the second, and a
    // poster on paper 66 leaves scaling free without it. The row for special pages breaks three
    // conditions and expects all three reasons.
    Expect({
        {kFeatureLayoutOptions, scaled, {}, kOff, {kReasonSwitchOffEnlargeReduce}},
        {kFeatureLayoutOptions,
         {{kFeatureScaling, kScalingFitToPage}, {field::kFittedSize, 11}},
         {},
         kOff,
         {kReasonSwitchOffFitToPage}},
        {kFeatureLayoutOptions, {}, service, kOff, {kReasonChangeFilePort, kReasonChangePrintRaw}},
        {kFeatureLayoutOptions, {}, lockMode, kFree, {}},
        {kFeatureScaling, nup, {}, kOff, {kReasonSwitchOffNup}},
        {kFeatureScaling, nup, {{}, {}, {u"LayoutOptions FITPAGE=true"}}, kFree, {}},
        {kFeatureScaling,
         {{kFeatureLayoutOptions, kLayoutPoster}, {kFeaturePaperSize, 66}},
         {},
         kFree,
         {}},
        {kFeatureManualMargin,
         {{kFeatureLayoutOptions, kLayoutBooklet}, {field::kScalingPercentage, 80}},
         {{}, {u"environment@systemContext=1"}},
         kOff,
         {kReasonSwitchOffBooklet}},
        {kFeatureSpecialPages,
         {{kFeatureLayoutOptions, kLayoutNup},
          {kFeatureSkipBlankPages, 1},
          {kFeatureSortOptions, 1}},
         {},
         kOff,
         {kReasonSwitchOffNup, kReasonSwitchOffSkipBlankPages, kReasonSwitchOffSortOptions}},
        {kFeatureSkipBlankPages,
         {{kFeatureManualMargin, 1}, {field::kBindingSame, 0}},
         {},
         kOff,
         {kReasonSetSameFrontBackBindMargins}},
        {kFeatureLastPage, poster, {}, kOff, {kReasonSwitchOffPoster}},
    });
}

// Where a printer has no unit, duplex is done by hand or not at all.
TEST_F(FeatureStates, Duplex) {
    const Settings noUnit = {{kFeatureDuplexUnit, 0}};
    // This property is what makes duplex by hand an option. Without it, a missing unit leaves
    // normal duplex visible but off, with the advice to set the unit.
    const PrinterChanges manual = {{}, {}, {u"DuplexManual FEATURES=true"}};
    // The type rule stands before the size rule, yet the row that breaks both expects the size
    // reason first. The order of reasons doesn't follow the order of the rules.
    const PrinterChanges thick = {{u"<forbid name='Duplex' by='PaperType' when='3'/>",
                                   u"<forbid name='Duplex' by='PaperSize' when='11'/>"}};
    // The first four rows show that one of the two duplex features takes the place of the other:
    // with a unit the manual one is hidden, and without it the normal one is. The paper that
    // counts depends on the job. Fitting to size 11 is told as the fitted size, and covers of size
    // 11 and type 3 as the size and type of the cover. That row repeats the two rules one by one
    // because it needs a third text in the same list.
    Expect({
        {kFeatureDuplex, {}, {}, kFree, {}},
        {kFeatureDuplexManual, {}, manual, kStateHidden, {}},
        {kFeatureDuplex, noUnit, manual, kStateHidden, {}},
        {kFeatureDuplexManual, noUnit, manual, kFree, {}},
        {kFeatureDuplexManual,
         noUnit,
         {{}, {u"environment@networkPort=1"}, {u"DuplexManual FEATURES=true"}},
         kOff,
         {kReasonChangeNWPort}},
        {kFeatureDuplex, noUnit, {}, kOff, {kReasonSetDuplexUnit}},
        {kFeatureDuplex,
         {{kFeaturePaperType, 3}, {kFeaturePaperSize, 11}},
         thick,
         kOff,
         {kReasonChangePaperSize, kReasonChangePaperType}},
        {kFeatureDuplex,
         {{kFeatureScaling, kScalingFitToPage}, {field::kFittedSize, 11}},
         thick,
         kOff,
         {kReasonChangeFitToPageSize}},
        {kFeatureDuplex,
         {{kFeatureCoverPage, 1},
          {field::kCoverOption, 1},
          {field::kCoverSize, 11},
          {field::kCoverType, 3}},
         {{thick.model[0], thick.model[1], u"<remove name='SpecialPages'/>"}},
         kOff,
         {kReasonChangeCoverPageSize, kReasonChangeCoverPageType}},
        {kFeatureDuplex, {{field::kCoverSize, 11}}, thick, kFree, {}},  // covers that are off
        {kFeaturePrintOrder, {{kFeatureDuplex, 1}}, {}, kOff, {kReasonSwitchOffDuplex}},
        {kFeatureGlossyPrinting,
         {{kFeatureDuplexUnit, 0}, {kFeatureDocumentType, 1}},
         {},
         kOff,
         {kReasonSetDuplexUnit, kReasonSetStandardDocumentType}},
    });
}

TEST_F(FeatureStates, Finishing) {
    // One rule may list several values, and each gets its own advice: the default finisher leads
    // to kReasonSetMPFinisher, and finisher 3 to kReasonSwitchOffFinisher.
    const LPCWSTR finisher = u"<forbid name='Stapler' by='Finisher' when='0 3'/>";
    // This rule and the next name different units for the same feature, so they count as
    // alternatives. Finisher 1 satisfies one of them and frees the feature, while the default
    // settings satisfy neither and get both reasons.
    const LPCWSTR byBox = u"<forbid name='MultiBinMode' by='MailBox' when='0'/>";
    const LPCWSTR byFinisher = u"<forbid name='MultiBinMode' by='Finisher' when='0'/>";
    // Matches in both rows that use it, but it counts only in the one whose layout is a
    // preformatted booklet.
    const PrinterChanges booklet = {{u"<forbid name='Stapler' by='BookletFinishing' when='2'/>"}};
    // The last row breaks several conditions of collating at once. The three features to switch
    // off come first and the print mode last; the rule about PrintHold adds no reason of its own.
    Expect({
        {kFeatureStapler, {}, {{finisher}}, kOff, {kReasonSetMPFinisher}},
        {kFeatureStapler, {{kFeatureFinisher, 3}}, {{finisher}}, kOff, {kReasonSwitchOffFinisher}},
        // Booklets alone are folded.
        {kFeatureStapler, {{kFeatureBookletFinishing, 2}}, booklet, kFree, {}},
        {kFeatureStapler,
         {{kFeatureBookletFinishing, 2}, {kFeatureLayoutOptions, kLayoutPreformattedBooklet}},
         booklet,
         kOff,
         {kReasonChangeBookletFinishing}},
        {kFeatureBookletFinishing,
         {{kFeatureLayoutOptions, kLayoutPreformattedBooklet}, {field::kFoldMethod, kFoldInSets}},
         {{u"<forbid name='BookletFinishing' by='Finisher' when='0'/>",
           u"<forbid name='BookletFinishing' by='FoldMethod' when='1'/>"}},
         kOff,
         {kReasonSetMPFinisher}},
        // One of the two that can do it is enough.
        {kFeatureMultiBinMode, {{kFeatureFinisher, 1}}, {{byBox, byFinisher}}, kFree, {}},
        {kFeatureMultiBinMode,
         {},
         {{byBox, byFinisher}},
         kOff,
         {kReasonChangeMailBox, kReasonSetMPFinisher}},
        {kFeatureCollate,
         {{kFeatureStapler, 1}, {kFeatureCoverPage, 3}, {kFeatureCopySetNumbering, 1}},
         {{u"<forbid name='Collate' by='PrintMode' when='0'/>",
           u"<forbid name='Collate' by='PrintHold' when='0'/>"}},
         kOff,
         {kReasonSwitchOffStapler, kReasonSwitchOffCoverPage, kReasonSwitchOffCopySetNumbering,
          kReasonChangePrintMode}},
    });
}

}  // namespace
