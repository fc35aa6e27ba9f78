/*
 * Lets the user explore and choose trays in the printer's picture. A mouse move is turned into a
 * picture pixel and then into a part; Highlight remembers that part and redraws both summary and
 * picture, which read it from m_hovered. A click changes m_trays, and SaveToSettings writes them
 * to the settings. m_hovered points into m_parts, so the parts must stay loaded as long as it is
 * set.
 */
#include "features/previews/device_preview.h"

#include "core/dev_mode_services.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/feature_core_interface.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"

using PreviewFeature::CPreviewBufferPrinter;

namespace {

constexpr int kHoveredOpacity = 50;

// Controls in the description of the sorting, by its value.
constexpr LPCWSTR kSortControls[] = {u"None", u"Offset", u"Rotate"};

}  // namespace

std::u16string CFeaturePreviewDevice::Compare(IDevMode* first, IDevMode* second) {
    // The block has no text of its own to show, so a difference is reported only by a general
    // marker; missing settings count as no difference.
    if (!first || !second || CompareFeatureData(GetFeatureId(), first, second) == 0) return {};
    return kChangedWithoutText;
}

bool CFeaturePreviewDevice::OnCreate(IDevMode* working) {
    // The parts are loaded before the base class sets up, so that they are there for the first
    // picture.
    m_parts.Load(*GetConfigurator());
    return CFeaturePreviewPrinter::OnCreate(working);
}

bool CFeaturePreviewDevice::LoadFromSettings(IDevMode* settings) {
    if (!settings) return false;
    ReadBlock(settings, GetFeatureId(), m_trays);
    // Cleared before the base class loads, so that the new settings start with the general summary
    // and no highlight.
    m_hovered = nullptr;
    return CFeaturePreviewPrinter::LoadFromSettings(settings);
}

bool CFeaturePreviewDevice::SaveToSettings(IDevMode* settings) {
    return WriteBlock(settings, GetFeatureId(), m_trays);
}

// --- The picture ---

void CFeaturePreviewDevice::ShowPicture(IDevMode& settings) {
    std::vector<CPreviewBufferPrinter::Part> shown;
    for (const DevicePart* part : m_parts.FindParts(m_trays, settings))
        shown.push_back({part->picture.get()});
    // The hovered part comes last and half transparent, over the trays in use. A finisher is only
    // described in the summary and gets no highlight.
    if (m_hovered && m_hovered->featureId != kFeatureFinisher)
        shown.push_back({m_hovered->picture.get(), kHoveredOpacity});
    GetPicture().ShowImage(GetOptions(), shown);
}

const DevicePart* CFeaturePreviewDevice::FindPartAt(POINT point) const {
    const std::optional<POINT> pixel = GetPicture().FindPixel(point);
    IDevMode* settings = GetWorkingDevMode();
    // Points outside the picture have no pixel and give null, the same as a spot without a part.
    return pixel && settings ? m_parts.FindPartAt(*pixel, *settings) : nullptr;
}

void CFeaturePreviewDevice::OnMouseMove(WPARAM, POINT point) {
    Highlight(FindPartAt(point));
}

void CFeaturePreviewDevice::Highlight(const DevicePart* part) {
    // Stores the new part and compares the old one in a single step. Moves within the same part
    // end here, which spares a redraw for each mouse message.
    if (std::exchange(m_hovered, part) == part) return;
    IDevMode& settings = *GetWorkingDevMode();
    UpdateSummary(settings);
    ShowPicture(settings);
}

void CFeaturePreviewDevice::OnLButtonDown(WPARAM, POINT point) {
    const DevicePart* part = FindPartAt(point);
    // The finisher can be pointed at for its summary but isn't taken by a click.
    if (!part || part->featureId == kFeatureFinisher) return;
    (part->featureId == kFeaturePaperSource ? m_trays.Source : m_trays.OutputBin) = part->value;
    ReportChange();
}

// --- The summary ---

void CFeaturePreviewDevice::FillSummary(Summary& summary, IDevMode& settings) {
    // Rows appear in the order of the ids given.
    const auto add = [&](std::initializer_list<DWORD> ids) {
        for (const DWORD id : ids) AddSummaryRow(summary, id, settings);
    };
    // There are three cases: with nothing hovered the whole job is summed up, a finisher shows its
    // description and the finishing settings, and a tray shows its own name.
    if (!m_hovered) {
        summary.heading = GetControlText(u"SummaryLabel");
        AddSummaryRow(summary, kFeaturePaperSize, GetJobPaperName(settings));
        add({kFeatureOutputBin, kFeaturePaperSource, kFeaturePaperType, kFeatureBookletFinishing,
             settings.GetDuplexFeatureId(), kFeatureHolePunching, kFeatureStapler});
        return AddSorting(summary, settings);
    }
    const LPCWSTR feature = FeatureIdNameMap::GetName(m_hovered->featureId);
    if (m_hovered->featureId == kFeatureFinisher) {
        summary.heading = CFeatureDescriptor(GetConfigurator(), feature).GetDescription().text;
        add({kFeatureStapler, kFeatureBookletFinishing, kFeatureHolePunching, kFeatureOffset});
        return AddSorting(summary, settings);
    }
    summary.heading = GetFeatureLabel(GetConfigurator(), feature) +
                      GetValueText(GetConfigurator(), feature, m_hovered->value);
    // An output tray has only its heading; a paper tray also tells what it holds.
    if (m_hovered->featureId == kFeaturePaperSource) AddTray(summary, m_hovered->value, settings);
}

std::u16string CFeaturePreviewDevice::GetJobPaperName(IDevMode& settings) const {
    return GetPaperName(ReadBlock<PaperSizeData>(&settings, kFeaturePaperSize));
}

// What the user said that the tray holds; where the model has no name for that, what the job prints
// on.
void CFeaturePreviewDevice::AddTray(Summary& summary, WORD source, IDevMode& settings) const {
    // Null when nothing is recorded for this tray. Size and type fall back to the job separately,
    // so a tray with a known size but an unnamed type shows its own size and the job's type.
    const AdvancedTrayOptionEntry* tray = settings.FindAdvancedTrayOption(source);
    const auto nameOf = [this](DWORD id, WORD value) {
        return GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(id), value);
    };
    std::u16string size = tray ? nameOf(kFeaturePaperSize, tray->Size) : u"";
    if (size.empty()) size = GetJobPaperName(settings);
    AddSummaryRow(summary, kFeaturePaperSize, size);
    std::u16string type = tray ? nameOf(kFeaturePaperType, tray->Type) : u"";
    if (type.empty())
        type = nameOf(kFeaturePaperType, ReadBlock<WORD>(&settings, kFeaturePaperType));
    AddSummaryRow(summary, kFeaturePaperType, type);
    // The job has no substitute for the feed direction, so this row appears only with a tray
    // entry.
    if (tray)
        summary.rows.push_back({LoadMessageText(u"PaperDirection"),
                                LoadMessageText(tray->ShortEdgeFeed ? u"ShortEdge" : u"LongEdge"),
                                kFeatureAdvancedTrayOptions});
}

void CFeaturePreviewDevice::AddSorting(Summary& summary, IDevMode& settings) const {
    const CFeatureDescriptor texts(GetConfigurator(),
                                   FeatureIdNameMap::GetName(kFeatureSortOptions));
    const WORD sorting = ReadBlock<WORD>(&settings, kFeatureSortOptions);
    std::u16string value;
    // The sorting value is an index and is checked against the table first. With 1 and collating
    // on, the row reads as the text of Offset, a comma and the text of Collate; a value of 3 has
    // no entry and leaves the Collate text alone, without a comma.
    if (sorting < std::size(kSortControls)) value = texts.GetControlText(kSortControls[sorting]);
    if (ReadBlock<WORD>(&settings, kFeatureCollate))
        value += (value.empty() ? u"" : u", ") + texts.GetControlText(u"Collate");
    AddSummaryRow(summary, kFeatureSortOptions, value);
}
