// Preset files: the user's presets as an XML document, to carry them to another printer or user.

#include <algorithm>

#include "blocks/secret_fields.h"
#include "core/dev_mode_services.h"
#include "core/xml_document.h"
#include "interfaces/configurator_interface.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/text/base64.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_text.h"
#include "presets/preset_matching.h"
#include "presets/preset_store.h"
#include "printticket/ps_names.h"

namespace {

struct FlagAttribute {
    std::u16string_view name;
    bool CPreset::*flag;
};

constexpr FlagAttribute kFlagAttributes[] = {
    {u"SHARED", &CPreset::m_isShared},
    {u"SHOWWARNING", &CPreset::m_showsWarning},
    {u"USEDETAILS", &CPreset::m_hasDetails},
};

// A file leaves the user's hands: passwords and PINs stay here.
std::u16string EncodeSettings(IDevMode* settings) {
    const CDevModeHolder copy(settings->Clone(settings, 0));
    if (!copy) return {};
    ClearSecretFields(copy.Get());
    return ToWide(EncodeBase64(copy->GetDevModePtr(), copy->GetSize()));
}

void AppendText(CDomParser& file, const XmlNode& parent, std::u16string_view name,
                std::u16string_view text) {
    const XmlNode element = file.CreateNode(name);
    CDomParser::SetNodeText(element, text);
    CDomParser::AppendChild(parent, element);
}

void AppendPreset(CDomParser& file, const XmlNode& root, const CPreset& preset) {
    const XmlNode element = file.CreateNode(u"Preset");
    CDomParser::SetAttribute(element, u"ID", EscapePrintSchemaName(preset.m_name, false));
    for (const FlagAttribute& attribute : kFlagAttributes)
        CDomParser::SetAttribute(element, attribute.name,
                                 preset.*attribute.flag ? u"TRUE" : u"FALSE");
    CDomParser::SetAttributeLong(element, u"ICON", preset.m_icon);
    AppendText(file, element, u"Description", preset.m_description);
    AppendText(file, element, u"Devmode", EncodeSettings(preset.GetDevMode(false)));
    CDomParser::AppendChild(root, element);
}

std::u16string GetChildText(const XmlNode& element, std::u16string_view path) {
    return CDomParser::GetNodeText(CDomParser::SelectSingleNode(element, path));
}

// Kinds of drivers whose settings this one tells apart; 0 for any other.
DWORD GetDriverKind(const XmlNode& root) {
    const int kind = _wtoi(CDomParser::GetAttributeValue(root, u"TYPE").c_str());
    return kind >= 1 && kind <= 3 ? static_cast<DWORD>(kind) : 0;
}

std::unique_ptr<CPreset> ReadPreset(const XmlNode& element) {
    auto preset = std::make_unique<CPreset>();
    preset->m_name = UnescapePrintSchemaName(CDomParser::GetAttributeValue(element, u"ID"));
    preset->m_description = GetChildText(element, u"./Description");
    preset->m_storedName = preset->m_name;
    preset->m_storedDescription = preset->m_description;
    preset->m_icon =
        static_cast<WORD>(_wtoi(CDomParser::GetAttributeValue(element, u"ICON").c_str()));
    for (const FlagAttribute& attribute : kFlagAttributes)
        (*preset).*attribute.flag =
            CDomParser::GetAttributeValue(element, attribute.name) == u"TRUE";
    return preset;
}

}  // namespace

bool CPresetData::ExportToFile(LPCWSTR path) const {
    CDomParser file;
    if (!file.CreateDomDocument()) return false;
    const XmlNode root = file.CreateNode(u"Presets");
    file.AppendToDocument(root);
    CDomParser::SetAttributeLong(root, u"TYPE",
                                 static_cast<LONG>(m_configurator->GetPrinterLanguage()));
    for (std::size_t i = 1; i < m_presets.size(); ++i)
        if (!m_presets[i]->m_isReadOnly) AppendPreset(file, root, *m_presets[i]);
    return file.Save(path);
}

PresetImport CPresetData::ImportFromFile(LPCWSTR path) {
    const CDevModeHolder settings(AcquireDefaultDevMode(m_configurator));
    if (!settings) return PresetImport::NoSettings;
    const CDevModeHolder usual(CreateDevModeObject(m_configurator));

    CDomParser file;
    file.SetFileName(path);
    file.UseXPath();
    if (!file.EnsureLoaded()) return PresetImport::Unreadable;
    const XmlNode root = file.SelectDocumentNode(u"/Presets");
    if (CDomParser::GetAttributeNode(root, u"TYPE"))
        if (const DWORD kind = GetDriverKind(root); kind != m_configurator->GetPrinterLanguage())
            return kind ? PresetImport::OtherDriver : PresetImport::UnknownDriver;

    for (const XmlNode& element : file.SelectDocumentNodes(u"//Preset")) {
        std::unique_ptr<CPreset> preset = ReadPreset(element);
        if (FindPreset(preset->m_name)) continue;
        const std::vector<BYTE> bytes = DecodeBase64(ToUtf8(GetChildText(element, u"./Devmode")));
        const DEVMODEW* devMode = CheckDevModeBytes(bytes.data(), bytes.size());
        if (!devMode || settings->SetDevMode(devMode) == 0) continue;

        preset->m_stored = CDevModeHolder(settings->Clone(settings.Get(), 0));
        ApplyDevModeData(m_configurator, settings.Get(), false);
        const std::optional<bool> isCompatible = Judge(settings.Get());
        if (!isCompatible) continue;
        const bool fits =
            !usual || FitDevModeToConfiguration(m_configurator, settings.Get(), usual.Get());
        preset->m_isCompatible = *isCompatible && fits;
        preset->m_applicable = CDevModeHolder(settings->Clone(settings.Get(), 0));
        Add(std::move(preset));
    }
    return PresetImport::Done;
}
