// Text with a selection, and what typing, deleting and moving do to it. Places are counted in code
// units and never lie inside a character or between CR and LF.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class EditableText {
public:
    const std::u16string& Text() const { return text_; }
    int Length() const { return static_cast<int>(text_.size()); }
    int Start() const { return anchor_ < caret_ ? anchor_ : caret_; }
    int End() const { return anchor_ < caret_ ? caret_ : anchor_; }
    int Caret() const { return caret_; }
    bool HasSelection() const { return anchor_ != caret_; }
    std::u16string Selected() const { return text_.substr(Start(), End() - Start()); }

    // Puts the caret at the text's start. What was done before can't be taken back any more.
    void SetText(std::u16string text);
    // Places beyond the end mean the end.
    void Select(int anchor, int caret);
    void MoveTo(int place, bool extend) { Select(extend ? anchor_ : place, place); }

    // Puts as much of a text as the limit allows in the selection's place. False: nothing changed.
    bool Insert(std::u16string_view text, int limit);
    // The selection, or else the character, or the word, before or behind the caret.
    bool Erase(bool forwards, bool word);
    // Takes back the last change, or the taking back. What was typed, or erased, in one go is one
    // change. False: there is nothing to take back.
    bool Undo();

    int Next(int place, bool word) const;
    int Previous(int place, bool word) const;
    // The ends of the word round a place.
    int WordStart(int place) const;
    int WordEnd(int place) const;

private:
    enum class Change { Other, Typing, Erasing };
    struct Earlier {
        std::u16string text;
        int anchor;
        int caret;
    };

    bool IsInside(int place) const;  // of a character
    void Replace(std::u16string_view text, Change change);

    std::u16string text_;
    int anchor_ = 0;
    int caret_ = 0;
    std::optional<Earlier> earlier_;  // before the last change
    Change lastChange_ = Change::Other;
    int lastEnd_ = 0;  // where it left the caret
};
