#include "features/jobsecurity/job_accounting_rules.h"

#include <algorithm>

#include "blocks/job_blocks.h"
#include "printer/model_records.h"

namespace {

constexpr int kUsualMost = 32;

template <std::size_t room>
constexpr int RoomOf(const WCHAR (&)[room]) {
    return static_cast<int>(room) - 1;
}
constexpr JobAccountingData kRecord{};

// Where the model says what a credential may be.
struct CredentialNames {
    LPCWSTR least;
    LPCWSTR most;
    LPCWSTR domain;
    LPCWSTR forbidden;
    int usualLeast;
    int room;
};
constexpr CredentialNames kUserId = {u"", u"MAXUSERID",          u"MAXDOMAINLEN", u"UIDINVALIDTKN",
                                     1,   RoomOf(kRecord.UserId)};
constexpr CredentialNames kPassword = {u"MIN",          u"MAX", u"",
                                       u"PWINVALIDTKN", 4,      RoomOf(kRecord.Password)};
constexpr CredentialNames kPinCode = {
    u"MINPINCODE",          u"MAXPINCODE", u"MAXDOMAINLEN", u"PINCODEINVALIDTKN", 4,
    RoomOf(kRecord.PinCode)};

CredentialRule ReadRule(const ConfigRecord& model, const CredentialNames& names, bool hasLetters,
                        bool isExtended) {
    const int given = model.GetIntAttribute(names.most);
    const int most = std::min(given > 0 ? given : kUsualMost, names.room);
    const int least = std::min(model.GetIntAttribute(names.least, names.usualLeast), most);
    const int domain = model.GetIntAttribute(names.domain);
    const int name = domain != 0 ? most - domain - 1 : most;
    return {.least = least,
            .most = most,
            .domain = domain,
            .name = name < least ? kUsualMost : name,
            .characters = !hasLetters  ? Characters::Digits
                          : isExtended ? Characters::Ascii
                                       : Characters::Letters,
            .isExtended = isExtended,
            .forbidden = CRestrictedSymbolsHandler(model.GetTextAttribute(names.forbidden))};
}

bool IsExtended(const ConfigElement& model) {
    return model.GetBoolAttribute(u"ALPHANUMEXT");
}

const ConfigRecord& FindRecord(const ConfigElement& model, WORD mode) {
    static const ConfigElement none;
    if (model.GetItems().IsEmpty()) return model;
    const ConfigItem* item = model.FindItemByValue(mode);
    return item ? static_cast<const ConfigRecord&>(*item) : none;
}

bool IsInterval(int least, int most) {
    return most > least;
}

}  // namespace

AccountingRules::AccountingRules(const ConfigElement& model)
    : AccountingRules(model, FindRecord(model, kAccountingUserId),
                      FindRecord(model, kAccountingPinCode)) {}

AccountingRules::AccountingRules(const ConfigElement& model, const ConfigRecord& userIdModel,
                                 const ConfigRecord& pinCodeModel)
    : isSimple(model.GetItems().IsEmpty()),
      hidesUserId(userIdModel.GetBoolAttribute(u"HIDEUSERID")),
      hasVerifyButton(!isSimple && model.GetBoolAttribute(u"VERIFY")),
      userId(ReadRule(userIdModel, kUserId, true, true)),
      password(ReadRule(userIdModel, kPassword, userIdModel.GetBoolAttribute(u"ALPHANUMPASS", true),
                        IsExtended(model))),
      pinCode(ReadRule(pinCodeModel, kPinCode, pinCodeModel.GetBoolAttribute(u"ALPHANUM"),
                       IsExtended(model))) {
    m_languages.m_hasKorean = userIdModel.GetBoolAttribute(u"KOREANSUPPORT");
    m_languages.m_hasAllLanguages = userIdModel.GetBoolAttribute(u"ALLLANGUAGESUPPORT");
    m_letters.m_isExtended = IsExtended(model);
}

const CEditHandler& AccountingRules::GetCharacters(const CredentialRule& rule) const {
    if (rule.characters == Characters::Digits) return m_digits;
    return m_letters;
}

bool CredentialRule::HasLength(std::u16string_view text) const {
    std::size_t inDomain = 0;
    std::size_t inName = text.size();
    const std::size_t slash = text.find(u'\\');
    if (domain > 0 && slash != text.npos) {
        inDomain = slash;
        inName = text.size() - slash - 1;
    }
    const auto size = static_cast<int>(inName);
    return static_cast<int>(inDomain) <= domain && size >= least && size <= name;
}

// --- Names of messages and texts, by Characters ---

std::u16string GetLengthMessage(const CredentialRule& rule) {
    static constexpr LPCWSTR kNames[] = {u"PinCodeRestrictionNumeric",
                                         u"PinCodeRestrictionAlphanumeric",
                                         u"PinCodeRestrictionAlphanumericExtended"};
    const LPCWSTR withDomain = rule.isExtended ? u"DomainIdRestrictionAlphanumericExtended"
                                               : u"DomainIdRestrictionAlphanumeric";
    const auto index = static_cast<std::size_t>(rule.characters);
    return std::u16string(rule.domain > 0 ? withDomain : kNames[index]) +
           (IsInterval(rule.least, rule.name) ? u"Interval" : u"");
}

std::u16string GetRepetitionMessage(const CredentialRule& rule) {
    static constexpr LPCWSTR kNames[] = {u"DigitAlt", u"Alt", u"AlphanumericExtendedAlt"};
    return kNames[static_cast<std::size_t>(rule.characters)];
}

std::u16string GetPasswordMessage(const CredentialRule& rule) {
    static constexpr LPCWSTR kNames[] = {u"Digit", u"", u"AlphanumericExtended"};
    if (!IsInterval(rule.least, rule.most)) return GetRepetitionMessage(rule);
    return kNames[static_cast<std::size_t>(rule.characters)];
}

std::u16string GetRuleHint(const CredentialRule& rule) {
    static constexpr LPCWSTR kNames[] = {u"PasswordInfoStaticDigit", u"PasswordInfoStatic",
                                         u"PasswordInfoStaticAplhanumericExtended"};
    return std::u16string(kNames[static_cast<std::size_t>(rule.characters)]) +
           (IsInterval(rule.least, rule.most) ? u"" : u"Alt");
}
