#include "pages/popup_button.h"

#include "pages/page.h"
#include "pages/popup_sheet.h"

void CPopupButton::Create(const RECT& place) {
    CreateControl(ControlKind::PushButton, GetPage().GetControlParent(), GetDescription(), place,
                  GetIndex());
}

void CPopupButton::OnClicked() {
    ShowPopupSheet(GetPage(), m_popupId);
}
