/*
 * Keeps the table of window classes and takes messages through a window's subclass links to its
 * own procedure. CallWindow puts a RunningCall on a stack of messages in progress, and GoOn asks
 * the newest link first. A link passes the message on by calling DefSubclassProc, which finds the
 * running call and goes on from there; a link that doesn't call it ends the message. Lists of
 * links are replaced, not altered, so a running message keeps the list it began with. A window can
 * also own one bound object.
 */
#include "platform/windows/window_class.h"

#include <map>

#include "platform/text/wide_text.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_record.h"

namespace {

using ClassTable = std::map<std::u16string, std::shared_ptr<const WindowClass>, LessNoCase>;

// Controls register from static initialisers and windows may outlive static objects, so the table
// is made on first use and never destroyed.
ClassTable& Classes() {
    static auto* classes = new ClassTable;
    return *classes;
}

// A message on its way down a window's chain of links.
struct RunningCall {
    // Kept alive by the shared pointer in CallWindow, which outlasts this call.
    Window* window;
    SubclassChain chain;
    std::size_t next;  // links before this one are still to be asked
    RunningCall* outer;
};
// The innermost message in progress; outer leads to those that were interrupted by it.
RunningCall* running_call = nullptr;

// Can't be copied, because running_call points at the member inside this very object.
class CallScope {
public:
    explicit CallScope(Window& window)
        : call_{&window, window.links, window.links ? window.links->size() : 0, running_call} {
        running_call = &call_;
    }
    ~CallScope() { running_call = call_.outer; }
    CallScope(const CallScope&) = delete;
    CallScope& operator=(const CallScope&) = delete;

private:
    RunningCall call_;
};

// Procedure and id together name a link. The pointer is good as long as the chain it was found in.
const SubclassLink* FindLink(const SubclassChain& chain, SUBCLASSPROC procedure, UINT_PTR id) {
    if (!chain) return nullptr;
    for (const SubclassLink& link : *chain)
        if (link.procedure == procedure && link.id == id) return &link;
    return nullptr;
}

// The rest of the chain, then the window's own procedure. A link that has gone since the message
// began is left out: its object may be gone too.
LRESULT GoOn(RunningCall& call, UINT message, WPARAM wParam, LPARAM lParam) {
    Window& window = *call.window;
    // Puts the place back on return, so that a link may pass a message on more than once. With
    // links A and B, B runs at next = 1; its first DefSubclassProc lowers it to 0 for A, and
    // without the reset a second one would skip A.
    const struct Return {
        std::size_t& next;
        std::size_t before;
        ~Return() { next = before; }
    } back{call.next, call.next};
    while (call.next > 0) {
        const SubclassLink& known = (*call.chain)[--call.next];
        // Looked up in the present list, which also gives the link's latest data. A link added
        // since the message began isn't in the call's chain and waits for the next message.
        const SubclassLink* link = FindLink(window.links, known.procedure, known.id);
        if (link)
            return link->procedure(window.handle, message, wParam, lParam, link->id, link->data);
    }
    return window.procedure(window.handle, message, wParam, lParam);
}

// Makes a new list each time, as running calls may still be walking the old one.
void ChangeLinks(Window& window, const std::vector<SubclassLink>& links) {
    window.links = std::make_shared<const std::vector<SubclassLink>>(links);
}

}  // namespace

ATOM RegisterClassExW(const WNDCLASSEXW* data) {
    if (!data || !data->lpszClassName || !data->lpfnWndProc) return 0;
    auto type = std::make_shared<WindowClass>(WindowClass{data->lpszClassName, *data});
    // The caller's name may be gone after the call, so the data points to the copy, once that copy
    // is in its final place.
    type->data.lpszClassName = type->name.c_str();
    // A name that is already taken keeps its first class, and the answer is 0.
    const auto [place, added] = Classes().emplace(type->name, type);
    // The table only grows, so the number is new for each class: the first gets 0xC001.
    return added ? static_cast<ATOM>(0xC000 + Classes().size()) : 0;
}

BOOL GetClassInfoExW(HINSTANCE, LPCWSTR name, WNDCLASSEXW* data) {
    const auto type = name ? FindWindowClass(name) : nullptr;
    if (!type || !data) return FALSE;
    *data = type->data;
    return TRUE;
}

std::shared_ptr<const WindowClass> FindWindowClass(std::u16string_view name) {
    const auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : found->second;
}

LRESULT CallWindow(HWND handle, UINT message, WPARAM wParam, LPARAM lParam) {
    // Holds the record until the message is done, even if the window is destroyed during it.
    const std::shared_ptr<Window> window = HoldWindow(handle);
    if (!window) return 0;
    const CallScope scope(*window);
    return GoOn(*running_call, message, wParam, lParam);
}

BOOL SetWindowSubclass(HWND handle, SUBCLASSPROC procedure, UINT_PTR id, DWORD_PTR data) {
    Window* window = FindWindowRecord(handle);
    if (!window || !procedure) return FALSE;
    std::vector<SubclassLink> links;
    if (window->links) links = *window->links;
    // A known link just gets new data and keeps its place in the order.
    for (SubclassLink& link : links) {
        if (link.procedure != procedure || link.id != id) continue;
        link.data = data;
        ChangeLinks(*window, links);
        return TRUE;
    }
    // The end of the list is asked first, so the newest link sees a message before the older ones.
    links.push_back({procedure, id, data});
    ChangeLinks(*window, links);
    return TRUE;
}

// A link may remove itself while it handles a message: the running call keeps its own list, and
// GoOn leaves the link out from then on.
BOOL RemoveWindowSubclass(HWND handle, SUBCLASSPROC procedure, UINT_PTR id) {
    Window* window = FindWindowRecord(handle);
    if (!window || !FindLink(window->links, procedure, id)) return FALSE;
    std::vector<SubclassLink> links = *window->links;
    std::erase_if(links, [&](const SubclassLink& link) {
        return link.procedure == procedure && link.id == id;
    });
    ChangeLinks(*window, links);
    return TRUE;
}

BOOL GetWindowSubclass(HWND handle, SUBCLASSPROC procedure, UINT_PTR id, DWORD_PTR* data) {
    const Window* window = FindWindowRecord(handle);
    const SubclassLink* link = window ? FindLink(window->links, procedure, id) : nullptr;
    if (!link) return FALSE;
    if (data) *data = link->data;
    return TRUE;
}

LRESULT DefSubclassProc(HWND handle, UINT message, WPARAM wParam, LPARAM lParam) {
    // Searched by handle, because the innermost message may belong to another window. If the
    // window has several in progress, the innermost of them goes on.
    for (RunningCall* call = running_call; call; call = call->outer)
        if (call->window->handle == handle) return GoOn(*call, message, wParam, lParam);
    // Outside any message there is no place in the chain to go on from.
    const std::shared_ptr<Window> window = HoldWindow(handle);
    return window ? window->procedure(handle, message, wParam, lParam) : 0;
}

// The object bound before is let go, and ends here unless somebody else holds it.
void BindObject(HWND handle, std::shared_ptr<void> object) {
    if (Window* window = FindWindowRecord(handle)) window->object = std::move(object);
}

// The caller gets no share in the object: the pointer is good only while the object stays bound or
// is held elsewhere.
void* BoundObject(HWND handle) {
    const Window* window = FindWindowRecord(handle);
    return window ? window->object.get() : nullptr;
}

// For callers that run code which may destroy the window or bind another object: the share keeps
// this one alive.
std::shared_ptr<void> HoldObject(HWND handle) {
    const Window* window = FindWindowRecord(handle);
    return window ? window->object : nullptr;
}
