#include "run_program/setting_choice.h"

#include <charconv>
#include <optional>

#include "blocks/paper_blocks.h"
#include "core/arrays.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/text/text_conversion.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "run_program/messages.h"
#include "run_program/printer_session.h"
#include "settings/rules/value_trial.h"
#include "settings/states/conflict_messages.h"

namespace {

// Custom papers have values beside those of the model.
bool IsKnown(PrinterConfigurator& printer, CapabilityType id, WORD value) {
    PaperSizeData paper{value};
    if (id == kFeaturePaperSize) return printer.CompletePaperSize(&paper);
    const ConfigElement* feature = printer.GetFeatureNode(id);
    return !feature || feature->GetItems().IsEmpty() || feature->FindItemByValue(value);
}

// By the name of an item in the printer's model, or as a number.
std::optional<WORD> ReadValue(PrinterConfigurator& printer, CapabilityType id,
                              const std::string& value) {
    const ConfigElement* feature = printer.GetFeatureNode(id);
    const ConfigItem* item = feature ? feature->FindItemByName(ToWide(value)) : nullptr;
    if (item) return static_cast<WORD>(item->GetValue());
    WORD number = 0;
    const char* end = value.data() + value.size();
    const auto read = std::from_chars(value.data(), end, number);
    if (read.ec != std::errc() || read.ptr != end || !IsKnown(printer, id, number))
        return std::nullopt;
    return number;
}

std::string ListValues(const ConfigElement* feature) {
    std::string names;
    if (feature)
        for (const ConfigItem* item : feature->GetItems())
            names.append(names.empty() ? "" : ", ").append(ToUtf8(item->GetName()));
    return names.empty() ? "a number" : names;
}

DWORD ChooseValue(PrinterConfigurator& printer, IDevMode* settings, CapabilityType id, WORD value,
                  FeatureReasonList* reasons) {
    if (id != kFeaturePaperSize) return ProbeFeatureValue(settings, id, &value, reasons, id);
    PaperSizeData paper{value};
    printer.CompletePaperSize(&paper);
    return ProbeFeatureValue(settings, WholeBlock<PaperSizeData>(id), &paper, reasons, id);
}

}  // namespace

int ChooseSetting(PrinterSession& session, IDevMode* settings, const std::string& choice) {
    const std::size_t sign = std::min(choice.find('='), choice.size());
    const std::string name = choice.substr(0, sign);
    const std::string valueText = choice.substr(std::min(sign + 1, choice.size()));
    PrinterConfigurator& printer = session.Configurator();

    const auto id = static_cast<CapabilityType>(FindFeatureIdByName(ToWide(name)));
    if (id == 0 || settings->GetFeatureData(id, nullptr, 0) == 0)
        return Fail("The printer has no setting " + Quoted(name) + ".", kNotUnderstood);
    const std::optional<WORD> value = ReadValue(printer, id, valueText);
    if (!value)
        return Fail(name + " can't be " + Quoted(valueText) + ", but " +
                        ListValues(printer.GetFeatureNode(id)) + ".",
                    kNotUnderstood);

    CCoreArrayEx<FeatureReason> reasons;
    if (ChooseValue(printer, settings, id, *value, &reasons) != kValueRefused) return kDone;
    // The rules tell why a value doesn't last; why a whole setting is off, its state tells.
    if (reasons.IsEmpty()) settings->GetFeatureState(id, &reasons, 0);
    const std::u16string why = ComposeConflictMessage(reasons, &printer, ToWide(name));
    return Fail(name + " can't be " + valueText + " here." +
                (why.empty() ? "" : "\n" + ToUtf8(why)));
}
