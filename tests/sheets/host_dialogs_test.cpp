// What the host asks the driver to show outside of its sheets.
#include "blocks/colour_blocks.h"
#include "blocks/eco_blocks.h"
#include "blocks/watermark_blocks.h"
#include "core/registry.h"
#include "platform/dialogs/message_box.h"
#include "tests/support/sheet_fixture.h"
#include "tests/support/temporary_folder.h"

namespace {

// Calls the driver's core directly for the messages and confirmations that appear outside its
// sheets, and checks the answer returned and the text shown. Ask runs one such operation on the
// fixture's queue and passes its last argument on as an LPARAM, which is a text, a record or a
// DEVMODE, depending on the operation and type. Answers must be queued on user first, since the
// call returns only when its box is closed.
class HostDialogs : public SheetTest {
protected:
    using Operation = LONG (ICore::*)(HANDLE, LPCWSTR, DWORD, LPARAM);

    LONG Ask(Operation operation, DWORD type, const void* parameter = nullptr) {
        return (driver.Core().*operation)(queue, printer.GetQueueName(), type,
                                          reinterpret_cast<LPARAM>(parameter));
    }
    std::u16string LastBox() const { return user.ShownBoxes().back().text; }
};

TEST_F(HostDialogs, ShowTheirTextsAndTellTheAnswer) {
    // The percent sign must come through unchanged, as it would not if the text were used as a
    // format.
    constexpr LPCWSTR text = u"100% new";
    const struct {
        Operation operation;
        DWORD type;
        int answer;
        int suppressed;
        LPCWSTR shown;
    } cases[] = {
        {&ICore::UIShowMessage, 0, IDYES, IDNO, u"100% new"},
        {&ICore::UIShowMessage, 2, IDNO, IDNO, u"100% new"},
        {&ICore::UIShowMessage, 4, IDOK, IDCANCEL, u"Office Colour"},
        {&ICore::UIShowMessage, 5, IDYES, IDNO, u"Office Colour"},
    };
    for (const auto& [operation, type, answer, suppressed, shown] : cases) {
        SCOPED_TRACE(type);
        user.AnswerBox(answer);
        EXPECT_EQ(Ask(operation, type, text), answer);
        EXPECT_NE(LastBox().find(shown), std::u16string::npos) << ToUtf8(LastBox());
        // With popups suppressed no answer is queued, and the refusing one is expected: No, or
        // Cancel for type 4. Reset below lifts this before the next case.
        control.SetAttribute(u"Debug", {}, u"SUPPRESSPOPUPS", u"true");
        EXPECT_EQ(Ask(operation, type, text), suppressed);
        control.Reset();
    }
    // A type that the operation doesn't take and a failing load both give -1, which is no button's
    // number.
    EXPECT_EQ(Ask(&ICore::UIShowMessage, 3), -1);
    EXPECT_EQ(Ask(&ICore::ShowConfirmDlg, 5), -1);
    control.FailNext(u"Load");
    EXPECT_EQ(Ask(&ICore::UIShowMessage, 0, text), -1);
}

TEST_F(HostDialogs, ManualDuplexIsExplainedInPictures) {
    user.Ok();
    EXPECT_EQ(Ask(&ICore::UIShowMessage, 1), IDOK);
    user.CloseBox();
    EXPECT_EQ(Ask(&ICore::ShowConfirmDlg, 1), IDCANCEL);
}

// The user has asked to be asked.
TEST_F(HostDialogs, EcoPrintingIsConfirmedInAnyCase) {
    control.SetAttribute(u"Debug", {}, u"SUPPRESSPOPUPS", u"true");
    CRegistryHandlerEx(&printer).SetDword(u"ShowConfirmDlg", 1);
    EcoConfirmData question{};
    user.Click(u"No");
    EXPECT_EQ(Ask(&ICore::ShowConfirmDlg, 3, &question), IDNO);
    EXPECT_EQ(question.ShowDialog, 1u);
    // No click is queued for this call: without a record it answers Yes by itself.
    EXPECT_EQ(Ask(&ICore::ShowConfirmDlg, 3), IDYES);
}

TEST_F(HostDialogs, OverlaysAreComparedWithTheJob) {
    const TemporaryFolder folder;
    machine->drives[u'o'] = {folder.Path(), true};
    settings.Attach(host.CreateDevMode(&printer, nullptr, true));
    OverlayData overlay{1, 0, u"o:\\letter.ovp"};
    WriteBlock(settings.Get(), kFeatureOverlay, overlay);
    const DEVMODEW& job = *settings->GetDevModePtr();
    const auto write = [&](OverlayFileHeader header, std::size_t size = sizeof(OverlayFileHeader)) {
        // Writes the raw bytes of the header; a smaller size cuts the file short, as the case with
        // one byte less does.
        folder.Write("letter.ovp", {reinterpret_cast<const char*>(&header), size});
    };
    const auto ask = [&] { return Ask(&ICore::ShowConfirmDlg, 2, settings->GetDevModePtr()); };
    // Copies the job's values as they are now, so the same header no longer fits once the job's
    // quality is changed further down.
    const OverlayFileHeader fitting{kOverlayFileMagic, job.dmPaperSize, job.dmOrientation,
                                    job.dmPrintQuality};

    EXPECT_EQ(ask(), IDNO) << "no file";
    write(fitting, sizeof fitting - 1);
    EXPECT_EQ(ask(), IDNO) << "too short";
    write({0x12345678});
    EXPECT_EQ(ask(), IDNO) << "another kind of file";
    // The three refusals above must come without a box.
    EXPECT_THAT(user.ShownBoxes(), testing::IsEmpty());

    write(fitting);
    user.AnswerBox(IDYES);
    EXPECT_EQ(ask(), IDYES);
    EXPECT_EQ(LastBox(), u"Print with the overlay “o:\\letter.ovp”?");

    OverlayFileHeader other = fitting;
    // Only these two fields differ from the job, and the box lists just them.
    other.PaperSize = 8;
    other.Orientation = 2;
    write(other);
    user.AnswerBox(IDNO);
    EXPECT_EQ(ask(), IDNO);
    EXPECT_EQ(LastBox(),
              u"This overlay doesn’t fit the document:\no:\\letter.ovp\n\nIt was made with other "
              u"settings for:\n- Paper size\n- Orientation\n\nPrint with it all the same?");

    write(fitting);
    WriteBlock(settings.Get(), kFeatureQuality, QualityData{.Quality = 2});
    user.AnswerBox(IDNO);
    EXPECT_EQ(ask(), IDNO);
    EXPECT_THAT(ToUtf8(LastBox()), testing::HasSubstr("settings for:\n- Print quality\n"));
}

}  // namespace
