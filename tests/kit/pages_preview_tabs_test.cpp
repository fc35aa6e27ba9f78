// Tabs between live pictures. Ordinary settings stand for the pictures here.
#include "features/previews/preview_tabs.h"
#include "tests/support/document_sheet.h"

namespace {

// Checks tabs that show one setting at a time and remember which one the user picked. The
// constructor points the tabs of two managers at ordinary settings, AddTabs puts such a manager on
// the active page, and PickPicture clicks a tab with mouse messages. The user's steps are given
// first, and ShowDocument then opens the sheet on which they run.
class PreviewTabs : public DocumentSheetTest {
protected:
    // Three tabs on one page, one on another.
    PreviewTabs() {
        control.SetAttribute(u"PreviewManager2", u"LayoutTab", u"ID", u"DarkenText");
        control.SetAttribute(u"PreviewManager2", u"DeviceTab", u"ID", u"BannerSheet");
        control.SetAttribute(u"PreviewManager2", u"PresetTab", u"ID", u"Unknown");
        control.SetAttribute(u"PreviewManager2", u"DetailsTab", u"ID", u"AllTextBlack");
        // The second manager gets a setting for this tab alone, so tab 1, picked on the other
        // page, has no counterpart here.
        control.SetAttribute(u"PreviewManager", u"LayoutTab", u"ID", u"JamReprint");
        for (const LPCWSTR tab : {u"DeviceTab", u"PresetTab", u"DetailsTab"})
            control.SetAttribute(u"PreviewManager", tab, u"ID", u"");
    }

    // To the page that is shown, which loads them.
    void AddTabs(DWORD featureId) {
        user.Do([=, this] {
            CPage& page = *Data().m_pages[ActivePageIndex()];
            auto* tabs = new CTabbedPreviewMngr(&printer, featureId);
            tabs->Create(page.GetPageWindow(), nullptr, {20, 170, 380, 260},
                         page.GetWorkingDevMode(), &page, page.TakeIndex());
            // The page was loaded before the tabs existed, so the refresh has to come after they
            // are attached.
            tabs->AttachToPage(&page);
            page.RefreshAllFeatures();
        });
    }
    void PickPicture(int tab) {
        user.Do([=, this] {
            RECT place{};
            const HWND window = tabs.Find();
            SendMessageW(window, TCM_GETITEMRECT, static_cast<WPARAM>(tab),
                         reinterpret_cast<LPARAM>(&place));
            // The tab's rectangle is in the control's own coordinates, so 5 pixels right of its
            // left edge hits that tab.
            SendMessageW(window, WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(place.left + 5, 5));
            SendMessageW(window, WM_LBUTTONUP, 0, MAKELPARAM(place.left + 5, 5));
        });
    }

    // Settings have tabs too; those of the pictures were added last.
    const ControlName tabs{"tabs of the pictures", [](HWND) {
                               HWND last = nullptr;
                               for (const HWND child : ChildWindows(ActivePage()))
                                   if (IsOfKind(child, u"SysTabControl32")) last = child;
                               return last;
                           }};
};

TEST_F(PreviewTabs, ShowOnePictureAndKeepTheUsersChoice) {
    user.PickTab(u"Colour");
    AddTabs(kFeaturePreviewManager2);
    user.Do([this] {
        EXPECT_EQ(RowsOf(tabs).size(), 3u) << "without the unknown one";
        EXPECT_TRUE(IsShown(u"Darken text"));
        EXPECT_FALSE(IsShown(u"Banner page"));
    });
    // Tab 0 is DarkenText and tab 1 is BannerSheet.
    PickPicture(1);
    user.Do([] { EXPECT_TRUE(IsShown(u"Banner page") && !IsShown(u"Darken text")); });

    // A page with fewer tabs begins with its first one.
    user.PickTab(u"Finishing");
    AddTabs(kFeaturePreviewManager);
    user.Do([this] {
        EXPECT_EQ(SelectedRow(tabs), 0);
        EXPECT_TRUE(IsShown(u"Reprint after a paper jam"));
    });
    // The visit to the page with one tab must not have overwritten the choice made here.
    user.PickTab(u"Colour");
    user.Do([] { EXPECT_TRUE(IsShown(u"Banner page")); });
    user.Cancel();
    ShowDocument();

    user.PickTab(u"Colour");
    AddTabs(kFeaturePreviewManager2);
    // The choice outlives the sheet, even one closed with Cancel: these tabs are new and still
    // begin with tab 1.
    user.Do([this] { EXPECT_EQ(SelectedRow(tabs), 1); });
    // Since the choice is kept, the test puts it back to the first tab before it ends.
    PickPicture(0);
    user.Cancel();
    ShowDocument();
}

}  // namespace
