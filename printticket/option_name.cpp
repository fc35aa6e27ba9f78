#include "printticket/option_name.h"

#include "printticket/keyword_map.h"

std::optional<OptionName> FindOptionName(DWORD featureId, int value, const ConfigItem* item,
                                         bool digitPrefix) {
    const CDMOptionConverter* converter = CPSMap::GetConverter(featureId);
    const PSKeyword known = converter ? converter->GetOption(value) : Public({});
    const ItemKeyword keyword = GetPrintSchemaName(item, digitPrefix);
    if (item && (known.name.empty() || keyword.isGiven)) return OptionName{keyword, true};
    if (known.name.empty()) return {};
    return OptionName{{std::u16string(known.name), known.isPrivate}};
}
