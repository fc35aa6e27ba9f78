// Number fields together with the rule that they keep.
#pragma once

#include "controls/length_rule.h"
#include "controls/spin_edit.h"

// CValueField<> takes whole numbers, CValueField<CEditHandlerInchMetric> lengths.
template <class Rule = CEditHandlerSimple>
class CValueField : public CSpinEdit {
public:
    CValueField() { SetEditHandler(&m_rule); }

    Rule& GetRule() { return m_rule; }

private:
    Rule m_rule;
};
