// Clients know a quality by its resolution alone. What else makes it up travels in a second
// feature: in the public one for the quality of the output, with the same option, or, for printers
// without a namespace of their own, in a private one.
#include "features/colour/quality_core.h"

#include <limits>

#include "blocks/block_access.h"
#include "blocks/colour_blocks.h"
#include "platform/text/wide_format.h"
#include "printer/change_text.h"
#include "printer/model_records.h"
#include "printticket/scored_values.h"
#include "printticket/switch_feature.h"

namespace {

// The glossy switch is a feature of its own in documents, nested in the one for the resolution.
constexpr PSKeyword kGlossy = Private(u"GlossyPrinting");
constexpr PSKeyword kOutputQuality = Public(u"PageOutputQuality");
constexpr PSKeyword kDetails = Private(u"PageIResolution");
constexpr PSKeyword kDetailsOption = Private(u"PageIResolutionValue");

// As the upper bound of the parameters it leaves them every int from 0 upwards.
constexpr int kAnyNumber = std::numeric_limits<int>::max();

// What the second feature tells of a quality.
struct Detail {
    LPCWSTR attribute;  // of the model's item
    PSKeyword property;
    PSNumberParameter parameter;
    bool isOptional = true;  // told only of items that have it
};
// The first value is written for each quality, even one without the attribute. The other two
// appear only where the item has them, and HasSameDetails() relies on that to tell qualities
// apart.
constexpr Detail kDetailValues[] = {
    {u"PRIVATE",
     Private(u"IResolution"),
     {Private(u"PageIResolutionIResolution"), 0, kAnyNumber, 0, u"resolution"},
     false},
    {u"BPP", Private(u"BPP"), {Private(u"PageIResolutionBPP"), 0, kAnyNumber, 0, u"bpp"}},
    {u"IMAGEQUALITY",
     Private(u"ImageQuality"),
     {Private(u"PageIResolutionImageQuality"), 0, kAnyNumber, 0, u"quality"}},
};

// An empty result means that the model gives no name, and NameOf() then builds one from numbers.
std::u16string_view GivenName(const ConfigItem& quality) {
    const ConfigAttribute* name = quality.FindAttribute(u"PSNAME");
    return name ? std::u16string_view(name->GetValue()) : std::u16string_view();
}

void AddResolution(const CPSOption& option, const ConfigItem& quality) {
    // Both axes get the same number, the one that the model has for public use.
    for (const PSKeyword axis : {Public(u"ResolutionY"), Public(u"ResolutionX")})
        AddScoredInt(option, axis, quality.GetIntAttribute(u"PUBLIC"));
}

void AddDetails(const CPSOption& option, const ConfigItem& quality) {
    for (const Detail& detail : kDetailValues)
        if (!detail.isOptional || quality.FindAttribute(detail.attribute))
            AddScoredInt(option, detail.property, quality.GetIntAttribute(detail.attribute));
}

// The private feature has one option, whose values are parameters.
bool OfferAnyDetails(CPSParser& capabilities, const CPSFeature& details) {
    const CPSOption option = CPSOption::Create(capabilities, kDetailsOption);
    for (const Detail& detail : kDetailValues)
        AddScoredParameter(option, detail.property, detail.parameter.name);
    details.AppendChild(option);
    // The parameters are defined only after the feature that refers to them has been appended; if
    // that fails, none are added.
    if (!capabilities.AppendToRoot(details)) return false;
    for (const Detail& detail : kDetailValues)
        CPSParameterDef::ReplaceInteger(capabilities, detail.parameter);
    return true;
}

// Qualities that the model doesn't name can share the numbers in their names.
bool HasSameDetails(const ConfigItem& quality, const CPSOption& details) {
    for (const Detail& detail : kDetailValues) {
        const bool isTold = GetScoredText(details, detail.property).has_value();
        // Presence counts here, not the number itself. If one of two qualities with equal names
        // has BPP and the other has not, a ticket with a BPP value fits only the first.
        if (detail.isOptional && isTold != (quality.FindAttribute(detail.attribute) != nullptr))
            return false;
    }
    return true;
}

}  // namespace

CFeatureQualityCore::CFeatureQualityCore(IConfigurator* configurator, DWORD featureId)
    : CFeatureCore(configurator, featureId),
      m_hasGlossy(GetModelElement(configurator, kFeatureGlossyPrinting) != nullptr),
      m_hasOwnNamespace(!IsPrivateNamespaceOff(configurator)) {}

// Writing, offering and searching all take the name from here, so they agree on it, escapes
// included. Without a given name, a quality with value 3, PUBLIC 600 and YRESOLUTION 1200 becomes
// "3_600x1200_dpi" before escaping. PRIVATE would come before YRESOLUTION for the second number,
// and the value itself is the last resort.
std::u16string CFeatureQualityCore::NameOf(const ConfigItem& quality) const {
    std::u16string name(GivenName(quality));
    if (name.empty()) {
        const int second = quality.GetIntAttribute(
            u"PRIVATE", quality.GetIntAttribute(u"YRESOLUTION", quality.GetValue()));
        name =
            Format(u"%d_%dx%d_dpi", quality.GetValue(), quality.GetIntAttribute(u"PUBLIC"), second);
    }
    return EscapePrintSchemaName(name, m_hasOwnNamespace);
}

// Returns the first quality in the model's order that fits the ticket, or null. The item belongs
// to the profile, so callers only look at it.
const ConfigItem* CFeatureQualityCore::FindQuality(CPSParser& ticket) const {
    const CPSOption resolution = ticket.GetOption(*GetPrintSchemaName());
    const CPSOption details = ticket.GetOption(m_hasOwnNamespace ? kOutputQuality : kDetails);
    // With a namespace of its own the printer can do without the second feature, as the resolution
    // option carries the same name. Otherwise the second feature is required, because it holds the
    // details apart from the name.
    if (!GetProfile() || !resolution || (!details && !m_hasOwnNamespace)) return nullptr;
    // The option of the private feature has a fixed name that says nothing of the quality, so
    // there the resolution option names it.
    const CPSOption& named = m_hasOwnNamespace && details ? details : resolution;
    const std::u16string name = named.GetName().name;
    for (const ConfigItem* quality : GetProfile()->GetItems()) {
        const bool isKnownByName = !GivenName(*quality).empty();
        // A name from the model is enough by itself; one built from numbers must also have
        // matching details.
        if (NameOf(*quality) == name && (isKnownByName || HasSameDetails(*quality, details)))
            return quality;
    }
    return nullptr;
}

// --- Documents ---

bool CFeatureQualityCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const ConfigItem* quality = FindQuality(*ticket);
    if (!quality) return false;
    // A ticket without a readable switch counts as not glossy, and a model without the feature
    // ignores the switch.
    const bool isGlossy = m_hasGlossy && ReadSwitch(ticket->GetFeature(kGlossy)).value_or(false);
    return WriteBlock(target, GetFeatureId(),
                      QualityData{static_cast<WORD>(quality->GetValue()), isGlossy});
}

bool CFeatureQualityCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature resolution = RecreatePSFeature(ticket);
    const CPSFeature details =
        ticket->RecreateFeature(m_hasOwnNamespace ? kOutputQuality : kDetails);
    const auto value = ReadBlock<QualityData>(source, GetFeatureId());
    const ConfigItem* quality =
        GetProfile() ? GetProfile()->FindItemByValue(value.Quality) : nullptr;
    // A value that the profile doesn't know can't be named, so neither feature is appended.
    if (!quality) return false;

    const std::u16string name = NameOf(*quality);
    const CPSOption option = CPSOption::Create(*ticket, Private(name));
    AddResolution(option, *quality);
    resolution.AppendChild(option);
    // The switch goes inside the resolution feature, after its option, and not to the root.
    if (m_hasGlossy) resolution.AppendChild(CreateSwitch(*ticket, kGlossy, value.Glossy != 0));

    // Either the quality's name is repeated here, so that FindQuality() can go by this option
    // alone, or the one fixed option carries the details.
    const CPSOption detailsOption =
        CPSOption::Create(*ticket, m_hasOwnNamespace ? Private(name) : kDetailsOption);
    AddDetails(detailsOption, *quality);
    details.AppendChild(detailsOption);
    return ticket->AppendToRoot(resolution) && ticket->AppendToRoot(details);
}

// The device settings are not used: what is offered comes from the model's profile alone.
bool CFeatureQualityCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities || !GetProfile()) return false;
    const CPSFeature resolution = RecreatePSOffer(capabilities);
    const CPSFeature details = m_hasOwnNamespace
                                   ? capabilities->RecreateOffer(kOutputQuality, u"Quality")
                                   : capabilities->RecreateOffer(kDetails, GetName());
    for (const ConfigItem* quality : GetProfile()->GetItems()) {
        const std::u16string name = NameOf(*quality);
        const std::u16string displayName = LoadText(quality->GetName());
        // Adds one option for the current quality to a feature; the function passed in fills it
        // with either the resolution or the details.
        const auto offer = [&](const CPSFeature& feature, auto describe) {
            const CPSOption option =
                CPSOption::CreateConstrained(*capabilities, Private(name), displayName);
            describe(option, *quality);
            feature.AppendChild(option);
        };
        offer(resolution, AddResolution);
        // In the private case the qualities get no options in the second feature.
        // OfferAnyDetails() gives it a single one with parameters at the end.
        if (m_hasOwnNamespace) offer(details, AddDetails);
    }
    if (m_hasGlossy) {
        const CPSFeature glossy = capabilities->RecreateOffer(kGlossy);
        for (const PSKeyword name : {kOff, kOn})
            glossy.AppendChild(CPSOption::Create(*capabilities, name));
        resolution.AppendChild(glossy);
    }
    // The second feature precedes the resolution here and follows it in the private case. In both,
    // a failed first step stops the rest.
    if (m_hasOwnNamespace)
        return capabilities->AppendToRoot(details) && capabilities->AppendToRoot(resolution);
    return capabilities->AppendToRoot(resolution) && OfferAnyDetails(*capabilities, details);
}

// --- Words ---

std::u16string CFeatureQualityCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<QualityData>(first, GetFeatureId());
    const auto now = ReadBlock<QualityData>(second, GetFeatureId());
    ChangeText text;
    // The new quality is looked up in the second settings. If they don't offer it, the text for a
    // missing value stands in for its name.
    if (now.Quality != old.Quality)
        text.Add(IsOffered(second, now.Quality) ? DescribeValue(now.Quality)
                                                : DescribeMissingValue());
    // Glossy printing is mentioned only for models that have it, even if the stored values differ.
    if (m_hasGlossy && now.Glossy != old.Glossy)
        text.Add(GetControlText(u"GlossyCheck"), GetOnOffText(now.Glossy != 0));
    return text.Text();
}
