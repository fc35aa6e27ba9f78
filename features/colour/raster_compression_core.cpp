/*
 * Carries one WORD, the compression level, between the settings block, tickets, capabilities and
 * the text of a change. Two lists feed this: GetLevels pairs values with texts for people,
 * GetOptions pairs them with names for documents. Both take either the fixed table below or the
 * items of the model's profile, depending on the feature id. The ticket conversions search
 * GetOptions in opposite directions, by name and by value, so a level that it leaves out can't
 * pass through a ticket.
 */
#include "features/colour/raster_compression_core.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "printer/model_records.h"
#include "printticket/ps_nodes.h"

namespace {

constexpr LPCWSTR kList = u"LevelCombo";

// By the names that the items of that list have.
struct OwnLevel {
    LPCWSTR name;
    WORD value;
};
// GetLevels returns the levels in this order. Each name must equal the id of an item in the
// description, because GetOptions joins the two by it.
constexpr OwnLevel kOwnLevels[] = {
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

bool CFeatureRasterCompressionCore::HasOwnLevels() const {
    // The feature id alone decides. Under another id both lists come from the profile, and are
    // empty when there is none.
    return GetFeatureId() == kFeatureRasterCompression;
}

std::vector<CompressionLevel> CFeatureRasterCompressionCore::GetLevels() const {
    std::vector<CompressionLevel> levels;
    if (HasOwnLevels())
        for (const OwnLevel& level : kOwnLevels)
            levels.emplace_back(level.value, GetItemText(kList, level.name));
    else if (GetProfile())
        for (const ConfigItem* item : GetProfile()->GetItems())
            levels.emplace_back(static_cast<WORD>(item->GetValue()),
                                DescribeValue(item->GetValue()));
    return levels;
}

// Of the driver's own levels, documents know those that the description lists, in its order. It
// can give them other names there.
auto CFeatureRasterCompressionCore::GetOptions() const -> std::vector<Option> {
    std::vector<Option> options;
    if (HasOwnLevels()) {
        for (const ItemDescription& item : GetItems(kList)) {
            const auto level = std::ranges::find(kOwnLevels, item.id, &OwnLevel::name);
            // An item of the description without a value in the table can't be stored in the
            // block, so it is passed over.
            if (level == std::end(kOwnLevels)) continue;
            const std::u16string& given = item.printSchemaName;
            // An item with the id Middle and no schema name of its own is offered as the escaped
            // form of "Middle", with the value kCompressionMiddle.
            options.emplace_back(level->value,
                                 EscapePrintSchemaName(given.empty() ? item.id : given, false));
        }
    } else if (GetProfile()) {
        for (const ConfigItem* item : GetProfile()->GetItems())
            if (std::u16string name = GetPrintSchemaNameText(item, false); !name.empty())
                options.emplace_back(static_cast<WORD>(item->GetValue()), std::move(name));
    }
    return options;
}

// --- Documents ---

bool CFeatureRasterCompressionCore::ConvertPrintTicketToDevMode(CPSParser* ticket,
                                                                IDevMode* target) {
    if (!ticket || !target) return false;
    const std::u16string name = ticket->GetOption(*GetPrintSchemaName()).GetName().name;
    const std::vector<Option> options = GetOptions();
    const auto option = std::ranges::find(options, name, &Option::name);
    // The block is written only after the name is found; an unknown name leaves the target as it
    // was.
    return option != options.end() && WriteBlock(target, GetFeatureId(), option->value);
}

bool CFeatureRasterCompressionCore::ConvertDevModeToPrintTicket(IDevMode* source,
                                                                CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto value = ReadBlock<RasterCompressionData>(source, GetFeatureId());
    const std::vector<Option> options = GetOptions();
    const auto option = std::ranges::find(options, value, &Option::value);
    // The feature joins the ticket's root only once it has an option, so a value without a name
    // ends here with nothing appended.
    if (option == options.end()) return false;
    feature.AppendChild(CPSOption::Create(*ticket, Private(option->name)));
    return ticket->AppendToRoot(feature);
}

bool CFeatureRasterCompressionCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    for (const Option& option : GetOptions()) feature.OfferOptions({Private(option.name)});
    // Asks whether the loop offered anything. With an empty list the feature isn't appended and
    // the result is false.
    return feature.GetOption() && capabilities->AppendToRoot(feature);
}

// The text is that of the level in the second settings. Equal levels, and a new level that
// GetLevels doesn't have, both give an empty string.
std::u16string CFeatureRasterCompressionCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto value = ReadBlock<RasterCompressionData>(second, GetFeatureId());
    if (value == ReadBlock<RasterCompressionData>(first, GetFeatureId())) return {};
    const std::vector<CompressionLevel> levels = GetLevels();
    const auto level = std::ranges::find(levels, value, &CompressionLevel::value);
    return level == levels.end() ? std::u16string() : level->text;
}
