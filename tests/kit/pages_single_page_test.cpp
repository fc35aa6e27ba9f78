// Pages with features that refuse or meddle, and a page without a sheet.
#include "pages/page.h"
#include "controls/dialog_template.h"
#include "framework/feature.h"
#include "pages/popup_button.h"
#include "platform/dialogs/dialog_template.h"
#include "platform/windows/input.h"
#include "tests/support/document_sheet.h"

namespace {

// Checks how a page copes with a feature that refuses to be applied or changes settings while it
// is loaded, and that a page works as a dialog without a sheet. Meddler causes both kinds of
// trouble, and Invite adds it to a page of the open sheet. Steps of the user are given before
// ShowDocument, which opens the sheet they act on.
class Meddler : public CFeature {
public:
    explicit Meddler(IConfigurator* configurator) : CFeature(configurator, kFeaturePaperType) {}

    int GetHeight(IDevMode*) override { return 0; }
    // Writes to the print order, which isn't this feature's own setting, so a test can see where
    // the change ends up.
    bool LoadFromSettings(IDevMode* settings) override {
        return WriteBlock(settings, kFeaturePrintOrder, WORD{2});
    }
    bool SaveToSettings(IDevMode*) override { return true; }
    // Refuses as many calls as refusals says: with 1, the first call compares 1 and fails, the
    // next compares 0 and passes, and so do those after it.
    bool Apply() override { return refusals-- <= 0; }

    int refusals = 0;
};

class SinglePage : public DocumentSheetTest {
protected:
    // Adds the feature to the first page of a document's sheet.
    Meddler& Invite(CPage& page) {
        auto* feature = new Meddler(&printer);
        page.AddFeature(feature);
        return *feature;
    }
};

TEST_F(SinglePage, ARefusalKeepsTheSheetOpenAndNothingIsStored) {
    user.PickTab(u"Paper");
    user.Click(u"Collate copies");
    user.Do([this] { Invite(*Data().m_pages[ActivePageIndex()]).refusals = 1; });
    user.Ok();
    user.Do([] {
        // Still the value from before the click, as the refused OK has passed nothing on to the
        // document.
        EXPECT_EQ(ReadBlock<WORD>(Data().GetDocument(), kFeatureCollate), 1);
        EXPECT_FALSE(Data().m_wasApplied);
    });
    // The one refusal is used up, so this OK goes through and closes the sheet.
    user.Ok();
    ShowDocument();
}

// A feature that corrects what it is shown doesn't reach the document.
TEST_F(SinglePage, GivingBackASettingLeavesTheDocumentAlone) {
    user.Do([this] {
        CPage& page = *Data().m_pages[1];
        Invite(page);
        // The ID is the one Meddler was made with, so it takes part and tries to set the print
        // order to 2.
        page.CopyFeatureData(kFeaturePaperType);
        EXPECT_EQ(ReadBlock<WORD>(Data().GetDocument(), kFeaturePrintOrder), 0);
    });
    user.Cancel();
    ShowDocument();
}

// A preset knows nothing of the printer's trays.
TEST_F(SinglePage, OtherSettingsLeaveTheTraysAlone) {
    user.Do([this] {
        IDevMode* working = Data().GetWorking();
        const AdvancedTrayOptionEntry tray{2, 9, kAnyPaper, 1};
        working->SetFeatureData(kFeatureAdvancedTrayOptions, &tray, sizeof(tray));
        const CDevModeHolder preset(host.CreateDevMode(&printer, working->GetDevModePtr(), false));
        WriteBlock(preset.Get(), kFeatureCollate, WORD{0});
        Data().m_pages[ActivePageIndex()]->LoadDevMode(preset.Get());
        // Shows that the preset was really loaded; otherwise the tray would prove nothing by still
        // being there.
        EXPECT_EQ(ReadBlock<WORD>(working, kFeatureCollate), 0);
        EXPECT_TRUE(working->FindAdvancedTrayOption(2));
    });
    user.Cancel();
    ShowDocument();
}

// Its tip would be the key under which there is none.
TEST_F(SinglePage, AButtonWithoutATipShowsNone) {
    // Declared outside the step, so that the button outlives it and is still there when the mouse
    // rests on it.
    std::optional<CPopupButton> button;
    user.Do([&] {
        CPage& page = *Data().m_pages[ActivePageIndex()];
        button.emplace(page, u"Nameless", page.TakeIndex(), u"Output");
        button->Create({1, 1, 9, 9});  // in the margin, where no setting has a tip
    });
    user.MoveTo(u"Nameless");
    user.Rest();
    user.Do([] { EXPECT_FALSE(TipNow()); });
    user.Cancel();
    ShowDocument();
}

TEST_F(SinglePage, CanBeADialogOfItsOwn) {
    SheetRequest request;
    request.configurator = &printer;
    request.settings.document = Settings();
    // The settings must be completed before Init, which is handed the request by a move.
    ASSERT_TRUE(CompleteSettings(&printer, request.settings, SheetKind::Document, true, 0));
    CCommonPageData data;
    data.Init(std::move(request), FeatureIdList());
    CPage page(data, u"Finishing");
    SIZE size{};
    page.GetPageSize(size);
    const DialogTemplateHolder layout =
        CreateDialogTemplate(size, WS_POPUP | WS_CAPTION | DS_MODALFRAME, WS_EX_DLGMODALFRAME);
    // Both steps are given beforehand, because DialogBoxIndirectParamW returns only once the
    // dialog has ended, here through the posted IDOK.
    user.Do([] { EXPECT_TRUE(IsEnabled(u"Booklet finishing")); });
    user.Do([] { PostMessageW(GetActiveWindow(), WM_COMMAND, IDOK, 0); });
    // The parameter is the page's PROPSHEETPAGE, as a property sheet would pass it, so the page's
    // own dialog procedure can serve here unchanged.
    EXPECT_EQ(DialogBoxIndirectParamW(nullptr, layout.get(), nullptr, page.m_psp.pfnDlgProc,
                                      reinterpret_cast<LPARAM>(&page.m_psp)),
              IDOK);
}

}  // namespace
