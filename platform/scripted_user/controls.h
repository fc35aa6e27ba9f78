// How scripts and tests name a control: by id, by text, or by class and position.
#pragma once

#include <functional>
#include <string>

#include "platform/types/basic_types.h"

class ControlName {
public:
    ControlName(int id);               // control(0x0D0B)
    ControlName(std::u16string text);  // the text of a button or label, without its &
    ControlName(const char16_t* text) : ControlName(std::u16string(text)) {}
    ControlName(const char16_t* className, int position);  // the third edit: {u"EDIT", 2}
    ControlName(HWND window);
    // Any other way, such as a feature's control by its name.
    ControlName(std::string description, std::function<HWND(HWND root)> find)
        : description_(std::move(description)), find_(std::move(find)) {}

    // The first match among all descendants, shown ones before hidden ones. Null: none.
    HWND In(HWND root) const { return find_(root); }
    // In the window that the user works with: the active one.
    HWND Find() const;
    const std::string& Description() const { return description_; }

private:
    std::string description_;
    std::function<HWND(HWND)> find_;
};

// A row of a list, combo box or tab control: by index or by text.
class RowName {
public:
    RowName(int index) : index_(index) {}
    RowName(std::u16string text) : text_(std::move(text)) {}
    RowName(const char16_t* text) : text_(text) {}

    int index() const { return index_; }
    const std::u16string& text() const { return text_; }
    bool IsText() const { return index_ < 0; }
    std::string Description() const;

private:
    int index_ = -1;
    std::u16string text_;
};

// Whether a window is of this class, or of one that was made from it.
bool IsOfKind(HWND window, LPCWSTR className);
