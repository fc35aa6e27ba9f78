// The pages of a printer's two sheets, and the descriptions of features and dialogs.
#pragma once

#include <map>

#include "core/xml_document.h"
#include "host/config_tree.h"

// Gives each control the help topic "Duplex.DuplexCombo". One that isn't described by itself goes
// by the name of its feature: "Collate.Collate".
void NameControlsByHelp(ConfigNode& layout);

class PageLayout {
public:
    // Controls, items and messages without a text of their own have their ID as text key.
    explicit PageLayout(ConfigNode layout);

    // Elements as the driver reads them; empty when there is none.
    XmlNode GetDescription(std::u16string_view id) const { return Find(m_descriptions, id); }
    XmlNode GetPage(std::u16string_view id) const { return Find(m_pages, id); }
    // Null when the description has no such message.
    const std::u16string* FindMessage(std::u16string_view description,
                                      std::u16string_view id) const;

    // Kinds of sheets: document, leading, device.
    std::vector<std::u16string> ListPages(std::u16string_view kind, bool selector) const;
    std::u16string_view GetStartPage() const;
    // In their order on the page. With popups: also those behind the page's buttons.
    std::vector<std::u16string> ListFeatures(std::u16string_view page, bool withPopups) const;
    // The page of a sheet that shows the feature, itself or in a popup; empty when none does.
    std::u16string_view FindPageOf(std::u16string_view feature) const;

    const ConfigNode& GetTree() const { return m_layout; }

private:
    using Nodes = std::map<std::u16string, XmlNode, std::less<>>;
    static XmlNode Find(const Nodes& nodes, std::u16string_view id);

    const ConfigNode* FindElement(std::u16string_view element, std::u16string_view id) const;
    void AddPage(std::u16string_view id, bool withPopups, std::vector<std::u16string_view>& seen,
                 std::vector<std::u16string>& features) const;
    void AddItems(const ConfigNode& holder, bool withPopups, std::vector<std::u16string_view>& seen,
                  std::vector<std::u16string>& features) const;

    ConfigNode m_layout;
    CDomParser m_document;
    Nodes m_descriptions;
    Nodes m_pages;
};
