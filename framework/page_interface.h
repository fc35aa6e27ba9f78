// What a feature knows of the page that shows it.
#pragma once

#include "platform/types/basic_types.h"

class IDevMode;
class IFeature;
class IToolTipSupport;

// The road on which features report to their page.
class IPSPBase {
public:
    // Features whose settings changed while another page was shown load again.
    virtual bool ReloadPendingFeatures(DWORD unused) = 0;
    virtual void OnDataChanged(IFeature* feature) = 0;   // a value was chosen
    virtual void OnDataChanging(IFeature* feature) = 0;  // the mouse rests on a value
    virtual void GetPageSize(SIZE& size) = 0;            // what the layout needs

protected:
    ~IPSPBase() = default;
};

// Ids on a page: a feature's controls have its index in the high byte. Only the boxes that lock
// features, which are the page's own, have this one.
inline constexpr UINT kLockBoxId = 7777;
// The index of the feature that owns a control; 0: none does.
constexpr UINT GetOwnerIndex(UINT controlId) {
    return controlId == kLockBoxId ? 0 : controlId >> 8;
}

class IFeaturePage {
public:
    virtual IPSPBase* GetPageBase() = 0;
    virtual IToolTipSupport* GetToolTips() = 0;
    virtual IDevMode* GetWorkingDevMode() = 0;
    virtual IDevMode* GetDefaultDevMode() = 0;
    virtual IDevMode* GetScratchDevMode() = 0;
    virtual HWND GetPageWindow() = 0;
    virtual void AddFeature(IFeature* feature) = 0;
    virtual int GetScrollPosition() { return 0; }  // pixels by which everything has moved up

protected:
    ~IFeaturePage() = default;
};

// Explains over the feature's whole area why it can't be used; an empty text takes that back.
void SetFeatureAreaTooltip(IFeaturePage* page, IFeature* feature, LPCWSTR text);
