// A document's sheet with its presets, and where they are stored.
#pragma once

#include "core/registry.h"
#include "entry/document_sheet.h"
#include "presets/preset_store.h"
#include "presets/stored_names.h"
#include "tests/support/kit_fixture.h"
#include "tests/support/setting_words.h"

// Reads and writes the stored bytes of single presets past the preset classes, so that tests can
// see or change exactly what is in the registry. The index is the preset's place among the stored
// ones.
struct PresetRegistry : CRegistryHandler {
    explicit PresetRegistry(IConfigurator* printer)
        : CRegistryHandler(printer, kPresetSubPath, 0, nullptr) {
        SetSection(kPresetSection);
    }
    std::vector<BYTE> Get(int index) { return GetBinary(kPresetValue, index); }
    void Set(int index, const std::vector<BYTE>& value) {
        SetBinary(kPresetValue, value.data(), static_cast<DWORD>(value.size()), index);
    }
};

inline std::vector<std::string> Names(const CPresetData& presets) {
    std::vector<std::string> names;
    for (const auto& preset : presets.GetList()) names.push_back(ToUtf8(preset->m_name));
    return names;
}

// Runs the document sheet and carries its result along: settings goes into ShowDocument and is
// replaced by what comes out, and StorePreset takes it as the start for a new preset. What the
// user does is lined up through user before ShowDocument, which returns when the sheet has closed.
class PresetSheets : public KitTest {
protected:
    PresetSheets() { settings = Settings(); }
    void TearDown() override {
        settings.Release();
        usual.Release();
        KitTest::TearDown();
    }

    // Whether the user pressed OK. The next sheet starts with what came out of this one.
    bool ShowDocument() {
        std::vector<BYTE> given(settings->GetSize());
        auto* devMode = reinterpret_cast<DEVMODEW*>(given.data());
        settings->GetDevMode(devMode, settings->GetSize());
        // A copy of the input, so that valid settings come out even if the sheet writes nothing.
        std::vector<BYTE> received(given);
        DOCUMENTPROPERTYHEADER header{
            sizeof header,
            0,
            nullptr,
            on->GetQueueName(),
            devMode,
            reinterpret_cast<DEVMODEW*>(received.data()),
            static_cast<DWORD>(received.size()),
            DM_IN_PROMPT | DM_IN_BUFFER | DM_OUT_BUFFER,
        };
        // Adds the two arguments that the callback's signature lacks. header travels as an address
        // in the parameter and lives until the call below has returned.
        const auto callback = [](PROPSHEETUI_INFO* info, LPARAM parameter) {
            return CoreDocumentPropertySheets(info, parameter, 0, 0);
        };
        DWORD result = 0;
        CommonPropertySheetUIW(nullptr, callback, reinterpret_cast<LPARAM>(&header), &result);
        // Runs after Cancel as well, so settings takes whatever is in the output buffer.
        settings.Attach(host.CreateDevMode(on, header.pdmOut, false));
        return result == CPSUI_OK;
    }
    void UsePrinter(LPCWSTR name) {
        on = host.FindPrinter(name);
        on->Load();
        // The old defaults belong to the printer before; LoadPresets makes new ones when usual is
        // empty.
        usual.Release();
        settings.Attach(host.CreateDevMode(on, nullptr, true));
    }
    WORD Value(DWORD featureId) { return ReadWords(*settings.Get(), featureId)[0]; }

    static std::vector<std::string> Rows(ControlName list) {
        std::vector<std::string> texts;
        for (const Row& row : RowsOf(list)) texts.push_back(ToUtf8(row.text));
        return texts;
    }
    void ExpectChosen(const char16_t* preset) {
        // The check runs later, within the open sheet, and copies only the pointer, so the text
        // must live until then, as a literal does.
        user.Do([=] { EXPECT_EQ(SelectedText(kPresets), preset); });
    }

    // What the next sheet will find.
    std::unique_ptr<CPresetData> LoadPresets() {
        if (!usual) usual.Attach(host.CreateDevMode(on, nullptr, true));
        auto presets = std::make_unique<CPresetData>(on, usual.Get());
        EXPECT_TRUE(presets->LoadFromRegistry(settings.Get(), FeatureIdList()));
        return presets;
    }
    // The sheet's settings with changes, as a stored preset.
    void StorePreset(const char16_t* name, const std::function<void(CPreset&)>& change) {
        // Adding to the loaded list and storing it whole keeps the presets already there.
        const auto presets = LoadPresets();
        auto preset = std::make_unique<CPreset>(name, settings.Get());
        change(*preset);
        presets->Add(std::move(preset));
        presets->Store();
    }

    PrinterConfigurator* on = &printer;
    CDevModeHolder settings;
    CDevModeHolder usual;  // the defaults of LoadPresets

    // On the page of the favourites, and in their dialogs.
    static inline const ControlName kPresets{u"LISTBOX", 0};
};

// Below the page layout, counted from their caption.
inline ControlName Part(int number) {
    return {"part " + std::to_string(number) + " of the presets", [number](HWND) {
                // Looked up at each use, because the page and its controls exist only while the
                // sheet is open. kAdd is 3, for example, and finds the control three ids after the
                // caption.
                const int caption = GetDlgCtrlID(ControlName(u"Favourite").Find());
                return GetDlgItem(ActivePage(), caption + number);
            }};
}
enum { kName = 1, kChanges, kAdd, kUpdate, kDelete };
