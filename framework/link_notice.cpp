/*
 * Shows a modal notice and, when its texts name a link, a web address that Yes opens. The
 * constructor keeps the names of the texts; Show picks the size and the buttons, and while DoModal
 * runs, OnInitDialog creates the controls and fits the dialog to their texts. The address comes
 * from the model element of the feature, once for display and again after Yes.
 */
#include "framework/link_notice.h"

#include "controls/fitted_text.h"
#include "controls/link_target.h"
#include "interfaces/configurator_interface.h"
#include "platform/controls/edit.h"
#include "platform/drawing/regions.h"
#include "platform/windows/message_loop.h"
#include "platform/windows/window_place.h"
#include "printer/model_records.h"

namespace {

constexpr BYTE kNoticeId = 11;
constexpr BYTE kLinkId = 12;

// Dialog units, for texts of the usual length.
constexpr int kWidth = 250;
// Each height ends where its last control does: 3 + 40 = 43 without a link, 46 + 24 = 70 with one.
constexpr int kHeight = 43;
constexpr int kHeightWithLink = 70;
constexpr int kNoticeTop = 3;
constexpr int kNoticeHeight = 40;
constexpr int kLinkTop = 46;
constexpr int kLinkHeight = 24;
constexpr int kTextMargin = 1;  // edits begin their text a little lower

}  // namespace

CLinkNotice::CLinkNotice(IConfigurator* configurator, std::u16string_view feature,
                         const Texts& texts)
    : CFeatureDialog(configurator, feature), m_texts(texts) {}

void CLinkNotice::Show(HWND parent) {
    if (!m_texts.link)
        DoModal({kWidth, kHeight}, parent, DialogButtons::Ok);
    else if (DoModal({kWidth, kHeightWithLink}, parent, DialogButtons::YesNo) == IDYES)
        LaunchUrl(GetAddress());
}

std::u16string CLinkNotice::GetAddress() const {
    const ConfigElement* element = GetConfigurator()->GetProfile(GetID().c_str());
    // A model without the element or the attribute gives an empty address.
    const ConfigAttribute* key = element ? element->FindAttribute(u"URL") : nullptr;
    return key ? LoadText(key->GetValue()) : std::u16string();
}

bool CLinkNotice::OnInitDialog() {
    CFeatureDialog::OnInitDialog();
    SetTitle(GetControlText(m_texts.title));
    // Both take the height of their texts, and the dialog with them.
    int spare = 0;
    // Controls have to be added from top to bottom: spare sums the pixels that those above didn't
    // need. If the notice leaves 10, the link starts 10 higher; if the link then lacks 4, spare is
    // 6 and the dialog shrinks by 6.
    const auto add = [&](ControlKind kind, const ControlDesc& description, int top, int height,
                         BYTE id) {
        RECT place = GetContentRect();
        place.top += DLUToPixelsY(top) - spare;
        place.bottom = place.top + DLUToPixelsY(height);
        const HWND control = CreateControl(kind, GetControlParent(), description, place, id);
        const int more =
            FitTextHeight(control, description.text.c_str(), false) - DLUToPixelsY(kTextMargin);
        MoveWindow(control, place.left, place.top, Width(place), Height(place) - more, TRUE);
        spare += more;
        return control;
    };
    add(ControlKind::StaticText, GetControlDesc(m_texts.notice), kNoticeTop, kNoticeHeight,
        kNoticeId);
    if (m_texts.link) {
        ControlDesc link = GetControlDesc(m_texts.link);
        link.text = GetAddress();
        const HWND address = add(ControlKind::MultiLineEdit, link, kLinkTop, kLinkHeight, kLinkId);
        SendMessageW(address, EM_SETREADONLY, TRUE, 0);
        // It is there to be copied by mouse; the keyboard begins with the answer.
        SetWindowLongPtrW(address, GWL_STYLE, WindowStyle(address) & ~WS_TABSTOP);
    }
    GrowBy(-spare);
    return true;
}
