// The window of a property sheet: its tabs, its buttons and the way of its pages. For the files of
// this folder only.
#pragma once

#include <memory>
#include <vector>

#include "platform/dialogs/sheet_page.h"

class SheetWindow {
public:
    using Page = std::shared_ptr<SheetPage>;

    SheetWindow(const PROPSHEETHEADERW& header, std::vector<Page> pages);
    ~SheetWindow();
    SheetWindow(const SheetWindow&) = delete;
    SheetWindow& operator=(const SheetWindow&) = delete;

    HWND Handle() const { return window_; }
    // Until OK, Cancel or EndDialog; the answer of PropertySheetW.
    LONG_PTR Run();

private:
    static LONG_PTR Procedure(HWND sheet, UINT message, WPARAM wParam, LPARAM lParam);
    static BOOL Filter(HWND sheet, MSG* message);
    // True: handled, with `result` as the answer.
    bool OnMessage(UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result);
    bool OnSheetMessage(UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result);
    void OnCommand(int id, WPARAM wParam, LPARAM lParam);
    LRESULT OnTabNotification(const NMHDR& notification);

    // Window and children
    void CreateChildren();
    void PlaceChildren();
    SIZE PlaceTabs(const RECT& page, POINT place) const;
    RECT PageArea() const;

    // Pages
    int IndexOf(const SheetPage* page) const;
    int IndexOfHandle(LPARAM handle) const;
    SheetPage* PageAt(LPARAM index) const;
    bool Holds(const Page& page) const { return IndexOf(page.get()) >= 0; }
    void AddPage(Page page);
    void RemovePage(int index);
    void AddTab(const SheetPage& page) const;
    bool CreatePageWindow(SheetPage& page);

    // Showing one of them
    bool LeaveActive();
    bool Enter(const Page& page);
    bool ChangeTo(int index);
    void ShowSomePage();

    // Buttons
    bool Apply(bool closing);
    void Ok();
    void Cancel();
    void Press(WPARAM button);
    void SetChanged(bool changed) const;

    LRESULT Notify(const SheetPage& page, UINT code, LPARAM detail = 0) const;

    const PROPSHEETHEADERW header_;
    std::vector<Page> pages_;
    Page active_;
    HWND window_ = nullptr;
    HWND tabs_ = nullptr;
    LONG_PTR result_ = 0;
};
