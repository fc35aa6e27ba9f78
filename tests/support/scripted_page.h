// Features without the driver's own pages: on a page of a sheet, or in a dialog. They are asked and
// told what a page would ask and tell them, and what they report is written down.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "blocks/block_access.h"
#include "controls/dialog_template.h"
#include "controls/dialog_units.h"
#include "controls/tooltips.h"
#include "core/dev_mode_holder.h"
#include "framework/feature_dialog.h"
#include "framework/feature_interface.h"
#include "framework/page_interface.h"
#include "interfaces/configurator_interface.h"
#include "platform/text/text_conversion.h"
#include "platform/window_library/property_page.h"
#include "platform/xml/dom_interfaces.h"
#include "printer/feature_names.h"

// Plays the part of a page for a row of features, so that they can run in a sheet or a dialog
// without the driver's own pages. Fill creates their controls from top to bottom, Route passes
// messages to the feature that owns the control, and the features report back through
// OnDataChanged and OnDataChanging. Those reports become lines that TakeReports hands over.
// Changes go into `working`, which the caller owns, and are described against `original`, a clone
// made at construction. ScriptedPage and ScriptedDialog add the window.
class FeatureShelf : public IFeaturePage, public IPSPBase {
public:
    FeatureShelf(IConfigurator& configurator, IDevMode& working, const std::vector<DWORD>& ids)
        : configurator(configurator),
          working(working),
          original(working.Clone(&working, kPlainCopy)) {
        for (const DWORD id : ids) features.push_back(CreateFeature(&configurator, id));
    }

    // In dialog units, with a margin on every side.
    SIZE GetShelfSize() {
        // A gap is counted after each feature and the last one is taken back. Heights of 20 and 30
        // give 7 + 25 + 35 - 5 + 7 = 69. The width is that of the first feature, so the list of
        // ids must not be empty and its widest feature should come first.
        int height = kMargin;
        for (const auto& feature : features) height += feature->GetHeight(&working) + kGap;
        return {features.front()->GetWidth(&working) + 2 * kMargin, height - kGap + kMargin};
    }

    // One below the other.
    void Fill(HWND window, IToolTipSupport& toolTips) {
        page = window;
        tips = &toolTips;
        // Positions run in pixels, while the features state their sizes in dialog units, so each
        // size is converted for this window.
        int top = DLUToPixelsY(window, kMargin);
        BYTE index = kFirstIndex;
        for (const auto& feature : features) {
            const int left = DLUToPixelsX(window, kMargin);
            const RECT rect{left, top, left + DLUToPixelsX(window, feature->GetWidth(&working)),
                            top + DLUToPixelsY(window, feature->GetHeight(&working))};
            ComPtr<IXMLDOMNode> node;
            configurator.GetLayoutNode(node.Receive(),
                                       FeatureIdNameMap::GetName(feature->GetFeatureId()));
            feature->Create(window, node.Get(), rect, &working, this, index++);
            // Gives the feature its page, through which it can enter itself by AddFeature. Refresh
            // and OnDataChanged go through that list of attached features, not through `features`.
            feature->AttachToPage(this);
            top = rect.bottom + DLUToPixelsY(window, kGap);
        }
        Refresh();
    }

    void Refresh() {
        // All features load before the first one updates its state, so that no state is worked out
        // while others still show old values.
        for (IFeature* feature : attached) feature->LoadFromSettings(&working);
        for (IFeature* feature : attached) feature->UpdateState(&working);
    }

    // To the feature whose index the control's id carries.
    BOOL Route(HWND window, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result) {
        // Commands carry the control's id in wParam; notifications, help and scrolling carry it,
        // or the control's window, behind lParam.
        UINT id = LOWORD(wParam);
        if (message == WM_NOTIFY) id = static_cast<UINT>(reinterpret_cast<NMHDR*>(lParam)->idFrom);
        if (message == WM_HELP)
            id = static_cast<UINT>(reinterpret_cast<HELPINFO*>(lParam)->iCtrlId);
        if (message == WM_HSCROLL)
            id = static_cast<UINT>(GetDlgCtrlID(reinterpret_cast<HWND>(lParam)));
        // The high byte of an id is the feature's index. Control(0, 5) is 13 << 8 | 5 = 3333, and
        // 3333 >> 8 is 13 again. Ids such as IDOK shift to 0 and match no feature.
        for (const auto& feature : features)
            if (id >> 8 == feature->GetIndex())
                return feature->ProcessWindowMessage(window, message, wParam, lParam, result, 0);
        return FALSE;
    }

    // Id of a control by the feature's place on the shelf.
    static int Control(int feature, int localId) { return (kFirstIndex + feature) << 8 | localId; }

    // "PrintDensity: Dark", and "PrintDensity? Dark" while the mouse rests on the value; nothing
    // behind the mark stands for the value that the settings came with.
    std::vector<std::string> TakeReports() { return std::exchange(reports, {}); }

    // --- IPSPBase ---
    bool ReloadPendingFeatures(DWORD) override { return true; }
    // The value is saved before it is noted, as Note reads it from the settings, and before the
    // states are updated, which may depend on it. Without a feature just the states are updated.
    void OnDataChanged(IFeature* feature) override {
        if (feature) {
            feature->SaveToSettings(&working);
            Note(feature, ':', working);
        }
        for (IFeature* other : attached) other->UpdateState(&working);
    }
    void OnDataChanging(IFeature* feature) override {
        // The value under the mouse is tried on a clone, so hovering leaves the working settings
        // alone. The holder drops the clone at the end.
        const CDevModeHolder tried(working.Clone(&working, kPlainCopy));
        if (feature->SaveHoverToSettings(tried.Get())) Note(feature, '?', *tried.Get());
    }
    void GetPageSize(SIZE& size) override { size = GetShelfSize(); }

    // --- IFeaturePage ---
    IPSPBase* GetPageBase() override { return this; }
    // Null until Fill has been called.
    IToolTipSupport* GetToolTips() override { return tips; }
    IDevMode* GetWorkingDevMode() override { return &working; }
    // The clone from construction serves as both default and scratch settings.
    IDevMode* GetDefaultDevMode() override { return original.Get(); }
    IDevMode* GetScratchDevMode() override { return original.Get(); }
    HWND GetPageWindow() override { return page; }
    // The pointers are borrowed; `features` owns the objects and lives as long as the shelf.
    void AddFeature(IFeature* feature) override { attached.push_back(feature); }

    IConfigurator& configurator;
    IDevMode& working;
    std::vector<std::unique_ptr<IFeature>> features;

protected:
    static constexpr int kMargin = 7;

private:
    static constexpr int kGap = 5;
    // With 13 as the first index the ids start at 3328, clear of the small standard ones such as
    // IDOK and IDCANCEL.
    static constexpr BYTE kFirstIndex = 13;

    void Note(IFeature* feature, char mark, IDevMode& settings) {
        const std::string value = ToUtf8(feature->Compare(original.Get(), &settings));
        reports.push_back(ToUtf8(FeatureIdNameMap::GetName(feature->GetFeatureId())) + mark +
                          (value.empty() ? "" : " " + value));
    }

    const CDevModeHolder original;
    std::vector<IFeature*> attached;
    std::vector<std::string> reports;
    HWND page = nullptr;
    IToolTipSupport* tips = nullptr;
};

// A shelf on a property page that is its own tooltip support. Create makes the page from `m_psp`,
// so Run sets the template there first.
class ScriptedPage : public CPropertyPageImpl, public CToolTips, public FeatureShelf {
public:
    ScriptedPage(IConfigurator& configurator, IDevMode& working, const std::vector<DWORD>& ids)
        : CPropertyPageImpl(u"Settings"), FeatureShelf(configurator, working, ids) {}

    // As the only page of a sheet; whether the user pressed OK.
    bool Run() {
        // The holder has to outlive PropertySheetW, because the page uses this memory when its
        // window is made.
        const DialogTemplateHolder layout = BuildDialogTemplate(&configurator, GetShelfSize());
        m_psp.pResource = layout.get();
        m_psp.dwFlags |= PSP_DLGINDIRECT;
        HPROPSHEETPAGE handle = Create();
        PROPSHEETHEADERW header{};
        header.dwSize = sizeof header;
        header.pszCaption = u"Printing preferences";
        header.nPages = 1;
        header.phpage = &handle;
        // An error, which is -1, counts as not OK.
        return PropertySheetW(&header) == 1;
    }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override {
        if (message == WM_INITDIALOG) {
            // Tooltips start before Fill, since features get them at hand while their controls are
            // being created.
            StartToolTips(window);
            Fill(window, *this);
            return result = TRUE;
        }
        // The first handler that accepts a message ends the chain: the page itself, then the
        // features, then the tooltips.
        return CPropertyPageImpl::ProcessWindowMessage(window, message, wParam, lParam, result,
                                                       mapId) ||
               Route(window, message, wParam, lParam, result) ||
               HandleTipMessage(message, wParam, lParam);
    }
};

// The same shelf in a modal dialog. Here the features see a message before the dialog does, so the
// dialog gets what they leave, such as its own buttons.
class ScriptedDialog : public CFeatureDialog, public FeatureShelf {
public:
    ScriptedDialog(IConfigurator& configurator, IDevMode& working, const std::vector<DWORD>& ids)
        : CFeatureDialog(&configurator), FeatureShelf(configurator, working, ids) {}

    int Run(DialogButtons buttons = DialogButtons::OkCancel) {
        // The dialog has its own margin.
        const SIZE size = GetShelfSize();
        // The shelf's margin is taken off on both sides: a shelf of 100 by 69 asks for 86 by 55.
        return DoModal({size.cx - 2 * kMargin, size.cy - 2 * kMargin}, nullptr, buttons);
    }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override {
        return Route(window, message, wParam, lParam, result) ||
               CFeatureDialog::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
    }

protected:
    bool OnInitDialog() override {
        // The base class goes first, so that the dialog is set up before the features create their
        // controls in it.
        CFeatureDialog::OnInitDialog();
        SetTitle(u"More settings");
        Fill(m_hWnd, *this);
        return true;
    }
};
