// Property pages as objects: the page's record, its start-up and the sheet's notifications.
#pragma once

#include "platform/dialogs/property_sheet.h"
#include "platform/window_library/window_object.h"

// One page of a sheet. The object is bound to its window from WM_INITDIALOG on; either may end
// first. A derived class answers messages in its map and passes the rest on to this one.
class CPropertyPageImpl : public CWindow, public CMessageMap {
public:
    // The title must outlive the sheet; without one the page has none.
    explicit CPropertyPageImpl(LPCWSTR title = nullptr);
    virtual ~CPropertyPageImpl();
    CPropertyPageImpl(const CPropertyPageImpl&) = delete;
    CPropertyPageImpl& operator=(const CPropertyPageImpl&) = delete;

    HPROPSHEETPAGE Create();
    HWND GetPropertySheet() const;

    PROPSHEETPAGEW m_psp{};

    // Turns the sheet's notifications into the operations below.
    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

protected:
    virtual bool OnSetActive() { return true; }    // false: the sheet takes another page
    virtual bool OnKillActive() { return true; }   // false: the page stays active
    virtual bool OnApply() { return true; }        // false: the sheet stays open on this page
    virtual bool OnQueryCancel() { return true; }  // false: the sheet stays open
    virtual void OnReset() {}
    virtual void OnHelp() {}

private:
    static LONG_PTR DialogProcedure(HWND page, UINT message, WPARAM wParam, LPARAM lParam);

    int m_handlers = 0;  // running now, one inside the other
};
