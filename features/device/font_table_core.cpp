#include "features/device/font_table_core.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "core/arrays.h"
#include "interfaces/dev_mode_interface.h"
#include "platform/machine/installed_fonts.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/printer_texts.h"
#include "printticket/scored_values.h"

namespace {

constexpr PSKeyword kDeviceFont = Private(u"DeviceFont");
constexpr std::u16string_view kNoFont = u"None";

const FontSubstitution* FindRow(const SubstitutionTable& table, std::u16string_view face) {
    const auto row = std::ranges::find(table, face, &FontSubstitution::face);
    return row == table.end() ? nullptr : &*row;
}

}  // namespace

// Pairs of texts, each with its terminator, and an empty one at the end. What comes from outside
// may stop anywhere.
SubstitutionTable ReadSubstitutionTable(IDevMode* settings) {
    SubstitutionTable table;
    if (!settings) return table;
    const DWORD size = settings->GetFeatureData(kFeatureSubstitutionTable, nullptr, 0);
    std::u16string texts(size / sizeof(WCHAR) + 1, u'\0');
    settings->GetFeatureData(kFeatureSubstitutionTable, texts.data(), size);
    std::u16string_view rest = texts;
    const auto takeText = [&rest] {
        const std::u16string_view text = rest.substr(0, rest.find(u'\0'));
        rest.remove_prefix(std::min(text.size() + 1, rest.size()));
        return std::u16string(text);
    };
    while (true) {
        std::u16string face = takeText();
        std::u16string deviceFont = takeText();
        if (face.empty() || deviceFont.empty()) return table;
        table.push_back({std::move(face), std::move(deviceFont)});
    }
}

bool WriteSubstitutionTable(IDevMode* settings, const SubstitutionTable& table) {
    std::u16string texts;
    for (const FontSubstitution& row : table)
        for (const std::u16string* text : {&row.face, &row.deviceFont})
            texts.append(*text).push_back(u'\0');
    texts.push_back(u'\0');
    return settings &&
           settings->SetFeatureData(kFeatureSubstitutionTable, texts.data(),
                                    static_cast<DWORD>(texts.size() * sizeof(WCHAR))) != 0;
}

std::vector<std::u16string> GetDeviceFonts(IConfigurator* configurator, IDevMode* settings) {
    CCoreArrayEx<std::int64_t> offered;
    settings->GetVisibleOptions(kFeatureSubstitutionTable, &offered);
    std::vector<std::u16string> fonts;
    for (const LONGLONG value : offered)
        fonts.push_back(GetValueText(configurator,
                                     FeatureIdNameMap::GetName(kFeatureSubstitutionTable), value));
    return fonts;
}

std::u16string_view FindDeviceFont(const SubstitutionTable& table,
                                   const std::vector<std::u16string>& deviceFonts,
                                   std::u16string_view face) {
    for (const FontSubstitution& row : table)
        if (row.face == face && std::ranges::count(deviceFonts, row.deviceFont) > 0)
            return row.deviceFont;
    return {};
}

// The ticket's rows replace the table. Fonts without a substitute need no row, and there wouldn't
// be room for hundreds of them. Tickets written here can't name the fonts that this computer lacks,
// so those keep their rows, unless the ticket asks for an empty table.
bool CFeatureSubstitutionTableCore::ConvertPrintTicketToDevMode(CPSParser* ticket,
                                                                IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    if (!feature) return false;
    std::set<std::u16string> named;
    SubstitutionTable chosen;
    for (CPSOption option = feature.GetOption(); option; option = option.GetNextOption()) {
        auto deviceFont = GetScoredText(option);
        if (!deviceFont) return false;
        std::u16string face = UnescapePrintSchemaName(option.GetName().name);
        named.insert(face);
        if (!face.empty() && !deviceFont->empty() && *deviceFont != kNoFont)
            chosen.push_back({std::move(face), std::move(*deviceFont)});
    }
    SubstitutionTable table = ReadSubstitutionTable(target);
    std::erase_if(table, [&](const FontSubstitution& row) {
        return named.empty() || named.contains(row.face) ||
               std::ranges::count(InstalledFontFaces(), row.face) > 0;
    });
    std::ranges::move(chosen, std::back_inserter(table));
    return WriteSubstitutionTable(target, table);
}

bool CFeatureSubstitutionTableCore::ConvertDevModeToPrintTicket(IDevMode* source,
                                                                CPSParser* ticket) {
    if (!source || !ticket) return false;
    const SubstitutionTable table = ReadSubstitutionTable(source);
    if (table.empty()) return false;
    const std::vector<std::u16string> deviceFonts = GetDeviceFonts(GetConfigurator(), source);
    ticket->GetFeature(*GetPrintSchemaName()).Remove();
    const CPSFeature feature = CPSFeature::Create(*ticket, *GetPrintSchemaName(), GetName());
    for (const std::u16string& face : InstalledFontFaces()) {
        const std::u16string name = EscapePrintSchemaName(face, true);
        const std::u16string_view deviceFont = FindDeviceFont(table, deviceFonts, face);
        const CPSOption option = CPSOption::Create(*ticket, Private(name));
        AddScoredText(option, kDeviceFont, deviceFont.empty() ? kNoFont : deviceFont);
        feature.AppendChild(option);
    }
    return ticket->AppendToRoot(feature);
}

std::u16string CFeatureSubstitutionTableCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const SubstitutionTable old = ReadSubstitutionTable(first);
    const SubstitutionTable now = ReadSubstitutionTable(second);
    ChangeText text;
    for (const FontSubstitution& row : now)
        if (std::ranges::count(old, row) == 0) text.Add(row.face, row.deviceFont);
    for (const FontSubstitution& row : old)
        if (!FindRow(now, row.face))
            text.Add(row.face, GetItemText(u"SubstitutionTableCombo", u"DontSubstituteItem"));
    return text.Text();
}
