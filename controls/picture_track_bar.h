// A slider whose channel can show a picture, such as the colours between its ends.
#pragma once

#include "controls/control_creation.h"
#include "platform/controls/custom_draw.h"
#include "platform/window_library/control_wrappers.h"

class CTrackBarControlEx : public CTrackBarCtrlT<CWindowImpl> {
public:
    ~CTrackBarControlEx();

    HWND Create(const ControlParent& parent, const ControlDesc& description, const RECT& rect,
                UINT id);
    // A bitmap of the module; one that it lacks gives the plain channel back.
    void SetBitmap(WORD id);

    BOOL ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                              LRESULT& result, DWORD mapId) override;

private:
    LRESULT OnCustomDraw(const NMCUSTOMDRAW& draw);
    bool DrawChannel(const NMCUSTOMDRAW& draw) const;

    HBITMAP m_bitmap = nullptr;
};
using CFTrackBar = CTrackBarControlEx;
