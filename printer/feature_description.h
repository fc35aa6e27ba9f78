// What a feature or dialog is called, and what its controls are called.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/automation/com_pointer.h"

class IConfigurator;
struct IXMLDOMNode;

// What a control shows. A control that the description doesn't have gives a record without id.
struct ControlDesc {
    std::u16string id;
    std::u16string textKey;
    std::u16string tooltipKey;
    std::u16string text;
    std::u16string tooltip;
};

// One choice of a control, as described: texts are keys.
struct ItemDescription {
    std::u16string id;
    std::u16string textKey;
    std::u16string printSchemaName;
};

struct DescribedControl;
struct DescribedHead;
struct DescribedBody;

// Base of every feature, feature core and dialog. The configurator describes each of them by an
// XML element; it is fetched at the first question and read once.
class CFeatureDescriptor {
public:
    explicit CFeatureDescriptor(IConfigurator* configurator = nullptr, std::u16string_view id = {});
    virtual ~CFeatureDescriptor();
    CFeatureDescriptor(const CFeatureDescriptor&) = delete;
    CFeatureDescriptor& operator=(const CFeatureDescriptor&) = delete;

    void Initialize(std::u16string_view id);
    // From here on this element describes the thing, its id included.
    void LoadFromNode(IXMLDOMNode* node);

    IConfigurator* GetConfigurator() const { return m_configurator; }
    // Names the thing, and the section of its texts.
    virtual std::u16string GetID() const { return m_id; }
    // Its dialog units are those of this window.
    virtual HWND GetOwnerWindow() const { return nullptr; }

    // The thing itself.
    ControlDesc GetDescription() const;
    const std::u16string& GetName() const;     // key of the display name
    const std::u16string& GetTooltip() const;  // key
    const std::u16string& GetHelp() const;     // topic

    // Its controls.
    ControlDesc GetControlDesc(std::u16string_view control) const;
    ControlDesc GetFirstControlDesc() const;
    std::vector<std::u16string> GetControlIds() const;
    std::u16string GetControlText(std::u16string_view control) const;
    std::u16string GetControlTextKey(std::u16string_view control) const;
    std::u16string GetControlHelp(std::u16string_view control) const;

    // Their items.
    const std::vector<ItemDescription>& GetItems(std::u16string_view control) const;
    ControlDesc GetItemDesc(std::u16string_view control, std::u16string_view item) const;
    std::u16string GetItemText(std::u16string_view control, std::u16string_view item) const;
    std::u16string GetItemTextKey(std::u16string_view control, std::u16string_view item) const;
    // The item whose key is this text; empty when there is none.
    std::u16string FindItemIdByText(std::u16string_view control, std::u16string_view text) const;

    // Texts of the thing's section.
    std::u16string LoadText(std::u16string_view key) const;
    std::u16string LookupMessageKey(std::u16string_view message) const;
    std::u16string LoadMessageText(std::u16string_view message) const;
    std::u16string GetMessage(std::u16string_view message) const;  // as the description words it

    // The element itself. A kind that borrows the description of another one overrides it.
    virtual ComPtr<IXMLDOMNode> LoadDescription() const;

private:
    const DescribedHead& Head() const;
    const DescribedBody& Body() const;
    const DescribedControl* FindControl(std::u16string_view control) const;
    ControlDesc Describe(const DescribedControl* control) const;
    std::u16string LoadTextOf(const std::u16string& key) const;  // empty for an empty key
    ComPtr<IXMLDOMNode> Node() const;

    IConfigurator* m_configurator;
    std::u16string m_id;
    ComPtr<IXMLDOMNode> m_node;  // given by LoadFromNode
    mutable std::unique_ptr<DescribedHead> m_head;
    mutable std::unique_ptr<DescribedBody> m_body;
};
