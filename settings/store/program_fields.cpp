#include "settings/store/program_fields.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <optional>

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "blocks/field_text.h"
#include "blocks/layout_blocks.h"
#include "core/dev_mode_holder.h"
#include "core/dev_mode_services.h"
#include "interfaces/configurator_interface.h"
#include "printer/paper_lists.h"
#include "settings/states/dev_mode_states.h"
#include "settings/store/public_fields.h"

namespace {

// --- Paper ---

constexpr DWORD kMeasureBits = DM_PAPERLENGTH | DM_PAPERWIDTH;
constexpr int kRounding = 10;  // programs give papers of inches in whole millimetres

bool IsCustom(WORD paper) {
    return paper == 0 || paper == kFreeCustomPaper || paper >= kUserCustomPaper;
}

bool HaveSameMeasures(const PaperSizeData& first, const PaperSizeData& second) {
    return first.Length == second.Length && first.Width == second.Width;
}

// A number, measures and a name, each of which may be missing and may tell of another paper.
class PaperRequest {
public:
    // Only fields with these bits say something.
    PaperRequest(IConfigurator* configurator, IDevMode* settings, const DEVMODEW& devMode,
                 DWORD bits)
        : m_configurator(configurator), m_settings(settings), m_fields(bits & kPaperBits) {
        const auto given = [this](DWORD bit, SHORT value) {
            return m_fields & bit ? static_cast<WORD>(value) : WORD{0};
        };
        m_given.Value = given(DM_PAPERSIZE, devMode.dmPaperSize);
        m_given.Length = given(DM_PAPERLENGTH, devMode.dmPaperLength);
        m_given.Width = given(DM_PAPERWIDTH, devMode.dmPaperWidth);
        if (m_fields & DM_FORMNAME) SetFieldText(m_given.Name, FieldText(devMode.dmFormName));
        m_numbered = FindByNumber(m_given.Value);
    }

    // For a program that filled the fields itself: what it leaves open stays as it was before.
    std::optional<PaperSizeData> Resolve(const PaperSizeData& before) const {
        // A free paper leaves its measures under an empty name.
        const bool wasFree = m_fields == kPaperBits && !m_given.Name[0];
        if (m_numbered && (wasFree || HaveSameMeasures(before, m_given) || HasLeftoverMeasures()))
            return m_numbered;
        const auto named = FindByName();
        if (m_numbered || named) return WithMeasures(m_numbered ? *m_numbered : *named);
        if ((m_fields & kMeasureBits) == 0) return std::nullopt;

        PaperSizeData paper = m_given;
        if ((m_fields & DM_PAPERLENGTH) == 0) paper.Length = before.Length;
        if ((m_fields & DM_PAPERWIDTH) == 0) paper.Width = before.Width;
        return HaveSameMeasures(paper, before) ? before : FindByMeasures(paper);
    }

    // For a DEVMODE of ours, in which the fields agreed until a program changed some of them. The
    // name tells which paper it was before.
    std::optional<PaperSizeData> ResolveChange() const {
        if (HasLeftoverMeasures()) return m_numbered;
        const auto named = FindByName();
        if (m_fields == DM_FORMNAME) return named;
        if (m_numbered && named) return WithMeasures(*m_numbered);
        // A stored paper may have been deleted, or be another user's: its record is all there is.
        if (m_given.Value >= kUserCustomPaper && IsWithinLimits(m_given) && !named) return m_given;
        return m_numbered || !IsCustom(m_given.Value) ? m_numbered : FindByMeasures(m_given);
    }

    // The record as it is, if it tells of a custom paper and of no other.
    std::optional<PaperSizeData> GetCustomRecord() const {
        if ((m_fields & DM_PAPERSIZE) == 0 || !IsCustom(m_given.Value) ||
            !IsWithinLimits(m_given) || HasLeftoverMeasures())
            return std::nullopt;
        const auto named = FindByName();
        if (named && !IsCustom(named->Value)) return std::nullopt;
        return m_given;
    }

private:
    std::optional<PaperSizeData> FindByNumber(WORD value) const {
        PaperSizeData paper{};
        paper.Value = value;
        if (value == kFreeCustomPaper || !m_configurator->CompletePaperSize(&paper))
            return std::nullopt;
        return paper;
    }

    std::optional<PaperSizeData> FindByName() const {
        const std::u16string_view name = FieldText(m_given.Name);
        if (name.empty()) return std::nullopt;
        if (const ConfigElement* papers = m_configurator->GetFeatureNode(kFeaturePaperSize)) {
            for (const ConfigItem* item : papers->GetItems()) {
                const std::u16string_view shown = item->GetDisplayName();
                if (item->GetName() == name || shown.substr(0, std::size(m_given.Name) - 1) == name)
                    return FindByNumber(static_cast<WORD>(item->GetValue()));
            }
        }
        return FindStored(
            [&](const PaperSizeData& paper) { return FieldText(paper.Name) == name; });
    }

    template <class Test>
    std::optional<PaperSizeData> FindStored(Test isWanted) const {
        for (const bool device : {false, true}) {
            CustomPaperList stored;
            LoadCustomPaperList(m_configurator, &stored, device);
            for (const PaperSizeData* paper : stored)
                if (isWanted(*paper)) return *paper;
        }
        return std::nullopt;
    }

    bool IsWithinLimits(const PaperSizeData& paper) const {
        return GetCustomPaperLimits(m_configurator->GetFeatureNode(kFeatureCustomPaper))
            .Allow(paper);
    }

    // One of the model's papers, or a free one within its limits.
    std::optional<PaperSizeData> FindByMeasures(PaperSizeData paper) const {
        if (m_settings->CheckCustomPaperSize(&paper)) return FindByNumber(paper.Value);
        if (!IsWithinLimits(paper)) return std::nullopt;
        paper.Value = kFreeCustomPaper;
        SetFieldText(paper.Name, FindByName() ? std::u16string_view() : FieldText(m_given.Name));
        return paper;
    }

    PaperSizeData LayMeasuresOver(PaperSizeData paper) const {
        if (m_given.Length != 0) paper.Length = m_given.Length;
        if (m_given.Width != 0) paper.Width = m_given.Width;
        return paper;
    }

    // A program that picks a paper by its number often leaves the measures as they were, or rounds
    // them. Those of any listed paper may be such, so they ask for nothing.
    bool HasLeftoverMeasures() const {
        if (!m_numbered) return false;
        PaperSizeData measured = LayMeasuresOver(*m_numbered);
        if (std::abs(measured.Length - m_numbered->Length) <= kRounding &&
            std::abs(measured.Width - m_numbered->Width) <= kRounding)
            return true;
        return m_settings->CheckCustomPaperSize(&measured) ||
               FindStored([&](const auto& paper) { return HaveSameMeasures(paper, measured); });
    }

    // Measures beside a paper count, unless no paper can have them.
    PaperSizeData WithMeasures(const PaperSizeData& paper) const {
        const PaperSizeData measured = LayMeasuresOver(paper);
        return HaveSameMeasures(measured, paper) ? paper : FindByMeasures(measured).value_or(paper);
    }

    IConfigurator* m_configurator;
    IDevMode* m_settings;
    DWORD m_fields;
    PaperSizeData m_given{};                  // zeros where the DEVMODE says nothing
    std::optional<PaperSizeData> m_numbered;  // the paper of the given number
};

// The unit in which the paper is shown is the user's.
void WritePaper(IDevMode* settings, PaperSizeData paper) {
    const auto current = ReadBlock<PaperSizeData>(settings, kFeaturePaperSize);
    if (paper.Value == current.Value) paper.Inch = current.Inch;
    WriteBlock(settings, kFeaturePaperSize, paper);
}

// The fields that a program has marked with their bits tell of the paper, or else all of them.
// False when they name none that can be had.
bool CorrectPaper(IConfigurator* configurator, IDevMode* settings, DWORD marked,
                  CustomPapers customPapers) {
    const DEVMODEW& devMode = *settings->GetDevModePtr();
    // An administrator who fixes settings can leave the paper open.
    if (devMode.dmPaperSize == 0 && configurator->GetCapabilityFlags() & kCapabilityLockMode)
        return true;
    for (const DWORD bits : {marked, kPaperBits}) {
        const PaperRequest request(configurator, settings, devMode, bits);
        auto paper = customPapers == CustomPapers::kKept ? request.GetCustomRecord() : std::nullopt;
        if (!paper) paper = request.ResolveChange();
        if (!paper) continue;
        WritePaper(settings, *paper);
        return true;
    }
    return false;
}

// --- Fields of one number ---

bool IsItem(IConfigurator* configurator, DWORD id, DWORD value) {
    const ConfigElement* element = configurator->GetFeatureNode(id);
    return !element || element->GetItems().IsEmpty() ||
           element->FindItemByValue(static_cast<int>(value));
}

}  // namespace

void LayPublicFieldsOver(IConfigurator* configurator, IDevMode* settings, const DEVMODEW& input) {
    const auto before = ReadBlock<PaperSizeData>(settings, kFeaturePaperSize);
    CopyPublicFields(*settings->GetDevModePtr(), input);
    if (input.dmFields & kPaperBits)
        WriteBlock(settings, kFeaturePaperSize,
                   PaperRequest(configurator, settings, input, input.dmFields)
                       .Resolve(before)
                       .value_or(before));
}

void CorrectPublicFields(IConfigurator* configurator, IDevMode* settings,
                         CustomPapers customPapers) {
    if (!settings->GetDevModePtr()) return;
    DEVMODEW& devMode = *settings->GetDevModePtr();
    const auto value = [&](DWORD id) { return ReadBlock<WORD>(settings, id); };
    const bool hasColor = configurator->GetFeatureNode(kFeatureColorMode) != nullptr;

    // Many programs leave only the bits of what they changed. The other fields are still ours.
    const DWORD marked = devMode.dmFields;
    devMode.dmFields |= kFilledBits;
    if (hasColor && value(kFeatureGrayscaleAlways) == 0) devMode.dmFields |= DM_COLOR;

    devMode.dmCopies = static_cast<SHORT>(
        std::clamp<int>(devMode.dmCopies, 1, GetMaxCopies(configurator, kFeatureCopies)));
    const WORD orientation = ReadBlock<OrientationData>(settings, kFeatureOrientation).Orientation;
    const struct {
        bool isOffered;
        DWORD bits;
    } fields[] = {
        {orientation == kPortrait || orientation == kLandscape, DM_ORIENTATION},
        {hasColor ? ReadBlock<ColorModeData>(settings, kFeatureColorMode).Color <= 1
                  : (devMode.dmFields & DM_COLOR) == 0,
         DM_COLOR},
        {devMode.dmDuplex <= 1 || configurator->GetFeatureNode(settings->GetDuplexFeatureId()),
         DM_DUPLEX},
        {value(kFeatureCollate) <= 1, DM_COLLATE},
        {IsItem(configurator, kFeaturePaperSource, value(kFeaturePaperSource)), DM_DEFAULTSOURCE},
        {IsItem(configurator, kFeaturePaperType,
                devMode.dmFields & DM_MEDIATYPE ? devMode.dmMediaType : 0),
         DM_MEDIATYPE},
        {CorrectPaper(configurator, settings, marked, customPapers), kPaperBits},
    };
    DWORD refused = 0;
    for (const auto& field : fields) refused |= field.isOffered ? 0 : field.bits;
    if (refused == 0) return;

    const CDevModeHolder defaults(AcquireDefaultDevMode(configurator));
    if (!defaults) return;
    DEVMODEW usual = *defaults->GetDevModePtr();
    usual.dmFields &= refused;
    settings->GetDevModePtr()->dmFields &= ~refused;
    CopyPublicFields(*settings->GetDevModePtr(), usual);
}
