// Opens further settings in a small sheet of their own.
#pragma once

#include "pages/page_controls.h"

class CPopupButton final : public CPageControl {
public:
    CPopupButton(CPage& page, std::u16string_view name, BYTE index, std::u16string_view popupId)
        : CPageControl(page, name, index), m_popupId(popupId) {}

    SIZE GetSize() const override { return {92, 14}; }
    void Create(const RECT& place) override;
    void OnClicked() override;
    std::u16string_view GetPopupId() const override { return m_popupId; }

private:
    const std::u16string m_popupId;
};
