// Settings that are one number travel in tickets without a loss: every value that the printer
// offers, and what can be typed.
#include "blocks/block_access.h"
#include "blocks/device_blocks.h"
#include "blocks/job_blocks.h"
#include "core/arrays.h"
#include "printticket/keyword_map.h"
#include "tests/tickets/core_fixture.h"

namespace {

// Check does the work for all three tests. They differ in where the settings come from: the
// printer's options, a table of numbers, or whole blocks of data.
class ValueRoundTrips : public TicketTest {
protected:
    // A value that a ticket can name comes out of it, and says the same ticket again. Any other
    // stays as it is when a ticket is read over it.
    bool Check(SamplePrinter& printer, IDevMode& changed, DWORD id) {
        const auto core = CreateFeatureCore(&printer.configurator, id);
        // The ticket is read over untouched defaults, so a value can only get there through the
        // ticket.
        const CDevModeHolder others = printer.Defaults();
        // Taken before any conversion, to show below that a refused ticket has changed nothing.
        const std::vector<WORD> words = ReadWords(changed, id);
        const std::string text = WriteTicket(*core, changed);
        TicketText ticket;
        // Writing and reading must both succeed for a value to count as named. When writing fails,
        // reading into the defaults isn't tried.
        const bool isNamed = core->ConvertDevModeToPrintTicket(&changed, ticket.Parser()) &&
                             core->ConvertPrintTicketToDevMode(ticket.Parser(), others.Get());
        if (!isNamed) {
            // The ticket of an unnamed value must also be refused when it is read over the very
            // settings that it came from.
            EXPECT_FALSE(core->ConvertPrintTicketToDevMode(ticket.Parser(), &changed));
            EXPECT_EQ(ReadWords(changed, id), words);
            return false;
        }
        EXPECT_EQ(ReadWords(*others.Get(), id), words) << text;
        // Compare puts the differences into words, so an empty text means that it sees none.
        EXPECT_EQ(core->Compare(&changed, others.Get()), u"");
        EXPECT_EQ(WriteTicket(*core, *others.Get()), text);
        return true;
    }

    // Settings of one word that documents know.
    static bool IsValueFeature(SamplePrinter& printer, DWORD id) {
        // Asking without a buffer gives the size of the data, and anything but two bytes is left
        // out. The core is tried as well, because Check uses it without testing for null.
        return printer.configurator.GetFeatureNode(id) && CPSMap::GetPrintSchemaName(id) &&
               printer.Defaults()->GetFeatureData(id, nullptr, 0) == sizeof(WORD) &&
               CreateFeatureCore(&printer.configurator, id);
    }

    // Returns how many values made the whole trip, for the caller to hold against a minimum.
    int CheckOfferedValues(SamplePrinter& printer) {
        int named = 0;
        for (DWORD id = kFirstFeatureId; id <= kLastFeatureId; ++id) {
            if (!IsValueFeature(printer, id)) continue;
            CCoreArrayEx<std::int64_t> values;
            printer.Defaults()->GetVisibleOptions(id, &values);
            for (const LONGLONG value : values) {
                SCOPED_TRACE(NameOf(id) + " " + std::to_string(value));
                // Starts from the defaults for each value, so that one value can't influence the
                // next.
                const CDevModeHolder changed = printer.Defaults();
                PutWords(*changed.Get(), {id, {static_cast<WORD>(value)}});
                named += Check(printer, *changed.Get(), id);
            }
        }
        return named;
    }
};

TEST_F(ValueRoundTrips, OfferedValues) {
    for (LPCWSTR name : {u"c1", u"m1"}) {
        for (DWORD flags : {0u, kCapabilityPrivateSchema}) {
            SCOPED_TRACE(ToUtf8(name) + " with flags " + std::to_string(flags));
            SamplePrinter printer(host, name);
            // The flags must be set before the loop below asks for defaults and cores.
            printer.configurator.SetCapabilityFlags(flags);
            // The minimum keeps the test from passing when features or values are skipped. The
            // view makes this a comparison of texts; two pointers to equal literals may differ.
            EXPECT_GT(CheckOfferedValues(printer), name == std::u16string_view(u"c1") ? 250 : 15);
        }
    }
}

// The table holds values on both sides of a limit: a dry time of 11 can be named and 12 can't, a
// toner saving of 5 can and 6 can't. For the second kind, Check takes its path for refused
// tickets.
TEST_F(ValueRoundTrips, TypedValues) {
    SamplePrinter printer(host, u"c1");
    constexpr struct {
        DWORD id;
        WORD value;
        bool isNamed;
    } kCases[] = {
        {kFeatureDryTime, 1, true},  // automatic
        {kFeatureDryTime, 11, true},        {kFeatureDryTime, 12, false},
        {kFeatureDriverTonerSave, 5, true}, {kFeatureDriverTonerSave, 6, false},
        {kFeatureDarkenText, 2, false},  // its keywords are "Off" and "On"
        {kFeatureJobTimeout, 60, true},     {kFeatureMaxFontSize, 32767, true},
    };
    for (const auto& row : kCases) {
        SCOPED_TRACE(NameOf(row.id) + " " + std::to_string(row.value));
        const CDevModeHolder changed = printer.Defaults();
        PutWords(*changed.Get(), {row.id, {row.value}});
        EXPECT_EQ(Check(printer, *changed.Get(), row.id), row.isNamed);
    }
    const CDevModeHolder changed = printer.Defaults();
    // 100 << 10 is 102400, more than the 65535 that one word holds, so this setting is written as
    // a block.
    WriteBlock(changed.Get(), kFeatureAvailableMemory, AvailableMemoryData{100 << 10, 0});
    EXPECT_TRUE(Check(printer, *changed.Get(), kFeatureAvailableMemory));
}

TEST_F(ValueRoundTrips, JobAccounting) {
    // The second case has the characters that XML must escape and one outside ASCII. The third has
    // digits with a leading zero, which would be lost if they were read as a number. It must stay
    // last, as it is used by its index below.
    constexpr JobAccountingData kCases[] = {
        {kAccountingUserId, u"anna", u"secret", u"", 1, 1, 1},
        {kAccountingUserId, u"<&'\">", u"\x4E2D", u"", 0, 0, 1},
        {kAccountingPinCode, u"", u"", u"0123456789", 1, 0, 0},
    };
    SamplePrinter printer(host, u"c1");
    SamplePrinter withoutPinCodes(host, u"m1");
    for (const JobAccountingData& accounting : kCases) {
        const CDevModeHolder changed = printer.Defaults();
        WriteBlock(changed.Get(), kFeatureJobAccounting, accounting);
        EXPECT_TRUE(Check(printer, *changed.Get(), kFeatureJobAccounting));
    }
    const CDevModeHolder changed = withoutPinCodes.Defaults();
    // The same PIN code that c1 carries through a ticket can't be named for m1, so Check must
    // return false and leave it in place.
    WriteBlock(changed.Get(), kFeatureJobAccounting, kCases[2]);
    EXPECT_FALSE(Check(withoutPinCodes, *changed.Get(), kFeatureJobAccounting));
}

}  // namespace
