// Lengths in edits: kept in tenths of a millimetre, shown in whole millimetres or in inches.
#pragma once

#include "controls/edit_rules.h"

class CEditHandlerInchMetric : public CEditHandler {
public:
    bool IsValidText(std::u16string_view text) const override;

    void SetInches(bool inches) { m_inches = inches; }

protected:
    std::u16string ToText(int value) const override;
    int ToNumber(const std::u16string& text) const override;
    int GetStep() const override { return 10; }  // a millimetre, in both units

private:
    bool m_inches = false;
};
