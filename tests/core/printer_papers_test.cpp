// Papers that a list offers: the model's, and custom ones that were stored.
#include <gmock/gmock.h>

#include "blocks/field_text.h"
#include "core/printer_data.h"
#include "core/registry.h"
#include "platform/spooler/printer_queues.h"
#include "platform/values/registry.h"
#include "platform/values/value_store.h"
#include "printer/paper_lists.h"
#include "tests/support/plain_configurator.h"
#include "tests/support/plain_dev_mode.h"

namespace {

using testing::ElementsAre;

// Sizes are in dots at 300 to the inch. Each paper but Letter and Hidden carries one attribute
// that changes how it is measured or sorted; Hidden is never among the options that the tests
// offer.
class PaperConfigurator : public PlainConfigurator {
public:
    PaperConfigurator() {
        Add(u"Letter", u"1", u"2550", u"3300");
        Add(u"Metric", u"9", u"2550", u"3300").SetAttribute(u"METRIC", u"true");
        Add(u"Envelope", u"20", u"1200", u"2850").SetAttribute(u"ENVELOPE", u"TRUE");
        Add(u"Large", u"8", u"3508", u"4961").SetAttribute(u"LARGE", u"true");
        Add(u"Hidden", u"11", u"1748", u"2480");
    }
    // The element is a member, so the pointer holds as long as the configurator does. Other
    // profile names get null.
    ConfigElement* GetProfile(LPCWSTR name) override {
        return name == std::u16string_view(u"PaperSize") ? &m_papers : nullptr;
    }
    LPCWSTR GetQueueName() override { return u"Office"; }
    DWORD GetCapabilityFlags() override { return flags; }

    DWORD flags = 0;

private:
    ConfigItem& Add(LPCWSTR name, LPCWSTR value, LPCWSTR width, LPCWSTR height) {
        ConfigItem& item = m_papers.AddItem(name, value);
        item.SetAttribute(u"WIDTH", width);
        item.SetAttribute(u"HEIGHT", height);
        return item;
    }

    ConfigElement m_papers;
};

std::vector<int> Values(const CustomPaperList& papers) {
    std::vector<int> values;
    for (const PaperSizeData* paper : papers) values.push_back(paper->Value);
    return values;
}

PaperSizeData Paper(WORD value, std::u16string_view name) {
    PaperSizeData paper{value, 1000, 500, {}, 0};
    SetFieldText(paper.Name, name);
    return paper;
}

class PrinterPapers : public testing::Test {
protected:
    PrinterPapers() { AddPrinterQueue({u"Office", u"LPT1:", {}, true}); }
    // Queue and stored values live outside the fixture, so papers kept by one test would otherwise
    // show up in the lists of another.
    ~PrinterPapers() override {
        RemovePrinterQueue(u"Office");
        ValueStore::Shared().UseMemory();
    }

    PaperConfigurator configurator;
    PlainDevMode settings;
};

TEST_F(PrinterPapers, OfTheModelAreSortedOutAsAsked) {
    CustomPaperList papers;
    // The settings offer no paper sizes yet, and without options there is no list, though the
    // profile has papers.
    EXPECT_FALSE(BuildPaperSizeLists(&configurator, &settings, &papers, nullptr, false));
    EXPECT_FALSE(HasVisibleEnvelopes(&configurator, &settings));

    // The list follows the profile's order, 1, 9, 20, 8, not the order given here. 77 falls out
    // because the profile doesn't know it, and 11 because the settings don't offer it.
    settings.options[kFeaturePaperSize] = {8, 20, 9, 1, 77};
    EXPECT_TRUE(HasVisibleEnvelopes(&configurator, &settings));
    EXPECT_TRUE(BuildPaperSizeLists(&configurator, &settings, &papers, nullptr, false));
    EXPECT_THAT(Values(papers), ElementsAre(1, 9, 20, 8));
    EXPECT_EQ(FieldText(papers[0]->Name), u"Letter");
    // Tenths of a millimetre: 2550 dots * 254 / 300 = 2159 and 3300 * 254 / 300 = 2794. The metric
    // paper has the same dots but is rounded to whole millimetres, hence 2160 and 2790.
    EXPECT_THAT((std::vector{papers[0]->Width, papers[0]->Length}), ElementsAre(2159, 2794));
    EXPECT_THAT((std::vector{papers[1]->Width, papers[1]->Length}), ElementsAre(2160, 2790));

    papers.RemoveAll();
    // With the last argument true and no list for envelopes, the large paper 8 is left out and
    // envelope 20 stays. Given a second list, the envelope moves there and 8 is back among the
    // papers.
    BuildPaperSizeLists(&configurator, &settings, &papers, nullptr, true);
    EXPECT_THAT(Values(papers), ElementsAre(1, 9, 20));
    papers.RemoveAll();
    CustomPaperList envelopes;
    BuildPaperSizeLists(&configurator, &settings, &papers, &envelopes, true);
    EXPECT_THAT(Values(papers), ElementsAre(1, 9, 8));
    EXPECT_THAT(Values(envelopes), ElementsAre(20));
}

TEST_F(PrinterPapers, StoredByTheUserAreFoundByTheirValue) {
    CRegistryHandler store(&configurator, u"UI", 0, nullptr);
    store.SetSection(u"PaperSizeCustom");
    // Index 2 is left out on purpose. The values are kUserCustomPaper + 7, + 6 and + 4; loading
    // stops at the gap, so the third is neither listed nor found by its value.
    for (const int index : {0, 1, 3}) {
        const PaperSizeData paper = Paper(kUserCustomPaper + 7 - index, u"Card");
        ASSERT_EQ(store.SetBinary(u"Data", &paper, sizeof(paper), index), ERROR_SUCCESS);
    }
    CustomPaperList papers;
    EXPECT_EQ(LoadCustomPaperList(&configurator, &papers, false), 2);
    EXPECT_THAT(Values(papers), ElementsAre(kUserCustomPaper + 7, kUserCustomPaper + 6));
    const auto found = FindCustomPaper(&configurator, kUserCustomPaper + 6);
    ASSERT_TRUE(found);
    EXPECT_EQ(FieldText(found->Name), u"Card");
    EXPECT_FALSE(FindCustomPaper(&configurator, kUserCustomPaper + 4));
}

// The printer's own papers serve users who have none, but not where every user has a list.
TEST_F(PrinterPapers, OfThePrinterStandIn) {
    PaperSizeData paper = Paper(kDeviceCustomPaper, u"");
    // The name fills its field with no terminator. Loading must put one at index 31, or a reader
    // of the name would run on into what follows it.
    std::fill(std::begin(paper.Name), std::end(paper.Name), u'x');
    // Written as the printer's data, not the user's, so it can turn up just when the last argument
    // of LoadCustomPaperList asks for the printer's papers.
    CPrinterRegistryHandler(&configurator, true)
        .SetData(u"UIPaperSizeDeviceCustomData0", REG_BINARY, &paper, sizeof(paper));
    CustomPaperList papers;
    EXPECT_EQ(LoadCustomPaperList(&configurator, &papers, true), 1);
    ASSERT_EQ(papers.GetSize(), 1);
    EXPECT_EQ(papers[0]->Name[31], u'\0');
    // The same record is still stored, so the 0 comes from the lock mode alone.
    configurator.flags = kCapabilityLockMode;
    EXPECT_EQ(LoadCustomPaperList(&configurator, &papers, true), 0);
}

TEST_F(PrinterPapers, HaveEachLimitFromTheNearestPlace) {
    ConfigElement element;
    element.SetAttribute(u"MAXWIDTH", u"2970");
    element.SetAttribute(u"MINHEIGHT", u"900");
    ConfigItem& item = element.AddItem(u"Manual", u"1");
    item.SetAttribute(u"MINHEIGHT", u"1000");
    // The item goes before its element, and the element before the built-in limits. Minimum height
    // is 1000 from the item although the element says 900, maximum width is 2970 from the element,
    // and 254 and 4830 are built in.
    const CustomPaperLimits limits = GetCustomPaperLimits(&element, &item);
    EXPECT_THAT((std::vector{limits.minWidth, limits.maxWidth, limits.minLength, limits.maxLength}),
                ElementsAre(254, 2970, 1000, 4830));
    // Without an element the built-in maximum of 3120 applies.
    EXPECT_EQ(GetCustomPaperLimits(nullptr).maxWidth, 3120);
}

}  // namespace
