#include "features/jobsecurity/job_accounting_core.h"

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "interfaces/configurator_interface.h"
#include "printer/change_text.h"
#include "printer/feature_names.h"
#include "printer/model_records.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"
#include "printticket/switch_feature.h"

namespace {

// A text of the ticket: the parameter that holds it, and the property by which options refer to it.
struct Credential {
    PSKeyword property;
    PSKeyword parameter;
    DWORD maxLength;
};
constexpr Credential kLogin = {Private(u"AccountingLogin"),
                               Private(u"JobAccountingAccountingLogin"), 130};
constexpr Credential kPassword = {Private(u"AccountingPassword"),
                                  Private(u"JobAccountingAccountingPassword"), 33};
constexpr Credential kPinCode = {Private(u"PinCode"), Private(u"JobAccountingPinCode"), 130};

constexpr PSKeyword kEncryption = Private(u"JobAccountingPasswordEncryption");
constexpr PSKeyword kConfirmation = Private(u"JobAccountingConfirm");

// By AccountingMode: how the options of that way begin.
constexpr std::u16string_view kWayNames[] = {u"Account", u"PinCode"};

const DMOptionMap& Permissions() {
    return *CPSMap::GetConverter(kFeatureJobAccounting);
}

// False when the ticket has none. One that is too long is cut: the printer turns the job away then,
// where a credential that was passed over would put it on the account of the earlier settings.
template <std::size_t room>
bool ReadCredential(CPSParser& ticket, const Credential& credential, char16_t (&field)[room]) {
    const CPSValue value = ticket.GetParameterInit(credential.parameter).GetValue();
    if (!value) return false;
    SetFieldText(field, value.GetValue());
    return true;
}

// An empty text leaves no trace of an older one in the ticket.
void WriteCredential(const CPSOption& option, const Credential& credential,
                     std::u16string_view text) {
    CPSParser& ticket = option.GetParser();
    ticket.GetParameterInit(credential.parameter).Remove();
    if (text.empty()) return;
    AddScoredParameter(option, credential.property, credential.parameter);
    ticket.AppendToRoot(CPSParameterInit::CreateString(ticket, credential.parameter, text));
}

void ReadSwitchInto(WORD& field, const CPSFeature& feature) {
    if (const auto isOn = ReadSwitch(feature)) field = *isOn;
}

}  // namespace

AccountingOffer::AccountingOffer(const ConfigElement* model) {
    if (!model) return;
    hasConfirmation = model->GetBoolAttribute(u"CONFIRMPRINT");
    const auto read = [this](WORD mode, const ConfigRecord* record) {
        if (!record) return;
        ways[mode] = {true, record->GetBoolAttribute(u"PERMISSION")};
        if (mode == kAccountingUserId) hasEncryption = record->GetBoolAttribute(u"ENCRYPTION");
    };
    if (model->GetItems().IsEmpty()) {
        read(kAccountingUserId, model);
        return;
    }
    read(kAccountingUserId, model->FindItemByValue(kAccountingUserId));
    read(kAccountingPinCode, model->FindItemByValue(kAccountingPinCode));
}

CFeatureJobAccountingCoreT::CFeatureJobAccountingCoreT(IConfigurator* configurator, DWORD featureId)
    : CFeatureCore(configurator, kFeatureJobAccounting),
      m_isAdmin(featureId == kFeatureAdminJobAccounting),
      m_offer(GetModelElement(configurator, featureId)) {}

// Nothing for a way that the model doesn't offer and for an unknown permission. Models that know
// user IDs alone name only the permission.
std::optional<std::u16string> CFeatureJobAccountingCoreT::GetOptionName(WORD mode,
                                                                        WORD permission) const {
    if (mode > kAccountingPinCode || !m_offer.ways[mode].isOffered) return {};
    if (!m_offer.ways[mode].hasPermission) return std::u16string(kWayNames[mode]);
    const PSKeyword keyword = Permissions().GetOption(permission);
    if (keyword.name.empty()) return {};
    const bool namesWay = m_offer.ways[kAccountingPinCode].isOffered;
    return std::u16string(namesWay ? kWayNames[mode] : u"").append(keyword.name);
}

void CFeatureJobAccountingCoreT::ReadOption(const CPSFeature& feature,
                                            JobAccountingData& accounting) const {
    PrintSchemaName option = {feature.GetOption().GetName().name, true};
    accounting.Mode = kAccountingUserId;
    if (m_offer.ways[kAccountingPinCode].isOffered) {
        for (WORD mode : {kAccountingUserId, kAccountingPinCode}) {
            if (!option.name.starts_with(kWayNames[mode])) continue;
            option.name.erase(0, kWayNames[mode].size());
            accounting.Mode = mode;
            break;
        }
    }
    const int permission = Permissions().IndexOf(option);
    if (permission >= 0) accounting.Permission = static_cast<WORD>(Permissions()[permission].value);
}

bool CFeatureJobAccountingCoreT::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target || m_isAdmin) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    if (!feature.GetOption()) return false;
    auto accounting = ReadBlock<JobAccountingData>(target, kFeatureJobAccounting);
    ReadOption(feature, accounting);

    if (accounting.Mode == kAccountingUserId) {
        const std::u16string before(FieldText(accounting.UserId));
        ReadCredential(*ticket, kLogin, accounting.UserId);
        // Tickets leave out an empty password, and that of another user isn't this one's.
        if (!ReadCredential(*ticket, kPassword, accounting.Password) &&
            FieldText(accounting.UserId) != before)
            SetFieldText(accounting.Password, u"");
    } else if (!ReadCredential(*ticket, kPinCode, accounting.PinCode)) {
        return false;
    }

    if (m_offer.hasEncryption)
        ReadSwitchInto(accounting.PasswordEncryption, feature.GetSubFeature(kEncryption));
    if (m_offer.hasConfirmation)
        ReadSwitchInto(accounting.Confirm, feature.GetSubFeature(kConfirmation));
    return WriteBlock(target, kFeatureJobAccounting, accounting);
}

bool CFeatureJobAccountingCoreT::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket || m_isAdmin) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto accounting = ReadBlock<JobAccountingData>(source, kFeatureJobAccounting);
    const auto name = GetOptionName(accounting.Mode, accounting.Permission);
    if (!name) return false;

    const CPSOption option = CPSOption::Create(*ticket, Private(*name));
    if (accounting.Mode == kAccountingUserId) {
        WriteCredential(option, kLogin, FieldText(accounting.UserId));
        WriteCredential(option, kPassword, FieldText(accounting.Password));
    } else {
        WriteCredential(option, kPinCode, FieldText(accounting.PinCode));
    }
    feature.AppendChild(option);
    if (m_offer.hasEncryption)
        feature.AppendChild(CreateSwitch(*ticket, kEncryption, accounting.PasswordEncryption != 0));
    if (m_offer.hasConfirmation)
        feature.AppendChild(CreateSwitch(*ticket, kConfirmation, accounting.Confirm != 0));
    return ticket->AppendToRoot(feature);
}

bool CFeatureJobAccountingCoreT::GetPrintCapabilities(IDevMode*, CPSParser* capabilities) {
    if (!capabilities || m_isAdmin) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    const auto offer = [&](WORD mode, WORD permission) {
        const auto name = GetOptionName(mode, permission);
        if (!name) return;
        const CPSOption option = CPSOption::Create(*capabilities, Private(*name));
        const auto refer = [&](const Credential& credential) {
            AddScoredParameter(option, credential.property, credential.parameter);
        };
        if (mode == kAccountingUserId) {
            refer(kLogin);
            refer(kPassword);
        } else {
            refer(kPinCode);
        }
        feature.AppendChild(option);
    };
    for (WORD mode : {kAccountingUserId, kAccountingPinCode}) {
        if (!m_offer.ways[mode].hasPermission)
            offer(mode, 0);
        else
            for (const DMOption& permission : Permissions())
                offer(mode, static_cast<WORD>(permission.value));
    }
    if (m_offer.hasEncryption) feature.AppendChild(CreateSwitchOffer(*capabilities, kEncryption));
    if (m_offer.hasConfirmation)
        feature.AppendChild(CreateSwitchOffer(*capabilities, kConfirmation));
    capabilities->AppendToRoot(feature);

    const auto define = [&](const Credential& credential) {
        CPSParameterDef::ReplaceString(
            *capabilities,
            {.name = credential.parameter, .defaultValue = {}, .maxLength = credential.maxLength});
    };
    define(kLogin);
    define(kPassword);
    if (m_offer.ways[kAccountingPinCode].isOffered) define(kPinCode);
    return true;
}

std::u16string CFeatureJobAccountingCoreT::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<JobAccountingData>(first, kFeatureJobAccounting);
    const auto now = ReadBlock<JobAccountingData>(second, kFeatureJobAccounting);
    ChangeText text;
    if (now.Mode != old.Mode) {
        if (!IsOffered(second, now.Mode)) return DescribeMissingValue();
        text.Add(DescribeValue(now.Mode));
    }
    // An ID speaks for itself. Only one that is gone has to be named: no text means no change.
    if (!now.UserId[0] && old.UserId[0])
        text.Add(GetControlText(u"UserIDStatic"), {});
    else if (FieldText(now.UserId) != FieldText(old.UserId))
        text.Add(FieldText(now.UserId));
    // Secrets are never shown.
    if (FieldText(now.Password) != FieldText(old.Password))
        text.Add(LoadMessageText(u"PasswordChanged"));
    if (FieldText(now.PinCode) != FieldText(old.PinCode))
        text.Add(LoadMessageText(u"PinCodeChanged"));
    if (now.Permission != old.Permission)
        text.Add(GetControlText(now.Permission != 0 ? u"GroupRadio" : u"PersonalRadio"));
    if (now.PasswordEncryption != old.PasswordEncryption)
        text.Add(GetControlText(u"EncryptCheck"), GetOnOffText(now.PasswordEncryption != 0));
    if (now.Confirm != old.Confirm)
        text.Add(
            GetControlText(now.Mode != kAccountingUserId ? u"ConfirmationCheckboxPinCode"
                                                         : u"ConfirmationCheckboxJobAccounting"),
            GetOnOffText(now.Confirm != 0));
    if (now.AdminAccounting != old.AdminAccounting)
        text.Add(GetControlText(u"AdminAccountingCheckbox"),
                 GetOnOffText(now.AdminAccounting != 0));
    return text.Text();
}
