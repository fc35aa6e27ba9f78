// Text with a selection, and what typing, deleting and moving do to it. Places are counted in code
// units and never lie inside a character or between CR and LF.
#pragma once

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

    // Puts the caret at the text's start.
    void SetText(std::u16string text);
    // Places beyond the end mean the end.
    void Select(int anchor, int caret);
    void MoveTo(int place, bool extend) { Select(extend ? anchor_ : place, place); }

    // Puts as much of a text as the limit allows in the selection's place. False: nothing changed.
    bool Insert(std::u16string_view text, int limit);
    // The selection, or else the character, or the word, before or behind the caret.
    bool Erase(bool forwards, bool word);

    int Next(int place, bool word) const;
    int Previous(int place, bool word) const;
    // The ends of the word round a place.
    int WordStart(int place) const;
    int WordEnd(int place) const;

private:
    bool IsInside(int place) const;  // of a character

    std::u16string text_;
    int anchor_ = 0;
    int caret_ = 0;
};
