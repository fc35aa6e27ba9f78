// Which user IDs, passwords and PINs the printer takes, as its model says.
#pragma once

#include "controls/edit_rules.h"

class ConfigElement;
class ConfigRecord;

enum class Characters : BYTE { Digits, Letters, Ascii };  // letters: digits and slashes too

// "domain\name" for printers that know domains; for the others a backslash is a character like any.
struct CredentialRule {
    int least;
    int most;  // never more than the setting holds
    int domain = 0;
    int name;  // most characters behind the domain
    Characters characters = Characters::Letters;
    bool isExtended = false;              // letters, where there are any, are all of ASCII
    CRestrictedSymbolsHandler forbidden;  // can't be typed, but may have come from elsewhere

    bool HasLength(std::u16string_view text) const;
};

class AccountingRules {
public:
    // Models without items know user IDs alone. Then there is a single form, without lists.
    explicit AccountingRules(const ConfigElement& model);

    const bool isSimple;
    const bool hidesUserId;
    const bool hasVerifyButton;
    const CredentialRule userId;
    const CredentialRule password;
    const CredentialRule pinCode;

    // What the edits allow while the user types.
    const CEditHandler& GetUserIdCharacters() const { return m_languages; }
    const CEditHandler& GetCharacters(const CredentialRule& rule) const;

private:
    AccountingRules(const ConfigElement& model, const ConfigRecord& userIdModel,
                    const ConfigRecord& pinCodeModel);

    CKoreanSupportHandler m_languages;
    CDigitEditHandler m_digits;
    CAlfaNumericSlashHandler m_letters;
};

// The message by which the dialog refuses a credential: the ids of its text and title are these,
// behind "ErrorMessageText" and "ErrorMessageTitle", or "MessageText" and "MessageTitle".
std::u16string GetLengthMessage(const CredentialRule& rule);
std::u16string GetPasswordMessage(const CredentialRule& rule);
std::u16string GetRepetitionMessage(const CredentialRule& rule);  // the two passwords differ
// The control whose text describes the rule.
std::u16string GetRuleHint(const CredentialRule& rule);
