// Kinds of cases for the data parts of settings that are whole records, and how each is checked.
#pragma once

#include <span>

#include "tests/tickets/core_fixture.h"

// --- Pieces of tickets ---

inline std::string Scored(std::string_view name, std::string_view value) {
    return "<psf:ScoredProperty name='" + std::string(name) + "'><psf:Value>" + std::string(value) +
           "</psf:Value></psf:ScoredProperty>";
}

// Options that differ by their values alone have no name.
inline std::string Feature(std::string_view name, std::string_view option,
                           std::string_view content = {}, std::string_view nested = {}) {
    const std::string optionName = option.empty() ? "" : " name='" + std::string(option) + "'";
    return "<psf:Feature name='" + std::string(name) + "'><psf:Option" + optionName + ">" +
           std::string(content) + "</psf:Option>" + std::string(nested) + "</psf:Feature>";
}

inline std::string Parameter(std::string_view name, std::string_view value) {
    return "<psf:ParameterInit name='" + std::string(name) + "'><psf:Value>" + std::string(value) +
           "</psf:Value></psf:ParameterInit>";
}

// --- Cases ---

struct RoundTrip {
    SettingWords setting;
    SettingWords context = {};  // what it depends on
};

// A word of the record, by its place.
struct PlacedWord {
    int place;
    WORD value;
};

struct OddTicket {
    DWORD id;
    std::string ticket;
    std::vector<PlacedWord> expected;  // none: refused
    std::vector<WORD> before = {};     // what the settings hold in place of the defaults
    DWORD flags = kCapabilityPrivateSchema;
};

struct OddSetting {
    SettingWords setting;
    std::vector<const char*> says;       // none: the ticket can't say it
    const char* isSilentOn = "no such";  // what must not stand there
    DWORD flags = 0;
    std::vector<SettingWords> context = {};
};

struct ChangeInWords {
    SettingWords after;
    const char* text;
    std::vector<WORD> before = {};
    SettingWords context = {};  // of both
};

struct ExpectedOffer {
    LPCWSTR printer;
    DWORD id;
    std::vector<const char*> says;
    std::vector<const char*> isSilentOn = {};
    std::vector<WORD> setting = {};
};

class CoreCases : public TicketTest {
protected:
    // The changed settings come out of their ticket, and say the same ticket again.
    void ExpectRoundTrip(SamplePrinter& printer, IDevMode& changed, DWORD id) {
        const auto core = CreateFeatureCore(&printer.configurator, id);
        const CDevModeHolder defaults = printer.Defaults();
        EXPECT_NE(core->Compare(defaults.Get(), &changed), u"") << "the case changes nothing";
        const std::string ticket = WriteTicket(*core, changed);
        TicketText written;
        ASSERT_TRUE(core->ConvertDevModeToPrintTicket(&changed, written.Parser()));
        ASSERT_TRUE(core->ConvertPrintTicketToDevMode(written.Parser(), defaults.Get())) << ticket;
        EXPECT_EQ(core->Compare(&changed, defaults.Get()), u"") << ticket;
        EXPECT_EQ(WriteTicket(*core, *defaults.Get()), ticket);

        // Nothing of it stays in a ticket that is written again.
        const CDevModeHolder others = printer.Defaults();
        ASSERT_TRUE(core->ConvertDevModeToPrintTicket(others.Get(), written.Parser()));
        EXPECT_EQ(written.Text(), WriteTicket(*core, *others.Get()));
    }

    void ExpectRoundTrips(LPCWSTR name, std::span<const RoundTrip> cases) {
        for (DWORD flags : {0u, kCapabilityPrivateSchema}) {
            SamplePrinter printer(host, name);
            printer.configurator.SetCapabilityFlags(flags);
            for (const RoundTrip& row : cases) {
                SCOPED_TRACE(NameOf(row.setting.id) + testing::PrintToString(row.setting.words) +
                             " with flags " + std::to_string(flags));
                const CDevModeHolder changed = printer.Defaults();
                if (row.context.id != 0) PutWords(*changed.Get(), row.context);
                PutWords(*changed.Get(), row.setting);
                ExpectRoundTrip(printer, *changed.Get(), row.setting.id);
            }
        }
    }

    // What a ticket says becomes a sound setting, or the settings stay as they were.
    void ExpectSoundOrRefused(std::span<const OddTicket> cases) {
        for (const OddTicket& row : cases) {
            SCOPED_TRACE(NameOf(row.id) + " " + row.ticket);
            SamplePrinter printer(host, u"c1");
            printer.configurator.SetCapabilityFlags(row.flags);
            const CDevModeHolder settings = printer.Defaults();
            PutWords(*settings.Get(), {row.id, row.before});
            const Bytes before = BytesOf(*settings.Get());
            TicketText ticket(row.ticket);
            const bool isRead = CreateFeatureCore(&printer.configurator, row.id)
                                    ->ConvertPrintTicketToDevMode(ticket.Parser(), settings.Get());
            EXPECT_EQ(isRead, !row.expected.empty());
            EXPECT_TRUE(isRead || BytesOf(*settings.Get()) == before);
            const std::vector<WORD> words = ReadWords(*settings.Get(), row.id);
            for (const PlacedWord& word : row.expected)
                EXPECT_EQ(words[word.place], word.value) << word.place;
        }
    }

    // Whatever a record holds, tickets say something sound.
    void ExpectSaidSoundly(std::span<const OddSetting> cases) {
        for (const OddSetting& row : cases) {
            SCOPED_TRACE(NameOf(row.setting.id) + testing::PrintToString(row.setting.words));
            SamplePrinter printer(host, u"c1");
            printer.configurator.SetCapabilityFlags(row.flags);
            const CDevModeHolder settings = printer.Defaults();
            for (const SettingWords& other : row.context) PutWords(*settings.Get(), other);
            PutWords(*settings.Get(), row.setting);
            TicketText ticket;
            const bool isWritten =
                CreateFeatureCore(&printer.configurator, row.setting.id)
                    ->ConvertDevModeToPrintTicket(settings.Get(), ticket.Parser());
            EXPECT_EQ(isWritten, !row.says.empty());
            for (const char* text : row.says) EXPECT_THAT(ticket.Text(), testing::HasSubstr(text));
            EXPECT_THAT(ticket.Text(), testing::Not(testing::HasSubstr(row.isSilentOn)));
            EXPECT_TRUE(isWritten || ticket.Text() == TicketText().Text());
        }
    }

    // Nothing is read beyond a table, in no conversion.
    void ExpectAnyFieldTolerated(DWORD id) {
        SamplePrinter printer(host, u"c1");
        const auto core = CreateFeatureCore(&printer.configurator, id);
        const CDevModeHolder defaults = printer.Defaults();
        const std::vector<WORD> usual = ReadWords(*defaults.Get(), id);
        for (std::size_t i = 0; i < usual.size(); ++i) {
            for (WORD first = 0; first < 5; ++first) {
                SCOPED_TRACE(NameOf(id) + " " + std::to_string(i));
                std::vector<WORD> words = usual;
                words[0] = first;
                words[i] = 0xFFFF;
                const CDevModeHolder settings = printer.Defaults();
                PutWords(*settings.Get(), {id, words});
                TicketText document;
                core->Compare(defaults.Get(), settings.Get());
                core->GetPrintCapabilities(settings.Get(), document.Parser());
                if (!core->ConvertDevModeToPrintTicket(settings.Get(), document.Parser())) continue;
                // The printer has none of the papers 2 to 4.
                const bool isLacking = id == kFeaturePaperSize && i > 0 && first >= 2;
                EXPECT_EQ(core->ConvertPrintTicketToDevMode(document.Parser(), defaults.Get()),
                          !isLacking);
            }
        }
    }

    void ExpectWords(std::span<const ChangeInWords> cases) {
        SamplePrinter printer(host, u"c1");
        for (const ChangeInWords& row : cases) {
            const CDevModeHolder before = printer.Defaults();
            const CDevModeHolder after = printer.Defaults();
            for (IDevMode* settings : {before.Get(), after.Get()})
                if (row.context.id != 0) PutWords(*settings, row.context);
            PutWords(*before.Get(), {row.after.id, row.before});
            PutWords(*after.Get(), row.after);
            const auto core = CreateFeatureCore(&printer.configurator, row.after.id);
            EXPECT_EQ(ToUtf8(core->Compare(before.Get(), after.Get())), row.text);
            EXPECT_EQ(core->Compare(after.Get(), after.Get()), u"");
        }
    }

    void ExpectOffers(std::span<const ExpectedOffer> cases) {
        for (const ExpectedOffer& row : cases) {
            SCOPED_TRACE(ToUtf8(row.printer) + " " + NameOf(row.id));
            SamplePrinter printer(host, row.printer);
            printer.configurator.SetCapabilityFlags(0);
            const CDevModeHolder settings = printer.Defaults();
            PutWords(*settings.Get(), {row.id, row.setting});
            const auto core = CreateFeatureCore(&printer.configurator, row.id);
            TicketText capabilities;
            ASSERT_TRUE(core->GetPrintCapabilities(settings.Get(), capabilities.Parser()));
            const std::string text = capabilities.Text();
            for (const char* part : row.says) EXPECT_THAT(text, testing::HasSubstr(part));
            for (const char* part : row.isSilentOn)
                EXPECT_THAT(text, testing::Not(testing::HasSubstr(part)));

            // Written once more, they define nothing twice.
            ASSERT_TRUE(core->GetPrintCapabilities(settings.Get(), capabilities.Parser()));
            EXPECT_EQ(capabilities.Text().size(), text.size());
        }
    }
};
