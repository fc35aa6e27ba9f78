/*
 * Draws a bitmap over the channel of a trackbar through custom draw. The reflected NM_CUSTOMDRAW
 * reaches OnCustomDraw, which looks the stage up in kStages, logs it and returns the table's
 * answer. The answers form a chain: the one for CDDS_PREPAINT asks for the item stages, the
 * channel's one for CDDS_ITEMPREPAINT asks for CDDS_ITEMPOSTPAINT, and only there does DrawChannel
 * paint. If a link breaks, the picture no longer appears.
 */
#include "controls/picture_track_bar.h"

#include "core/log.h"
#include "core/module_state.h"
#include "platform/drawing/bitmaps.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/regions.h"
#include "platform/modules/module_resources.h"

namespace {

// Stages of drawing, the names under which the log knows them, and what the control is to do then.
constexpr struct {
    DWORD stage;
    LPCWSTR name;
    bool isDetailed;  // in the log
    LRESULT answer;
    // Taken when the notification is for the channel; the other parts get the answer above.
    LRESULT channelAnswer;
} kStages[] = {
    {CDDS_PREPAINT, u"OnPrePaint", true, CDRF_NOTIFYITEMDRAW, CDRF_NOTIFYITEMDRAW},
    {CDDS_POSTPAINT, u"OnPostPaint", true, 0, 0},
    {CDDS_PREERASE, u"OnPreErase", false, 0, 0},
    {CDDS_POSTERASE, u"OnPostErase", false, 0, 0},
    {CDDS_ITEMPREPAINT, u"OnItemPrePaint", true, 0, CDRF_NOTIFYPOSTPAINT},
    {CDDS_ITEMPOSTPAINT, u"OnItemPostPaint", true, 0, CDRF_SKIPDEFAULT},
    {CDDS_ITEMPREERASE, u"OnItemPreErase", false, 0, 0},
    {CDDS_ITEMPOSTERASE, u"OnItemPostErase", false, 0, 0},
};

}  // namespace

CTrackBarControlEx::~CTrackBarControlEx() {
    DeleteObject(m_bitmap);
}

HWND CTrackBarControlEx::Create(const ControlParent& parent, const ControlDesc& description,
                                const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{u"msctls_trackbar32",
                                  WS_CHILD | WS_VISIBLE | WS_TABSTOP | TBS_AUTOTICKS | TBS_TOP,
                                  WS_EX_NOPARENTNOTIFY};
    return CreateControl(*this, kStyle, parent, description, rect, id);
}

void CTrackBarControlEx::SetBitmap(WORD id) {
    // The old bitmap goes first, so a failed load leaves null and DrawChannel declines. Nothing is
    // redrawn here: the picture shows at the channel's next painting.
    DeleteObject(m_bitmap);
    m_bitmap = LoadBitmapW(Module().instance, MAKEINTRESOURCEW(id));
}

BOOL CTrackBarControlEx::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam,
                                              LPARAM lParam, LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        ReflectedNotifyTo<&CTrackBarControlEx::OnCustomDraw>(NM_CUSTOMDRAW),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId);
}

LRESULT CTrackBarControlEx::OnCustomDraw(const NMCUSTOMDRAW& draw) {
    for (const auto& known : kStages) {
        if (known.stage != draw.dwDrawStage) continue;
        if (known.isDetailed)
            LogLine(
                u"CTrackBarControlEx::%s()\n\tdwDrawStage=%d\n\tdwItemSpec=%d\n\tuItemState=%d"
                u"\n\tlItemlParam=%d\n\tmIsChanged=0\n",
                known.name, draw.dwDrawStage, draw.dwItemSpec, draw.uItemState, draw.lItemlParam);
        else
            LogLine(u"CTrackBarControlEx::%s()", known.name);
        if (draw.dwItemSpec != TBCD_CHANNEL) return known.answer;
        // Only the post-paint stage draws; if that fails, the answer is 0 as for other items.
        const bool isDone = draw.dwDrawStage != CDDS_ITEMPOSTPAINT || DrawChannel(draw);
        return isDone ? known.channelAnswer : known.answer;
    }
    SetMsgHandled(FALSE);
    return 0;
}

bool CTrackBarControlEx::DrawChannel(const NMCUSTOMDRAW& draw) const {
    BITMAP bitmap{};
    // Fails for a null handle, so without a bitmap the control's own channel stays.
    if (!GetObjectW(m_bitmap, sizeof bitmap, &bitmap)) return false;
    const HDC source = CreateCompatibleDC(draw.hdc);
    SelectObject(source, m_bitmap);
    // The whole picture is stretched to the channel: 100 pixels across a channel of 200 are
    // doubled.
    StretchBlt(draw.hdc, draw.rc.left, draw.rc.top, Width(draw.rc), Height(draw.rc), source, 0, 0,
               bitmap.bmWidth, bitmap.bmHeight, SRCCOPY);
    DeleteDC(source);
    return true;
}
