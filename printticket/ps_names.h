// Names of the print schema, and how texts of a printer's description become such names.
#pragma once

#include <string>
#include <string_view>

class ConfigItem;
class IConfigurator;

// A keyword and the namespace it belongs to: the public keywords, or the driver's own. An empty
// name stands for "none" or, in look-ups, for "any".
struct PSKeyword {
    std::u16string_view name;
    bool isPrivate = true;

    friend constexpr bool operator==(PSKeyword, PSKeyword) = default;
};

constexpr PSKeyword Public(std::u16string_view name) {
    return {name, false};
}
constexpr PSKeyword Private(std::u16string_view name) {
    return {name, true};
}

// The same with a text of its own, for names that come from documents and descriptions.
struct PrintSchemaName {
    std::u16string name;
    bool isPrivate = true;

    operator PSKeyword() const { return {name, isPrivate}; }
    friend bool operator==(const PrintSchemaName& a, PSKeyword b) { return PSKeyword(a) == b; }
};

// What an item of the model is called in documents.
struct ItemKeyword : PrintSchemaName {
    bool isGiven = false;  // the model says so; otherwise it is the item's own name
};

// Without an item: an empty public name. A name can't begin with a digit; whether one that would
// gets a "_" depends on the printer's namespace.
ItemKeyword GetPrintSchemaName(const ConfigItem* item, bool digitPrefix);
// The name alone, without prefix.
std::u16string GetPrintSchemaNameText(const ConfigItem* item, bool digitPrefix);

// Whether the printer's tickets do without a private namespace of the printer's own. Also true
// without a configurator.
bool IsPrivateNamespaceOff(IConfigurator* configurator);

// Characters that names can't hold, written as "_a32_". Stored tickets know these codes, among them
// two (39 for the comma, 95 for the hyphen) that aren't the characters' own.
std::u16string EscapePrintSchemaName(std::u16string_view text, bool digitPrefix);
std::u16string UnescapePrintSchemaName(std::u16string_view text);

// Any text as a name, with the characters' own codes, and back.
std::u16string EscapeToNCName(std::u16string_view text, bool digitPrefix);
std::u16string UnescapeNCName(std::u16string_view name);
