/*
 * Carries special pages between the settings block and print tickets, offers covers as
 * capabilities and describes a change in words. Inserted sheets and page ranges are fixed arrays
 * in the block, where an empty record ends the list, and each becomes a ticket feature with one
 * option per record. Templates walk the lists, while overloads of Write, Read and IsEmpty deal
 * with the two record types. Covers are left to CoverOptions. Reading starts from the block that
 * is already in the settings, so parts that the ticket doesn't mention keep their values.
 */
#include "features/covers/special_pages_core.h"

#include <algorithm>
#include <cstring>
#include <limits>

#include "blocks/block_access.h"
#include "blocks/cover_blocks.h"
#include "features/covers/cover_options_core.h"
#include "platform/text/wide_format.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"
#include "printticket/keyword_map.h"
#include "printticket/media_option.h"
#include "printticket/scored_values.h"

namespace {

// Each sheet, or range of pages, is an option without a name.
constexpr PSKeyword kInserts = Private(u"DocumentInsertPages");
// The first name of such a pair holds the driver's number, the second the name in the print
// schema. WriteMedia and SaysNothing rely on this order.
constexpr MediaNames kInsertType = {Private(u"InsertMediaTypeID"), Private(u"InsertMediaType")};
constexpr MediaNames kInsertSource = {Private(u"InsertMediaSourceID"),
                                      Private(u"InsertMediaSource")};
// Page 0 puts the sheet before the first page.
constexpr PSKeyword kInsertPage = Private(u"InsertPageNumber");

constexpr PSKeyword kExceptions = Private(u"DocumentExceptPages");
constexpr MediaNames kExceptionType = {Private(u"ExceptMediaTypeID"), Private(u"ExceptMediaType")};
constexpr MediaNames kExceptionSource = {Private(u"ExceptMediaSourceID"),
                                         Private(u"ExceptMediaSource")};
constexpr PSKeyword kFirstPage = Private(u"ExceptStartPage");
constexpr PSKeyword kLastPage = Private(u"ExceptEndPage");
constexpr PSKeyword kDuplex = Private(u"ExceptDuplex");

// --- Single records ---

void WriteMedia(const CPSOption& option, const MediaNames& names, WORD value,
                const MediaOptionInfo& media) {
    // The number is written even for a paper or tray that the configurator can't describe; only
    // the name is then left out.
    AddScoredInt(option, names[0], value);
    if (media.valid)
        AddScoredText(option, names[1], option.GetParser().QualifyName(media.printSchemaName));
}

// WriteList picks this overload or the next by the type of its records.
void Write(IConfigurator* configurator, const CPSOption& option, const InsertRecord& insert) {
    WriteMedia(option, kInsertType, insert.Type, GetPaperTypeInfo(configurator, insert.Type));
    WriteMedia(option, kInsertSource, insert.Source,
               GetPaperSourceInfo(configurator, insert.Source));
    AddScoredInt(option, kInsertPage, insert.Page);
}

void Write(IConfigurator* configurator, const CPSOption& option, const ExceptionRecord& exception) {
    WriteMedia(option, kExceptionType, exception.Type,
               GetPaperTypeInfo(configurator, exception.Type));
    WriteMedia(option, kExceptionSource, exception.Source,
               GetPaperSourceInfo(configurator, exception.Source));
    AddScoredInt(option, kFirstPage, exception.FirstPage);
    AddScoredInt(option, kLastPage, exception.LastPage);
    // The mode is written as a keyword, not as a number, and ReadDuplex turns it back by comparing
    // names.
    AddScoredText(option, kDuplex,
                  CPSMap::GetConverter(kFeatureDuplex)->GetOption(exception.Duplex).name);
}

// A page beyond the last one that settings can name is never reached; it mustn't become another.
WORD ReadWord(const CPSOption& option, PSKeyword name) {
    // A plain cast would turn page 70000 into 4464 and page -1 into 65535. Clamping gives 65535
    // and 0 instead, and a missing number also gives 0.
    return static_cast<WORD>(std::clamp<int>(GetScoredNumber(option, name).value_or(0), 0,
                                             std::numeric_limits<WORD>::max()));
}

// Tickets have the keyword without a prefix.
BYTE ReadDuplex(const CPSOption& option) {
    const std::u16string keyword = GetScoredText(option, kDuplex).value_or(u"");
    for (const DMOption& mode : *CPSMap::GetConverter(kFeatureDuplex))
        if (mode.keyword.name == keyword) return static_cast<BYTE>(mode.value);
    // A keyword that belongs to none of the modes is read as 0.
    return 0;
}

// Only zeros, or nothing that the driver knows. Without a tray, zeros are plain paper before the
// first page.
bool SaysNothing(const CPSOption& option, PSKeyword type, PSKeyword source, PSKeyword page) {
    // Only numbers are looked at, not the names of paper or tray. All three missing, or all three
    // zero, says nothing. Paper 0 and page 0 without a tray is a real sheet, and so is page 3
    // alone; both get what they lack from the document.
    const auto paper = GetScoredNumber(option, type);
    const auto tray = GetScoredNumber(option, source);
    const auto place = GetScoredNumber(option, page);
    const bool isZero = paper.value_or(0) == 0 && tray.value_or(0) == 0 && place.value_or(0) == 0;
    return isZero && (tray || (!paper && !place));
}

// What a sheet doesn't say of its paper is as in the rest of the document. False when it says
// nothing at all.
struct SheetReader {
    // The paper type and source below are those of the document, handed to ReadMediaOption for
    // what an option leaves out.
    IConfigurator* configurator;
    WORD type;
    WORD source;

    // On false the record isn't touched, so ReadList can offer the same place to the next option.
    bool Read(const CPSOption& option, InsertRecord& insert) const {
        if (SaysNothing(option, kInsertType[0], kInsertSource[0], kInsertPage)) return false;
        insert = {ReadMediaOption(configurator, kFeaturePaperType, option, kInsertType, type),
                  ReadMediaOption(configurator, kFeaturePaperSource, option, kInsertSource, source),
                  ReadWord(option, kInsertPage)};
        return true;
    }
    // The last page and the duplex mode don't count here: an option with nothing but these is
    // skipped.
    bool Read(const CPSOption& option, ExceptionRecord& exception) const {
        if (SaysNothing(option, kExceptionType[0], kExceptionSource[0], kFirstPage)) return false;
        exception = {
            ReadMediaOption(configurator, kFeaturePaperType, option, kExceptionType, type),
            ReadMediaOption(configurator, kFeaturePaperSource, option, kExceptionSource, source),
            ReadWord(option, kFirstPage), ReadWord(option, kLastPage), ReadDuplex(option)};
        return true;
    }
};

// These two overloads let ReadList ask the same question of either record type.
bool IsEmpty(const InsertRecord& insert) {
    return IsEmptyInsertRecord(insert);
}
bool IsEmpty(const ExceptionRecord& exception) {
    return IsEmptyExceptionRecord(exception);
}

// --- Lists ---

template <class Record>
void WriteList(IConfigurator* configurator, CPSParser& ticket, PSKeyword name,
               const Record* records, int count) {
    // The feature is built up first and put into the ticket at the end, and only if it has
    // options.
    const CPSFeature feature = ticket.RecreateFeature(name);
    for (int i = 0; i < count; ++i) {
        const CPSOption option = CPSOption::Create(ticket);
        Write(configurator, option, records[i]);
        feature.AppendChild(option);
    }
    if (count > 0) ticket.AppendToRoot(feature);
}

// An option that says nothing would end the list before those that follow. A ticket without the
// feature leaves the list as it is.
template <class Record, std::size_t room>
bool ReadList(const SheetReader& reader, CPSParser& ticket, PSKeyword name,
              Record (&records)[room]) {
    const CPSFeature feature = ticket.GetFeature(name);
    if (!feature) return false;
    // A shorter list than before must not leave old records behind it; the zeros also mark its
    // end. As records is a reference to the array, sizeof gives the size of all of it.
    std::memset(records, 0, sizeof(records));
    std::size_t count = 0;
    for (CPSOption option = feature.GetOption(); option && count < room;
         option = option.GetNextOption()) {
        // The count moves on only past a usable record, so the next one overwrites a useless one.
        // A sheet, an empty option and another sheet end up as records 0 and 1. Options beyond the
        // room in the array are ignored.
        if (reader.Read(option, records[count]) && !IsEmpty(records[count])) ++count;
    }
    // True even when no option was usable: a feature without usable options clears the list.
    return true;
}

// What is left of a cover that was taken away means nothing, and its size follows the document's
// paper.
SpecialPagesData ReadUsedPages(IDevMode* settings) {
    // Used for comparing only. Both resets keep bytes without meaning from looking like a change
    // to memcmp.
    auto pages = ReadBlock<SpecialPagesData>(settings, kFeatureSpecialPages);
    if (pages.Cover.Mode == kCoverNone) pages.Cover = {};
    pages.Cover.Size = {};
    return pages;
}

}  // namespace

// --- Tickets ---

bool CFeatureSpecialPagesCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    auto pages = ReadBlock<SpecialPagesData>(target, GetFeatureId());
    // Paper type and source are taken from the target as they stand at this moment.
    const SheetReader reader{GetConfigurator(), ReadBlock<WORD>(target, kFeaturePaperType),
                             ReadBlock<WORD>(target, kFeaturePaperSource)};
    // Each part is read in a statement of its own. Joined by || in one expression, the first
    // success would keep the others from being read.
    const bool hasInserts = ReadList(reader, *ticket, kInserts, pages.Inserts);
    const bool hasExceptions = ReadList(reader, *ticket, kExceptions, pages.Exceptions);
    const bool hasCovers = CoverOptions(GetConfigurator(), target).Read(*ticket, pages.Cover);
    // A ticket that has none of the three leaves the settings unwritten and gives false.
    return (hasInserts || hasExceptions || hasCovers) && WriteBlock(target, GetFeatureId(), pages);
}

bool CFeatureSpecialPagesCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const auto pages = ReadBlock<SpecialPagesData>(source, GetFeatureId());
    WriteList(GetConfigurator(), *ticket, kInserts, pages.Inserts, CountInserts(pages));
    WriteList(GetConfigurator(), *ticket, kExceptions, pages.Exceptions, CountExceptions(pages));
    // The lists report no result, so the one returned is that of the covers.
    return CoverOptions(GetConfigurator(), source).Write(pages.Cover, *ticket);
}

bool CFeatureSpecialPagesCore::ConvertDevModeToPrintTicketIfSupported(CPSParser* tested,
                                                                      IDevMode* source,
                                                                      CPSParser* ticket) {
    // Without cover options in the tested ticket nothing is written, the lists included.
    return tested && CoverOptions::AreIn(*tested) && ConvertDevModeToPrintTicket(source, ticket);
}

// --- Capabilities ---

bool CFeatureSpecialPagesCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    const auto pages = ReadBlock<SpecialPagesData>(source, GetFeatureId());
    // The current cover is passed along with the settings to what builds the offer.
    return CoverOptions(GetConfigurator(), source).Offer(pages.Cover, *capabilities);
}

// --- Words ---

std::u16string CFeatureSpecialPagesCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const SpecialPagesData old = ReadUsedPages(first);
    const SpecialPagesData now = ReadUsedPages(second);
    // Equal settings give an empty text, as missing ones do. The comparison is by bytes, so a
    // different paper for one sheet counts as a change although the number of sheets is the same.
    if (std::memcmp(&old, &now, sizeof(now)) == 0) return {};
    ChangeText text;
    const auto addCount = [&](LPCWSTR kind, int count) {
        if (count > 0) text.Add(GetItemText(u"PageOptionsCombo", kind), Format(u"%d", count));
    };
    // The text describes the new state, not the difference. Two sheets and no ranges give one
    // entry with "2", whatever was there before.
    addCount(u"Insert", CountInserts(now));
    addCount(u"Exception", CountExceptions(now));
    if (now.Cover.Mode != kCoverNone)
        text.Add(GetValueText(GetConfigurator(), FeatureIdNameMap::GetName(kFeatureCoverPage),
                              now.Cover.Mode));
    // The settings differ but nothing is left to name, so all special pages were taken away.
    return text.IsEmpty() ? LoadText(u"None") : text.Text();
}
