/*
 * Supplies the lists for the eco settings. An EcoList ties a feature to three functions: one fills
 * the combo box, one finds the row for the stored data and one turns a picked row back into data.
 * They meet in the item data of the rows, so a number that one of them uses must mean the same to
 * the others. Where a setting is a single word, the row is that word; duplex and layout pack two
 * fields into one number. The functions at the end update the state of rows in a filled list
 * according to the settings.
 */
#include "features/eco/eco_lists.h"

#include "controls/combo_box.h"
#include "core/arrays.h"
#include "features/eco/eco_printing_core.h"
#include "features/layout/layout_choices.h"
#include "framework/feature_core.h"
#include "interfaces/dev_mode_interface.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

namespace {

// Rows whose pages come out in reverse order.
constexpr LONGLONG kReverse = 100;
// Rows of several pages a side have their index.
constexpr LONGLONG kBookletRow = 0x30000;

// Borrows the texts of another feature, so that a setting reads as on its own page.
CFeatureDescriptor TextsOf(const CFeatureEcoPrintingCore& eco, DWORD feature) {
    return CFeatureDescriptor(eco.GetConfigurator(), FeatureIdNameMap::GetName(feature));
}

// The field is a template argument, so each instance is a plain function with the signature that
// EcoList needs.
template <WORD EcoPrintingData::*setting>
constexpr LONGLONG GetWord(const EcoPrintingData& eco) {
    return eco.*setting;
}
template <WORD EcoPrintingData::*setting>
constexpr void TakeWord(EcoPrintingData& eco, LONGLONG row) {
    eco.*setting = static_cast<WORD>(row);
}

// --- Rows ---

void FillTypes(CComboBoxExt& list, const CFeatureEcoPrintingCore& eco, IDevMode*) {
    FillLayoutCombo(list, eco, u"EcoPrintingTypesCombo", kEcoTypeItems);
}

void FillDuplex(CComboBoxExt& list, const CFeatureEcoPrintingCore& eco, IDevMode* settings) {
    // The settings say which duplex feature applies. Its id is used for the options and their
    // texts alike.
    const DWORD duplex = settings->GetDuplexFeatureId();
    const ConfigElement* model = GetModelElement(eco.GetConfigurator(), duplex);
    if (!model) return;
    CCoreArrayEx<std::int64_t> modes;
    settings->GetVisibleOptions(duplex, &modes);
    // This row is dropped because GetDuplexRow shows the printer default as off.
    if (const int row = modes.Find(kDuplexPrinterDefault); row >= 0) modes.RemoveAt(row);
    const auto add = [&](LPCWSTR item, LONGLONG row) {
        list.AddItem(eco.GetItemText(u"DuplexCombo", item), row);
    };
    // Off must have a row even if the settings don't list it, since GetDuplexRow falls back to it.
    if (!modes.Contains(kDuplexOff)) add(u"None", kDuplexOff);
    for (const LONGLONG mode : modes)
        list.AddItem(GetValueText(eco.GetConfigurator(), FeatureIdNameMap::GetName(duplex), mode),
                     mode);
    // Reverse rows need a model that declares them, and each one also needs its plain edge among
    // the visible modes.
    if (!model->GetBoolAttribute(u"REVERSE")) return;
    if (modes.Contains(kDuplexLongEdge)) add(u"LongEdgeReverse", kReverse + kDuplexLongEdge);
    if (modes.Contains(kDuplexShortEdge)) add(u"ShortEdgeReverse", kReverse + kDuplexShortEdge);
}

void FillLayouts(CComboBoxExt& list, const CFeatureEcoPrintingCore& eco, IDevMode*) {
    const CFeatureDescriptor layout = TextsOf(eco, kFeatureLayoutOptions);
    list.AddItem(eco.GetItemText(u"NUPCombo", u"None"), 0);
    // A number says enough on the page of layouts. Here there can be words for it.
    const auto describe = [&](std::u16string_view item) {
        // A text that equals its key means that none was found under eco printing. Then the layout
        // feature words the same key.
        const std::u16string key = layout.GetItemTextKey(u"PagesPSideCombo", item);
        const std::u16string text = eco.LoadText(key);
        return text == key ? layout.LoadText(key) : text;
    };
    // Starts at 1 because index 0 is the row without a layout, added above. The row number is then
    // the index that the data keeps.
    if (eco.IsEcoOptionEnabled(kEcoNup))
        for (WORD index = 1; index < std::size(kPagesPerSideItems); ++index)
            list.AddItem(describe(kPagesPerSideItems[index]), index);
    if (eco.IsEcoOptionEnabled(kEcoBooklet))
        list.AddItem(layout.GetItemText(u"TypeCombo", u"BookletPrinting"), kBookletRow);
}

void FillColors(CComboBoxExt& list, const CFeatureEcoPrintingCore& eco, IDevMode*) {
    const CFeatureDescriptor color = TextsOf(eco, kFeatureColorMode);
    list.AddItem(color.GetControlText(u"Color"), 1);
    list.AddItem(color.GetControlText(u"Grayscale"), 0);
}

void FillQualities(CComboBoxExt& list, const CFeatureEcoPrintingCore& eco, IDevMode* settings) {
    CCoreArrayEx<std::int64_t> qualities;
    // Only qualities that are visible under these settings get a row.
    settings->GetVisibleOptions(kFeatureQuality, &qualities);
    list.FillWithValues(eco.GetConfigurator(), kFeatureQuality, qualities);
}

void FillSkipBlanks(CComboBoxExt& list, const CFeatureEcoPrintingCore& eco, IDevMode*) {
    list.AddItem(eco.GetItemText(u"SkipBlanksCombo", u"On"), 1);
    list.AddItem(eco.GetItemText(u"SkipBlanksCombo", u"Off"), 0);
}

void FillToner(CComboBoxExt& list, const CFeatureEcoPrintingCore& eco, IDevMode*) {
    list.AddItem(eco.GetItemText(u"TonerSaveCombo", u"On"), kTonerSaveOn);
    list.AddItem(eco.GetItemText(u"TonerSaveCombo", u"Off"), kTonerSaveOff);
}

// --- Settings of more than a word ---

LONGLONG GetDuplexRow(const EcoPrintingData& eco) {
    // Reverse counts only with a mode other than off. Mode 2 with reverse gives 102, without it 2.
    const WORD mode = eco.Duplex.Mode == kDuplexPrinterDefault ? WORD{kDuplexOff} : eco.Duplex.Mode;
    return mode + (mode != kDuplexOff && eco.Duplex.Reverse ? kReverse : 0);
}
void TakeDuplexRow(EcoPrintingData& eco, LONGLONG row) {
    // The way back: 102 becomes mode 2 with reverse 1, and 2 becomes mode 2 with reverse 0. This
    // works as long as all modes stay below kReverse.
    eco.Duplex = {static_cast<WORD>(row % kReverse), static_cast<WORD>(row / kReverse)};
}

LONGLONG GetLayoutRow(const EcoPrintingData& eco) {
    if (eco.Layout.Type == kLayoutBooklet) return kBookletRow;
    // Any type other than a booklet or several pages a side falls back to row 0, whatever index is
    // stored with it.
    return eco.Layout.Type == kLayoutNup ? eco.Layout.PagesPerSideIndex : 0;
}
void TakeLayoutRow(EcoPrintingData& eco, LONGLONG row) {
    // The booklet row lies above the range of a WORD, so no index can be mistaken for it. Row 0
    // gives a single page, row 3 several pages with index 3, and the booklet row resets the index
    // to 0.
    const bool isBooklet = row == kBookletRow;
    eco.Layout.Type = isBooklet ? kLayoutBooklet : row != 0 ? kLayoutNup : kLayoutSinglePage;
    eco.Layout.PagesPerSideIndex = isBooklet ? 0 : static_cast<WORD>(row);
}

// Toner is saved or not; what the printer does by default isn't known.
LONGLONG GetTonerRow(const EcoPrintingData& eco) {
    // The list has rows for on and off only, so a plain GetWord could return a value without a
    // row.
    return eco.TonerSave == kTonerSaveOn ? kTonerSaveOn : kTonerSaveOff;
}

}  // namespace

const EcoList kEcoTypeList = {kFeatureEcoPrinting, FillTypes, GetWord<&EcoPrintingData::EcoType>,
                              TakeWord<&EcoPrintingData::EcoType>};
// The feature here serves the caption; FillDuplex asks the settings for the id whose modes it
// lists.
const EcoList kEcoDuplexList = {kFeatureDuplex, FillDuplex, GetDuplexRow, TakeDuplexRow};
const EcoList kEcoLayoutList = {kFeatureLayoutOptions, FillLayouts, GetLayoutRow, TakeLayoutRow};
const EcoList kEcoColorList = {kFeatureColorMode, FillColors, GetWord<&EcoPrintingData::ColorMode>,
                               TakeWord<&EcoPrintingData::ColorMode>};
const EcoList kEcoQualityList = {kFeatureQuality, FillQualities, GetWord<&EcoPrintingData::Quality>,
                                 TakeWord<&EcoPrintingData::Quality>};
const EcoList kEcoSkipBlanksList = {kFeatureSkipBlankPages, FillSkipBlanks,
                                    GetWord<&EcoPrintingData::SkipBlankPages>,
                                    TakeWord<&EcoPrintingData::SkipBlankPages>};
const EcoList kEcoTonerList = {kFeatureTonerSave, FillToner, GetTonerRow,
                               TakeWord<&EcoPrintingData::TonerSave>};

// Each setting is called as on its own page.
ControlDesc EcoList::GetCaption(const CFeatureEcoPrintingCore& eco) const {
    const CFeatureDescriptor texts = TextsOf(eco, feature);
    // The layout is named after its list of types, the other settings after their feature.
    return feature == kFeatureLayoutOptions ? texts.GetControlDesc(u"TypeCombo")
                                            : texts.GetDescription();
}

// --- What the settings refuse ---

void MarkEcoDuplexRows(CComboBoxExt& list, IDevMode* settings) {
    // The remainder drops the reverse part, so 102 is judged as mode 2 like its plain row. Off is
    // passed over and keeps its state.
    for (int row = 0; row < list.GetCount(); ++row)
        if (const LONGLONG mode = list.GetItemData(row) % kReverse; mode != kDuplexOff)
            list.UpdateItemState(settings, kFeatureDuplex, row, mode, false);
}

void MarkEcoBookletRow(CComboBoxExt& list, IDevMode* settings) {
    // Searched by item data, because the row is missing when booklets aren't enabled for eco
    // printing. Then nothing happens.
    for (int row = 0; row < list.GetCount(); ++row)
        if (list.GetItemData(row) == kBookletRow)
            list.UpdateItemState(settings, kFeatureLayoutOptions, row, kLayoutBooklet, false);
}
