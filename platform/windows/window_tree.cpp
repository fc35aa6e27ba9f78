/*
 * Answers how windows relate and finds them by class, text or id, without changing the tree.
 * Public functions turn a handle into its record, follow the parent, children or owner links
 * there, and hand back handles; a missing record gives null, zero, false or an empty list.
 * ChildWindows and TopLevelWindows return copies, and FindWindowExW searches such a copy rather
 * than the live lists. Children come in the order of creation, top-level windows in the order in
 * which they lie.
 */
#include "platform/windows/window_tree.h"

#include <algorithm>

#include "platform/text/wide_text.h"
#include "platform/windows/window_record.h"

namespace {

// Works on signed positions so that both ends can be tested: the first child with step -1 lands on
// -1, the last of three with step 1 on 3, and both give null. A top-level window has no siblings
// here.
Window* Sibling(const Window& window, int step) {
    if (!window.parent) return nullptr;
    const std::vector<Window*>& all = window.parent->children;
    const auto place = std::find(all.begin(), all.end(), &window) - all.begin() + step;
    return place >= 0 && place < std::ssize(all) ? all[place] : nullptr;
}

HWND HandleOf(const Window* window) {
    return window ? window->handle : nullptr;
}

Window* Related(Window& window, UINT relation) {
    switch (relation) {
        case GW_HWNDNEXT:
            return Sibling(window, 1);
        case GW_HWNDPREV:
            return Sibling(window, -1);
        case GW_CHILD:
            return window.children.empty() ? nullptr : window.children.front();
        case GW_OWNER:
            return FindWindowRecord(window.owner);
        default:
            return nullptr;
    }
}

// The class is compared without regard to case, the text exactly. The class comes first because
// getting the text sends messages to the window.
bool Matches(const Window& window, LPCWSTR className, LPCWSTR text) {
    return (!className || EqualNoCase(window.type->name, className)) &&
           (!text || WindowText(window.handle) == text);
}

}  // namespace

Window& RootOf(Window& window) {
    Window* root = &window;
    while (root->parent) root = root->parent;
    return *root;
}

HWND GetWindow(HWND handle, UINT relation) {
    Window* window = FindWindowRecord(handle);
    return window ? HandleOf(Related(*window, relation)) : nullptr;
}

HWND GetParent(HWND handle) {
    const Window* window = FindWindowRecord(handle);
    if (!window) return nullptr;
    return window->parent ? window->parent->handle : window->owner;
}

HWND GetAncestor(HWND handle, UINT kind) {
    Window* window = FindWindowRecord(handle);
    if (!window) return nullptr;
    // Any kind but GA_ROOT is answered with the parent. Unlike GetParent, this gives null for a
    // top-level window even if it has an owner.
    return kind == GA_ROOT ? RootOf(*window).handle : HandleOf(window->parent);
}

BOOL IsChild(HWND ancestor, HWND handle) {
    const Window* window = FindWindowRecord(handle);
    if (!window || !ancestor) return FALSE;
    // Starts at the parent, so a window is not its own child. Any depth counts, but owners are not
    // followed.
    for (const Window* parent = window->parent; parent; parent = parent->parent)
        if (parent->handle == ancestor) return TRUE;
    return FALSE;
}

// Searches direct children only and compares the low 16 bits, so -1 finds a child whose id is
// 65535.
HWND GetDlgItem(HWND handle, int id) {
    const Window* parent = FindWindowRecord(handle);
    if (!parent) return nullptr;
    for (const Window* child : parent->children)
        if (static_cast<WORD>(child->id) == static_cast<WORD>(id)) return child->handle;
    return nullptr;
}

int GetDlgCtrlID(HWND handle) {
    const Window* window = FindWindowRecord(handle);
    return window ? static_cast<int>(window->id) : 0;
}

HWND FindWindowExW(HWND parent, HWND after, LPCWSTR className, LPCWSTR text) {
    const std::vector<HWND> all = parent ? ChildWindows(parent) : TopLevelWindows();
    // If `after` is not in the list, the search starts at the end and finds nothing.
    auto place = after ? std::find(all.begin(), all.end(), after) : all.begin();
    if (after && place != all.end()) ++place;
    for (; place != all.end(); ++place)
        if (Matches(*FindWindowRecord(*place), className, text)) return *place;
    return nullptr;
}

std::vector<HWND> ChildWindows(HWND handle) {
    std::vector<HWND> all;
    if (const Window* parent = FindWindowRecord(handle))
        for (const Window* child : parent->children) all.push_back(child->handle);
    return all;
}

std::vector<HWND> TopLevelWindows() {
    std::vector<HWND> all;
    for (const Window* window : TheDesktop().stack) all.push_back(window->handle);
    // The desktop keeps the lowest window first, and callers expect the topmost.
    std::reverse(all.begin(), all.end());
    return all;
}
