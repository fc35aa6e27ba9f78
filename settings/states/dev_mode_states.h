// The questions that a printer's settings answer: what is on, free, constrained and offered.
//
// Everything is read through IDevMode and asked of the printer's model, so this layer knows
// nothing of where the settings are kept. Nothing here changes them.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "interfaces/feature_reasons.h"
#include "settings/states/job_media.h"
#include "settings/states/setting_fields.h"

class Reasons;
struct BinConflicts;
struct FinishingPositionContext;
struct OutputBinContext;

struct CopyLimits {
    DWORD color;
    DWORD gray;
    DWORD total;
};

// The most copies that the model allows: of the job, or of one kind.
int GetMaxCopies(IConfigurator* configurator, DWORD featureId);

// The user can choose the cover's size. All others have that of the pages.
bool HasOwnCoverSize(IConfigurator* configurator, const CoverPageData& cover);

// What can hold a job in the printer, and what to tell the user when a feature needs it.
struct StorageKind {
    CapabilityType feature;
    FeatureReason reason;
};
inline constexpr std::array<StorageKind, 4> kStorages = {{
    {kFeaturePrinterMemory, kReasonSetMemory},
    {kFeatureOptionalHDD, kReasonSetHDD},
    {kFeatureRAMDisk, kReasonSetRAMDisk},
    {kFeatureInternalUSBMemory, kReasonSetInternalUSBMemory},
}};
using StorageValues = std::array<WORD, kStorages.size()>;
using StorageFlags = std::array<bool, kStorages.size()>;

// The trays whose values stand in OptionalTrayData.
inline constexpr std::array<CapabilityType, kOptionalTrays> kTrayFeatures = {
    kFeatureOptionalTray,  kFeatureOptionalTray2, kFeatureOptionalTray3,
    kFeatureOptionalTray4, kFeatureOptionalTray5, kFeatureOptionalTray6,
};

// The paper source with which a device looks for a fitting tray, unless the model names another.
inline constexpr WORD kAutomaticSource = 7;

// States of the security manager, as the model's constraints know them.
inline constexpr WORD kSecurityManagerInstalled = 1;
inline constexpr WORD kSecurityManagerPullPrint = 2;

// A device tells the values of its eco printing also while that is off.
constexpr bool IsDeviceEcoOn(WORD status) {
    return status == kEcoDevicePrinting || status == kEcoDeviceAdminDefault;
}

class CDevModeStates : public IDevMode {
public:
    explicit CDevModeStates(IConfigurator* configurator) : m_configurator(configurator) {}
    CDevModeStates(const CDevModeStates&) = delete;
    CDevModeStates& operator=(const CDevModeStates&) = delete;

    IConfigurator* GetConfigurator() const { return m_configurator; }

    // --- IDevMode ---
    DWORD GetFeatureState(DWORD id, FeatureReasonList* reasons, DWORD skip) override;
    DWORD GetVisibleOptions(DWORD id, ValueList* values) override;
    bool IsFeatureSupported(DWORD id) override;
    bool IsFeaturePreinstalled(DWORD id) override;
    DWORD GetDuplexFeatureId() override;

    bool GetFeatureBits(DWORD id, const WORD* words, WORD* value) override;
    bool SetFeatureBits(DWORD id, WORD* words, WORD value) override;

    bool IsDuplexUnitMissing() override;
    bool IsDuplexOn(bool requireReverse) override;
    bool IsColorOn() override;
    bool CanDuplex(bool ignoreFeaturesAttribute) override;
    bool CanStaple() override;
    bool IsBookletLayout() override;
    bool IsNupLayout() override;
    bool IsPosterLayout() override;
    bool IsNormalLayout() override;
    bool IsFitToOtherPaper(WORD* paper) override;
    bool IsPercentScaling() override;
    bool IsRotated90() override;
    bool IsEcoPrintingOn() override;
    DWORD GetEcoPreview() override;

    DWORD GetStaplePositionWarning() override;
    DWORD GetTrayStapleWarning(const TrayFeedEntry* entry, int stapleMode, BYTE* matched) override;
    bool CheckCustomPaperSize(PaperSizeData* paper) override;

    // --- Reading (active_settings) ---
    // 0 when the settings don't hold the feature.
    WORD Value(const ConstraintField& field) { return ReadField(this, field); }
    // What the model says of a feature; false and 0 when it doesn't say.
    bool HasFeature(DWORD id) const { return m_configurator->GetFeatureNode(id) != nullptr; }
    bool HasModelFlag(DWORD id, LPCWSTR attribute) const;
    int GetModelNumber(DWORD id, LPCWSTR attribute) const;
    bool HasCapability(DWORD flag) const {
        return (m_configurator->GetCapabilityFlags() & flag) != 0;
    }

    // --- State (feature_state, layout_state, duplex_state) ---
    // What GetFeatureState answers, without memory from the heap.
    DWORD StateOf(DWORD id, Reasons& reasons, bool skipGeneralChecks = false);
    bool IsFree(DWORD id);
    // For two-sided and glossy printing on a paper type from a source. Adds to the reasons.
    DWORD GetDuplexState(DWORD id, WORD paperType, WORD paperSource, Reasons& reasons);

    // --- The model's constraints (constraint_probes) ---
    // Is the feature, or one value of it, forbidden while another has a value?
    bool IsFeatureConstrained(DWORD id, DWORD other, LONGLONG otherValue) const {
        return m_configurator->IsFeatureConstrained(id, other, otherValue, nullptr);
    }
    bool IsValueConstrained(DWORD id, LONGLONG value, DWORD other, LONGLONG otherValue) const {
        return m_configurator->IsValueConstrained(id, value, other, otherValue, nullptr);
    }
    // The same by the current value of another setting.
    bool IsConstrainedByFeature(DWORD id, const ConstraintField& other) {
        return IsFeatureConstrained(id, other.model, Value(other));
    }
    bool IsValueConstrainedByFeature(DWORD id, LONGLONG value, const ConstraintField& other) {
        return IsValueConstrained(id, value, other.model, Value(other));
    }

    // How a booklet is finished matters only while the layout is one, and how it is folded only
    // when the driver arranges its pages.
    bool IsConstrainedByBookletFinishing(DWORD id);
    bool IsConstrainedByFoldMethod(DWORD id);
    // For the model's constraints both kinds of booklet are one.
    WORD GetConstrainingLayout();
    bool IsCoverOptionConstrainedByLayout(WORD option);
    bool IsConstrainedBySecurityManager(DWORD id, WORD* managerState);
    bool IsMultiBinModeConstrained();

    StorageValues GetStorageValues();
    // A feature that needs storage stays free while any storage that can serve it allows it.
    bool IsConstrainedByStorage(DWORD id, StorageFlags* related);
    bool IsValueConstrainedByStorage(DWORD id, WORD value, const StorageValues& storage,
                                     StorageFlags* related = nullptr) const;
    bool IsConstrainedByOptionalTrays(DWORD id, WORD value, const OptionalTrayData& trays) const;
    bool IsEcoControlledFeature(DWORD id) const { return m_configurator->IsEcoControlled(id); }
    // The model can leave an item out for a language of the user interface.
    bool IsItemExcludedByLanguage(DWORD id, LPCWSTR valueText) const;

    // --- Single settings (active_settings, active_fields) ---
    bool IsPreformattedBookletLayout();
    bool IsAnyBookletLayout();
    bool IsPageBorderOn();
    WORD GetSheetOrientation();  // of the printed sheet, not of its pages
    OutputPaper GetOutputPaper();
    std::vector<AdvancedTrayOptionEntry> GetTrayOptions();
    bool IsOverlayActive(bool includeLoad);
    bool AreColorAndGrayCopiesSet();
    bool IsGrayCopiesOn();
    bool IsCoverPageOn(WORD minimumOption, WORD* option = nullptr, WORD* mode = nullptr);
    // The margins of front and back differ. Writes the kind only while margins are on.
    bool HasDifferentBackMargins(bool* binding);
    bool IsLevelAdjusted(int level);
    bool AreLevelsAdjusted();
    bool AreColorLevelsAdjusted();
    bool HasColorAndGrayCopies() const;

    bool IsEcoPrinterDefault();
    bool EcoDiffersFromDevice();
    bool IsEcoPrintingUnavailable();
    bool HasEcoOptionsOnly() const;
    bool DoesEcoUseLayout(WORD layoutType) const;

    // --- Colour values (colour_bits) ---
    // Two digits: which word, and which pair of its bits; 0: none for this colour mode.
    int GetFeatureBitCode(DWORD id, bool color) const;

    // --- Paper (paper_checks) ---
    WORD GetEnvelopePaperType() const;
    WORD GetFirstTraySource() const;
    WORD GetAutoSource() const;
    bool HasFitPage() const;
    bool HasPsFitPage() const;
    // A size of 0 means the document's.
    bool PaperSizeHasFlag(LPCWSTR flag, WORD size);
    bool IsLargePaper(WORD size = 0) { return PaperSizeHasFlag(u"LARGE", size); }
    bool IsEnvelopePaper(WORD size = 0) { return PaperSizeHasFlag(u"ENVELOPE", size); }

    bool IsOhpSeparatorOn(WORD* source = nullptr);
    // What covers and end pages have of their own; nothing while they use the document's.
    std::optional<WORD> GetCoverSource();
    std::optional<WORD> GetCoverSize();
    std::optional<WORD> GetCoverType();
    std::optional<WORD> GetPageType(DWORD pageId);
    bool IsConstrainedByPageSource(DWORD id, DWORD pageId);
    bool IsConstrainedByPageType(DWORD id, DWORD pageId);
    bool IsConstrainedByCoverSource(DWORD id);
    bool IsConstrainedByCoverType(DWORD id);
    bool IsConstrainedByCoverSize(DWORD id);

    bool IsConstrainedByPaperSize(DWORD id, WORD size);
    // The feed direction of a paper is a paper feature of its own (PaperSizeLEF, PaperSizeSEF).
    bool IsValueConstrainedByPaperSize(DWORD id, WORD value, WORD size,
                                       DWORD paperId = kFeaturePaperSize);
    // Paper or paper type forbid short-edge duplex.
    bool CheckDuplexPaper(Reasons& reasons);

    // --- The device's limits (device_limits) ---
    bool CheckCustomPaperLimits(bool constrained, const ConfigConstraint* record, WORD size);
    CopyLimits GetMaxCopies() const;

    // --- What a value conflicts with, and other values in its place (value_pickers) ---
    JobMedia GetJobMedia();
    MediaConflicts FindMediaConflicts(DWORD id, WORD value, const JobMedia& media);
    OutputBinContext GetOutputBinContext();
    BinConflicts FindBinConflicts(WORD bin, const OutputBinContext& context);
    PaperSourceContext GetPaperSourceContext(WORD size, WORD type);
    SourceConflicts FindSourceConflicts(WORD source, const PaperSourceContext& context);
    bool IsSourceConstrainedByManualDuplex(WORD source);
    bool IsSourceConstrainedByBooklet(WORD source);
    bool IsStaplePositionConstrained(WORD position, WORD kind) const;

    // Each takes the preferred value, else the model's first that passes; nothing when none does.
    std::optional<WORD> PickOutputBin(const OutputBinContext& context, WORD preferred);
    std::optional<WORD> PickPaperSource(const PaperSourceContext& context, WORD preferred);
    std::optional<WORD> PickSeparatorSource(const PaperSourceContext& context, WORD preferred);
    std::optional<WORD> PickPaperType(WORD size, WORD fallback);
    std::optional<WORD> PickQualityAllowedByLayout(WORD layoutType);
    // Never the current value.
    std::optional<WORD> PickValueAllowedByOptionalTrays(DWORD id, WORD current,
                                                        const OptionalTrayData& trays);
    // For field::kStaplePosition or field::kPunchPosition.
    std::optional<WORD> PickFinishingPosition(const ConstraintField& field,
                                              const FinishingPositionContext& context);
    std::optional<WORD> PickValueAllowedByStorage(DWORD id, WORD preferred);
    bool IsStoreValueRefused(WORD value, LONGLONG response);

    // The values of the model's items (visible_options).
    ValueList GetItemValues(DWORD id) const;

private:
    std::optional<WORD> GetCoverField(const ConstraintField& field, LPCWSTR attribute);
    template <class AskBySize, class AskByKeyword>
    bool IsForbiddenByPaper(WORD size, AskBySize askBySize, AskByKeyword askByKeyword);

    IConfigurator* m_configurator;
};
