// A printer's files as plain trees, and how one layer of files is laid over another.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct ConfigAttributeText {
    std::u16string name;
    std::u16string value;

    bool operator==(const ConfigAttributeText&) const = default;
};

struct ConfigNode {
    std::u16string name;
    std::u16string text;
    std::vector<ConfigAttributeText> attributes;
    std::vector<ConfigNode> children;

    const std::u16string* Find(std::u16string_view attribute) const;
    std::u16string_view Get(std::u16string_view attribute) const;  // empty when missing
    int GetInt(std::u16string_view attribute, int missing = 0) const;
    bool GetFlag(std::u16string_view attribute) const { return GetInt(attribute) != 0; }
    void Set(std::u16string_view attribute, std::u16string_view value);
    void Remove(std::u16string_view attribute);

    const ConfigNode* FindChild(std::u16string_view element) const;
    // The one of this name, made when it is missing.
    ConfigNode& Child(std::u16string_view element);

    bool operator==(const ConfigNode&) const = default;
};

// Nothing when the text isn't a sound document.
std::optional<ConfigNode> ReadConfigText(std::u16string_view xml);
std::u16string WriteConfigText(const ConfigNode& node);

// Attributes of the upper element win. Its children take the place of those of the same name, or
// go into them: always for what only holds others, and by merge="true" for the rest.
// <remove name="…"/> takes one away. What has no name of its own comes before the lower ones.
void LayOver(ConfigNode& lower, const ConfigNode& upper);
