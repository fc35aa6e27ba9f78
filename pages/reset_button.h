// Puts settings back to their defaults, once the user has agreed.
#pragma once

#include <vector>

#include "pages/page_controls.h"

// The settings on the page whose items have these indexes, and those in the popups of the buttons
// among them.
struct ResetRange {
    BYTE first = 0;
    BYTE last = 255;
    bool onlyPopups = false;
};

class CResetButton final : public CPageControl {
public:
    CResetButton(CPage& page, std::u16string_view name, BYTE index, ResetRange range)
        : CPageControl(page, name, index), m_range(range) {}

    SIZE GetSize() const override { return {50, 14}; }
    void Create(const RECT& place) override;
    // Enabled while there is something to reset.
    void UpdateState() override;
    void OnClicked() override;

private:
    void CollectFeatures();
    bool CanReset(DWORD featureId) const;

    const ResetRange m_range;
    HWND m_button = nullptr;
    std::vector<DWORD> m_featureIds;
};
