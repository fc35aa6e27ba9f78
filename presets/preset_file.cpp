// Preset files: the user's presets as an XML document, to carry them to another printer or user.

#include <algorithm>

#include "blocks/secret_fields.h"
#include "core/dev_mode_services.h"
#include "core/xml_document.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/last_error.h"
#include "platform/text/base64.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_text.h"
#include "presets/preset_matching.h"
#include "presets/preset_record.h"
#include "presets/preset_store.h"
#include "printticket/ps_names.h"

namespace {

// Ties an attribute to the member it is written from and the member it is read into, so that one
// row serves both export and import.
struct FlagAttribute {
    std::u16string_view name;
    bool PresetRecord::*written;
    bool CPreset::*read;
};

constexpr FlagAttribute kFlagAttributes[] = {
    {u"SHARED", &PresetRecord::isShared, &CPreset::m_isShared},
    {u"SHOWWARNING", &PresetRecord::showsWarning, &CPreset::m_showsWarning},
    {u"USEDETAILS", &PresetRecord::hasDetails, &CPreset::m_hasDetails},
};

void AppendText(CDomParser& file, const XmlNode& parent, std::u16string_view name,
                std::u16string_view text) {
    const XmlNode element = file.CreateNode(name);
    CDomParser::SetNodeText(element, text);
    CDomParser::AppendChild(parent, element);
}

// A file leaves the user's hands: passwords and PINs stay here.
bool AppendPreset(CDomParser& file, const XmlNode& root, const CPreset& preset) {
    // Without a record nothing has been added to the root yet, and the export ends before it
    // saves.
    const std::optional<PresetRecord> record = MakePublicRecord(preset);
    if (!record) return false;
    const XmlNode element = file.CreateNode(u"Preset");
    // Written escaped; ReadPreset reverses this to get the name back.
    CDomParser::SetAttribute(element, u"ID", EscapePrintSchemaName(preset.m_name, false));
    for (const FlagAttribute& attribute : kFlagAttributes)
        CDomParser::SetAttribute(element, attribute.name,
                                 (*record).*attribute.written ? u"TRUE" : u"FALSE");
    CDomParser::SetAttributeLong(element, u"ICON", preset.m_icon);
    AppendText(file, element, u"Description", preset.m_description);
    // The settings are raw bytes, which XML can't hold, so they travel as Base64 text.
    AppendText(file, element, u"Devmode",
               ToWide(EncodeBase64(record->settings.data(), record->settings.size())));
    CDomParser::AppendChild(root, element);
    return true;
}

std::u16string GetChildText(const XmlNode& element, std::u16string_view path) {
    return CDomParser::GetNodeText(CDomParser::SelectSingleNode(element, path));
}

// Kinds of drivers whose settings this one tells apart; 0 for any other.
DWORD GetDriverKind(const XmlNode& root) {
    // _wtoi gives 0 for text that isn't a number, so "abc" and "7" both end up as 0.
    const int kind = _wtoi(CDomParser::GetAttributeValue(root, u"TYPE").c_str());
    return kind >= 1 && kind <= 3 ? static_cast<DWORD>(kind) : 0;
}

// Fills in all that the element says except the settings, which ImportFromFile adds. The texts
// count as shown and as stored alike, since a file carries no keys of built-in presets.
std::unique_ptr<CPreset> ReadPreset(const XmlNode& element) {
    auto preset = std::make_unique<CPreset>();
    preset->m_name = UnescapePrintSchemaName(CDomParser::GetAttributeValue(element, u"ID"));
    preset->m_description = GetChildText(element, u"./Description");
    preset->m_storedName = preset->m_name;
    preset->m_storedDescription = preset->m_description;
    // No number gives 0, and a larger one keeps its low 16 bits: 65537 becomes 1.
    preset->m_icon =
        static_cast<WORD>(_wtoi(CDomParser::GetAttributeValue(element, u"ICON").c_str()));
    // Anything but exactly "TRUE" reads as false, a missing attribute included.
    for (const FlagAttribute& attribute : kFlagAttributes)
        (*preset).*attribute.read =
            CDomParser::GetAttributeValue(element, attribute.name) == u"TRUE";
    return preset;
}

}  // namespace

DWORD CPresetData::ExportToFile(LPCWSTR path) const {
    CDomParser file;
    if (!file.CreateDomDocument()) return ERROR_BAD_ENVIRONMENT;
    const XmlNode root = file.CreateNode(u"Presets");
    file.AppendToDocument(root);
    CDomParser::SetAttributeLong(root, u"TYPE",
                                 static_cast<LONG>(m_configurator->GetPrinterLanguage()));
    // Starts at 1 because the first entry is the last-used or default preset, which isn't one the
    // user saved by name. Read-only presets are left out as well.
    for (std::size_t i = 1; i < m_presets.size(); ++i)
        if (!m_presets[i]->m_isReadOnly && !AppendPreset(file, root, *m_presets[i]))
            return ERROR_NOT_ENOUGH_MEMORY;
    return file.Save(path) ? ERROR_SUCCESS : GetLastError();
}

PresetImport CPresetData::ImportFromFile(LPCWSTR path) {
    // One object serves all presets of the file in turn: each is loaded into it, cloned, fitted
    // and cloned again.
    const CDevModeHolder settings(AcquireDefaultDevMode(m_configurator));
    if (!settings) return PresetImport::NoSettings;

    CDomParser file;
    file.SetFileName(path);
    file.UseXPath();
    if (!file.EnsureLoaded()) return PresetImport::Unreadable;
    const XmlNode root = file.SelectDocumentNode(u"/Presets");
    // A file without TYPE is let through. Otherwise, on a printer of kind 2, "3" gives OtherDriver
    // and "9" gives UnknownDriver.
    if (CDomParser::GetAttributeNode(root, u"TYPE"))
        if (const DWORD kind = GetDriverKind(root); kind != m_configurator->GetPrinterLanguage())
            return kind ? PresetImport::OtherDriver : PresetImport::UnknownDriver;

    for (const XmlNode& element : file.SelectDocumentNodes(u"//Preset")) {
        std::unique_ptr<CPreset> preset = ReadPreset(element);
        // An existing preset wins over one in the file. Of two with the same name in the file, the
        // first that gets added wins.
        if (FindPreset(preset->m_name)) continue;
        const std::vector<BYTE> bytes = DecodeBase64(ToUtf8(GetChildText(element, u"./Devmode")));
        // The result points into `bytes`, which must live until SetDevMode has read it. Damaged
        // settings cost this one preset, and the import goes on.
        const DEVMODEW* devMode = CheckDevModeBytes(bytes.data(), bytes.size());
        if (!devMode || settings->SetDevMode(devMode) == 0) continue;

        // Before the first clone, so that the credentials get into neither copy.
        ClearAdminCredentials(settings.Get());
        // Has to come before Adapt, which changes the settings in place; afterwards the values as
        // read would be lost.
        preset->m_stored = CDevModeHolder(settings->Clone(settings.Get(), kPlainCopy));
        // Needs m_stored, which is where it looks for the password. Exported files carry none, so
        // a secret job asks for one here.
        preset->AskForMissingPassword();
        const std::optional<bool> isCompatible = Adapt(settings.Get());
        // No value means the settings were refused, and the preset is dropped. Merely unsuitable
        // ones give false and are still added.
        if (!isCompatible) continue;
        preset->m_isCompatible = *isCompatible;
        preset->m_applicable = CDevModeHolder(settings->Clone(settings.Get(), kPlainCopy));
        Add(std::move(preset));
    }
    return PresetImport::Done;
}
