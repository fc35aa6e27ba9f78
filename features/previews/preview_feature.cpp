/*
 * Lays controls over a picture so that it shows through them, and passes mouse messages on to the
 * derived previews. The map m_looks holds for each such control the brush, text colour and font it
 * is drawn with, and owns these as long as the control uses them. Controls are put over the
 * picture first and given their fonts afterwards. ShowControls keeps the flag by which derived
 * classes skip work while hidden.
 */
#include "features/previews/preview_feature.h"

#include "blocks/field_text.h"
#include "interfaces/configurator_interface.h"
#include "platform/drawing/regions.h"
#include "platform/drawing/text_drawing.h"
#include "platform/windows/window_place.h"
#include "platform/windows/window_tree.h"
#include "printer/model_records.h"
#include "printer/printer_texts.h"

// The owner is not needed, but belongs to the signature that ControlMaker asks for. SS_NOPREFIX
// shows an ampersand in a name as it is instead of underlining the next letter.
HWND CreateCentredText(CControlOwner&, const ControlParent& parent, const ControlDesc& description,
                       const RECT& rect, UINT id) {
    constexpr ControlStyle kStyle{
        u"STATIC", WS_CHILD | WS_VISIBLE | WS_GROUP | SS_CENTER | SS_WORDELLIPSIS | SS_NOPREFIX,
        WS_EX_NOPARENTNOTIFY};
    return CreateControl(kStyle, parent, description, rect, id);
}

BOOL CFeaturePreview::ProcessWindowMessage(HWND window, UINT message, WPARAM wParam, LPARAM lParam,
                                           LRESULT& result, DWORD mapId) {
    static constexpr MessageEntry kMap[] = {
        MessageTo<&CFeaturePreview::OnCtlColor>(WM_CTLCOLORBTN),
        MessageTo<&CFeaturePreview::OnCtlColor>(WM_CTLCOLORSTATIC),
        MessageTo<&CFeaturePreview::OnMouse>(WM_MOUSEMOVE, WM_LBUTTONDOWN),
        MessageTo<&CFeaturePreview::OnMouseLeave>(WM_MOUSELEAVE),
    };
    return Dispatch(kMap, window, message, wParam, lParam, result, mapId) ||
           CFeature::ProcessWindowMessage(window, message, wParam, lParam, result, mapId);
}

void CFeaturePreview::CreateOver(const PreviewFeature::CPreviewBuffer& picture,
                                 std::initializer_list<RECT> places, COLORREF textColor) {
    // Pairs places with rows from the top of the table. There may be fewer places than rows, and
    // the remaining rows are then not made, but never more, as the rows are not counted here.
    const SettingRow* row = GetRows().data();
    for (const RECT& place : places) PutOver(picture, CreateRowAt(*row++, place), textColor);
}

void CFeaturePreview::PutOver(const PreviewFeature::CPreviewBuffer& picture, HWND control,
                              COLORREF textColor) {
    // The brush is cut from the picture where the control stands now, so both must be in place.
    // The whole entry is replaced, font included, so a call after SetControlFont would drop a font
    // that the control still uses.
    m_looks[control] = {picture.CreateGroundBrush(RectInParent(control)), textColor, nullptr};
}

// WM_SETFONT doesn't hand over the font, so m_looks keeps it. The control gets the new one before
// the assignment frees the old one.
void CFeaturePreview::SetControlFont(BYTE id, PreviewFeature::DrawingHolder font) {
    const HWND control = GetControl(id);
    SendMessageW(control, WM_SETFONT, reinterpret_cast<WPARAM>(font.get()), TRUE);
    m_looks[control].font = std::move(font);
}

// Fits the text that the control has at this moment, so the text has to be set before.
void CFeaturePreview::FitControlFont(BYTE id) {
    using namespace PreviewFeature;
    const RECT place = RectInParent(GetControl(id));
    SetControlFont(id, FitFont(WindowText(GetControl(id)), {Width(place), Height(place)},
                               BoldFont(GetControlParent().font).get()));
}

// The name is already in its control and is only fitted. Without a PRINTERTYPE in the model, the
// kind keeps the text it has.
void CFeaturePreview::NamePrinter(BYTE nameId, BYTE kindId) {
    FitControlFont(nameId);
    const ConfigElement* model = GetConfigurator()->GetFeatureNode(GetFeatureId());
    if (const ConfigAttribute* kind = model ? model->FindAttribute(u"PRINTERTYPE") : nullptr)
        SetWindowTextW(GetControl(kindId), LoadText(kind->GetValue()).c_str());
}

std::u16string CFeaturePreview::GetPaperName(const PaperSizeData& paper) const {
    const std::u16string name = GetValueText(GetConfigurator(), u"PaperSize", paper.Value);
    return name.empty() ? std::u16string(FieldText(paper.Name)) : name;
}

void CFeaturePreview::ShowControls(bool show) {
    m_isHidden = !show;
    CFeature::ShowControls(show);
}

// The brush remains the property of m_looks; Windows only paints with it. Controls without an
// entry are left to the base class.
HBRUSH CFeaturePreview::OnCtlColor(WPARAM context, LPARAM control) {
    const auto look = m_looks.find(reinterpret_cast<HWND>(control));
    if (look == m_looks.end()) {
        SetMsgHandled(FALSE);
        return nullptr;
    }
    SetBkMode(reinterpret_cast<HDC>(context), TRANSPARENT);
    SetTextColor(reinterpret_cast<HDC>(context), look->second.textColor);
    return look->second.ground.get();
}

void CFeaturePreview::OnMouse(UINT message, WPARAM keys, LPARAM point) {
    // Coordinates are signed: a low word of 0xFFFF is -1, not 65535.
    const POINT place{static_cast<SHORT>(LOWORD(point)), static_cast<SHORT>(HIWORD(point))};
    message == WM_MOUSEMOVE ? OnMouseMove(keys, place) : OnLButtonDown(keys, place);
}
