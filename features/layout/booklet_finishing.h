// How a booklet is finished: radio buttons beside a picture, on the page and among the options of
// booklets. It is a setting of its own, which can be unavailable while booklets are.
#pragma once

#include "framework/picture_column.h"

// A model that can't finish booklets has no column: then nothing is created, shown or offered.
class BookletFinishingColumn {
public:
    static int GetHeight();  // in dialog units

    // The texts are those of the page layout, and stay in use.
    void Create(const PictureColumn::Frame& frame, const CFeatureDescriptor& texts,
                IDevMode* settings);

    void Show(WORD finishing);
    // What a click on a control of the column gives; nothing for other controls.
    std::optional<WORD> GetOffered(UINT id) const { return m_column.GetOffered(id); }
    void BlinkOffered(UINT id);
    // Under which the help for a radio button stands; else empty.
    std::u16string GetControlName(UINT id) const { return m_column.GetName(id); }

    // Answers why the whole column can't be used; empty when it can. While other controls stand in
    // its place, it explains nothing.
    std::u16string UpdateState(IDevMode* settings, bool isShown);

private:
    PictureColumn m_column;
    const CFeatureDescriptor* m_texts = nullptr;
    IToolTipSupport* m_tips = nullptr;
};
