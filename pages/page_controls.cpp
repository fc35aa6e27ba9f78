#include "pages/page_controls.h"

#include "pages/page.h"
#include "pages/start_page.h"
#include "platform/windows/window_place.h"
#include "printer/printer_texts.h"

std::u16string CPageControl::LoadText(std::u16string_view kind) const {
    return FindUiText(m_page.GetConfigurator(), m_page.GetName(), m_name + std::u16string(kind));
}

ControlDesc CPageControl::GetDescription() const {
    ControlDesc description;
    description.text = m_page.GetPageText(m_name);
    description.tooltip = LoadText(u" Tooltip");
    return description;
}

void CPageControl::Enable(HWND control, bool enable) const {
    EnableWindow(control, enable);
    m_page.RemoveTool(m_index);
    if (!enable)
        m_page.AddRectTool(m_index, RectInParent(control), LoadText(u" Disabled Tooltip").c_str());
}

void CStartupCheckbox::Create(const RECT& place) {
    m_checkBox.Create(GetPage().GetControlParent(), GetDescription(), place, GetIndex());
}

// The model's own start page can be chosen there, but only left by choosing another one.
void CStartupCheckbox::UpdateState() {
    const std::u16string chosen = GetStartupTab(GetPage().GetConfigurator());
    const bool isDefault = GetPage().m_defaultStartPage;
    const bool isChosen = chosen.empty() ? isDefault : chosen == GetPage().GetName();
    m_checkBox.SetCheck(isChosen);
    if (isDefault) Enable(m_checkBox, !isChosen);
}

void CStartupCheckbox::OnClicked() {
    StoreStartupTab(GetPage().GetConfigurator(),
                    m_checkBox.IsChecked() ? GetPage().GetName() : std::u16string());
    UpdateState();
}
