/*
 * Shows the eco settings of a job in words and asks whether to print with them.
 * AskAboutEcoPrinting is the way in: it reads from the registry whether the user wants the
 * question and answers yes by itself if not. Otherwise the dialog composes its text from the
 * record, using the table kSettings, and grows to fit it. The registry is only read here; the new
 * wish about asking again goes back to the host in the record.
 */
#include "features/eco/eco_confirm_dialog.h"

#include "controls/fitted_text.h"
#include "core/registry.h"
#include "platform/drawing/regions.h"
#include "platform/text/wide_format.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"

namespace {

constexpr SIZE kSize = {250, 23};  // dialog units, for a text of one line
constexpr LPCWSTR kAskValue = u"ShowConfirmDlg";

// --- What is saved, in words ---

using Texts = CFeatureDescriptor;

// The functions of this group share one signature so that kSettings can hold them. An empty result
// makes ListSettings leave the line out.
std::u16string DescribeValue(const Texts& texts, BYTE value) {
    return GetValueText(texts.GetConfigurator(), texts.GetID().c_str(), value);
}
std::u16string DescribeColor(const Texts& texts, BYTE value) {
    // Only 2 counts as color; any other value is called grayscale.
    return texts.LoadText(value == 2 ? u"Color" : u"Grayscale");
}
std::u16string DescribePages(const Texts&, BYTE value) {
    // An index beyond the table gives no text, and so no line, instead of a read past its end.
    return value < std::size(kPagesPerSide) ? Format(u"%u", kPagesPerSide[value])
                                            : std::u16string();
}
std::u16string DescribeToner(const Texts& texts, BYTE value) {
    // Compared with the value for on, so that anything else, such as a printer default, reads as
    // off.
    return texts.LoadText(value == kTonerSaveOn ? u"On" : u"Off");
}
std::u16string DescribeSwitch(const Texts& texts, BYTE value) {
    return texts.LoadText(value != 0 ? u"On" : u"Off");
}

// One row for each line of the list, in the order shown: the feature that names it, the field of
// the record and the function that words its value.
constexpr struct {
    DWORD feature;
    BYTE EcoConfirmData::*value;
    std::u16string (*describe)(const Texts& texts, BYTE value);
} kSettings[] = {
    {kFeatureColorMode, &EcoConfirmData::ColorMode, DescribeColor},
    {kFeatureDuplex, &EcoConfirmData::Duplex, DescribeValue},
    {kFeatureLayoutOptions, &EcoConfirmData::NupIndex, DescribePages},
    {kFeatureQuality, &EcoConfirmData::Quality, DescribeValue},
    {kFeatureTonerSave, &EcoConfirmData::TonerSave, DescribeToner},
    {kFeatureSkipBlankPages, &EcoConfirmData::SkipBlankPages, DescribeSwitch},
};

// The pages per side are one choice within the layout feature, whose own description would name
// the whole of it.
std::u16string NameOf(DWORD feature, const Texts& texts) {
    return feature == kFeatureLayoutOptions
               ? texts.GetItemText(u"TypeCombo", u"MultiplePagePerSide")
               : texts.GetDescription().text;
}

}  // namespace

CEcoPrintingConfirmDialog::CEcoPrintingConfirmDialog(IConfigurator* configurator,
                                                     EcoConfirmData& question)
    : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeatureEcoPrintingConfirm)),
      m_question(question) {}

int CEcoPrintingConfirmDialog::Ask(HWND parent) {
    return DoModal(kSize, parent, DialogButtons::YesNo);
}

std::span<const SettingRow> CEcoPrintingConfirmDialog::GetRows() const {
    // The places are for a question of one line, and the check box ends at 23, the height in
    // kSize. OnInitDialog moves things once the real text is known.
    static constexpr SettingRow kRows[] = {
        {kQuestion, u"EcoPrintingConfirmDialogTextLine1", kText, {0, 0, kRight, 8}},
        {kAskAgain,
         u"EcoPrintingConfirmStatic",
         kInto<&CEcoPrintingConfirmDialog::m_askAgain>,
         {0, 13, kRight, 23}},
    };
    return kRows;
}

// The dialog grows with its text.
bool CEcoPrintingConfirmDialog::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(u"EcoPrintingConfirmDialogTitle"));
    const std::u16string text = ComposeText();
    SetWindowTextW(GetControl(kQuestion), text.c_str());
    // Negated so that a positive number means more room. The check box moves down and the dialog
    // grows by the same amount, which keeps the distances below the text.
    const int more = -FitTextHeight(GetControl(kQuestion), text.c_str(), true);
    const RECT place = Moved(RectInParent(m_askAgain), 0, more);
    MoveWindow(m_askAgain, place.left, place.top, Width(place), Height(place), TRUE);
    // AskAboutEcoPrinting opens the dialog only for a value of 1, so on that way the box starts
    // checked.
    m_askAgain.SetCheck(m_question.ShowDialog != 0);
    GrowBy(more);
    return true;
}

std::u16string CEcoPrintingConfirmDialog::ComposeText() const {
    std::u16string text = GetControlText(u"EcoPrintingConfirmDialogTextLine1");
    // The third line is joined to the second before both go below the first, so empty ones at the
    // end leave no line break behind.
    std::u16string more = GetControlText(u"EcoPrintingConfirmDialogTextLine2");
    const std::u16string last = GetControlText(u"EcoPrintingConfirmDialogTextLine3");
    if (!last.empty()) more += u"\n" + last;
    if (!more.empty()) text += u"\n" + more;
    const std::u16string settings = ListSettings();
    // The list starts with a line break of its own; the one added here makes the empty line
    // between text and settings.
    return settings.empty() ? text : text + u"\n" + settings;
}

// Each on a line of its own, after an empty one.
std::u16string CEcoPrintingConfirmDialog::ListSettings() const {
    std::u16string list;
    for (const auto& [feature, value, describe] : kSettings) {
        // The descriptor is that of the listed feature, not of this dialog, so names and values
        // come from its own texts.
        const Texts texts(GetConfigurator(), FeatureIdNameMap::GetName(feature));
        const std::u16string setting = describe(texts, m_question.*value);
        if (!setting.empty()) list += u"\n" + NameOf(feature, texts) + u" - " + setting;
    }
    return list;
}

bool CEcoPrintingConfirmDialog::OnYes() {
    // OnNo comes here too, so a user who declines can also stop the question.
    m_question.ShowDialog = m_askAgain.IsChecked();
    return true;
}

int AskAboutEcoPrinting(IConfigurator* configurator, EcoConfirmData* question, HWND parent) {
    // Without a record there is nothing to ask about or to write back, and printing goes on.
    if (!question) return IDYES;
    // Set first, so that a read that stores nothing means not to ask, whatever the host left in
    // the field.
    question->ShowDialog = 0;
    CRegistryHandlerEx(configurator).GetDword(kAskValue, &question->ShowDialog);
    // Exactly 1 asks. Any other number counts as no wish to be asked.
    if (question->ShowDialog != 1) return IDYES;
    return CEcoPrintingConfirmDialog(configurator, *question).Ask(parent);
}
