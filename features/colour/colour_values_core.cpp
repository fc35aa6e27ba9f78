/*
 * Keeps colour-management settings in step between the device settings and a ticket, where several
 * of them share one text of 20 hexadecimal digits. Each conversion turns that text into five words
 * with ParseArray() and moves this setting's own bits in or out. The way to the ticket ends with
 * FormatArray(), which puts the words back into text. The three conversions need the feature's
 * schema name and return false without it.
 */
#include "features/colour/colour_values_core.h"

#include "blocks/block_access.h"
#include "printticket/scored_values.h"

namespace {

// Its length also serves as the length that ParseArray() demands and as the longest text that the
// capabilities allow.
constexpr std::u16string_view kNoValues = u"00000000000000000000";
constexpr PSKeyword kOption = Private(u"CMSValue");
constexpr PSKeyword kArray = Private(u"SmartCMSArray");
constexpr PSKeyword kArrayParameter = Private(u"DocumentCMSSmartCMSArray");

int HexDigit(char16_t unit) {
    if (unit >= u'0' && unit <= u'9') return unit - u'0';
    if (unit >= u'a' && unit <= u'f') return unit - u'a' + 10;
    if (unit >= u'A' && unit <= u'F') return unit - u'A' + 10;
    return -1;
}

// Reading stops at the first character that is no digit.
BYTE ReadByte(std::u16string_view digits) {
    // Both characters are read before either is checked, so the caller must pass at least two.
    // "4g" gives 4 and "g4" gives 0.
    const int high = HexDigit(digits[0]);
    const int low = HexDigit(digits[1]);
    if (high < 0) return 0;
    return static_cast<BYTE>(low < 0 ? high : high * 16 + low);
}

CPSValue FindArray(CPSParser& document, PSKeyword feature) {
    return document.GetOption(feature).GetScoredProperty(kArray).GetValue();
}

}  // namespace

CFeatureCMSCore::Words CFeatureCMSCore::ParseArray(std::u16string_view text) {
    Words words = {};
    // This check keeps the reads below within the text: the last word starts at 16 and its second
    // byte at 18.
    if (text.size() != kNoValues.size()) return words;
    // Four digits make a word, high byte first: "12ab" gives 0x12 * 256 + 0xab = 0x12ab.
    for (std::size_t i = 0; i < words.size(); ++i)
        words[i] = static_cast<WORD>(ReadByte(text.substr(4 * i)) * 256 +
                                     ReadByte(text.substr(4 * i + 2)));
    return words;
}

std::u16string CFeatureCMSCore::FormatArray(const Words& words) {
    constexpr std::u16string_view kDigits = u"0123456789abcdef";
    std::u16string text;
    for (WORD word : words)
        for (int shift = 12; shift >= 0; shift -= 4) text += kDigits[word >> shift & 0xF];
    return text;
}

bool CFeatureCMSCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || !GetPrintSchemaName()) return false;
    if (!ticket->GetFeature(*GetPrintSchemaName())) return false;
    const Words words = ParseArray(FindArray(*ticket, *GetPrintSchemaName()).GetValue());
    // A setting for the other colour mode alone stays as it is.
    WORD value = 0;
    return target->GetFeatureBits(GetFeatureId(), words.data(), &value) &&
           WriteBlock(target, GetFeatureId(), value);
}

// The settings come one by one: the first makes the feature, the others change their bits.
bool CFeatureCMSCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || !GetPrintSchemaName()) return false;
    const CPSValue array = FindArray(*ticket, *GetPrintSchemaName());
    // The words start from the text already in the ticket, so that the bits of the other settings
    // survive.
    Words words = ParseArray(array.GetValue());
    source->SetFeatureBits(GetFeatureId(), words.data(), ReadBlock<WORD>(source, GetFeatureId()));
    // With an array in place only its text changes; the feature around it is not made anew.
    if (array) return CDomParser::SetNodeText(array.GetNode(), FormatArray(words));

    const CPSFeature feature = RecreatePSFeature(ticket);
    const CPSOption option = CPSOption::Create(*ticket, kOption);
    AddScoredText(option, kArray, FormatArray(words));
    feature.AppendChild(option);
    return ticket->AppendToRoot(feature);
}

// The first of the settings writes it for all.
bool CFeatureCMSCore::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities || !GetPrintSchemaName()) return false;
    if (capabilities->GetFeature(*GetPrintSchemaName())) return true;
    const CPSFeature feature = capabilities->RecreateOffer(*GetPrintSchemaName());
    const CPSOption option = CPSOption::CreateConstrained(*capabilities, kOption);
    AddScoredParameter(option, kArray, kArrayParameter);
    feature.AppendChild(option);
    // The default reads back as five zero words.
    CPSParameterDef::ReplaceString(*capabilities,
                                   {.name = kArrayParameter,
                                    .defaultValue = kNoValues,
                                    .maxLength = static_cast<DWORD>(kNoValues.size())});
    return capabilities->AppendToRoot(feature);
}
