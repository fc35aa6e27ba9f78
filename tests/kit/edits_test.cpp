// Edits that keep rules: what they take, and what they do with the rest.
#include "controls/edit_rules.h"
#include "controls/parse_edit.h"
#include "framework/value_fields.h"
#include "tests/support/control_page.h"
#include "tests/support/kit_fixture.h"

namespace {

using testing::IsEmpty;

template <class Rule>
Rule With(bool Rule::*flag) {
    Rule rule;
    rule.*flag = true;
    return rule;
}

TEST(EditRules, DecideOnWholeTexts) {
    const CEditHandlerSimple digits;
    const CEditHandlerAngle angle;
    const CPageRangeHandler pages;
    const CAlfaNumericHandler letters;
    const auto ascii = With(&CAlfaNumericHandler::m_isExtended);
    const auto path = With(&CAlfaNumericSlashHandler::m_isExtended);
    const CKoreanSupportHandler western;
    const auto korean = With(&CKoreanSupportHandler::m_hasKorean);
    const auto world = With(&CKoreanSupportHandler::m_hasAllLanguages);
    const CRestrictedSymbolsHandler noTags(u"<>");
    const struct {
        const CEditHandler& rule;
        std::vector<LPCWSTR> good;
        std::vector<LPCWSTR> bad;
    } cases[] = {
        {digits, {u"", u"007"}, {u"1a", u"-1", u" "}},
        {angle, {u"-", u"-90", u"45"}, {u"", u"4-5"}},
        {pages,
         {u"", u"1-5,7,9-12", u"-3", u"3-", u","},
         {u"1-5-7", u"1,,2", u"1,-5", u"1-,5", u"12345", u"1 2"}},
        {letters, {u"Ab1"}, {u"a b", u"a/b", u"a_b"}},
        {ascii, {u"a b_#"}, {u"a/b", u"a\\b", u"\x00E9"}},
        {path, {u"a/b\\c"}, {u"\x00E9"}},
        {western, {u"abc"}, {u"\x00E9", u"\xAC00"}},
        {korean, {u"abc\xAC00"}, {u"\x00E9", u"\x3042"}},
        {world, {u"\x3042\x00E9"}, {}},
        {noTags, {u"", u"a&b"}, {u"a<b", u">"}},
    };
    for (const auto& [rule, good, bad] : cases) {
        for (const LPCWSTR text : good) EXPECT_TRUE(rule.IsValidText(text)) << ToUtf8(text);
        for (const LPCWSTR text : bad) EXPECT_FALSE(rule.IsValidText(text)) << ToUtf8(text);
    }
}

TEST(EditRules, LengthsInBothUnits) {
    MachineScope machine;
    machine->userLocale.decimalSeparator = u",";
    CEditHandlerInchMetric rule;
    rule.SetRange(0, 5000);
    const struct {
        bool inches;
        LPCWSTR typed;
        int tenths;
        LPCWSTR shown;
    } cases[] = {
        {false, u"21", 210, u"21"},     {false, u"900", 5000, u"500"},
        {true, u"1", 254, u"1,00"},     {true, u"1,5", 381, u"1,50"},
        {true, u",5", 127, u"0,50"},    {true, u"1,", 254, u"1,00"},
        {true, u"1,239", 312, u"1,23"}, {true, u"99999999999", 5000, u"19,69"},
    };
    for (const auto& [inches, typed, tenths, shown] : cases) {
        SCOPED_TRACE(ToUtf8(typed));
        rule.SetInches(inches);
        EXPECT_TRUE(rule.IsValidText(typed));
        EXPECT_EQ(rule.SetText(typed), tenths);
        EXPECT_EQ(rule.Format(tenths), shown);
    }
    EXPECT_FALSE(rule.IsValidText(u"1.5"));
    EXPECT_FALSE(rule.IsValidText(u"1,2,3"));
    rule.Format(254);
    EXPECT_EQ(rule.Step(1), u"1,04") << "a millimetre";
}

class EditTest : public KitTest {
protected:
    ControlParent Parent() { return {page->root, GetStockObject(DEFAULT_GUI_FONT)}; }
    static std::u16string Balloon(HWND edit) {
        const BalloonTip* tip = ShownBalloonTip(edit);
        return tip ? tip->text : u"";
    }
    void Select(HWND edit, int from, int to) {
        user.Do([=] {
            SetFocus(edit);
            SendMessageW(edit, EM_SETSEL, static_cast<WPARAM>(from), to);
        });
    }
    void Expect(HWND edit, const std::u16string& text, const std::u16string& balloon = u"") {
        user.Do([=] {
            EXPECT_EQ(WindowText(edit), text);
            EXPECT_EQ(Balloon(edit), balloon);
        });
    }
    void TearDown() override {
        page.reset();
        KitTest::TearDown();
    }

    std::unique_ptr<ControlPage> page = std::make_unique<ControlPage>();
};

TEST_F(EditTest, APasswordTakesOnlyWhatItsRuleAllows) {
    const CDigitEditHandler digits;
    CFPassEdit edit;
    edit.Create(Parent(), {.text = u"1234"}, {0, 0, 100, 20}, 1);
    edit.AddHandler(&digits);
    edit.SetBalloonTip(u"Digits only", u"Enter digits");
    edit.SetLimitText(4);

    Select(edit, 4, 4);
    user.Type(u"5");
    Expect(edit, u"1234");  // full
    Select(edit, 0, 4);
    user.Type(u"x");
    Expect(edit, u"1234", u"Enter digits");
    user.Type(u"9");
    Expect(edit, u"9");
    user.Press(VK_BACK);
    user.Paste(u"12345678\r\n9");
    Expect(edit, u"1234");
    Select(edit, 1, 2);
    user.Paste(u"a");
    Expect(edit, u"1234", u"Enter digits");
    // Another program holds the clipboard: the selected text stays.
    user.Do([&] { machine->clipboard.busy = true; });
    user.Press('V', {.control = true});
    Expect(edit, u"1234");
    user.Do([&] { machine->clipboard.busy = false; });
    user.Run();
}

TEST_F(EditTest, ANumberStaysInItsRange) {
    CValueField<> field;
    field.Create(Parent(), {.text = u""}, {0, 0, 100, 20}, 1);
    field.SetBalloonTip(u"Digits only", u"Enter digits");
    field.SetRange(5, 200);
    field.SetValue(1000);
    Expect(field, u"200");
    user.Do([&] { EXPECT_FALSE(field.TakeChange()) << "nobody typed"; });

    Select(field, 0, 3);
    user.Type(u"7x");
    Expect(field, u"7", u"Enter digits");
    user.Do([&] {
        EXPECT_TRUE(field.TakeChange());
        EXPECT_FALSE(field.TakeChange());
    });
    user.Type(u"777");  // the third digit no longer fits
    Expect(field, u"777");
    user.Do([&] { SetFocus(page->root); });
    Expect(field, u"200");
    Select(field, 0, 3);
    user.Press(VK_BACK);
    user.Do([&] { SetFocus(page->root); });
    Expect(field, u"5");
    Select(field, 0, 1);
    user.Paste(u"66");
    Expect(field, u"66");
    user.Run();

    // Systems before 5.1 have no balloons.
    const struct {
        VersionFacts version;
        bool hasBalloon;
    } cases[] = {{{5, 0}, false}, {{5, 1}, true}, {{6, 0}, true}, {{10, 0}, true}};
    for (const auto& [version, hasBalloon] : cases) {
        machine->version = version;
        SendMessageW(field, EM_HIDEBALLOONTIP, 0, 0);
        Select(field, 0, 0);
        user.Type(u"x");
        user.Run();
        EXPECT_EQ(!Balloon(field).empty(), hasBalloon) << version.major << "." << version.minor;
    }
}

}  // namespace
