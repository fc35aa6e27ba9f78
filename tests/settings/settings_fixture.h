// A printer that offers every setting and forbids nothing. Each case adds what it is about.
#pragma once

#include "blocks/block_access.h"
#include "core/arrays.h"
#include "core/dev_mode_holder.h"
#include "host/host_dev_mode.h"
#include "platform/text/text_conversion.h"
#include "printer/feature_names.h"
#include "settings/rules/field_copies.h"
#include "tests/support/host_fixture.h"

// One field and its value.
struct Setting {
    ConstraintField field;
    WORD value;
};
using Settings = std::vector<Setting>;
using Texts = std::vector<LPCWSTR>;

// Changes of the printer for one case.
struct PrinterChanges {
    Texts model;       // elements of model.xml, such as <forbid …/>
    Texts facts;       // of printer.xml: path=value
    Texts attributes;  // of the model: Feature NAME=value, or Feature.Item NAME=value
    std::vector<CapabilityType> locked;
};

inline std::pair<std::u16string, std::u16string> SplitAt(std::u16string_view text, char16_t mark) {
    const std::size_t at = text.find(mark);
    return {std::u16string(text.substr(0, at)), std::u16string(text.substr(at + 1))};
}

class SettingsTest : public HostTest {
protected:
    SettingsTest() : HostTest(PROJECT_FOLDER "/tests/settings/printers") {}

    void Change(const PrinterChanges& changes) {
        control.Reset();
        for (LPCWSTR element : changes.model) control.AddConstraint(element);
        for (LPCWSTR fact : changes.facts) {
            const auto [path, value] = SplitAt(fact, u'=');
            control.Override(u"plain", path, value);
        }
        for (LPCWSTR text : changes.attributes) {
            const auto [owner, attribute] = SplitAt(text, u' ');
            const auto [name, value] = SplitAt(attribute, u'=');
            const bool hasItem = owner.find(u'.') != owner.npos;
            const auto [feature, item] = SplitAt(owner, u'.');
            control.SetAttribute(feature, hasItem ? item : u"", name, value);
        }
        for (const CapabilityType id : changes.locked)
            control.SetAttribute(FeatureIdNameMap::GetName(id), {}, u"LOCK", u"true");
        printer.Load();
    }

    // The driver's own defaults, with these changes.
    CDevModeHolder Make(const Settings& settings = {}) {
        CDevModeHolder made(host.CreateDevMode(&printer, nullptr, false));
        Put(*made.Get(), settings);
        return made;
    }
    static void Put(IDevMode& devMode, const Settings& settings) {
        for (const Setting& setting : settings)
            WriteFeatureField(&devMode, setting.field, &setting.value);
    }

    PrinterConfigurator& printer = *host.FindPrinter(u"plain");
};

template <class T>
std::vector<DWORD> ListOf(const CSimpleArrayEx<T>& list) {
    return {list.begin(), list.end()};
}
