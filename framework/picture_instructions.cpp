/*
 * Shows a modal dialog with a header and, below it, a row of picture and text for each step in
 * kSteps. The constructor loads the bitmaps from files and the destructor deletes them, so the
 * object has to outlive the controls that draw them. Show plans the height from the size of a
 * picture, and OnInitDialog lays out the rows by the same size.
 */
#include "framework/picture_instructions.h"

#include <algorithm>

#include "controls/dialog_units.h"
#include "interfaces/configurator_interface.h"
#include "platform/controls/static_text.h"
#include "platform/drawing/bitmaps.h"
#include "platform/drawing/device_context.h"
#include "platform/windows/message_loop.h"
#include "printer/feature_names.h"

namespace {

constexpr UINT kHeaderId = 1150;

// Steps in their order: the picture's file, behind the configurator's data folder, and the text.
constexpr struct {
    LPCWSTR file;
    LPCWSTR text;
    UINT pictureId;
    UINT textId;
} kSteps[] = {
    {u"m1.bmp", u"PickupStatic", 1154, 1151},
    {u"m2.bmp", u"PutAllStatic", 1155, 1152},
    {u"m3.bmp", u"PressStatic", 1156, 1153},
};

// Dialog units.
constexpr int kWidth = 250;
constexpr int kHeaderHeight = 24;
constexpr int kGap = 5;

// SS_NOTIFY lets the picture receive the mouse, which its tooltip needs; a static control without
// it leaves the mouse to the parent.
constexpr ControlStyle kPictureStyle{u"STATIC", WS_CHILD | WS_VISIBLE | SS_BITMAP | SS_NOTIFY,
                                     WS_EX_NOPARENTNOTIFY};

}  // namespace

CShowMessageDlg::CShowMessageDlg(IConfigurator* configurator)
    : CFeatureDialog(configurator, FeatureIdNameMap::GetName(kFeatureDuplexManual)) {
    static_assert(std::size(kSteps) == kStepCount);
    if (!configurator) return;
    for (int i = 0; i < kStepCount; ++i) {
        // The two are joined as they are, so the folder has to end with a separator.
        const std::u16string path = std::u16string(configurator->GetDataFolder()) + kSteps[i].file;
        m_pictures[i] =
            LoadImageW(nullptr, path.c_str(), IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE | LR_DEFAULTSIZE);
    }
}

CShowMessageDlg::~CShowMessageDlg() {
    std::ranges::for_each(m_pictures, DeleteObject);
}

SIZE CShowMessageDlg::GetBitmapSize() const {
    BITMAP bitmap{};
    // The first picture stands for all of them. If it wasn't loaded, the zeroed structure gives a
    // size of 0 by 0.
    GetObjectW(m_pictures.front(), sizeof bitmap, &bitmap);
    return {bitmap.bmWidth, bitmap.bmHeight};
}

int CShowMessageDlg::Show(HWND parent) {
    const int pictureHeight = PixelsToDLU(nullptr, GetBitmapSize()).cy;
    // With pictures 60 units high, three steps make 24 + 3 * (5 + 60) = 219.
    return DoModal({kWidth, kHeaderHeight + kStepCount * (kGap + pictureHeight)}, parent,
                   DialogButtons::Ok);
}

bool CShowMessageDlg::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(u"PrintingTipDlg"));
    const ControlParent parent = GetControlParent();
    const SIZE size = GetBitmapSize();
    const SIZE gap = DLUToPixels(SIZE{kGap, kGap});
    const RECT content = GetContentRect();
    RECT line = content;
    line.bottom = line.top + DLUToPixelsY(kHeaderHeight);
    CreateControl(ControlKind::StaticText, parent, GetControlDesc(u"HeaderStatic"), line,
                  kHeaderId);
    for (int i = 0; i < kStepCount; ++i) {
        const ControlDesc description = GetControlDesc(kSteps[i].text);
        // Each row hangs on the bottom of the one before, the first on the header's: with that at
        // 40, a gap of 8 and pictures 100 high, the rows span 48 to 148, then 156 to 256.
        line = {content.left, line.bottom + gap.cy, content.left + size.cx,
                line.bottom + gap.cy + size.cy};
        const HWND picture = CreateControl(kPictureStyle, parent, {.tooltip = description.tooltip},
                                           line, kSteps[i].pictureId);
        // The numbers in it are read from left to right everywhere.
        SetWindowLongPtrW(picture, GWL_EXSTYLE, WindowExStyle(picture) & ~WS_EX_LAYOUTRTL);
        SendMessageW(picture, STM_SETIMAGE, IMAGE_BITMAP, reinterpret_cast<LPARAM>(m_pictures[i]));
        CreateControl(ControlKind::StaticText, parent, description,
                      {line.right + gap.cx, line.top, content.right, line.bottom},
                      kSteps[i].textId);
    }
    return true;
}
