// Links on the about pages: a text or a button that opens an address, starts a companion program or
// prints the demo page.
#pragma once

#include "controls/control_creation.h"
#include "controls/link_target.h"
#include "platform/window_library/control_wrappers.h"
#include "platform/window_library/hyperlink.h"

class IConfigurator;

class CHyperLinkBase {
public:
    explicit CHyperLinkBase(IConfigurator* configurator) : m_links(configurator) {}
    virtual ~CHyperLinkBase() = default;

    virtual HWND Create(const ControlParent& parent, const ControlDesc& description,
                        const RECT& rect, UINT id) = 0;
    virtual HWND GetWindow() const = 0;

    // An address, or the file name of a program that came with the driver. Without a target the
    // link prints the demo page, if there is one.
    void SetHyperLink(LPCWSTR target) { m_target = target ? target : u""; }
    void SetDemoPageFile(LPCWSTR path) { m_links.SetDemoPageFile(path); }
    // Asked at every click for a better address.
    using TargetCallback = std::u16string (*)(void* context, HWND owner, LPCWSTR target);
    void SetTargetCallback(TargetCallback callback, void* context);

protected:
    bool Execute();

private:
    PrinterLinks m_links;
    std::u16string m_target;
    TargetCallback m_callback = nullptr;
    void* m_context = nullptr;
};

class CFHyperLink : public CHyperLinkBase, public CHyperLink {
public:
    using CHyperLinkBase::CHyperLinkBase;
    using CHyperLinkBase::SetHyperLink;

    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id) override;
    HWND GetWindow() const override { return m_hWnd; }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    void OnLButtonUp(WPARAM keys, LPARAM point);
    void OnChar(WPARAM character, LPARAM);
    void Follow();
};

class CFHyperLinkButton : public CHyperLinkBase, public CButtonT<CWindowImpl> {
public:
    using CHyperLinkBase::CHyperLinkBase;

    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id) override;
    HWND GetWindow() const override { return m_hWnd; }

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    // By mouse or keyboard, as long as the parent reflects notifications.
    void OnClick() { Execute(); }
};
