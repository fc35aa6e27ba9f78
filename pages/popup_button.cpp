#include "pages/popup_button.h"

#include "pages/page.h"
#include "pages/popup_sheet.h"

void CPopupButton::Create(const RECT& place) {
    CreateControl(ControlKind::PushButton, GetPage().GetControlParent(), GetDescription(), place,
                  GetIndex());
}

void CPopupButton::OnClicked() {
    GetPage().HideTrackingTip();  // it would stay on top of the popup
    ShowPopupSheet(GetPage(), m_popupId);
}
