#include "blocks/profile_name.h"

#include <algorithm>

#include "blocks/field_text.h"
#include "platform/text/wide_text.h"

bool IsValidProfileName(std::u16string_view name) {
    return !name.empty() && name.size() <= kMaxProfileName &&
           name.find_first_of(u"\\/:*?\"<>|") == name.npos &&
           std::ranges::all_of(name, [](WCHAR unit) { return iswprint(unit); });
}

std::u16string_view GetProfileName(const ColorMatchingData& matching) {
    const std::u16string_view name = FieldText(matching.ProfileName);
    return IsValidProfileName(name) ? name : std::u16string_view();
}
