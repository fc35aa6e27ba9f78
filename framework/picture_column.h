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
class ConfigItem;
class IDevMode;

class PictureColumn {
public:
    struct Choice {
        ControlDesc description;
        WORD value;
    };
    // What the feature that owns the column gives it. Places are pixels of the parent.
    struct Frame {
        ControlParent parent;
        std::u16string tip;  // of the picture
        RECT area;           // rows begin at its top and end at its right
        int column;    // where they begin; the picture stands in the middle of what is left of it
        UINT firstId;  // the picture's; the radio buttons' follow
        CHoverHandler* hoverHandler;
        int pictureDrop = 0;  // how far below the first row the picture begins
    };

    // In dialog units, the height of that many rows and of what stands below them, or of the
    // picture if it is higher.
    static int GetHeight(std::size_t choices, int below = 0);

    void Create(const Frame& frame, const std::vector<Choice>& choices);

    void Select(WORD value);     // none, if it isn't among the choices
    int Find(WORD value) const;  // index; -1: none
    // What a click on one of the column's controls takes: the picture's takes the next choice that
    // is free. Nothing for other controls.
    std::optional<WORD> GetOffered(UINT id) const;
    std::u16string GetName(UINT id) const;  // of a radio button's control; else empty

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
        std::u16string name;
        WORD value;
    };

    const Row* FindRow(UINT id) const;

    CFBlinkIcon m_picture;
    std::vector<std::unique_ptr<Row>> m_rows;
    UINT m_firstId = 0;
};

// The name and the tip of one of the model's items. The texts are those of its feature.
ControlDesc DescribeItem(const CFeatureDescriptor& texts, const ConfigItem& item);
// The values that a feature offers now.
std::vector<PictureColumn::Choice> DescribeChoices(const CFeatureDescriptor& texts, DWORD featureId,
                                                   IDevMode* working);
