// Texts that a printer's configurator supplies, as strings of our own.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

class IConfigurator;

// The text of a key in a section, which usually is a feature's name. A key without a text, and
// every key without a configurator, is its own text.
std::u16string LoadUiText(IConfigurator* configurator, std::u16string_view section,
                          std::u16string_view key);
// The same, but empty for a key without a text.
std::u16string FindUiText(IConfigurator* configurator, std::u16string_view section,
                          std::u16string_view key);
// The key of a message, by the message's id.
std::u16string LookUpMessageKey(IConfigurator* configurator, std::u16string_view section,
                                std::u16string_view id);
std::u16string LookUpMessage(IConfigurator* configurator, std::u16string_view section,
                             std::u16string_view id);

// What a feature's value is called; empty for an unknown one.
std::u16string GetValueText(IConfigurator* configurator, LPCWSTR feature, LONGLONG value);

// A watermark that comes with the printer is stored by its key. Lists show it by the first of these
// texts, pages by the second; what a user has typed is the same in both.
std::u16string GetWatermarkText(IConfigurator* configurator, std::u16string_view stored);
std::u16string GetWatermarkPrintText(IConfigurator* configurator, std::u16string_view stored);
