/*
 * Turns the reasons that validation collected into one message for the user. A reason's number
 * leads to a key, and the key to a text of the printer. If one of the leading reasons is present,
 * its text replaces the list; otherwise the reasons are listed under a heading. The trailing
 * sentences are added in either case. Texts that can't be found are left out, so the message may
 * be empty even though there are reasons.
 */
#include "settings/states/conflict_messages.h"

#include <algorithm>
#include <iterator>

#include "core/arrays.h"
#include "printer/printer_texts.h"

namespace {

// Message keys of the reasons from 1 on.
constexpr LPCWSTR kReasonKeys[] = {
    u"SetGrayscale",  // 1
    u"SetColor",
    u"SwitchOffNup",
    u"SwitchOffPoster",
    u"SwitchOffBooklet",  // 5
    u"SwitchOffPreFormattedBooklet",
    u"SwitchOffBorder",
    u"SwitchOffEnlargeReduce",
    u"SwitchOffFitToPage",
    u"SwitchOffRotate90",  // 10
    u"SwitchOffDuplex",
    u"SwitchOnDuplex",
    u"SwitchOffManualDuplex",
    u"SwitchOnManualDuplex",
    u"SwitchOffReverseDuplex",  // 15
    u"SwitchOffCoverPage",
    u"SetCoverLessPrinted",
    u"ResetBackCover",
    u"ChangePaperSize",
    u"ChangeFitToPageSize",  // 20
    u"ChangeCoverPageSize",
    u"ChangePaperType",
    u"ChangeFirstPageType",
    u"ChangeLastPageType",
    u"ChangeCoverPageType",  // 25
    u"ChangePaperSource",
    u"ChangeFirstPageSource",
    u"ChangeLastPageSource",
    u"ChangeCoverPageSource",
    u"SwitchOffGrayCopies",  // 30
    u"SwitchOffGrayCopies",  // beside colour copies: told alike
    u"SwitchOffOhpSeparator",
    u"SwitchOffTtGraphics",
    u"SwitchOffTonerSave",
    u"SetOhpPaper",  // 35
    u"SetDuplexUnit",
    u"SetMPFinisher",
    u"SetHolePuncher",
    u"SetOutputBin",
    u"SetHDD",  // 40
    u"SwitchOffHDD",
    u"SetRAMDisk",
    u"SwitchOffRAMDisk",
    u"SetMemory",
    u"SetInternalUSBMemory",  // 45
    u"SwitchOffInternalUSBMemory",
    u"ChangeNWPort",
    u"ChangeOfflineMode",
    u"CancelCreateOL",
    u"SwitchOffPrintOrder",  // 50
    u"ChangeFilePort",
    u"ChangePrintProc",
    u"ChangePrintDirect",
    u"ChangePrintRaw",
    u"ChangeMailBox",  // 55
    u"ChangeMultiBinMode",
    u"SwitchOffOffset",
    u"SwitchOffStapler",
    u"SwitchOffHolePunching",
    u"ChangePrintMode",  // 60
    u"ChangePrintHold",
    u"SwitchOffSortOptions",
    u"SwitchOffCopySetNumbering",
    u"SwitchOffGlossy",
    u"NoPubKey",  // 65
    u"ChangeFoldMethod",
    u"SwitchOffAdminJobAccounting",
    u"ChangeOutputBin",
    u"ChangeBookletFinishing",
    u"SwitchOffSkipBlankPages",  // 70
    u"RemoveExceptionPages",
    u"EcoTurnOn",
    u"NoNetFramework",
    u"SystemNotSupportNetFramework",
    u"SystemNotSupportTintra3",  // 75
    u"DeviceNotConnected",
    u"SwitchOffSecureMode",
    u"SetMPManualFeeder",
    u"ZQLOnlyDevice",
    u"NoAutoConfig",  // 80
    u"PreinstalledFeature",
    u"SetStandardDocumentType",
    u"NotSupportedPaperSizeOrOrientation",
    u"NotSupportedFitPaperSizeOrOrientation",
    u"NotSupportedStaplerForPosition",  // 85
    u"SetSameFrontBackShiftMargins",
    u"SetSameFrontBackBindMargins",
    u"ChangeQuality",
    u"SwitchOffFinisher",
    u"SwitchOffOptionalInnerOutputBin",  // 90
    u"ChangeColorAdjustmentSettings",
    u"RemoveSpecialPages",
    u"SwitchOffGrayscaleAlways",
    u"QsmInstalled",
    u"QsmPullPrint",  // 95
    u"IncompatibleLanguage",
    u"NotEnoughPrivileges",
    u"EcoAdminForcedOn",
    u"EcoTurnOff",  // 99
};
// The key of reason n stands at index n - 1, so the table must be as long as the highest reason.
// This catches a missing or extra key but not two that changed places, so a new key has to go
// exactly where its number belongs.
static_assert(std::size(kReasonKeys) == kReasonEcoTurnOff);

// What the user can't change on a page outweighs what he can. The first of these speaks alone.
constexpr FeatureReason kLeading[] = {
    kReasonNoAutoConfig,
    kReasonZQLOnlyDevice,
    kReasonNoPubKey,
    kReasonNotEnoughPrivileges,
    kReasonPreinstalledFeature,
    kReasonIncompatibleLanguage,
    kReasonEcoAdminForcedOn,
    kReasonSystemNotSupportNetFramework,
    kReasonSystemNotSupportTintra3,
    kReasonDeviceNotConnected,
    kReasonQsmInstalled,
    kReasonQsmPullPrint,
};

// Whole sentences about places of staples and holes, which stand behind everything else.
constexpr FeatureReason kTrailing[] = {
    kReasonNotSupportedPaperSizeOrOrientation,
    kReasonNotSupportedFitPaperSizeOrOrientation,
    kReasonNotSupportedStaplerForPosition,
};

// Keeps the configurator and the section for repeated lookups. It owns neither, so both must
// outlive it; the section is a view of the caller's characters.
class ReasonTexts {
public:
    ReasonTexts(IConfigurator* configurator, std::u16string_view section)
        : m_configurator(configurator), m_section(section) {}

    // Empty when the printer's texts don't know the key.
    std::u16string Find(std::u16string_view key) const {
        return FindUiText(m_configurator, m_section, key);
    }
    std::u16string Find(FeatureReason reason) const { return Find(GetFeatureReasonKey(reason)); }

private:
    IConfigurator* m_configurator;
    std::u16string_view m_section;
};

std::u16string FindLeadingText(const FeatureReasonList& reasons, const ReasonTexts& texts) {
    // The order of kLeading decides, not that of the reasons. If both kReasonEcoAdminForcedOn and
    // kReasonNoPubKey were collected, the latter speaks, wherever it stands in the list.
    for (const FeatureReason reason : kLeading)
        if (reasons.Contains(reason)) return texts.Find(reason);
    return {};
}

std::u16string ListReasons(const FeatureReasonList& reasons, const ReasonTexts& texts) {
    const std::u16string heading = texts.Find(u"UsageTipText");
    // Without a heading there is no list at all, even if the reasons themselves have texts.
    if (heading.empty()) return {};
    std::u16string lines;
    for (const FeatureReason reason : reasons) {
        // ComposeConflictMessage adds these itself, so they would appear twice if they were listed
        // here.
        if (std::find(std::begin(kTrailing), std::end(kTrailing), reason) != std::end(kTrailing))
            continue;
        // Each line brings its own line break in front. This parts the first one from the heading
        // and leaves no empty line at the end.
        if (const std::u16string text = texts.Find(reason); !text.empty()) lines += u"\n  " + text;
    }
    // A heading with nothing below it would say nothing, so it is dropped when no line was found.
    return lines.empty() ? lines : heading + lines;
}

}  // namespace

LPCWSTR GetFeatureReasonKey(DWORD reason) {
    // Reason 1 gives index 0 and reason 99 the last one, 98. Testing for 1 first matters because 0
    // - 1 would wrap round to a huge index; 0 and numbers above 99 get an empty key.
    return reason >= 1 && reason <= std::size(kReasonKeys) ? kReasonKeys[reason - 1] : u"";
}

std::u16string ComposeConflictMessage(const FeatureReasonList& reasons, IConfigurator* configurator,
                                      std::u16string_view section) {
    const ReasonTexts texts(configurator, section);
    std::u16string message = FindLeadingText(reasons, texts);
    // An empty message means either that no leading reason is present or that its text is missing.
    // In the second case the reason can still appear as a line of the list.
    if (message.empty()) message = ListReasons(reasons, texts);
    // Going through the table and not through the reasons gives these sentences a fixed order and
    // adds each at most once.
    for (const FeatureReason reason : kTrailing) {
        if (!reasons.Contains(reason)) continue;
        const std::u16string text = texts.Find(reason);
        // The line break only goes between two texts. A trailing sentence that stands alone starts
        // the message without one, and a missing text doesn't leave an empty line.
        if (!text.empty() && !message.empty()) message += u'\n';
        message += text;
    }
    return message;
}
