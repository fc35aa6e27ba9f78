// The base of all dialogs: its buttons, its controls from a table, tips, help and what it refuses.
#include "controls/combo_box.h"
#include "controls/hover_buttons.h"
#include "core/arrays.h"
#include "framework/message_box.h"
#include "framework/picture_instructions.h"
#include "framework/value_fields.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/window_place.h"
#include "tests/support/kit_fixture.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

enum : BYTE {
    kFrame = 11,
    kSizeCaption,
    kSize,
    kCopiesCaption,
    kCopies,
    kArrows,
    kPortrait,
    kMore
};

// As a dialog of the driver looks: a table, and what its controls do.
class SizeDialog : public CFeatureDialog, public CHoverHandler {
public:
    explicit SizeDialog(IConfigurator& configurator)
        : CFeatureDialog(&configurator, u"Orientation") {}

    int Run(DialogButtons buttons = DialogButtons::OkCancel) {
        return DoModal({200, 70}, nullptr, buttons);
    }
    void Disable() {
        CCoreArrayEx<FeatureReason> reasons;
        reasons.Add(kReasonSetHDD);
        DisableAll(reasons);
    }

    void OnHover(UINT code) override { heard.push_back(MAKELONG(LOWORD(code), HIWORD(code))); }
    void OnHoverLeave(UINT) override { heard.push_back(0); }

    int refusals = 0;  // how often every button is to be refused
    std::vector<DWORD> heard;
    CFComboBox size;
    CValueField<> copies;
    CFRadio portrait;

protected:
    std::span<const SettingRow> GetRows() const override {
        static constexpr SettingRow kRows[] = {
            {kFrame, u"*", kGroup, {}},
            {kSize,
             u"RotateCombo",
             kInto<&SizeDialog::size>,
             {kColumn, 13, kRight - 6, 27},
             {kSizeCaption, u"Rotate", 12}},
            {kCopies,
             nullptr,
             kInto<&SizeDialog::copies, kArrows>,
             {kColumn, 32, kColumn + 44, 47},
             {kCopiesCaption, u"Degrees", 12}},
            {kPortrait, u"Portrait", kInto<&SizeDialog::portrait>, {12, 52, kColumn, 62}},
            {kMore, u"Mirror", kButton, {kRight - 56, 50, kRight - 6, kBottom - 6}},
        };
        return kRows;
    }
    bool OnInitDialog() override {
        CFeatureDialog::OnInitDialog();
        size.AddItem(u"Small", 5);
        size.AddItem(u"Large", 7);
        copies.SetRange(1, 99);
        copies.SetValue(1);
        return true;
    }
    bool OnOK() override { return Agrees(); }
    bool OnCancel() override { return Agrees(); }
    bool OnYes() override { return Agrees(); }
    bool OnNo() override { return Agrees(); }

private:
    bool Agrees() { return refusals-- <= 0; }
};

TEST_F(KitTest, ATableMakesTheControlsOfADialog) {
    SizeDialog dialog(printer);
    user.Do([&] {
        const RECT field = PlaceOf(kSize);
        EXPECT_EQ(field.left, 106);
        EXPECT_EQ(field.right, 7 + 200 - 6);
        EXPECT_EQ(PlaceOf(kSizeCaption).top, field.top + 3);
        EXPECT_EQ(TextOf(kPortrait), u"Portrait");
    });
    user.OpenCombo(kSize);
    user.Highlight(kSize, u"Large");
    user.Rest();
    user.Press(VK_RETURN);
    user.StepUp(kArrows, 2);
    user.Do([&] {
        EXPECT_EQ(dialog.size.GetSelectedItemData(), 7);
        EXPECT_EQ(dialog.copies.GetValue(), 3);
        EXPECT_THAT(dialog.heard, ElementsAre(MAKELONG(kSize, 1), 0));
    });
    user.MoveTo(kPortrait);
    user.Rest();
    user.Do([&] { EXPECT_EQ(dialog.heard.back(), DWORD{kPortrait}); });
    user.Press(VK_F1);
    user.Do([&] {
        EXPECT_THAT(TipNow(), testing::Eq(std::nullopt));
        dialog.Disable();
    });
    user.MoveTo(kSize);
    user.Rest();
    user.Do([] {
        EXPECT_EQ(TipNow().value().text, u"To use this setting:\n  Install a hard disk");
        EXPECT_FALSE(IsEnabled(kArrows));
    });
    user.Cancel();
    control.Record();
    EXPECT_EQ(dialog.Run(), IDCANCEL);
    EXPECT_THAT(control.GetCalls(u"ShowHelp"), testing::SizeIs(1));
}

TEST_F(KitTest, DialogsEndAsTheirButtonsSay) {
    const struct {
        DialogButtons buttons;
        std::vector<LPCWSTR> shown;
        LPCWSTR pressed;  // null: Esc
        int result;
    } cases[] = {
        {DialogButtons::Ok, {u"OK"}, u"OK", IDOK},
        {DialogButtons::Ok, {u"OK"}, nullptr, IDCANCEL},
        {DialogButtons::OkCancel, {u"OK", u"Cancel"}, u"Cancel", IDCANCEL},
        {DialogButtons::OkHelp, {u"OK", u"Help"}, u"OK", IDOK},
        {DialogButtons::OkCancelHelp, {u"OK", u"Cancel", u"Help"}, u"OK", IDOK},
        {DialogButtons::YesNo, {u"Yes", u"No"}, u"Yes", IDYES},
        {DialogButtons::YesNo, {u"Yes", u"No"}, u"No", IDNO},
        {DialogButtons::YesNo, {u"Yes", u"No"}, nullptr, IDCANCEL},
    };
    for (const auto& [buttons, shown, pressed, result] : cases) {
        // Refused once, the dialog stays; what was pressed then doesn't count the next time.
        for (const int refusals : {0, 1}) {
            SCOPED_TRACE(testing::Message() << int(buttons) << ", " << refusals << " refusals");
            SizeDialog dialog(printer);
            dialog.refusals = refusals;
            user.Do([&] {
                std::vector<std::u16string> texts;
                for (const HWND child : ChildWindows(GetActiveWindow()))
                    if (IsOfClass(child, u"BUTTON") && IsWindowVisible(child))
                        texts.push_back(WindowText(child));
                EXPECT_THAT(texts, testing::ElementsAreArray(shown));
            });
            for (int i = 0; i < refusals; ++i)
                user.Click(shown.back() == std::u16string(u"Help") ? u"OK" : shown.back());
            if (pressed)
                user.Click(pressed);
            else
                user.Press(VK_ESCAPE);
            EXPECT_EQ(dialog.Run(buttons), result);
        }
    }
}

TEST_F(KitTest, LockModeHasNoHelpAndAWideColumn) {
    control.Variant(u"c1", u"lock");
    printer.Load();
    SizeDialog dialog(printer);
    user.Do([] {
        EXPECT_FALSE(IsShown(u"Help"));
        EXPECT_EQ(PlaceOf(kSize).left, 166);
    });
    user.Ok();
    EXPECT_EQ(dialog.Run(DialogButtons::OkCancelHelp), IDOK);
}

TEST_F(KitTest, MessageBoxesAreAsHighAsTheirText) {
    const auto measure = [&](const std::u16string& text, WORD picture) {
        RECT box{};
        user.Do([&] { GetWindowRect(GetActiveWindow(), &box); });
        user.Ok();
        CFMessageBox(&printer, text, u"Note", picture).Show(nullptr);
        return box.bottom - box.top;
    };
    const int line = LineHeight(GetStockObject(DEFAULT_GUI_FONT));
    const int lowest = measure(u"One line", 0);
    EXPECT_EQ(measure(u"One\nTwo\nThree", 0), lowest + 2 * line);
    EXPECT_GE(measure(u"One line", 4328), lowest + 64);

    // Which of them shows, the settings say.
    for (const auto& [warning, begin] : {std::pair(1, u"The paper lies with its long edge"),
                                         std::pair(2, u"The paper lies with its short edge")}) {
        user.Do([&] { EXPECT_TRUE(TextOf(11).starts_with(begin)) << ToUtf8(TextOf(11)); });
        user.Ok();
        ShowStaplePositionBox(&printer, static_cast<DWORD>(warning), nullptr);
    }
    ShowStaplePositionBox(&printer, 0, nullptr);
}

TEST_F(KitTest, InstructionsStandBesideTheirPictures) {
    CShowMessageDlg dialog(&printer);
    user.Do([] {
        for (const auto& [picture, text] : {std::pair(1154, 1151), {1155, 1152}, {1156, 1153}}) {
            EXPECT_GT(PlaceOf(picture).bottom, PlaceOf(picture).top);
            EXPECT_EQ(PlaceOf(text).top, PlaceOf(picture).top);
            EXPECT_NE(TextOf(text), u"");
        }
    });
    user.Ok();
    dialog.Show(nullptr);
}

}  // namespace
