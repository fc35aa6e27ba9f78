// What the pages of one sheet share.
#pragma once

#include <map>
#include <memory>
#include <set>

#include "core/arrays.h"
#include "pages/changes_list.h"
#include "pages/sheet_hook.h"
#include "pages/sheet_lock.h"
#include "pages/sheet_settings.h"
#include "platform/dialogs/print_sheet_host.h"
#include "platform/types/structures.h"

class CPage;
class CPresetData;
class IFeature;

using PageList = std::vector<std::unique_ptr<CPage>>;

struct SheetRequest {
    IConfigurator* configurator = nullptr;
    SheetKind kind = SheetKind::Document;
    DWORD readOnly = 0;  // the mode of the settings when the user may not change them for good
    SheetSettings settings;

    // The print system's sheet, and what its caller wants; none of it for a popup.
    const DOCUMENTPROPERTYHEADER* header = nullptr;
    HANDLE hComPropSheet = nullptr;
    PFNCOMPROPSHEET pfnComPropSheet = nullptr;
    LONG_PTR documentDataArg1 = 0;  // both go along whenever document data are stored
    LONG_PTR documentDataArg2 = 0;

    LONG_PTR CallSheet(UINT function, LPARAM first, LPARAM second = 0) const;
};

class CCommonPageData {
public:
    CCommonPageData();
    ~CCommonPageData();
    CCommonPageData(const CCommonPageData&) = delete;
    CCommonPageData& operator=(const CCommonPageData&) = delete;

    // Takes over the settings of the request.
    void Init(SheetRequest request, const FeatureIdList& featureIds);
    // Lets go of all that depends on the printer's model; locks, port and pending tab stay. The
    // pages are still in the sheet, and a handler of one may be running, so they only stop working.
    void RetirePages();

    // Null after a change of model that failed.
    IConfigurator* GetConfigurator() const { return m_request.configurator; }
    const SheetRequest& GetRequest() const { return m_request; }
    IDevMode* GetDocument() const { return m_request.settings.document.Get(); }
    IDevMode* GetWorking() const { return m_request.settings.working.Get(); }
    IDevMode* GetDefaults() const { return m_request.settings.defaults.Get(); }
    IDevMode* GetScratch() const { return m_request.settings.scratch.Get(); }
    IDevMode* GetShown() const { return m_request.settings.shown.Get(); }
    const FeatureIdList& GetFeatureIds() const { return m_featureIds; }  // that the sheet offers
    // Of a document's sheet; null on others. They are stored when the sheet ends.
    CPresetData* GetPresets() const { return m_presets.get(); }
    void SetPresetData(const CPresetData& presets);  // takes a copy

    // -1 when there is none.
    int FindPageByName(std::u16string_view name) const;

    // --- Differences ---
    // To compare a setting, whichever page shows it; null when none does.
    IFeature* FindComparer(DWORD featureId);
    std::optional<CChangesData> DescribeFeature(DWORD featureId, IDevMode* first, IDevMode* second);
    // Of the features that the sheet offers.
    std::vector<DWORD> CollectChangedFeatures(IDevMode* first, IDevMode* second);
    // Compares the working settings with those of the document.
    const ChangesList& RefreshChangesList();
    const ChangesList& GetChangesList() const { return m_changes; }

    // --- Keeping pages and working settings alike ---
    // What a page would show in place of a value becomes the value, unless the settings are only
    // to be looked at. The rules follow without a word.
    void ReplaceUnofferedValues();
    // The features with that id, on all pages, load again when their page is next refreshed.
    void AddPendingId(DWORD featureId);
    // So do all whose block isn't as last shown, whoever wrote it. False when there is none.
    bool AddPendingDifferences();
    bool TakePending(const IFeature* feature) { return m_pending.erase(feature) > 0; }

    // --- Locks ---
    // An administrator's locks work at once; what they were before is kept for a Cancel.
    void SetFeatureLock(DWORD featureId, bool lock);
    void RestoreFeatureLocks();
    void TakeOverLocks(const CCommonPageData& popup);

    // Shows the tab that was active before the pages were built again.
    void SelectPendingTab();

    PageList m_pages;
    // Pages of an earlier model, whose handlers may still be running.
    PageList m_deferredPages;
    SIZE m_pageSize{};      // of all pages, in dialog units
    int m_scrollRange = 0;  // pixels of the pages that the screen has no room for
    SheetLock m_lock;
    SheetHook m_hook;

    bool m_wasApplied = false;        // what the caller of the sheet is told
    bool m_modelChanged = false;      // the pages are to be built again
    bool m_modelChangeFlag2 = false;  // the new model was read from the device
    bool m_isModelOnTrial = false;    // the configurator has a model that was picked, not applied
    std::u16string m_portName;        // of a device sheet's queue, when the sheet was opened
    int m_pendingTab = -1;
    int m_selectedChange = -1;  // row of the changes list

private:
    void Clear();
    void LoadPresets();
    void UpdateLockState();  // when the sheet ends

    SheetRequest m_request;
    FeatureIdList m_featureIds;
    std::unique_ptr<CPresetData> m_presets;
    std::map<DWORD, std::unique_ptr<IFeature>> m_comparers;  // without controls
    ChangesList m_changes;
    std::set<const IFeature*> m_pending;
    std::map<DWORD, bool> m_earlierLocks;
};
