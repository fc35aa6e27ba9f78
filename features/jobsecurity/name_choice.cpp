#include "features/jobsecurity/name_choice.h"

#include "interfaces/configurator_interface.h"
#include "printer/feature_description.h"
#include "printer/model_records.h"

namespace {

constexpr NameSource kUserNames[] = {
    {u"UserNameComboboxLogonName", u"SUPPORTNAMELOGON",
     [](IConfigurator* configurator) { return configurator->GetLogonUserName(); }},
    {u"UserNameComboboxComputerName", u"SUPPORTNAMECOMPUTER",
     [](IConfigurator* configurator) { return configurator->GetComputerName(); }},
    {u"UserNameComboboxDomainLogonName", u"SUPPORTNAMEDOMAIN",
     [](IConfigurator* configurator) { return configurator->GetDomainLogonName(); }},
    {u"UserNameComboboxEnterName", nullptr, nullptr},
};

}  // namespace

const std::span<const NameSource> kUserNameSources = kUserNames;

bool NameChoice::IsTyped() const {
    return !m_list.m_hWnd || !m_sources[m_source].getName;
}

std::u16string NameChoice::GetNameOf(std::size_t source) const {
    const auto getName = m_sources[source].getName;
    return getName ? std::u16string(getName(m_configurator)).substr(0, m_most) : m_typed;
}

void NameChoice::Show(const CFeatureDescriptor& dialog, LPCWSTR listName, const ConfigRecord* model,
                      std::u16string_view name) {
    m_configurator = dialog.GetConfigurator();
    m_typed = name;
    m_edit.SetText(m_typed);
    if (!m_list.m_hWnd) return;

    const auto isOffered = [model](const NameSource& source) {
        return !model || !source.attribute || model->GetBoolAttribute(source.attribute, true);
    };
    m_source = m_sources.size() - 1;
    for (std::size_t i = m_sources.size(); i-- > 0;)
        if (isOffered(m_sources[i]) && GetNameOf(i) == name) m_source = i;
    for (std::size_t i = 0; i < m_sources.size(); ++i)
        if (isOffered(m_sources[i]))
            m_list.AddItem(dialog.GetItemText(listName, m_sources[i].item),
                           static_cast<LONGLONG>(i));
    m_list.SelectItemByData(static_cast<LONGLONG>(m_source));
}

void NameChoice::OnSource() {
    const LONGLONG chosen = m_list.GetSelectedItemData();
    if (chosen < 0) return;
    if (IsTyped()) m_typed = m_edit.GetText();
    m_source = static_cast<std::size_t>(chosen);
    m_edit.SetText(GetNameOf(m_source));
}

void NameChoice::SetTypedName(std::u16string_view name) {
    if (IsTyped()) m_edit.SetText(m_typed = name);
}
