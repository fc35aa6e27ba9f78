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

}  // namespace

std::u16string LookUpText(IConfigurator* configurator, std::u16string_view section,
                          std::u16string_view key) {
    return Ask(configurator, &IConfigurator::GetString, section, key);
}

std::u16string LookUpMessageKey(IConfigurator* configurator, std::u16string_view section,
                                std::u16string_view id) {
    return Ask(configurator, &IConfigurator::GetMessageKey, section, id);
}

std::u16string LookUpMessage(IConfigurator* configurator, std::u16string_view section,
                             std::u16string_view id) {
    return LookUpText(configurator, section, LookUpMessageKey(configurator, section, id));
}

std::u16string GetValueText(IConfigurator* configurator, LPCWSTR feature, LONGLONG value) {
    if (!configurator) return {};
    WCHAR text[kTextRoom] = {};
    configurator->GetValueText(text, kTextRoom, feature, value);
    return text;
}
