// The configurator's answers about the model and its constraints.
#include "blocks/field_text.h"
#include "core/arrays.h"
#include "core/owned_lists.h"
#include "host/printer_configurator.h"
#include "host/queue_values.h"
#include "printer/feature_names.h"
#include "printer/paper_lists.h"

// --- Model ---

ConfigElement* PrinterConfigurator::GetProfile(LPCWSTR name) {
    return GetFeatureNode(FindFeatureIdByName(name));
}

ConfigItem* PrinterConfigurator::FindItem(DWORD id, LPCWSTR spec, LONGLONG value) {
    const ConfigElement* element = GetFeatureNode(id);
    if (!element) return nullptr;
    // Nearly every question is for the value alone, and lists ask it for each of their rows.
    const std::u16string_view wanted = spec;
    if (wanted.starts_with(u"VALUE=%") && wanted.find(u';') == wanted.npos)
        return element->FindItemByValue(static_cast<int>(value));
    return FindItemBySpec(*element, wanted, value);
}

bool PrinterConfigurator::GetElementFlag(ConfigElement* element, LPCWSTR name, WORD* flag) {
    const ConfigAttribute* attribute = element ? element->FindAttribute(name) : nullptr;
    if (!attribute) return false;
    *flag = attribute->IsTrue() || attribute->GetInt() != 0;
    return true;
}

bool PrinterConfigurator::GetProfileDefault(ConfigElement* element, DWORD id, WORD* value) {
    return m_loaded->model.GetDefault(element, id, value);
}

void PrinterConfigurator::SetFeatureAttribute(DWORD id, LPCWSTR name, bool value) {
    m_journal.Add(u"SetFeatureAttribute", id, name, value);
    m_attributes.push_back({id, name, value});
    ApplyAttribute(m_attributes.back());
}

void PrinterConfigurator::ApplyAttribute(const ChangedAttribute& attribute) {
    if (ConfigElement* element = GetFeatureNode(attribute.id))
        element->SetAttribute(attribute.name, attribute.value ? u"true" : u"false");
}

void PrinterConfigurator::GetFeatureValues(ValueList* values, LPCWSTR name) {
    values->RemoveAll();
    const ConfigElement* element = GetProfile(name);
    if (!element) return;
    for (const ConfigItem* item : element->GetItems()) values->Add(item->GetValue());
}

bool PrinterConfigurator::CompletePaperSize(PaperSizeData* paper) {
    if (paper->Value == kFreeCustomPaper) return true;
    if (paper->Value >= kUserCustomPaper) {
        const auto stored = FindCustomPaper(this, paper->Value);
        if (stored) *paper = *stored;
        return stored.has_value();
    }
    const ConfigElement* sizes = GetFeatureNode(kFeaturePaperSize);
    const ConfigItem* item = sizes ? sizes->FindItemByValue(paper->Value) : nullptr;
    if (!item) return false;
    const bool isMetric = item->GetBoolAttribute(u"METRIC");
    paper->Width = static_cast<WORD>(TenthsFromDots(item->GetIntAttribute(u"WIDTH"), isMetric));
    paper->Length = static_cast<WORD>(TenthsFromDots(item->GetIntAttribute(u"HEIGHT"), isMetric));
    SetFieldText(paper->Name, item->GetDisplayName());
    return true;
}

bool PrinterConfigurator::GetPaperGeometry(DWORD code, PaperGeometry* geometry) {
    const PaperGeometry* paper = m_loaded->model.FindPaper(code);
    if (paper) *geometry = *paper;
    return paper != nullptr;
}

DWORD PrinterConfigurator::GetLargestMemory(WORD installedMemory) const {
    constexpr DWORD kUsualMemory = 65536;
    const ConfigElement* memories = GetModel().GetFeature(kFeaturePrinterMemory);
    const ConfigItem* memory = memories ? memories->FindItemByValue(installedMemory) : nullptr;
    return memory ? memory->GetIntAttribute(u"AVAILABLEMEMORY", kUsualMemory) : kUsualMemory;
}

void PrinterConfigurator::StoreCustomPaperList(CustomPaperList* papers, bool device) {
    m_journal.Add(u"StoreCustomPaperList", papers->GetSize(), device);
    StoreCustomPapersForUser(*this, *papers, device);
}

void PrinterConfigurator::StoreCustomPaperData(CustomPaperList* papers, bool device) {
    m_journal.Add(u"StoreCustomPaperData", papers->GetSize(), device);
    StoreCustomPapersForPrinter(*this, *papers, device);
}

// --- Constraints ---

bool PrinterConfigurator::Answer(ConstraintEntry* entry, ConfigConstraint** record) const {
    if (record) *record = entry ? &entry->record : nullptr;
    return entry && entry->forbids;
}

bool PrinterConfigurator::IsFeatureConstrained(DWORD a, DWORD b, LONGLONG bValue,
                                               ConfigConstraint** record) {
    return Answer(GetModel().GetConstraints().ForFeature(a, b, bValue), record);
}

bool PrinterConfigurator::IsValueConstrained(DWORD a, LONGLONG aValue, DWORD b, LONGLONG bValue,
                                             ConfigConstraint** record) {
    return Answer(GetModel().GetConstraints().ForValue(a, aValue, b, bValue), record);
}

bool PrinterConfigurator::IsFeatureConstrainedByKeyword(DWORD a, DWORD b, LPCWSTR keyword) {
    const std::u16string_view word = keyword;
    return Answer(GetModel().GetConstraints().ForFeature(a, b, word), nullptr);
}

bool PrinterConfigurator::IsValueConstrainedByKeyword(DWORD a, LPCWSTR aValue, DWORD b,
                                                      LPCWSTR keyword) {
    const std::u16string_view value = aValue;
    const std::u16string_view word = keyword;
    return Answer(GetModel().GetConstraints().ForValue(a, value, b, word), nullptr);
}

bool PrinterConfigurator::IsValueConstrainedByName(LPCWSTR a, LPCWSTR aValue, LPCWSTR b,
                                                   LPCWSTR bValue) {
    return IsValueConstrainedByKeyword(FindFeatureIdByName(a), aValue, FindFeatureIdByName(b),
                                       bValue);
}

bool PrinterConfigurator::HasConstraint(DWORD a, DWORD b) {
    return GetModel().GetConstraints().IsRelated(a, b);
}

bool PrinterConfigurator::HasValueConstraint(DWORD a, LONGLONG aValue, DWORD b) {
    return GetModel().GetConstraints().IsValueRelated(a, aValue, b);
}

bool PrinterConfigurator::IsEcoControlled(DWORD id) {
    WORD value = 0;
    return GetFeatureNode(id) &&
           GetProfileDefault(GetFeatureNode(kFeatureEcoOptions), id, &value) && value != 0;
}
