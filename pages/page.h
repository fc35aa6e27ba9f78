// A property page: settings laid out from the printer's description, and the way of every change
// from a control to all settings that it concerns.
#pragma once

#include "core/xml_document.h"
#include "framework/feature_interface.h"
#include "framework/page_interface.h"
#include "pages/page_controls.h"
#include "pages/page_scroller.h"
#include "pages/property_page.h"
#include "pages/sheet_data.h"

struct PageItem;
struct WINDOWPOS;

// Commands of the sheet's own buttons.
inline constexpr WORD kResetAllButton = 5555;
inline constexpr WORD kStatusMonitorButton = 5556;
// Posted to a page: the printer's model was changed, or the pages were built again.
inline constexpr UINT kPagesToBuild = 0x402;

class CPage final : public CPropertyPageEx, public IPSPBase, public IFeaturePage {
public:
    CPage(CCommonPageData& data, std::u16string_view id);
    ~CPage();

    const std::u16string& GetName() const { return m_id; }
    CCommonPageData& GetData() const { return m_data; }
    IConfigurator* GetConfigurator() const { return m_data.GetConfigurator(); }
    std::u16string GetPageText(std::u16string_view key) const;

    // --- Size, in dialog units ---
    void GetPageSize(SIZE& size) override;  // measures the page at the first call
    bool HasItems();                        // measures it too
    SIZE GetItemsSize() const { return m_itemsSize; }
    SIZE GetPreviewSize() const { return m_previewSize; }
    SIZE GetContentSize() const;          // of both, with margins
    void ApplyUnifiedLayout(int height);  // all pages of a sheet are equally high

    // --- What features and page controls need ---
    ControlParent GetControlParent();
    IPSPBase* GetPageBase() override { return this; }
    IToolTipSupport* GetToolTips() override { return this; }
    IDevMode* GetWorkingDevMode() override { return m_data.GetWorking(); }
    IDevMode* GetDefaultDevMode() override { return m_data.GetDefaults(); }
    IDevMode* GetScratchDevMode() override { return m_data.GetScratch(); }
    HWND GetPageWindow() override { return m_hWnd; }
    int GetScrollPosition() override { return m_scroller.GetPosition(); }
    void AddFeature(IFeature* feature) override;
    IFeature* FindFeature(DWORD featureId) const;
    // For items that are made while the page exists.
    BYTE TakeIndex() { return ++m_lastIndex; }

    // --- The way of a change ---
    void OnDataChanging(IFeature* feature) override;
    void OnDataChanged(IFeature* feature) override { OnDataChangedEx(feature, {}); }
    // The further ids are features whose settings were changed already.
    void OnDataChangedEx(IFeature* feature, const std::vector<DWORD>& featureIds);
    bool ReloadPendingFeatures(DWORD unused) override;
    // Takes all settings of another object but for the name of the printer.
    void LoadDevMode(IDevMode* settings);
    // Gives a feature back the setting of the document.
    void CopyFeatureData(DWORD featureId);
    void RefreshAllFeatures();
    const ChangesList& GetChangesList(bool recompute);
    void ShowFeaturePage(DWORD featureId) const;

    // --- Items with an index in the range ---
    std::vector<IFeature*> CollectFeatures(BYTE first, BYTE last) const;
    std::vector<std::u16string> CollectPopupIds(BYTE first, BYTE last) const;

    // The printer's model was changed under the page. It shows what it shows until its window goes.
    void Retire();
    // Tells the print system's sheet that the settings were taken.
    void ReportApplied(const SheetRequest& sheet) const;

    // Set by whoever hands the page to the print system.
    LONG_PTR m_hSheetPage = 0;
    bool m_mayShow = true;            // false: the sheet closes at once
    bool m_defaultStartPage = false;  // the model opens the sheet with this page

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    bool OnSetActive() override;
    bool OnKillActive() override;
    bool OnQueryCancel() override;
    void OnHelp() override;

private:
    XmlNode GetPageNode() const;
    bool HasContent() const;
    bool IsLockMode() const;

    // --- Creation ---
    bool OnInitDialog();
    void AddSheetButtons(HWND sheet);
    void CreateControls(const XmlNode& layout);
    void CreateItem(PageItem& item, const RECT& place);
    void CreateLockBox(IFeature* feature, const RECT& place);
    int GetItemsLeft() const;
    RECT GetPlace(const PageItem& item) const;
    RECT GetPreviewPlace() const;

    // --- Messages ---
    bool RouteControlMessage(UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result);
    void FollowMouse(UINT controlId);
    bool DispatchToOwner(UINT id, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result);
    void OnHelpMessage(HELPINFO& info);
    void OnPlaceChanging(WINDOWPOS& place);
    void OnScroll(WPARAM wParam, LPARAM lParam);
    void OnFocusMoved();
    void OnWheel(WPARAM wParam, LPARAM lParam);
    void OnStatusMonitor();
    void OnModelChangeMessage();

    // --- Changes ---
    // What RefreshFeatures does with the features; those shown in previews are apart.
    static constexpr unsigned kLoad = 1;
    static constexpr unsigned kUpdateState = 2;
    static constexpr unsigned kLoadPreviewed = 4;
    static constexpr unsigned kUpdatePreviewed = 8;
    void RefreshFeatures(unsigned what);
    void RefreshPageControls();
    void Refresh();
    bool IsStillChanging(const IFeature* changed);
    std::vector<DWORD> ResolveConflicts(IFeature* changed);
    void LoadPendingFeatures();
    CDevModeHolder CopyForTrial(IDevMode* source) const;

    // --- OK and Apply ---
    LRESULT OnApplyNotification(PSHNOTIFY& notification);
    bool OnApplyFeatures() const;
    bool IsLastToApply() const;
    void ApplySheet();
    void UpdateLastUsedPreset() const;
    void ValidateAll() const;
    void Commit();

    // --- A page that is a dialog of its own ---
    void StartModalDialog();
    void OnOk();
    void OnClose();

    // --- Locks of the administrator ---
    IFeature* FindLockedFeature(HWND box) const;  // null for other windows
    void SetLock(DWORD featureId, bool isLocked);
    void OnLockBoxClicked(WORD code, WORD id, HWND box);
    void UpdateLockBoxes();
    void OnResetAll();

    CCommonPageData& m_data;
    const std::u16string m_id;
    std::u16string m_title;
    SIZE m_itemsSize{};
    SIZE m_previewSize{};
    PageScroller m_scroller;
    BYTE m_lastIndex = 0;
    bool m_isRetired = false;
    const IFeature* m_lastChanged = nullptr;  // only to compare
    UINT m_underMouse = 0;                    // index of the feature that hears the mouse; 0: none

    std::vector<std::unique_ptr<IFeature>> m_features;
    std::vector<std::unique_ptr<CPageControl>> m_controls;
    std::map<IFeature*, HWND> m_lockBoxes;
};

// For features that need more of their page than a feature usually does. They are shown on pages of
// the driver's sheets only.
inline CPage& PageOf(IFeaturePage& page) {
    return static_cast<CPage&>(page);
}
