/*
 * Edits a string through an anchor and a caret and keeps one earlier state for Undo. Insert and
 * Erase settle what is to go and hand it to Replace, which saves the old state, swaps the selected
 * part for the new text and puts the caret behind it. Next and Previous supply the places that
 * Erase selects up to.
 */
#include "platform/controls/editable_text.h"

#include <algorithm>

#include "platform/text/wide_text.h"

namespace {

bool IsHighSurrogate(char16_t unit) {
    return (unit & 0xFC00) == 0xD800;
}
bool IsLowSurrogate(char16_t unit) {
    return (unit & 0xFC00) == 0xDC00;
}
// Counting surrogates as word units keeps a word's end from falling between the halves of a pair.
bool IsWordUnit(char16_t unit) {
    return iswalnum(unit) || unit == u'_' || unit >= 0xD800;
}

}  // namespace

void EditableText::SetText(std::u16string text) {
    text_ = std::move(text);
    anchor_ = caret_ = 0;
    earlier_.reset();
}

void EditableText::Select(int anchor, int caret) {
    anchor_ = std::clamp(anchor, 0, Length());
    caret_ = std::clamp(caret, 0, Length());
}

bool EditableText::Insert(std::u16string_view text, int limit) {
    // The selection will go, so it doesn't count: limit 10, length 9 and 3 selected leave room for
    // 4.
    const int room = std::max(0, limit - (Length() - (End() - Start())));
    if (static_cast<int>(text.size()) > room) {
        text = text.substr(0, static_cast<std::size_t>(room));
        // The cut may have split a pair; its first half alone would be no character.
        if (!text.empty() && IsHighSurrogate(text.back())) text.remove_suffix(1);
        if (text.empty()) return false;
    }
    if (text.empty() && !HasSelection()) return false;
    Replace(text, text.size() == 1 && !HasSelection() ? Change::Typing : Change::Other);
    return true;
}

bool EditableText::Erase(bool forwards, bool word) {
    const Change change = HasSelection() ? Change::Other : Change::Erasing;
    // Selects what is to go, so that Replace needs one way only. At the text's end nothing gets
    // selected.
    if (!HasSelection()) MoveTo(forwards ? Next(caret_, word) : Previous(caret_, word), true);
    if (!HasSelection()) return false;
    Replace(u"", change);
    return true;
}

void EditableText::Replace(std::u16string_view text, Change change) {
    // Goes on only at the place where the last change ended, so typing "abc" saves the state
    // before "a" only.
    const bool goesOn =
        earlier_ && change != Change::Other && change == lastChange_ && anchor_ == lastEnd_;
    if (!goesOn) earlier_ = {text_, anchor_, caret_};
    lastChange_ = change;
    lastEnd_ = Start() + static_cast<int>(text.size());
    text_.replace(Start(), End() - Start(), text);
    Select(lastEnd_, lastEnd_);
}

bool EditableText::Undo() {
    if (!earlier_) return false;
    // Swapping keeps the undone state, so a second Undo brings it back.
    std::swap(text_, earlier_->text);
    std::swap(anchor_, earlier_->anchor);
    std::swap(caret_, earlier_->caret);
    lastChange_ = Change::Other;
    return true;
}

bool EditableText::IsInside(int place) const {
    if (place <= 0 || place >= Length()) return false;
    return IsLowSurrogate(text_[place]) || (text_[place - 1] == u'\r' && text_[place] == u'\n');
}

int EditableText::Next(int place, bool word) const {
    if (word) {
        // In "ab  cd" this goes from 0 over 2 to 4, the next word's start.
        place = WordEnd(place);
        while (place < Length() && !IsWordUnit(text_[place])) ++place;
        return place;
    }
    if (place < Length()) ++place;
    while (IsInside(place)) ++place;
    return place;
}

int EditableText::Previous(int place, bool word) const {
    if (word) {
        while (place > 0 && !IsWordUnit(text_[place - 1])) --place;
        return WordStart(place);
    }
    if (place > 0) --place;
    while (IsInside(place)) --place;
    return place;
}

int EditableText::WordStart(int place) const {
    while (place > 0 && IsWordUnit(text_[place - 1])) --place;
    return place;
}

int EditableText::WordEnd(int place) const {
    while (place < Length() && IsWordUnit(text_[place])) ++place;
    return place;
}
