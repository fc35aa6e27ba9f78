// The layouts that a model lets eco printing use.
#pragma once

#include <string_view>

class IConfigurator;

inline constexpr std::u16string_view kEcoNup = u"Nup";
inline constexpr std::u16string_view kEcoBooklet = u"Booklet";

bool HasEcoOption(IConfigurator* configurator, std::u16string_view layout);
