// Settings that follow a changed one, before validation looks at all of them: a tray brings its
// paper, an envelope its paper type, staples take the holes along.
#include <cstring>

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "settings/rules/dev_mode.h"
#include "settings/rules/field_copies.h"
#include "settings/states/device_support.h"

namespace {

// Handles a single changed setting per object. Followers are written into m_settings and their ids
// go to m_changed; some cases only report ids and write nothing. The pointers are borrowed and not
// released here.
class FollowUp {
public:
    FollowUp(CDevModeStates& settings, IDevMode* defaults, IDevMode* other, FeatureIdList* changed)
        : m_settings(settings), m_defaults(defaults), m_other(other), m_changed(changed) {}

    // The answer is true only if something was written, so reported ids alone still give false.
    // Cases that compare with the other settings are skipped when there are none; the paper source
    // and the print mode work without them.
    bool Run(DWORD changedId) {
        switch (changedId) {
            case 0:
            case kFeatureEcoPrinting:
                if (m_other) ReportEcoValues();
                break;
            case kFeatureScaling:
                // A scaling change leads to the source only if the other settings had tray paper
                // at 0. Where it was in use before, a new scaling stays as the user chose it.
                if (m_other && ReadField(m_other, field::kTrayPaper) == 0) FollowSource();
                break;
            case kFeaturePaperSize:
                if (m_other) FollowEnvelope();
                break;
            case kFeaturePaperSource:
                FollowSource();
                break;
            case kFeatureStapler:
                if (m_other) FollowPosition(field::kStaplePosition, field::kPunchPosition);
                break;
            case kFeatureHolePunching:
                if (m_other) FollowPosition(field::kPunchPosition, field::kStaplePosition);
                break;
            case kFeaturePrintMode:
                FollowStorePrint();
                break;
            case kFeaturePreviewDevice:
                if (m_other) ReportDevicePreview();
                break;
        }
        return m_anyWritten;
    }

private:
    bool IsLocked(DWORD id) { return m_settings.IsFeaturePreinstalled(id); }

    void Report(CapabilityType id) { MoveIdToEnd(m_changed, id); }

    // An id is reported only after a successful write, so m_anyWritten and the list can't claim a
    // change that failed.
    void Write(const ConstraintField& field, WORD value) {
        if (!WriteFeatureWord(&m_settings, field, value)) return;
        m_anyWritten = true;
        Report(field.feature);
    }

    // Reads m_other without a check, so it may be called only from cases that Run guards against
    // null.
    bool Differs(const ConstraintField& field) {
        return m_settings.Value(field) != ReadField(m_other, field);
    }

    // Eco printing shows in the settings that it imposes.
    void ReportEcoValues() {
        constexpr std::size_t layout = offsetof(EcoPrintingData, Layout);
        // Each part is a range of bytes within EcoPrintingData, paired with the setting that shows
        // it. The layout has two ranges, up to PosterIndex and 16 bytes from FoldMethod, so
        // differences outside of them go unreported.
        constexpr struct {
            CapabilityType id;
            std::size_t first;
            std::size_t size;
        } parts[] = {
            {kFeatureDuplex, offsetof(EcoPrintingData, Duplex), sizeof(DuplexData)},
            {kFeatureLayoutOptions, layout, offsetof(LayoutOptionsData, PosterIndex)},
            {kFeatureLayoutOptions, layout + offsetof(LayoutOptionsData, FoldMethod), 16},
            {kFeatureColorMode, offsetof(EcoPrintingData, ColorMode), sizeof(WORD)},
            {kFeatureQuality, offsetof(EcoPrintingData, Quality), sizeof(WORD)},
            {kFeatureSkipBlankPages, offsetof(EcoPrintingData, SkipBlankPages), sizeof(WORD)},
            {kFeatureTonerSave, offsetof(EcoPrintingData, TonerSave), sizeof(WORD)},
        };
        const auto mine = ReadBlock<EcoPrintingData>(&m_settings, kFeatureEcoPrinting);
        const auto others = ReadBlock<EcoPrintingData>(m_other, kFeatureEcoPrinting);
        const auto* first = reinterpret_cast<const BYTE*>(&mine);
        const auto* second = reinterpret_cast<const BYTE*>(&others);
        // Compares raw bytes of both eco blocks. A part is reported only if it differs and eco
        // printing controls that setting; nothing is written.
        for (const auto& part : parts)
            if (m_settings.IsEcoControlledFeature(part.id) &&
                std::memcmp(first + part.first, second + part.first, part.size) != 0)
                Report(part.id);
    }

    // The paper type follows only when the size crosses between envelope and other paper. From one
    // envelope to another, the chosen type stays.
    void FollowEnvelope() {
        const WORD size = m_settings.Value(kFeaturePaperSize);
        const WORD before = ReadField(m_other, kFeaturePaperSize);
        if (IsLocked(kFeaturePaperType) || size == before ||
            m_settings.IsEnvelopePaper(size) == m_settings.IsEnvelopePaper(before))
            return;
        // The type from the defaults is handed to the picker as the usual one, or 0 without
        // defaults. If the picker finds none, the type stays.
        const WORD usual = m_defaults ? ReadField(m_defaults, kFeaturePaperType) : WORD{0};
        if (const auto type = m_settings.PickPaperType(size, usual))
            Write(kFeaturePaperType, *type);
    }

    void FollowSource() {
        const WORD source = m_settings.Value(kFeaturePaperSource);
        // Comes first because it may change the scaling and the paper type, which CanFeedFrom then
        // reads.
        if (m_settings.Value(field::kTrayPaper) != 0) TakeTrayPaper(source);
        // Only the first tray turns the page to landscape, and only if the paper can come from it.
        // Source 0 is left out before the comparison.
        if (source != 0 && source == m_settings.GetFirstTraySource() && CanFeedFrom(source))
            Write(kFeatureOrientation, kLandscape);
    }

    // Validation would take the source away again, but not what followed it.
    bool CanFeedFrom(WORD source) {
        const PaperSourceContext context = m_settings.GetPaperSourceContext(
            m_settings.GetOutputPaper().size, m_settings.Value(kFeaturePaperType));
        // The source is offered to the picker as the preferred one. Any other answer, or none,
        // means that the paper can't come from it.
        return m_settings.PickPaperSource(context, source) == source;
    }

    void TakeTrayPaper(WORD source) {
        const AdvancedTrayOptionEntry* tray = m_settings.FindAdvancedTrayOption(source);
        if (!tray) return;
        // The tray's paper becomes the target to fit to, while the paper size setting itself
        // stays. Size and type are taken separately, each skipped when the tray accepts any or
        // when the printer fixes the setting.
        if (tray->Size != kAnyPaper && !IsLocked(kFeatureScaling)) FitTo(tray->Size);
        if (tray->Type != kAnyPaper && !IsLocked(kFeaturePaperType))
            Write(kFeaturePaperType, tray->Type);
    }

    void FitTo(WORD size) {
        auto scaling = ReadBlock<ScalingData>(&m_settings, kFeatureScaling);
        // Already fitted to this size: leaving here avoids reporting a change that isn't one.
        if (scaling.Type == kScalingFitToPage && scaling.Target.Value == size) return;
        scaling.Type = kScalingFitToPage;
        scaling.Target.Value = size;
        // The target has only its number so far and must be completed before the block is stored.
        // If that fails, the write is skipped and the scaling stays as it was.
        if (!m_settings.GetConfigurator()->CompletePaperSize(&scaling.Target) ||
            !WriteBlock(&m_settings, kFeatureScaling, scaling))
            return;
        m_anyWritten = true;
        Report(kFeatureScaling);
    }

    // Staples and holes stand at the same edge.
    void FollowPosition(const ConstraintField& changed, const ConstraintField& follower) {
        // Copies the position only when it differs from the other settings. If the user changed
        // just the kind of staples, the holes keep their place.
        if (!IsLocked(follower.feature) && Differs(changed))
            Write(follower, m_settings.Value(changed));
    }

    // Where the device blocks the kind itself, the job goes to a box.
    void FollowStorePrint() {
        if (IsLocked(kFeaturePrintMode) || m_settings.Value(kFeaturePrintMode) != kJobStorePrint)
            return;
        const DeviceSupport device(m_settings.GetConfigurator(), LONGLONG{kJobStorePrint});
        // The response is read only after the device has answered. Without an answer, the user box
        // stays as it is.
        if (device.HasAnswered() && device.GetResponse(0) == kResponseBlocked)
            Write(field::kUserBox, 1);
    }

    void ReportDevicePreview() {
        const auto mine = ReadBlock<PreviewDeviceData>(&m_settings, kFeaturePreviewDevice);
        const auto others = ReadBlock<PreviewDeviceData>(m_other, kFeaturePreviewDevice);
        if (mine.Source != others.Source) Report(kFeaturePaperSource);
        if (mine.OutputBin != others.OutputBin) Report(kFeatureOutputBin);
    }

    CDevModeStates& m_settings;
    IDevMode* m_defaults;
    IDevMode* m_other;
    FeatureIdList* m_changed;
    bool m_anyWritten = false;
};

}  // namespace

// The list is emptied first, so it holds only the ids of this call. A caller has to look at it
// even when the answer is false, since some cases report without writing.
bool CDevMode::ValidateExtra(FeatureIdList* changed, DWORD changedId, IDevMode* other) {
    if (!changed) return false;
    changed->RemoveAll();
    return FollowUp(*this, GetDefaultDevMode(), other, changed).Run(changedId);
}
