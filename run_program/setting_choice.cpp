/*
 * Puts choices such as "name=value" into a printer's settings and checks later whether they are
 * still there. Make splits the text, looks up the setting and its value, and hands both to
 * ProbeFeatureValue, whose reasons explain a refusal. It also notes the choice in m_choices.
 * HaveLasted compares these notes with the settings, because a value that was accepted can still
 * be changed afterwards.
 */
#include "run_program/setting_choice.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <vector>

#include "blocks/layout_blocks.h"
#include "blocks/paper_blocks.h"
#include "core/arrays.h"
#include "host/printer_configurator.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/text/text_conversion.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "run_program/messages.h"
#include "settings/rules/value_trial.h"
#include "settings/states/conflict_messages.h"

namespace {

struct NamedValue {
    CapabilityType id;
    std::string name;
    WORD value;
};

// What items of the model don't name: theirs are details of these settings.
const NamedValue kOwnNames[] = {
    {kFeatureOrientation, "Portrait", kPortrait},
    {kFeatureOrientation, "Landscape", kLandscape},
    {kFeatureLayoutOptions, "SinglePage", kLayoutSinglePage},
    {kFeatureLayoutOptions, "Nup", kLayoutNup},
    {kFeatureLayoutOptions, "Poster", kLayoutPoster},
    {kFeatureLayoutOptions, "Booklet", kLayoutBooklet},
};

// None when the setting is a plain number.
std::vector<NamedValue> ListValues(PrinterConfigurator& printer, CapabilityType id) {
    std::vector<NamedValue> values;
    std::ranges::copy_if(kOwnNames, std::back_inserter(values),
                         [id](const NamedValue& own) { return own.id == id; });
    const ConfigElement* feature = printer.GetFeatureNode(id);
    // Names from the table above take the place of the model's items and are never mixed with
    // them. A setting with neither gives an empty list.
    if (!values.empty() || !feature) return values;
    for (const ConfigItem* item : feature->GetItems())
        values.push_back({id, ToUtf8(item->GetName()), static_cast<WORD>(item->GetValue())});
    return values;
}

// By its name, or as a number. Custom papers have values beside those of the model.
std::optional<WORD> ReadValue(PrinterConfigurator& printer, CapabilityType id,
                              const std::string& text) {
    const std::vector<NamedValue> values = ListValues(printer, id);
    const auto named = std::ranges::find(values, text, &NamedValue::name);
    // Names are tried first, so an item whose name consists of digits is found by that name and
    // not by its value.
    if (named != values.end()) return named->value;
    WORD number = 0;
    const char* end = text.data() + text.size();
    const auto read = std::from_chars(text.data(), end, number);
    // The whole text has to be a number that fits a WORD: "12a" stops before its end, "70000" is
    // out of range, and "-1" and an empty text don't start with a digit.
    if (read.ec != std::errc() || read.ptr != end) return std::nullopt;
    PaperSizeData paper{number};
    // The printer itself is asked about a paper size. Any number will do for a setting without
    // listed values, and other settings take only the values in their list.
    const bool isKnown =
        id == kFeaturePaperSize
            ? printer.CompletePaperSize(&paper)
            : values.empty() || std::ranges::count(values, number, &NamedValue::value) > 0;
    if (!isKnown) return std::nullopt;
    return number;
}

std::string DescribeValues(const std::vector<NamedValue>& values) {
    std::string names;
    for (const NamedValue& value : values) names.append(names.empty() ? "" : ", ") += value.name;
    return names.empty() ? "a number from 0 to 65535" : names;
}

DWORD ChooseValue(PrinterConfigurator& printer, IDevMode* settings, CapabilityType id, WORD value,
                  FeatureReasonList* reasons) {
    // Most settings are tried as a single WORD, but a paper size goes in as a whole block, which
    // the printer completes from its number.
    if (id != kFeaturePaperSize) return ProbeFeatureValue(settings, id, &value, reasons, id);
    PaperSizeData paper{value};
    printer.CompletePaperSize(&paper);
    return ProbeFeatureValue(settings, WholeBlock<PaperSizeData>(id), &paper, reasons, id);
}

}  // namespace

int SettingChoices::Make(IDevMode* settings, const std::string& choice) {
    // Only the first sign splits: "a=b=c" is the name "a" with the value "b=c". Without a sign,
    // the position is the text's length, so all of it is the name and the value is empty.
    const std::size_t sign = std::min(choice.find('='), choice.size());
    const std::string name = choice.substr(0, sign);
    const std::string valueText = choice.substr(std::min(sign + 1, choice.size()));

    const auto id = static_cast<CapabilityType>(FindFeatureIdByName(ToWide(name)));
    // A name can be known and yet have no data in these settings; a size of 0 shows that.
    if (id == 0 || settings->GetFeatureData(id, nullptr, 0) == 0)
        return Fail("The printer has no setting " + Quoted(name) + ".", kNotUnderstood);
    const std::optional<WORD> value = ReadValue(m_printer, id, valueText);
    if (!value)
        return Fail(name + " can't be " + Quoted(valueText) + ", only " +
                        DescribeValues(ListValues(m_printer, id)) + ".",
                    kNotUnderstood);

    // Noted by setting, so a second choice for the same one replaces the first, and only the
    // latest has to last. This happens before the try, so a refused choice is noted too.
    m_choices[id] = {choice, *value};
    CCoreArrayEx<FeatureReason> reasons;
    // Any answer but a refusal counts as done here.
    if (ChooseValue(m_printer, settings, id, *value, &reasons) != kValueRefused) return kDone;
    // The rules tell why a value doesn't last; why a whole setting is off, its state tells.
    if (reasons.IsEmpty()) settings->GetFeatureState(id, &reasons, kAllChecks);
    const std::u16string why = ComposeConflictMessage(reasons, &m_printer, ToWide(name));
    return Fail(name + " can't be " + valueText + " here." +
                (why.empty() ? "" : "\n" + ToUtf8(why)));
}

bool SettingChoices::HaveLasted(IDevMode* settings) const {
    bool haveLasted = true;
    for (const auto& [id, choice] : m_choices) {
        const WORD value = ReadField(settings, id);
        // The loop goes on after a difference, so that each lost choice gets its own line.
        if (value == choice.value) continue;
        const std::vector<NamedValue> values = ListValues(m_printer, id);
        // Turns the value back into a name for the message, so kPortrait reads "Portrait". One
        // that isn't in the list is shown as a number.
        const auto named = std::ranges::find(values, value, &NamedValue::value);
        Complain(choice.text + " didn't last: the ticket would say " +
                 (named == values.end() ? std::to_string(value) : named->name) + ".");
        haveLasted = false;
    }
    return haveLasted;
}
