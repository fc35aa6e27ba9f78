// The configurator's texts and pages.
#include "core/arrays.h"
#include "core/registry.h"
#include "host/buffer_text.h"
#include "host/printer_configurator.h"
#include "platform/machine/locale.h"
#include "platform/text/wide_string.h"
#include "platform/types/result_codes.h"
#include "printer/feature_names.h"

// --- Texts ---

std::u16string_view PrinterConfigurator::TextOf(LPCWSTR section, LPCWSTR key) const {
    const std::u16string* text = m_loaded->texts.Find(section ? section : u"", key);
    return text ? std::u16string_view(*text) : std::u16string_view(key);
}

void PrinterConfigurator::GetString(LPWSTR buffer, DWORD room, LPCWSTR section, LPCWSTR key) {
    // The key may stand in the buffer itself.
    const std::u16string asked = key;
    PutText(TextOf(section, asked.c_str()), buffer, room);
}

void PrinterConfigurator::GetMessageKey(LPWSTR buffer, DWORD room, LPCWSTR section, LPCWSTR id) {
    const std::u16string asked = id;
    const std::u16string* key = m_loaded->GetLayout().FindMessage(section ? section : u"", asked);
    const std::u16string& answer = key ? *key : asked;
    // For a list of file kinds the driver takes this answer itself, and asks for no text.
    const std::u16string_view text = TextOf(section, answer.c_str());
    PutText(text.find(u'\0') != text.npos ? text : std::u16string_view(answer), buffer, room);
}

void PrinterConfigurator::GetValueText(LPWSTR buffer, DWORD room, LPCWSTR feature, LONGLONG value) {
    const ConfigElement* element = GetProfile(feature);
    const ConfigItem* item = element ? element->FindItemByValue(static_cast<int>(value)) : nullptr;
    PutText(item ? std::u16string_view(item->GetDisplayName()) : u"", buffer, room);
}

DWORD PrinterConfigurator::GetValueTexts(TextList** texts, LPCWSTR feature,
                                         const ValueList& values) {
    m_journal.Add(u"GetValueTexts", feature, values.GetSize());
    *texts = nullptr;
    if (m_journal.MustFail(u"GetValueTexts")) return 0;
    std::vector<std::u16string> found;
    for (const LONGLONG value : values) {
        WCHAR text[kTextRoom];
        GetValueText(text, kTextRoom, feature, value);
        found.push_back(text);
    }
    *texts = MakeList(found);
    return static_cast<DWORD>(found.size());
}

// The user's saved list replaces the model's own.
bool PrinterConfigurator::GetWatermark(DWORD index, WatermarkData* watermark) {
    CRegistryHandler registry(this, u"UI", 0, nullptr);
    registry.SetSection(u"WM");
    DWORD count = 0;
    DWORD size = sizeof(count);
    if (registry.GetBinary(u"Count", &count, &size) == ERROR_SUCCESS) {
        size = sizeof(*watermark);
        return index < count &&
               registry.GetBinary(u"Data", watermark, &size, static_cast<int>(index) + 1) ==
                   ERROR_SUCCESS &&
               size == sizeof(*watermark);
    }
    const std::vector<WatermarkData>& own = GetModel().GetWatermarks();
    if (index < own.size()) *watermark = own[index];
    return index < own.size();
}

bool PrinterConfigurator::IsPredefinedWatermark(LPCWSTR text) {
    return text && *text == u'<' && m_loaded->texts.Find(u"Watermark", text);
}

// A text of the user's own stays as it is, even when it reads like the key of some other text.
void PrinterConfigurator::GetWatermarkText(LPCWSTR text, LPWSTR buffer, DWORD* length) {
    const bool isKey = IsPredefinedWatermark(text);
    PutText(isKey ? TextOf(u"Watermark", text) : std::u16string_view(text), buffer, length);
}

void PrinterConfigurator::GetWatermarkPrintText(LPCWSTR text, LPWSTR buffer, DWORD* length) {
    const std::u16string printKey = text + std::u16string(u" Print");
    const std::u16string* printed = m_loaded->texts.Find(u"Watermark", printKey);
    if (!IsPredefinedWatermark(text) || !printed) return GetWatermarkText(text, buffer, length);
    PutText(std::u16string_view(*printed), buffer, length);
}

bool PrinterConfigurator::FormatDate(WORD year, WORD month, WORD day, LPWSTR buffer,
                                     DWORD* length) {
    const SYSTEMTIME date{year, month, 0, day, 0, 0, 0, 0};
    WCHAR text[kTextRoom];
    if (GetDateFormatW(LOCALE_USER_DEFAULT, 0, &date, nullptr, text, kTextRoom) == 0) return false;
    PutText(std::u16string_view(text), buffer, length);
    return true;
}

// It is opened in the browser, so nothing else than a web address may stand here.
LPCWSTR PrinterConfigurator::GetBuySuppliesLink() {
    const std::u16string& link = m_facts->suppliesLink;
    return link.starts_with(u"http://") || link.starts_with(u"https://") ? link.c_str() : u"";
}

// --- Layout ---

void PrinterConfigurator::GetLayoutNode(IXMLDOMNode** node, LPCWSTR id) {
    m_journal.Add(u"GetLayoutNode", id);
    *node = m_journal.MustFail(u"GetLayoutNode")
                ? nullptr
                : m_loaded->GetLayout().GetDescription(id).Detach();
}

void PrinterConfigurator::GetPageNode(IXMLDOMNode** node, LPCWSTR pageId) {
    m_journal.Add(u"GetPageNode", pageId);
    *node = m_journal.MustFail(u"GetPageNode") ? nullptr
                                               : m_loaded->GetLayout().GetPage(pageId).Detach();
}

bool PrinterConfigurator::GetPageSetSelector(IDevMode*) {
    return m_facts->pageSetSelector;
}

TextList* PrinterConfigurator::MakeList(const std::vector<std::u16string>& texts) {
    auto* list = new CCoreArrayEx<CString>();
    for (const std::u16string& text : texts) list->Add(text);
    ++m_journal.counters.textLists;
    return list;
}

void PrinterConfigurator::ReleaseList(TextList** list) {
    if (!*list) return;
    delete *list;
    *list = nullptr;
    --m_journal.counters.textLists;
}

void PrinterConfigurator::GetDocumentPageIds(TextList** ids, bool selector) {
    *ids = MakeList(m_loaded->GetLayout().ListPages(u"document", selector));
}

void PrinterConfigurator::GetLeadingDocumentPageIds(TextList** ids, bool selector) {
    *ids = MakeList(m_loaded->GetLayout().ListPages(u"leading", selector));
}

void PrinterConfigurator::GetDevicePageIds(TextList** ids, bool selector) {
    *ids = MakeList(m_loaded->GetLayout().ListPages(u"device", selector));
}

void PrinterConfigurator::GetPageFeatureNames(TextList** names, LPCWSTR pageId, bool withPopups) {
    *names = MakeList(m_loaded->GetLayout().ListFeatures(pageId, withPopups));
}

void PrinterConfigurator::GetCapabilityTypes(FeatureIdList* ids, const TextList& names) {
    for (const CString& name : names)
        if (const DWORD id = FindFeatureIdByName(name)) ids->Add(static_cast<CapabilityType>(id));
}

void PrinterConfigurator::GetFeaturePageId(LPWSTR buffer, DWORD room, LPCWSTR feature) {
    PutText(m_loaded->GetLayout().FindPageOf(feature), buffer, room);
}

bool PrinterConfigurator::GetNamedValue(LPCWSTR name, bool, LPWSTR buffer, DWORD* length) {
    if (std::u16string_view(name).compare(u"STARTUP") != 0) return false;
    PutText(m_loaded->GetLayout().GetStartPage(), buffer, length);
    return true;
}
