// Named values, as the descriptions of a printer hold them, and the items found by them.
#pragma once

#include <string>
#include <string_view>

#include "platform/types/basic_types.h"

class ConfigElement;
class ConfigItem;

class ISerializable {
public:
    // The size needed; written only into a buffer that has it.
    virtual UINT Serialize(BYTE* buffer, UINT size) const = 0;
    // The bytes taken; 0 when there is nothing to read.
    virtual UINT Deserialize(const BYTE* buffer, UINT size) = 0;
    virtual ~ISerializable() = default;
};

class CParameter : public ISerializable {
public:
    CParameter(std::u16string_view name, std::u16string_view value);

    const std::u16string& GetName() const { return m_name; }
    const std::u16string& GetValue() const { return m_value; }
    void SetValue(std::u16string_view value);

    int GetInt() const { return m_number; }
    bool IsTrue() const { return m_isTrue; }  // "true", in any case
    bool IsEqual(const CParameter& other) const;

    UINT Serialize(BYTE* buffer, UINT size) const override;
    UINT Deserialize(const BYTE* buffer, UINT size) override;

private:
    std::u16string m_name;
    std::u16string m_value;
    int m_number = 0;
    bool m_isTrue = false;
};

// The first item with every attribute of a text such as "VALUE=9;PERMISSION=true". Placeholders
// take the number: (element, u"VALUE=%d", 9). Attributes are compared as text.
ConfigItem* FindItemBySpec(const ConfigElement& element, std::u16string_view spec,
                           LONGLONG number = 0);
