// The border around pages: a check box where the printer knows only on and off, else a list of its
// kinds of line. Its owner has a row for either form, and creates the one that the flags ask for.
#pragma once

#include "controls/combo_box.h"
#include "controls/hover_buttons.h"
#include "features/layout/layout_flags_core.h"

class PageBorderChoice {
public:
    PageBorderChoice(IConfigurator* configurator, const LayoutFlags& flags);

    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
    void SetHoverHandler(CHoverHandler* handler);
    void Fill();  // the list, with the picture of each line

    // What stands for a border: itself if it is offered, or else the first one. Needs no window.
    WORD Fit(WORD border) const;

    void Show(WORD border);          // one that the list doesn't offer chooses no row
    void ShowOrFirst(WORD& border);  // one that the list doesn't offer becomes its first

    WORD GetChosen() const;
    // The border that was shown, offered or not, unless the user has chosen another.
    WORD GetChosenOr(WORD shown) const;
    // What a click on the check box, or on that row of the list, makes of a border.
    WORD GetOffered(WORD border, int row) const;

private:
    bool IsOn(WORD border) const { return border == m_values[1]; }

    IConfigurator* const m_configurator;
    const bool m_isCheckBox;
    const WORD m_values[2];  // of the check box: off and on

    CFComboBox m_list;
    CFCheckBox m_check;
};
