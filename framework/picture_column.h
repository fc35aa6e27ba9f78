// Radio buttons beside a large picture. The picture shows what is chosen, blinks while the mouse
// rests on another choice, and a click on it takes the next one.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "controls/hover_buttons.h"
#include "controls/status_icon.h"
#include "printer/feature_description.h"

class CHoverHandler;
class IDevMode;

class PictureColumn {
public:
    struct Choice {
        ControlDesc description;
        LONGLONG value;
    };
    // What the feature that owns the column gives it. Places are pixels of the parent.
    struct Frame {
        ControlParent parent;
        std::u16string tip;  // of the picture
        RECT area;           // rows begin at its top and end at its right
        int column;    // where they begin; the picture stands in the middle of what is left of it
        UINT firstId;  // the picture's; the radio buttons' follow
        CHoverHandler* hoverHandler;
    };

    // In dialog units, the height of that many rows, or of the picture if it is higher.
    static int GetHeight(int choices);

    void Create(const Frame& frame, const std::vector<Choice>& choices);

    int GetSelected() const;  // index; -1: none
    void Select(int index);   // an index that isn't there changes nothing
    int Find(LONGLONG value) const;
    std::optional<LONGLONG> GetValue(int index) const;

    // The choice that a command of the column's controls asks for, now selected; -1: none.
    int TakeCommand(UINT id, UINT code);
    int GetHovered(UINT id) const;  // the choice of a radio button; -1: none

    void Show(WORD picture) { m_picture.SetIcon(picture); }
    void Blink(WORD picture) { m_picture.SetBlinkIcon(picture); }

    // What the settings say to each choice: refused ones can't be chosen and explain why, those
    // that eco printing rules are marked.
    void UpdateStates(IDevMode* settings, DWORD featureId, DWORD featureState,
                      IToolTipSupport* tips, const CFeatureDescriptor& texts);

private:
    struct Row {
        CFRadio radio;
        CFIcon ecoMark;
        LONGLONG value;
    };

    CFBlinkIcon m_picture;
    std::vector<std::unique_ptr<Row>> m_rows;
    UINT m_firstId = 0;
};

// The values that a feature offers, with the names and tips of the model's items.
std::vector<PictureColumn::Choice> DescribeChoices(const CFeatureDescriptor& texts, DWORD featureId,
                                                   IDevMode* working);
