#include "printer/printer_texts.h"

#include "interfaces/configurator_interface.h"

namespace {

using TextQuestion = void (IConfigurator::*)(LPWSTR, DWORD, LPCWSTR, LPCWSTR);

std::u16string Ask(IConfigurator* configurator, TextQuestion question, std::u16string_view section,
                   std::u16string_view key) {
    const std::u16string terminated(key);
    if (!configurator) return terminated;
    WCHAR text[kTextRoom] = {};
    (configurator->*question)(text, kTextRoom, std::u16string(section).c_str(), terminated.c_str());
    return text;
}

using WatermarkQuestion = void (IConfigurator::*)(LPCWSTR, LPWSTR, DWORD*);

std::u16string Ask(IConfigurator* configurator, WatermarkQuestion question,
                   std::u16string_view stored) {
    const std::u16string terminated(stored);
    if (!configurator) return terminated;
    DWORD length = 0;  // with the terminator
    (configurator->*question)(terminated.c_str(), nullptr, &length);
    std::u16string text(length, u'\0');
    if (length > 0) (configurator->*question)(terminated.c_str(), text.data(), &length);
    return text.c_str();
}

}  // namespace

std::u16string LoadUiText(IConfigurator* configurator, std::u16string_view section,
                          std::u16string_view key) {
    return Ask(configurator, &IConfigurator::GetString, section, key);
}

std::u16string FindUiText(IConfigurator* configurator, std::u16string_view section,
                          std::u16string_view key) {
    std::u16string text = LoadUiText(configurator, section, key);
    if (text == key) text.clear();
    return text;
}

std::u16string LookUpMessageKey(IConfigurator* configurator, std::u16string_view section,
                                std::u16string_view id) {
    return Ask(configurator, &IConfigurator::GetMessageKey, section, id);
}

std::u16string LookUpMessage(IConfigurator* configurator, std::u16string_view section,
                             std::u16string_view id) {
    return LoadUiText(configurator, section, LookUpMessageKey(configurator, section, id));
}

std::u16string GetValueText(IConfigurator* configurator, LPCWSTR feature, LONGLONG value) {
    if (!configurator) return {};
    WCHAR text[kTextRoom] = {};
    configurator->GetValueText(text, kTextRoom, feature, value);
    return text;
}

std::u16string GetWatermarkText(IConfigurator* configurator, std::u16string_view stored) {
    return Ask(configurator, &IConfigurator::GetWatermarkText, stored);
}

std::u16string GetWatermarkPrintText(IConfigurator* configurator, std::u16string_view stored) {
    return Ask(configurator, &IConfigurator::GetWatermarkPrintText, stored);
}
