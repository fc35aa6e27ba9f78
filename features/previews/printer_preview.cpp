/*
 * Shows the printer with its installed options, either with a summary list beside it or with its
 * name and kind in white on the picture. The constructor makes that choice in m_hasSummary, and
 * the kind of picture, the controls and the loading follow it. Loading keeps the options in
 * m_options; UpdateFromSettings draws those of a pending choice as a ghost against them. The
 * summary is built as data first and goes to the list only if it differs from the last one.
 */
#include "features/previews/printer_preview.h"

#include "core/dev_mode_services.h"
#include "interfaces/configurator_interface.h"
#include "platform/windows/window_tree.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

using namespace PreviewFeature;

namespace {

constexpr COLORREF kWhite = 0xFFFFFF;

// Also the order of the rows in the summary.
constexpr DWORD kInstalled[] = {
    kFeatureOptionalTray,      kFeatureDuplexUnit,
    kFeatureFinisher,          kFeatureOptionalHDD,
    kFeatureOptionalHolePunch, kFeatureOptionalOutputBin,
    kFeaturePrinterMemory,     kFeatureRAMDisk,
    kFeatureInternalUSBMemory, kFeatureOptionalInnerOutputBin,
    kFeatureMailBox,
};

}  // namespace

// The picture is chosen by m_hasSummary, so the class has to declare that member before m_picture:
// members are initialised in the order of their declaration.
CFeaturePreviewPrinter::CFeaturePreviewPrinter(IConfigurator* configurator, DWORD featureId,
                                               bool needsSummary)
    : CFeaturePreview(configurator, featureId),
      m_hasSummary(needsSummary || HasModelFlag(u"SUMMARY")),
      m_picture(m_hasSummary ? std::make_unique<CPreviewBufferPrinterHalcyra>()
                             : std::make_unique<CPreviewBufferPrinter>()) {}

std::span<const SettingRow> CFeaturePreviewPrinter::GetRows() const {
    static constexpr SettingRow kRows[] = {
        {kModel, u"PrinterModel", kCentredText, {}},
        {kType, nullptr, kCentredText, {}},
        {kHeading, u"SummaryLabel", kText, {}},
    };
    return kRows;
}

bool CFeaturePreviewPrinter::OnCreate(IDevMode*) {
    CPrnPreviewDims& dims = m_picture->GetDims();
    dims.Calculate(GetArea());
    m_picture->SetContext(GetConfigurator());
    m_picture->CreateInDims(GetOwnerWindow(), GetFirstId() | kPicture,
                            GetPicturePath(*GetConfigurator(), kLogoPicture));
    if (m_hasSummary) {
        // The label is fitted before CreateOver reads its rectangle from the dimensions.
        DrawingHolder font =
            dims.summary.FitLabel(GetControlText(u"SummaryLabel"), GetControlParent().font);
        CreateOver(*m_picture, {dims.modelRect, dims.typeRect, dims.summary.label});
        SetControlFont(kHeading, std::move(font));
        // Later headings have the same font, and may be longer.
        AddWindowStyle(GetControl(kHeading), SS_WORDELLIPSIS);
        m_list.Create(GetControlParent(), dims.summary.list, GetFirstId() | kSummary);
    } else {
        // Two places for three rows: the heading is not created, and without a summary nothing
        // uses it.
        CreateOver(*m_picture, {dims.lowerBand, dims.upperBand}, kWhite);
    }
    NamePrinter(kModel, kType);
    // After NamePrinter, which sets the text that the letters are fitted to.
    if (!m_hasSummary) FitControlFont(kType);  // white needs thick letters
    return true;
}

bool CFeaturePreviewPrinter::LoadFromSettings(IDevMode* settings) {
    if (!settings || IsHidden()) return false;
    m_options = ReadInstalledOptions(*settings);
    if (m_hasSummary) UpdateSummary(*settings);
    ShowPicture(*settings);
    return true;
}

void CFeaturePreviewPrinter::ShowPicture(IDevMode&) {
    m_picture->ShowImage(m_options);
}

// m_options and the summary stay those of the loaded settings, so the next pending choice is
// compared with the same state.
bool CFeaturePreviewPrinter::UpdateFromSettings(IDevMode* settings) {
    if (!settings || IsHidden()) return false;
    m_picture->ShowImageWithGhost(m_options, ReadInstalledOptions(*settings));
    return true;
}

// --- Summary ---

// Only a new one is shown, so that the list stays where the user has scrolled it.
void CFeaturePreviewPrinter::UpdateSummary(IDevMode& settings) {
    // The exchange also empties m_summary, to which FillSummary only adds rows. The heading is
    // part of the comparison, so a new heading alone refreshes the list too.
    const Summary before = std::exchange(m_summary, {});
    FillSummary(m_summary, settings);
    if (m_summary == before) return;
    SetWindowTextW(GetControl(kHeading), m_summary.heading.c_str());
    m_list.Clear();
    for (const CChangesData& row : m_summary.rows) m_list.AddItem(row);
}

void CFeaturePreviewPrinter::FillSummary(Summary& summary, IDevMode& settings) {
    summary.heading = GetControlText(u"SummaryLabel");
    for (const DWORD id : kInstalled) AddSummaryRow(summary, id, settings);
}

// Values are the first word of their blocks.
void CFeaturePreviewPrinter::AddSummaryRow(Summary& summary, DWORD featureId,
                                           IDevMode& settings) const {
    const std::vector<BYTE> block = ReadFeatureBlock(featureId, &settings);
    if (block.size() < sizeof(WORD)) return;
    // The low byte comes first: 0x2C, 0x01 gives 44 + 256 = 300. Blocks too short for a word have
    // been left out above.
    const auto value = static_cast<WORD>(block[0] | block[1] << 8);
    const LPCWSTR name = FeatureIdNameMap::GetName(featureId);
    std::u16string text = GetValueText(GetConfigurator(), name, value);
    // A value without a text of its own is shown as on or off, where everything but 0 is on.
    if (text.empty()) text = LoadUiText(GetConfigurator(), name, value ? u"On" : u"Off");
    AddSummaryRow(summary, featureId, text);
}

// Adds the row only if the model has the feature and it is switched on there; otherwise the
// summary stays as it is.
void CFeaturePreviewPrinter::AddSummaryRow(Summary& summary, DWORD featureId,
                                           const std::u16string& value) const {
    const ConfigElement* element = GetConfigurator()->GetFeatureNode(featureId);
    if (!element || !element->IsOn()) return;
    const LPCWSTR name = FeatureIdNameMap::GetName(featureId);
    summary.rows.push_back({GetFeatureLabel(GetConfigurator(), name), value, featureId});
}
