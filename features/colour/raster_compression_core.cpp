#include "features/colour/raster_compression_core.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "printer/model_records.h"
#include "printticket/ps_nodes.h"

namespace {

constexpr struct {
    LPCWSTR name;
    WORD value;
} kOwnLevels[] = {
    {u"Auto", kCompressionAuto},
    {u"Minimum", kCompressionMinimum},
    {u"Middle", kCompressionMiddle},
    {u"Maximum", kCompressionMaximum},
};

}  // namespace

CFeatureRasterCompressionCore::CFeatureRasterCompressionCore(IConfigurator* configurator,
                                                             DWORD featureId)
    : CFeatureCore(configurator, featureId) {
    Initialize(kCompressionDescription);
}

// --- Levels ---

std::vector<CompressionLevel> CFeatureRasterCompressionCore::GetLevels() const {
    return GetFeatureId() == kFeatureRasterCompression ? GetOwnLevels() : GetModelLevels();
}

// The description names them, and can give them other names in documents.
std::vector<CompressionLevel> CFeatureRasterCompressionCore::GetOwnLevels() const {
    constexpr LPCWSTR kList = u"LevelCombo";
    const std::vector<ItemDescription>& items = GetItems(kList);
    std::vector<CompressionLevel> levels;
    for (const auto& known : kOwnLevels) {
        CompressionLevel& level =
            levels.emplace_back(known.value, GetItemText(kList, known.name), std::u16string());
        const auto item = std::ranges::find(items, known.name, &ItemDescription::id);
        if (item == items.end()) continue;
        const std::u16string& given = item->printSchemaName;
        level.printSchemaName = EscapePrintSchemaName(given.empty() ? item->id : given, false);
    }
    return levels;
}

std::vector<CompressionLevel> CFeatureRasterCompressionCore::GetModelLevels() const {
    std::vector<CompressionLevel> levels;
    if (!GetProfile()) return levels;
    for (const ConfigItem* item : GetProfile()->GetItems())
        levels.emplace_back(static_cast<WORD>(item->GetValue()), DescribeValue(item->GetValue()),
                            GetPrintSchemaNameText(item, false));
    return levels;
}

// --- Documents ---

bool CFeatureRasterCompressionCore::ConvertPrintTicketToDevMode(CPSParser* ticket,
                                                                IDevMode* target) {
    if (!ticket || !target) return false;
    const std::u16string name = ticket->GetOption(*GetPrintSchemaName()).GetName().name;
    const std::vector<CompressionLevel> levels = GetLevels();
    const auto level = std::ranges::find(levels, name, &CompressionLevel::printSchemaName);
    if (name.empty() || level == levels.end()) return false;
    return WriteBlock(target, GetFeatureId(), level->value);
}

bool CFeatureRasterCompressionCore::ConvertDevModeToPrintTicket(IDevMode* source,
                                                                CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto value = ReadBlock<RasterCompressionData>(source, GetFeatureId());
    const std::vector<CompressionLevel> levels = GetLevels();
    const auto level = std::ranges::find(levels, value, &CompressionLevel::value);
    if (level == levels.end() || level->printSchemaName.empty()) return false;
    feature.AppendChild(CPSOption::Create(*ticket, Private(level->printSchemaName)));
    return ticket->AppendToRoot(feature);
}

bool CFeatureRasterCompressionCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    for (const CompressionLevel& level : GetLevels())
        if (!level.printSchemaName.empty()) feature.OfferOptions({Private(level.printSchemaName)});
    return feature.GetOption() && capabilities->AppendToRoot(feature);
}

std::u16string CFeatureRasterCompressionCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto value = ReadBlock<RasterCompressionData>(second, GetFeatureId());
    if (value == ReadBlock<RasterCompressionData>(first, GetFeatureId())) return {};
    const std::vector<CompressionLevel> levels = GetLevels();
    const auto level = std::ranges::find(levels, value, &CompressionLevel::value);
    return level == levels.end() ? std::u16string() : level->text;
}
