// The overlay's file on the document's sheet.
#include "blocks/block_access.h"
#include "blocks/watermark_blocks.h"
#include "platform/files/file_access.h"
#include "platform/windows/input.h"
#include "tests/support/sheet_fixture.h"
#include "tests/support/temporary_folder.h"

namespace {

using OverlaySheet = SheetTest;

// A ticket or a program can name any file as the overlay that is to be made.
TEST_F(OverlaySheet, DeletesNoFileThatTheUserDidNotChoose) {
    const TemporaryFolder folder;
    folder.Write("report.txt", "precious");
    machine->drives[u'c'] = {folder.Path(), true};
    settings.Attach(host.CreateDevMode(&printer, nullptr, true));
    WriteBlock(settings.Get(), kFeatureOverlay, OverlayData{kOverlayCreate, 0, u"c:\\report.txt"});

    user.PickTab(u"Effects");
    user.Choose(Field(u"File"), u"Edit the list…");
    user.Do([] { EXPECT_EQ(WindowText(GetActiveWindow()), u"Overlays"); });
    user.Ok();
    user.Ok();
    EXPECT_TRUE(ShowDocument());
    EXPECT_EQ(ReadBlock<OverlayData>(settings.Get(), kFeatureOverlay).Mode, kOverlayCreate);
    EXPECT_TRUE(ReadWholeFile(u"c:\\report.txt"));
}

}  // namespace
