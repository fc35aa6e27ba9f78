#include "printticket/media_option.h"

#include <limits>

#include "interfaces/configurator_interface.h"
#include "interfaces/feature_ids.h"
#include "printer/model_records.h"
#include "printticket/option_name.h"
#include "printticket/scored_values.h"

namespace {

constexpr DWORD kLongestName = 64;
constexpr int kMostPaperSources = 258;

const ConfigItem* FindItem(IConfigurator* configurator, DWORD id, WORD value) {
    return configurator ? configurator->FindItem(id, u"VALUE=%d", value) : nullptr;
}

MediaOptionInfo GetInfo(DWORD id, const ConfigItem* item) {
    MediaOptionInfo media;
    if (!item) return media;
    media.value = static_cast<WORD>(item->GetValue());
    const auto name = FindOptionName(id, media.value, item, false);
    media.printSchemaName = *name;
    // Models give paper types no prefix: their names are the driver's own.
    if (id == kFeaturePaperType && name->isModelName) media.printSchemaName.isPrivate = true;
    media.valid = true;
    return media;
}

}  // namespace

MediaOptionInfo GetPaperTypeInfo(IConfigurator* configurator, WORD value) {
    return GetInfo(kFeaturePaperType, FindItem(configurator, kFeaturePaperType, value));
}

MediaOptionInfo GetPaperSourceInfo(IConfigurator* configurator, WORD value) {
    return GetInfo(kFeaturePaperSource, FindItem(configurator, kFeaturePaperSource, value));
}

MediaOptionInfo GetPaperSourceInfo(const ConfigItem* item) {
    return GetInfo(kFeaturePaperSource, item);
}

WORD ReadMediaOption(IConfigurator* configurator, DWORD id, const CPSOption& option,
                     const MediaNames& names, WORD usual) {
    const auto value = GetScoredNumber<WORD>(option, names[0]);
    return value && FindItem(configurator, id, *value) ? *value : usual;
}

void WriteMediaOption(const CPSOption& option, const MediaNames& names,
                      const MediaOptionInfo& media) {
    AddScoredInt(option, names[0], media.value);
    AddScoredText(option, names[1], option.GetParser().QualifyName(media.printSchemaName));
}

void AddMediaParameterRefs(const CPSOption& option, const MediaNames& names,
                           const MediaNames& parameters) {
    for (std::size_t i = 0; i < names.size(); ++i)
        AddScoredParameter(option, names[i], parameters[i]);
}

void WritePaperTypeParameterDefs(CPSParser& capabilities, const MediaNames& parameters,
                                 const MediaOptionInfo& type) {
    CPSParameterDef::ReplaceInteger(capabilities, {.name = parameters[0],
                                                   .defaultValue = type.value,
                                                   .maxValue = std::numeric_limits<int>::max(),
                                                   .minValue = 1,
                                                   .unit = kUnitID});
    CPSParameterDef::ReplaceString(capabilities, {.name = parameters[1],
                                                  .defaultValue = type.printSchemaName.name,
                                                  .maxLength = kLongestName});
}

void WritePaperSourceParameterDefs(CPSParser& capabilities, const MediaNames& parameters,
                                   const MediaOptionInfo& source) {
    const std::u16string name = capabilities.QualifyName(source.printSchemaName);
    CPSParameterDef::ReplaceInteger(capabilities, {.name = parameters[0],
                                                   .defaultValue = source.value,
                                                   .maxValue = kMostPaperSources,
                                                   .minValue = 0,
                                                   .unit = kUnitID});
    CPSParameterDef::ReplaceString(
        capabilities, {.name = parameters[1], .defaultValue = name, .maxLength = kLongestName});
}
