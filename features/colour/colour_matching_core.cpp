/*
 * Carries the colour matching block between a DEVMODE and a print ticket, tells clients what the
 * model offers, and puts the difference of two settings into words. The table kMethods drives all
 * of this: a row ties a method to its ticket feature, its options and the field that holds its
 * value. Reading a ticket starts from the block already in the target, so that what the ticket
 * leaves out stays as it was. Writing and offering walk the items of the model's profile instead,
 * so a method that isn't listed there gets no feature. The user's own profiles have a file name in
 * place of a table of options and take a path of their own.
 */
#include "features/colour/colour_matching_core.h"

#include <algorithm>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "blocks/profile_name.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"
#include "printticket/option_converters.h"
#include "printticket/scored_values.h"
#include "printticket/switch_feature.h"

namespace {

// Offered to clients, but ConvertDevModeToPrintTicket writes Manual whatever the method is. In a
// ticket that is read, any option other than Manual leaves the block's values unchanged.
constexpr PSKeyword kAuto = Private(u"Auto");
constexpr PSKeyword kManual = Private(u"Manual");

// Names as stored tickets have them, the misspelt one included.
constexpr DMOption kIntents[] = {
    {kIntentPerceptual, Private(u"Perceptual")},
    {kIntentSaturation, Private(u"Saturation")},
    {kIntentColorimetric, Private(u"Colometric")},
};
// The position of the rows counts here: kNotOffered takes its keyword from index 3, so a row put
// in before that one would withhold another table from clients.
constexpr DMOption kRgbTables[] = {
    {0, Private(u"Standard")},
    {1, Private(u"Vivid")},
    {2, Private(u"Device")},
    {3, Private(u"CorporateImaging")},
};
constexpr DMOption kRegionalTables[] = {
    {0, Private(u"Basic")},
    {1, Private(u"American")},
    {2, Private(u"European")},
    {3, Private(u"Oriental")},
};
constexpr DMOption kSimulations[] = {
    {0, Private(u"Printer_a32_Default")}, {1, Private(u"Default_a32_Simulation")},
    {2, Private(u"Simulation_a32_A")},    {3, Private(u"Simulation_a32_B")},
    {4, Private(u"Simulation_a32_C")},    {5, Private(u"Simulation_a32_D")},
};

// Company colours are chosen in the driver alone: others aren't offered them.
constexpr PSKeyword kNotOffered = kRgbTables[3].keyword;

// Each method has a feature of its own below the setting's, which says "Off" while another method
// is chosen. The rendering intent is told for all methods: only the default is "Off" there.
struct MethodFeature {
    WORD method;
    PSKeyword name;
    DMOptionMap options;
    // A pointer to the member lets the same code read and write Intent, RgbTable or RegionalTable,
    // as matching.*method.field.
    WORD ColorMatchingData::*field;
    DWORD setting;  // whose values the field holds
};
// The intent has to stay first. It is told beside other methods too, and while a ticket is read a
// later row overrides an earlier one. With the intent last, a ticket for an RGB table would end up
// as the ICM method.
constexpr MethodFeature kMethods[] = {
    {kMatchingIcm,
     Private(u"DocumentICMSetting"),
     {kIntents},
     &ColorMatchingData::Intent,
     kFeatureICMSetting},
    {kMatchingRgbTable,
     Private(u"DocumentRGBColor"),
     {kRgbTables},
     &ColorMatchingData::RgbTable,
     kFeatureRGBColor},
    {kMatchingRegionalTable,
     Private(u"DocumentRegionalTable"),
     {kRegionalTables},
     &ColorMatchingData::RegionalTable,
     kFeatureRegionalTable},
};

constexpr PSKeyword kProfile = Private(u"DocumentUserDefinedColor");
constexpr PSKeyword kFileName = Private(u"FileName");
constexpr PSKeyword kFileNameParameter = Private(u"DocumentUserDefinedColorFileName");
constexpr std::u16string_view kNoFile = u"None";

constexpr PSKeyword kSimulation = Private(u"DocumentRGBColorSimulator");
constexpr DMOptionMap kSimulationOptions{kSimulations};

// With a user profile chosen, for instance, both table features are off, while the intent still
// names its value.
bool IsOff(const MethodFeature& feature, WORD method) {
    return feature.method == kMatchingIcm ? method == kMatchingDefault : method != feature.method;
}

// Null for a method without a row, such as the default or a user profile. Callers test for the
// user profile themselves after that.
const MethodFeature* FindMethod(int method) {
    const auto found = std::ranges::find(kMethods, method, &MethodFeature::method);
    return found == std::end(kMethods) ? nullptr : found;
}

// A value without a name, which only a foreign DEVMODE has, gives a feature without an option.
CPSFeature CreateChoice(CPSParser& ticket, PSKeyword name, PSKeyword option) {
    return option.name.empty() ? CPSFeature::Create(ticket, name)
                               : CPSFeature::CreateChoice(ticket, name, option);
}

CPSFeature CreateMethodChoice(CPSParser& ticket, const MethodFeature& method,
                              const ColorMatchingData& matching) {
    const bool isOff = IsOff(method, matching.Method);
    return CreateChoice(ticket, method.name,
                        isOff ? kOff : method.options.GetOption(matching.*method.field));
}

// The chosen file is told by an option without a name that holds the file's name as a scored
// property. An empty name becomes "None", which ReadProfile knows and doesn't store as a name.
CPSFeature CreateProfileChoice(CPSParser& ticket, const ColorMatchingData& matching) {
    if (matching.Method != kMatchingUserProfile) return CreateChoice(ticket, kProfile, kOff);
    const std::u16string_view file = GetProfileName(matching);
    const CPSOption option = CPSOption::Create(ticket);
    AddScoredText(option, kFileName, file.empty() ? kNoFile : file);
    const CPSFeature profile = CPSFeature::Create(ticket, kProfile);
    profile.AppendChild(option);
    return profile;
}

// Clients know "Off" without a word about its constraints, but for the rendering intent.
CPSFeature CreateMethodOffer(CPSParser& capabilities, const MethodFeature& method) {
    const CPSFeature feature = CPSFeature::Create(capabilities, method.name);
    feature.AppendChild(method.method == kMatchingIcm
                            ? CPSOption::CreateConstrained(capabilities, kOff)
                            : CPSOption::Create(capabilities, kOff));
    // The test leaves out one option of the RGB tables. Its row stays in kRgbTables, so a setting
    // that uses it can still be written to a ticket and read back.
    for (const DMOption& option : method.options)
        if (option.keyword != kNotOffered) feature.OfferOptions({option.keyword});
    return feature;
}

// The definition of the file's name goes into the document at once.
CPSFeature CreateProfileOffer(CPSParser& capabilities) {
    CPSParameterDef::ReplaceString(
        capabilities,
        {.name = kFileNameParameter, .defaultValue = kNoFile, .maxLength = kMaxProfileName});
    // Two options: "Off", and one without a name whose FileName points to the parameter defined
    // above.
    const CPSFeature profile = CPSFeature::CreateChoice(capabilities, kProfile, kOff);
    const CPSOption file = CPSOption::Create(capabilities);
    AddScoredParameter(file, kFileName, kFileNameParameter);
    profile.AppendChild(file);
    return profile;
}

// Whoever writes a ticket may leave out the prefixes of names.
PrintSchemaName GetChoice(const CPSFeature& owner, PSKeyword name) {
    return {owner.GetSubFeature(name).GetOption().GetName().name, true};
}

// Has to run after the methods are read, since a profile named in the ticket wins over whatever
// they have set. "Off" resets the method only if it is still the user profile: when the loop has
// just set the RGB table, that choice stands. A ticket without this feature changes nothing.
void ReadProfile(const CPSFeature& owner, ColorMatchingData& matching) {
    const CPSOption option = owner.GetSubFeature(kProfile).GetOption();
    if (!option) return;
    if (option.GetName().name == kOff.name) {
        if (matching.Method == kMatchingUserProfile) matching.Method = kMatchingDefault;
        return;
    }
    matching.Method = kMatchingUserProfile;
    // The method is already switched at this point. If the name is "None" or not valid, the block
    // keeps the profile name that it had.
    const std::u16string file = GetScoredText(option).value_or(u"");
    if (file != kNoFile && IsValidProfileName(file)) SetFieldText(matching.ProfileName, file);
}

}  // namespace

// A single item leaves nothing to choose, so more than one is needed. A model without the element
// gives false.
bool IsIcmMethodOffered(IConfigurator* configurator) {
    const ConfigElement* element = GetModelElement(configurator, kFeatureICMMethod);
    return element && element->GetItems().GetSize() > 1;
}

// --- Documents ---

bool CFeatureAdjustmentColorMatchingCore::ConvertPrintTicketToDevMode(CPSParser* ticket,
                                                                      IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    const CPSOption choice = feature.GetOption();
    if (!choice) return false;
    // The fields that the ticket doesn't mention keep the values read here.
    auto matching = ReadBlock<ColorMatchingData>(target, GetFeatureId());
    if (choice.GetName().name != kManual.name) return WriteBlock(target, GetFeatureId(), matching);

    // The last method that isn't off counts.
    for (const MethodFeature& method : kMethods) {
        // A missing feature says nothing about its method, unlike "Off", so it is passed over.
        if (!feature.GetSubFeature(method.name).GetOption()) continue;
        const PrintSchemaName option = GetChoice(feature, method.name);
        if (option == kOff) {
            // "Off" for the intent means the default, whatever was set before. For a table it is
            // the normal state beside another method and resets only its own. Take a ticket with
            // Perceptual, Vivid and an "Off" regional table: the first row sets ICM, the second
            // sets the RGB table with value 1, and the third changes nothing because the method
            // isn't the regional table.
            const bool isChosen = method.method == kMatchingIcm || matching.Method == method.method;
            if (isChosen) matching.Method = kMatchingDefault;
            continue;
        }
        matching.Method = method.method;
        // An option that the table doesn't know still chooses the method, but the field keeps its
        // former value.
        if (const int index = method.options.IndexOf(option); index >= 0)
            matching.*method.field = static_cast<WORD>(method.options[index].value);
    }
    ReadProfile(feature, matching);
    // Read whatever the method is, just as it is written for all methods when the model has the
    // simulation.
    if (const int index = kSimulationOptions.IndexOf(GetChoice(feature, kSimulation)); index >= 0)
        matching.RgbSimulation = static_cast<WORD>(kSimulationOptions[index].value);
    return WriteBlock(target, GetFeatureId(), matching);
}

bool CFeatureAdjustmentColorMatchingCore::ConvertDevModeToPrintTicket(IDevMode* source,
                                                                      CPSParser* ticket) {
    // The profile is needed because its items decide which features are written.
    if (!source || !ticket || !GetProfile()) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    feature.AppendChild(CPSOption::Create(*ticket, kManual));
    const auto matching = ReadBlock<ColorMatchingData>(source, GetFeatureId());
    // The features follow the order of the profile's items. An item that is neither in kMethods
    // nor the user profile adds none.
    for (const ConfigItem* item : GetProfile()->GetItems()) {
        if (const MethodFeature* method = FindMethod(item->GetValue()))
            feature.AppendChild(CreateMethodChoice(*ticket, *method, matching));
        else if (item->GetValue() == kMatchingUserProfile)
            feature.AppendChild(CreateProfileChoice(*ticket, matching));
    }
    if (HasSetting(kFeatureRGBColorSimulator))
        feature.AppendChild(CreateChoice(*ticket, kSimulation,
                                         kSimulationOptions.GetOption(matching.RgbSimulation)));
    return ticket->AppendToRoot(feature);
}

bool CFeatureAdjustmentColorMatchingCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities || !GetProfile()) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    feature.OfferOptions({kAuto, kManual});
    for (const ConfigItem* item : GetProfile()->GetItems()) {
        if (const MethodFeature* method = FindMethod(item->GetValue()))
            feature.AppendChild(CreateMethodOffer(*capabilities, *method));
        else if (item->GetValue() == kMatchingUserProfile)
            feature.AppendChild(CreateProfileOffer(*capabilities));
    }
    // The simulation isn't a method of its own, so it hangs on the model's setting rather than on
    // the profile's items, and it has no "Off".
    if (HasSetting(kFeatureRGBColorSimulator)) {
        const CPSFeature simulation = CPSFeature::Create(*capabilities, kSimulation);
        for (const DMOption& option : kSimulationOptions) simulation.OfferOptions({option.keyword});
        feature.AppendChild(simulation);
    }
    return capabilities->AppendToRoot(feature);
}

// --- Words ---

std::u16string CFeatureAdjustmentColorMatchingCore::DescribeSetting(DWORD id, WORD value) const {
    // Looks the text up by the setting's name and the value. A value without a text gets the words
    // for a missing value, so that the change is still told.
    const std::u16string text =
        GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(id), value);
    return text.empty() ? DescribeMissingValue() : text;
}

// Tells what the second settings have that the first don't, and only for the method that the
// second ones use: a changed field of another method has no effect and isn't told.
std::u16string CFeatureAdjustmentColorMatchingCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second || !GetConfigurator()) return {};
    const auto old = ReadBlock<ColorMatchingData>(first, GetFeatureId());
    const auto now = ReadBlock<ColorMatchingData>(second, GetFeatureId());
    const bool hasNewMethod = now.Method != old.Method;
    const std::u16string method = DescribeValue(now.Method);
    // A method without a text can't head any line, so at most the change itself is told.
    if (method.empty()) return hasNewMethod ? DescribeMissingValue() : std::u16string();

    ChangeText text;
    // A new method makes its fields count as changed even where the values are equal. Going from
    // the default to the RGB table with value 1 on both sides still tells the table; with the RGB
    // table on both sides, only a different value does.
    const auto isChanged = [&](WORD ColorMatchingData::*field) {
        return hasNewMethod || now.*field != old.*field;
    };
    // The default has no row in kMethods, so without this line a change to it would go untold.
    if (now.Method == kMatchingDefault && hasNewMethod) text.Add(method);
    if (const MethodFeature* known = FindMethod(now.Method); known && isChanged(known->field))
        text.Add(method, DescribeSetting(known->setting, now.*known->field));
    if (now.Method == kMatchingIcm) {
        if (IsIcmMethodOffered(GetConfigurator()) && isChanged(&ColorMatchingData::IcmMethod))
            text.Add(GetControlText(u"MethodByStatic"),
                     DescribeSetting(kFeatureICMMethod, now.IcmMethod));
        if (HasSetting(kFeatureCMYKbypass) && isChanged(&ColorMatchingData::CmykBypass))
            text.Add(GetControlText(u"CMYKbypassCheck"), GetOnOffText(now.CmykBypass != 0));
    }
    if (now.Method == kMatchingRgbTable && HasSetting(kFeatureRGBColorSimulator) &&
        isChanged(&ColorMatchingData::RgbSimulation))
        text.Add(GetControlText(u"RGBColorSimStatic"),
                 DescribeSetting(kFeatureRGBColorSimulator, now.RgbSimulation));
    // Compared as text up to its end, not as a whole field.
    const std::u16string_view profile = FieldText(now.ProfileName);
    if (now.Method == kMatchingUserProfile &&
        (hasNewMethod || profile != FieldText(old.ProfileName)))
        text.Add(method, profile);
    return text.Text();
}
