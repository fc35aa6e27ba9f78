#include "features/jobsecurity/print_mode_core.h"

#include <limits>

#include "printer/change_text.h"
#include "printer/model_records.h"
#include "printticket/scored_values.h"
#include "printticket/switch_feature.h"

namespace {

constexpr PSKeyword kBoxIndex = Private(u"UserBoxIndex");
constexpr PSKeyword kBoxIndexParameter = Private(u"DocumentJobRetentionUserBoxIndex");
constexpr PSKeyword kBoxType = Private(u"UserBoxType");
constexpr PSKeyword kBoxTypeParameter = Private(u"DocumentJobRetentionUserBoxType");
constexpr PSKeyword kConfirm = Private(u"DocumentJobRetentionConfirm");

constexpr std::u16string_view kSecure = u"Secure";
constexpr std::u16string_view kPublic = u"Public";

constexpr int kLastBox = std::numeric_limits<WORD>::max();

bool LacksPassword(const PrintModeData& job) {
    return IsSecureUserBox(job) && !job.Password[0];
}

}  // namespace

bool HasDocumentBoxes(IConfigurator* configurator) {
    const ConfigElement* element = GetModelElement(configurator, kFeaturePrintMode);
    return !element || element->GetBoolAttribute(u"SUPPORTDOCUMENTBOX", true);
}

CFeaturePrintModeCore::CFeaturePrintModeCore(IConfigurator* configurator, DWORD featureId)
    : CJobRetentionCore(configurator, featureId,
                        ::HasModelFlag(configurator, featureId, u"ENHANCEDDLG")
                            ? Labels{u"JobNameComboboxLabel", u"UserNameComboboxLabel"}
                            : Labels{u"JobNameEditboxLabel", u"UserNameEditboxLabel"}) {}

bool CFeaturePrintModeCore::ReadMore(const CPSFeature& feature, bool, PrintModeData& job) const {
    if (HasPassword(job.Mode)) {
        const CPSOption option = feature.GetOption();
        // Any other box than the one that was meant may be another person's.
        const int box = GetScoredInt(option, kBoxIndex).value_or(job.UserBoxIndex);
        if (box < 0 || box > kLastBox) return false;
        job.UserBoxIndex = static_cast<WORD>(box);
        if (const auto type = GetScoredText(option, kBoxType)) job.StoreFlag = *type != kSecure;
        if (LacksPassword(job)) return false;
    }
    if (HasModelFlag(u"CONFIRMPRINT"))
        if (const auto isOn = ReadSwitch(feature.GetSubFeature(kConfirm))) job.ConfirmPrint = *isOn;
    return true;
}

bool CFeaturePrintModeCore::WriteMore(const CPSFeature& feature, const CPSOption& option,
                                      const PrintModeData& job) const {
    if (LacksPassword(job)) return false;
    if (IsKeptInBox(job.Mode)) {
        AddScoredInt(option, kBoxIndex, job.UserBoxIndex);
        AddScoredText(option, kBoxType, job.StoreFlag != 0 ? kPublic : kSecure);
    }
    if (HasModelFlag(u"CONFIRMPRINT"))
        feature.AppendChild(CreateSwitch(feature.GetParser(), kConfirm, job.ConfirmPrint != 0));
    return true;
}

void CFeaturePrintModeCore::OfferKind(const CPSFeature& feature, WORD kind,
                                      const PrintModeData& job) const {
    if (!IsKeptInBox(kind)) return CJobRetentionCore::OfferKind(feature, kind, job);
    CPSParser& capabilities = feature.GetParser();
    const CPSOption option = CreateOffer(capabilities, GetOptionName({{kind}, 0, 0}), kind);
    AddScoredParameter(option, kBoxIndex, kBoxIndexParameter);
    AddScoredParameter(option, kBoxType, kBoxTypeParameter);
    feature.AppendChild(option);
    CPSParameterDef::ReplaceInteger(capabilities, {.name = kBoxIndexParameter,
                                                   .defaultValue = 1,
                                                   .maxValue = kLastBox,
                                                   .minValue = 1,
                                                   .unit = u"Index"});
    CPSParameterDef::ReplaceString(capabilities, {.name = kBoxTypeParameter,
                                                  .defaultValue = kPublic,
                                                  .maxLength = 7,
                                                  .minLength = 6,
                                                  .unit = u"Type"});
}

void CFeaturePrintModeCore::OfferMore(const CPSFeature& feature) const {
    if (HasModelFlag(u"CONFIRMPRINT"))
        feature.AppendChild(CreateSwitchOffer(feature.GetParser(), kConfirm));
}

// Boxes say it by their number.
void CFeaturePrintModeCore::DescribeStoring(ChangeText& text, const PrintModeData& job) const {
    if (IsKeptInBox(job.Mode) && !HasDocumentBoxes(GetConfigurator()))
        text.Add(GetControlText(u"StoreCheck"), GetOnOffText(job.StoreFlag == 0));
}
