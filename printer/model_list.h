// The printer models that a universal queue can stand for, and the one that settings name.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

class IConfigurator;
class IDevMode;

// Models for devices that the list doesn't know.
inline constexpr const char16_t* kUnsupportedColorModel = u"UnsupportedColor";
inline constexpr const char16_t* kUnsupportedMonoModel = u"UnsupportedMono";
inline constexpr const char16_t* kGenericProModel = u"GenericPro";

struct XldModelInfo {
    std::u16string DrvName;  // what people see
    std::u16string OEMID;    // what the configurator selects by
};
using XldModelList = std::map<std::u16string, XldModelInfo, std::less<>>;

// Models are kept without the " Series" that devices add to their names.
std::u16string StripSeriesSuffix(std::u16string_view model);

// False when there is no list; a list that can't be read is an empty one.
bool LoadXldModelList(IConfigurator* configurator, XldModelList* models);

std::u16string GetModelFromDevMode(IDevMode* settings);
void SetModelToDevMode(IDevMode* settings, std::u16string_view model);
