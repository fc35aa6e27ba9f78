/*
 * Converts the paper source and type of the first or the last page between settings, tickets and
 * capabilities, and words their changes. One class serves both pages: the feature id selects the
 * block and the parameter names, and the feature's own id begins the text keys. Source 0 means
 * that the page has no source of its own, and throughout the code the type then loses its meaning.
 * A source is written both as a number and as an option name, and reading accepts either.
 */
#include "features/covers/first_last_page_core.h"

#include "blocks/block_access.h"
#include "blocks/cover_blocks.h"
#include "interfaces/configurator_interface.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"
#include "printticket/media_option.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kSourceID = Private(u"PageDefaultSourceID");
constexpr MediaNames kType = {Private(u"MediaTypeID"), Private(u"MediaType")};

// Parameters belong to the whole document, so the two pages need different names. The properties
// above sit inside an option and can be shared.
constexpr MediaNames kFirstPageType = {Private(u"DocumentFirstPageInputBinMediaTypeID"),
                                       Private(u"DocumentFirstPageInputBinMediaType")};
constexpr MediaNames kLastPageType = {Private(u"DocumentLastPageInputBinMediaTypeID"),
                                      Private(u"DocumentLastPageInputBinMediaType")};

}  // namespace

// The option for pages without a source of their own is called by the text key of the list's row.
std::u16string CFeatureFirstLastPageCore::GetNoneKey() const {
    // Tickets and capabilities both take the name from here, so the option that is written is also
    // one that was offered.
    return GetItemTextKey(GetID() + u"SourceCombo", u"None");
}

// --- Tickets ---

// Other programs can leave out the number, or have that of another printer; the option's name then
// tells the source.
WORD CFeatureFirstLastPageCore::ReadSource(const CPSOption& option) const {
    const auto source = GetScoredNumber<WORD>(option, kSourceID);
    // The number wins if it is 0 or a source of this model. A ticket with 0 gives 0 whatever its
    // option is called; a number that the model doesn't know leads to the search by name.
    if (source && (*source == 0 || GetPaperSourceInfo(GetConfigurator(), *source).valid))
        return *source;
    const PrintSchemaName name = option.GetName();
    if (const ConfigElement* sources = GetModelElement(GetConfigurator(), kFeaturePaperSource))
        for (const ConfigItem* item : sources->GetItems())
            if (GetPaperSourceInfo(item).printSchemaName == name)
                return static_cast<WORD>(item->GetValue());
    // Neither number nor name was of use, so the page falls back to having no source of its own.
    // The conversion still succeeds with that.
    return 0;
}

bool CFeatureFirstLastPageCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSOption option = ticket->GetOption(*GetPrintSchemaName());
    if (!option) return false;
    // Reads the block first, so that the type survives on models that have no type of their own
    // for this page.
    auto page = ReadBlock<EndPageData>(target, GetFeatureId());
    page.Source = ReadSource(option);
    if (HasOwnType())
        page.Type = ReadMediaOption(GetConfigurator(), kFeaturePaperType, option, kType, page.Type);
    return WriteBlock(target, GetFeatureId(), page);
}

bool CFeatureFirstLastPageCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto page = ReadBlock<EndPageData>(source, GetFeatureId());
    PrintSchemaName name{GetNoneKey()};
    MediaOptionInfo type;
    // For source 0 the name stays that of the none option, and no type is looked up. A stale type
    // in the block therefore can't make the conversion fail.
    if (page.Source != 0) {
        const MediaOptionInfo tray = GetPaperSourceInfo(GetConfigurator(), page.Source);
        // A source or type that the model doesn't know ends the conversion before anything is
        // appended to the ticket.
        if (!tray.valid) return false;
        name = tray.printSchemaName;
        if (HasOwnType()) {
            type = GetPaperTypeInfo(GetConfigurator(), page.Type);
            if (!type.valid) return false;
        }
    }
    const CPSOption option = CPSOption::Create(*ticket, name);
    // Written for 0 as well. ReadSource looks at the number first and so recognises a page without
    // a source without comparing names.
    AddScoredInt(option, kSourceID, page.Source);
    if (type.valid) WriteMediaOption(option, kType, type);
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

// --- Capabilities ---

bool CFeatureFirstLastPageCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    const ConfigElement* sources = GetModelElement(GetConfigurator(), kFeaturePaperSource);
    if (!sources) return false;
    const MediaNames& parameters =
        GetFeatureId() == kFeatureFirstPage ? kFirstPageType : kLastPageType;
    const auto offer = [&](PSKeyword name, int value) {
        const CPSOption option = CPSOption::CreateConstrained(*capabilities, name);
        AddScoredInt(option, kSourceID, value);
        // The option for no source has no type to refer to, just as a ticket with source 0 gets
        // none.
        if (value != 0 && HasOwnType()) AddMediaParameterRefs(option, kType, parameters);
        feature.AppendChild(option);
    };
    // The list of sources is that of the model, and this extra option is put before it by hand.
    offer(Private(GetNoneKey()), 0);
    for (const ConfigItem* item : sources->GetItems())
        offer(GetPaperSourceInfo(item).printSchemaName, item->GetValue());
    capabilities->AppendToRoot(feature);
    if (HasOwnType()) {
        const auto page = ReadBlock<EndPageData>(source, GetFeatureId());
        // One definition serves all the options that refer to it. It is made from the type in the
        // block, even when the stored source is 0.
        WritePaperTypeParameterDefs(*capabilities, parameters,
                                    GetPaperTypeInfo(GetConfigurator(), page.Type));
    }
    return true;
}

// --- Words ---

// Without a source of its own the page is like the others, whatever type it would have.
std::u16string CFeatureFirstLastPageCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<EndPageData>(first, GetFeatureId());
    const auto now = ReadBlock<EndPageData>(second, GetFeatureId());
    ChangeText text;
    // Source 0 is not among the model's named values, so its text comes from the row of the list.
    if (now.Source != old.Source)
        text.Add(GetControlText(GetID() + u"Source"),
                 now.Source == 0
                     ? GetItemText(GetID() + u"SourceCombo", u"None")
                     : GetValueText(GetConfigurator(),
                                    FeatureIdNameMap::GetName(kFeaturePaperSource), now.Source));
    // With the new source 0, a changed type gives no text. Going from source 0 to another with the
    // same type mentions the source alone.
    if (HasOwnType() && now.Source != 0 && now.Type != old.Type)
        text.Add(GetControlText(GetID() + u"Type"),
                 GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(kFeaturePaperType),
                              now.Type));
    return text.Text();
}
