// What the model forbids, asked in each of the driver's ways.
#include "tests/host/tiny_host.h"

namespace {

// Marks the rows of the table that ask about a feature without one of its values. It picks the
// method to call and is never passed on as a value.
constexpr LONGLONG kWholeFeature = -1;

// Numbers, keywords and names are three ways to ask the same entries, so their answers have to
// agree.
TEST_F(TinyHost, AnswersConstraintQuestions) {
    const struct {
        DWORD feature;
        LONGLONG value;
        DWORD by;
        LONGLONG byValue;
        // The expected answer, which is true just where the deciding entry forbids.
        bool forbidden;
        // Whether an entry was handed out at all. Staples 2 on paper type 3 are allowed by an
        // entry, so this is true while forbidden is false; on type 4 no entry applies and both are
        // false.
        bool covered;
    } cases[] = {
        // Entries with values answer for values, the others for the whole feature.
        {kFeatureStapler, 1, kFeaturePaperSize, 256, true, true},
        {kFeatureStapler, 0, kFeaturePaperSize, 256, false, false},
        {kFeatureStapler, kWholeFeature, kFeaturePaperSize, 256, false, false},
        {kFeatureDuplex, kWholeFeature, kFeaturePaperType, 3, true, true},
        {kFeatureDuplex, 1, kFeaturePaperType, 3, false, false},
        // The first entry wins, and an exception covers its question too.
        {kFeatureStapler, 2, kFeaturePaperType, 3, false, true},
        {kFeatureStapler, 1, kFeaturePaperType, 3, true, true},
        {kFeatureStapler, 2, kFeaturePaperType, 5, true, true},
        {kFeatureStapler, 2, kFeaturePaperType, 4, false, false},
        // Keywords are no numbers, and ids can be anything.
        {kFeatureDuplex, kWholeFeature, kFeaturePaperSize, 1, false, false},
        {0, 1, 1000, 1, false, false},
    };
    for (const auto& test : cases) {
        // Starts as null in each round, or the entry of an earlier question could pass for an
        // answer to this one.
        ConfigConstraint* record = nullptr;
        const bool forbidden =
            test.value == kWholeFeature
                ? tiny.IsFeatureConstrained(test.feature, test.by, test.byValue, &record)
                : tiny.IsValueConstrained(test.feature, test.value, test.by, test.byValue, &record);
        EXPECT_EQ(forbidden, test.forbidden)
            << test.feature << "=" << test.value << " by " << test.by;
        EXPECT_EQ(record != nullptr, test.covered) << test.feature << "=" << test.value;
    }

    // The table asks about paper size 1 as a number and finds nothing, whereas the keyword Letter
    // does match.
    EXPECT_TRUE(tiny.IsFeatureConstrainedByKeyword(kFeatureDuplex, kFeaturePaperSize, u"Letter"));
    EXPECT_FALSE(tiny.IsFeatureConstrainedByKeyword(kFeatureDuplex, kFeaturePaperSize, u"A4"));
    // The same question as a row of the table, staples 1 by paper type 3, with both values given
    // as text. The answer must not depend on the form.
    EXPECT_TRUE(tiny.IsValueConstrainedByKeyword(kFeatureStapler, u"1", kFeaturePaperType, u"3"));
    EXPECT_TRUE(tiny.IsValueConstrainedByName(u"PaperSource", u"1", u"Lang", u"de"));
    EXPECT_FALSE(tiny.IsValueConstrainedByName(u"PaperSource", u"1", u"Lang", u"en"));

    // These ask whether an entry exists, not whether it applies now. Direction matters: paper size
    // restricts staples, but not the other way round.
    EXPECT_TRUE(tiny.HasConstraint(kFeatureStapler, kFeaturePaperSize));
    EXPECT_FALSE(tiny.HasConstraint(kFeaturePaperSize, kFeatureStapler));
    EXPECT_TRUE(tiny.HasValueConstraint(kFeatureStapler, 1, kFeaturePaperSize));
    EXPECT_FALSE(tiny.HasValueConstraint(kFeatureStapler, 0, kFeaturePaperSize));
    EXPECT_TRUE(tiny.IsEcoControlled(kFeatureDuplex));
    EXPECT_FALSE(tiny.IsEcoControlled(kFeatureTonerSave));  // the model lacks it
}

TEST_F(TinyHost, HandsOutTheEntryThatDecides) {
    ConfigConstraint* record = nullptr;
    // The returned answer is ignored, as the table above has checked it. What counts is the entry
    // behind it, from which callers can read further attributes.
    tiny.IsValueConstrained(kFeatureStapler, 1, kFeaturePaperSize, 256, &record);
    ASSERT_NE(record, nullptr);
    EXPECT_EQ(record->GetIntAttribute(u"CUSTOMPAPER"), 1);

    // Tickets ask an item which features it depends on.
    const ConfigItem* stapled = tiny.FindItem(kFeatureStapler, u"VALUE=%u", 1);
    ASSERT_NE(stapled, nullptr);
    EXPECT_EQ(stapled->GetConstraints().front()->GetName(), u"PaperSize");
    // Value 0 has an entry as well, although the table finds nothing against it for paper size
    // 256. Having constraints doesn't mean being forbidden.
    EXPECT_TRUE(tiny.FindItem(kFeatureStapler, u"VALUE=%u", 0)->GetConstraints().size() == 1);
}

TEST_F(TinyHost, TakesConstraintsFromATest) {
    // The model forbids duplex on paper type 3, as the table above shows. The added permission has
    // to win over that entry, and Reset must bring the old answer back. Null is passed where
    // nobody wants the entry.
    control.AddConstraint(u"<allow name='Duplex' by='PaperType' when='3'/>");
    EXPECT_FALSE(tiny.IsFeatureConstrained(kFeatureDuplex, kFeaturePaperType, 3, nullptr));
    control.Reset();
    EXPECT_TRUE(tiny.IsFeatureConstrained(kFeatureDuplex, kFeaturePaperType, 3, nullptr));
}

}  // namespace
