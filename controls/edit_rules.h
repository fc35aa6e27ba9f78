// Rules for what may stand in an edit. Some of them also turn text into a number and back, and keep
// the number within a range.
//
// A rule belongs to the feature or dialog that owns the edit; the edit only asks it.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

class CEditHandler {
public:
    virtual ~CEditHandler() = default;

    // Whether the whole text may stand in the edit, also while it is being typed.
    virtual bool IsValidText(std::u16string_view text) const = 0;

    void SetRange(int minimum, int maximum);
    int GetMin() const { return m_minimum; }
    int GetMax() const { return m_maximum; }
    int GetValue() const { return m_value; }
    // Fills the limits into a text such as "%s to %s mm".
    std::u16string DescribeRange(std::u16string_view pattern) const;

    virtual int GetMaxTextLength() const;
    // Both keep the number, brought into the range. Format gives its text, SetText the number.
    std::u16string Format(int value);
    int SetText(const std::u16string& text);
    // One step of the arrows is 1 unless the rule says otherwise.
    std::u16string Step(int steps) { return Format(m_value + steps * GetStep()); }

protected:
    int Keep(int value);
    virtual std::u16string ToText(int value) const;
    virtual int ToNumber(const std::u16string& text) const;
    virtual int GetStep() const { return 1; }

private:
    int m_value = 0;
    int m_minimum = 0;
    int m_maximum = 0;
};

class CEditHandlerSimple : public CEditHandler {
public:
    bool IsValidText(std::u16string_view text) const override;  // digits
};
using CDigitEditHandler = CEditHandlerSimple;

class CEditHandlerAngle : public CEditHandler {
public:
    bool IsValidText(std::u16string_view text) const override;  // digits, and a minus before them
    int GetMaxTextLength() const override;
};

// Letters and digits; extended, all of ASCII but the slashes.
class CAlfaNumericHandler : public CEditHandler {
public:
    bool IsValidText(std::u16string_view text) const override;
    bool m_isExtended = false;
};

// The same, with both slashes.
class CAlfaNumericSlashHandler : public CEditHandler {
public:
    bool IsValidText(std::u16string_view text) const override;
    bool m_isExtended = false;
};

// ASCII, Korean syllables too, or every language, as the printer can show them.
class CKoreanSupportHandler : public CEditHandler {
public:
    bool IsValidText(std::u16string_view text) const override;
    bool m_hasKorean = false;
    bool m_hasAllLanguages = false;
};

class CRestrictedSymbolsHandler : public CEditHandler {
public:
    explicit CRestrictedSymbolsHandler(std::u16string_view forbidden) : m_forbidden(forbidden) {}
    bool IsValidText(std::u16string_view text) const override;

private:
    const std::u16string m_forbidden;
};

// "1-5,7,9-12": numbers of up to four digits, as far as they are typed.
class CPageRangeHandler : public CEditHandler {
public:
    bool IsValidText(std::u16string_view text) const override;
};
