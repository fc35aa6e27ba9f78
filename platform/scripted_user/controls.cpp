/*
 * Turns each way of naming a control into a search function and a description for messages. Ids,
 * texts and class positions share one search through all descendants of a root; a name made from a
 * window handle ignores the root and only checks that the window still exists. The search runs
 * anew on each call, so a name may be made before its control.
 */
#include "platform/scripted_user/controls.h"

#include <algorithm>

#include "platform/text/text_conversion.h"
#include "platform/windows/input.h"
#include "platform/windows/visible_text.h"
#include "platform/windows/window_class.h"
#include "platform/windows/window_tree.h"

namespace {

// In the order of creation, each before its own children.
void Collect(HWND parent, std::vector<HWND>& all) {
    for (const HWND child : ChildWindows(parent)) {
        all.push_back(child);
        Collect(child, all);
    }
}

template <class Test>
HWND FindDescendant(HWND root, const Test& fits) {
    std::vector<HWND> all;
    Collect(root, all);
    // The partition is stable, so creation order holds among the shown and among the hidden. With
    // a hidden, b and c shown, the order a, b, c becomes b, c, a, and positions are counted in
    // that order.
    std::ranges::stable_partition(all, [](HWND window) { return IsWindowVisible(window) != 0; });
    const auto found = std::ranges::find_if(all, fits);
    return found == all.end() ? nullptr : *found;
}

// Texts as a user reads them, without the marks of access keys.
std::u16string ReadableText(std::u16string text) {
    std::erase(text, u'&');
    return text;
}

std::string Quoted(std::u16string_view text) {
    return "\"" + ToUtf8(text) + "\"";
}

}  // namespace

ControlName::ControlName(int id)
    : description_("control " + std::to_string(id)), find_([id](HWND root) {
          // Only the low 16 bits count, so a name made from -1 also finds a control whose id reads
          // 65535.
          return FindDescendant(root, [id](HWND window) {
              return static_cast<WORD>(GetDlgCtrlID(window)) == static_cast<WORD>(id);
          });
      }) {}

ControlName::ControlName(std::u16string text)
    : description_(Quoted(text)), find_([text = ReadableText(text)](HWND root) {
          return FindDescendant(
              root, [&](HWND window) { return ReadableText(WindowText(window)) == text; });
      }) {}

ControlName::ControlName(const char16_t* className, int position)
    : description_(ToUtf8(className) + " at position " + std::to_string(position)),
      find_([name = std::u16string(className), position](HWND root) {
          // A fresh counter for each search, as the test uses it up. It drops only at windows of
          // the right kind: for position 2 the first two see 2 and 1, and the third sees 0 and is
          // taken.
          int before = position;
          return FindDescendant(
              root, [&](HWND window) { return IsOfKind(window, name.c_str()) && before-- == 0; });
      }) {}

ControlName::ControlName(HWND window)
    : description_("window " + Quoted(VisibleText(window))),
      find_([window](HWND) { return IsWindow(window) ? window : nullptr; }) {}

HWND ControlName::Find() const {
    return In(GetActiveWindow());
}

std::string RowName::Description() const {
    return IsText() ? Quoted(text_) : "row " + std::to_string(index_);
}

// Compares window procedures, not class names, so a class under another name that kept the
// procedure still matches. A window whose own procedure was replaced doesn't.
bool IsOfKind(HWND window, LPCWSTR className) {
    WNDCLASSEXW data{};
    return GetClassInfoExW(nullptr, className, &data) &&
           GetWindowLongPtrW(window, GWLP_WNDPROC) == reinterpret_cast<LONG_PTR>(data.lpfnWndProc);
}
