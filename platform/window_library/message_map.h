// Message maps: which member function answers which message.
//
// A class lists its handlers in one table and lets its bases see what is left:
//
//     BOOL CMyPage::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
//                                        LRESULT& result, DWORD mapId) {
//         static constexpr MessageEntry kMap[] = {
//             MessageTo<&CMyPage::OnInitDialog>(WM_INITDIALOG),
//             CommandTo<&CMyPage::OnReset>(kResetButton),
//             NotifyTo<&CMyPage::OnStep>(kCopies, UDN_DELTAPOS),
//         };
//         return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
//                CBase::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
//     }
//
// A handler takes what it needs: nothing, or all that the message of its kind carries. It answers
// nothing (the result is 0), a number, a bool or a handle. A message counts as handled unless its
// handler says SetMsgHandled(FALSE); it then goes on to the next entry that fits.
#pragma once

#include <span>
#include <type_traits>

#include "platform/windows/messages.h"

class CMessageMap;

struct MessageCall {
    HWND window;
    UINT message;
    WPARAM wParam;
    LPARAM lParam;
};

// One row of a map: the messages that fit, and the handler behind a plain function.
struct MessageEntry {
    enum class Kind : BYTE { Message, Command, Notify };
    static constexpr UINT kAny = 0xFFFF0000;  // no id and no notification code has this value

    Kind kind;
    UINT first;  // message, or the low end of the ids
    UINT last;
    UINT code;       // of a command or notification
    bool reflected;  // comes back from the parent, to the control itself
    LRESULT (*call)(CMessageMap& map, const MessageCall& message);
};

class CMessageMap {
public:
    // Answers whether the message is done; `result` is then its result. Only map 0 is in use.
    virtual BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                      LRESULT& result, DWORD mapId) = 0;

protected:
    CMessageMap() = default;
    ~CMessageMap() = default;

    BOOL Dispatch(std::span<const MessageEntry> map, HWND window, UINT message, WPARAM wParam,
                  LPARAM lParam, LRESULT& result, DWORD mapId);

    // For the handler that is running. Messages handled inside another handler have a flag of
    // their own.
    void SetMsgHandled(BOOL handled) { handled_ = handled; }
    BOOL IsMsgHandled() const { return handled_; }

private:
    BOOL handled_ = FALSE;
};

// Sends a notification back to the control that it came from, as message + OCM__BASE. False when
// the message is none or names no control.
BOOL ReflectNotification(HWND parent, UINT message, WPARAM wParam, LPARAM lParam, LRESULT& result);

namespace message_map {

template <class Result>
LRESULT ToResult(Result result) {
    if constexpr (std::is_pointer_v<Result>)
        return reinterpret_cast<LRESULT>(result);
    else
        return static_cast<LRESULT>(result);
}

template <class Call>
LRESULT Answer(const Call& call) {
    if constexpr (std::is_void_v<decltype(call())>) {
        call();
        return 0;
    } else {
        return ToResult(call());
    }
}

// The forms that handlers of any message may have.
template <class T, class R>
LRESULT Call(R (T::*handler)(), T& object, const MessageCall&) {
    return Answer([&] { return (object.*handler)(); });
}
template <class T, class R>
LRESULT Call(R (T::*handler)(WPARAM, LPARAM), T& object, const MessageCall& m) {
    return Answer([&] { return (object.*handler)(m.wParam, m.lParam); });
}
template <class T, class R>
LRESULT Call(R (T::*handler)(UINT, WPARAM, LPARAM), T& object, const MessageCall& m) {
    return Answer([&] { return (object.*handler)(m.message, m.wParam, m.lParam); });
}
// Of WM_COMMAND: notification code, id, control.
template <class T, class R>
LRESULT Call(R (T::*handler)(WORD, WORD, HWND), T& object, const MessageCall& m) {
    return Answer([&] {
        return (object.*handler)(HIWORD(m.wParam), LOWORD(m.wParam),
                                 reinterpret_cast<HWND>(m.lParam));
    });
}
// Of messages whose lParam is a record: NMHDR and what follows it, HELPINFO, DRAWITEMSTRUCT.
template <class T, class R, class Record>
requires std::is_class_v<Record> LRESULT Call(R (T::*handler)(Record&), T& object,
                                              const MessageCall& m) {
    return Answer([&] { return (object.*handler)(*reinterpret_cast<Record*>(m.lParam)); });
}

template <class T, class Handler>
T& ObjectOf(Handler T::*, CMessageMap& map) {
    return static_cast<T&>(map);
}

template <auto handler>
LRESULT Enter(CMessageMap& map, const MessageCall& message) {
    return Call(handler, ObjectOf(handler, map), message);
}

}  // namespace message_map

template <auto handler>
constexpr MessageEntry MessageTo(UINT first, UINT last = 0) {
    return {MessageEntry::Kind::Message, first, last ? last : first, 0, false,
            message_map::Enter<handler>};
}
template <auto handler>
constexpr MessageEntry CommandTo(UINT id, UINT code = MessageEntry::kAny) {
    return {MessageEntry::Kind::Command, id, id, code, false, message_map::Enter<handler>};
}
template <auto handler>
constexpr MessageEntry CommandRangeTo(UINT first, UINT last, UINT code = MessageEntry::kAny) {
    return {MessageEntry::Kind::Command, first, last, code, false, message_map::Enter<handler>};
}
template <auto handler>
constexpr MessageEntry NotifyTo(UINT id, UINT code) {
    return {MessageEntry::Kind::Notify, id, id, code, false, message_map::Enter<handler>};
}
// From whatever control.
template <auto handler>
constexpr MessageEntry NotifyTo(UINT code) {
    return {MessageEntry::Kind::Notify, 0, 0xFFFF, code, false, message_map::Enter<handler>};
}
// In the map of a control whose parent reflects notifications.
template <auto handler>
constexpr MessageEntry ReflectedCommandTo(UINT code) {
    return {MessageEntry::Kind::Command, 0, 0xFFFF, code, true, message_map::Enter<handler>};
}
template <auto handler>
constexpr MessageEntry ReflectedNotifyTo(UINT code) {
    return {MessageEntry::Kind::Notify, 0, 0xFFFF, code, true, message_map::Enter<handler>};
}
