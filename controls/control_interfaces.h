// What controls ask of those who own them: tips, and news of what the mouse rests on.
#pragma once

#include "platform/types/basic_types.h"

class CHoverHandler {
public:
    // Low word: the control's id; high word: the row, 0 for a button.
    virtual void OnHover(UINT code) = 0;
    virtual void OnHoverLeave(UINT code) = 0;

protected:
    ~CHoverHandler() = default;
};

// Tips of a page or dialog. A control's own tip is known by its window, an area's by its id.
// Where both lie under the mouse the area's shows.
class IToolTipSupport {
public:
    virtual bool AddTool(HWND control, LPCWSTR text) = 0;  // false for an empty text
    virtual bool UpdateTool(HWND control, LPCWSTR text) = 0;
    virtual void ShowTool(HWND control, bool visible) = 0;
    // A tip at the cursor that ends by itself after ten seconds.
    virtual bool ShowTrackingTip(LPCWSTR text) = 0;
    virtual void HideTrackingTip() = 0;
    // Adding an area again replaces it.
    virtual bool AddRectTool(UINT_PTR id, const RECT& area, LPCWSTR text) = 0;
    virtual void RemoveTool(UINT_PTR id) = 0;
    virtual void RemoveWindowTool(HWND control) = 0;

protected:
    ~IToolTipSupport() = default;
};
