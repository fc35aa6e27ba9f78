/*
 * Carries the data of print mode between the settings and a print ticket, offers its kinds in the
 * capabilities and puts differences between two settings into words. Each step adds to
 * CJobRetentionCore: kinds that are kept in a box get a box number and a box type, and models with
 * CONFIRMPRINT get a confirm switch. The box travels as scored values of the option, the switch as
 * a sub-feature, and reading mirrors that. StoreFlag holds the access in both directions: 0 is
 * secure, anything else public.
 */
#include "features/jobsecurity/print_mode_core.h"

#include <limits>

#include "blocks/block_access.h"
#include "platform/text/wide_format.h"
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

// 65535, the largest number that fits the WORD that ReadBox asks for, so the offered range and the
// readable range end at the same box.
constexpr int kLastBox = std::numeric_limits<WORD>::max();

// Once, where the first kind with a box is offered.
void DefineBox(CPSParser& capabilities) {
    if (!capabilities.GetParameterDef(kBoxIndexParameter))
        CPSParameterDef::ReplaceInteger(capabilities, {.name = kBoxIndexParameter,
                                                       .defaultValue = 1,
                                                       .maxValue = kLastBox,
                                                       .minValue = 1,
                                                       .unit = u"Index"});
    if (!capabilities.GetParameterDef(kBoxTypeParameter))
        CPSParameterDef::ReplaceString(capabilities, {.name = kBoxTypeParameter,
                                                      .defaultValue = kPublic,
                                                      .maxLength = 7,
                                                      .minLength = 6,
                                                      .unit = u"Type"});
}

}  // namespace

bool HasDocumentBoxes(IConfigurator* configurator) {
    const ConfigElement* element = GetModelElement(configurator, kFeaturePrintMode);
    // A model without a record, or with a record that lacks the attribute, counts as having boxes.
    return !element || element->GetBoolAttribute(u"SUPPORTDOCUMENTBOX", true);
}

// The free HasModelFlag is called with :: because the inherited one hides it, and a member mustn't
// be called before the base class is built.
CFeaturePrintModeCore::CFeaturePrintModeCore(IConfigurator* configurator, DWORD featureId)
    : CJobRetentionCore(configurator, featureId,
                        ::HasModelFlag(configurator, featureId, u"ENHANCEDDLG")
                            ? Labels{u"JobNameComboboxLabel", u"UserNameComboboxLabel"}
                            : Labels{u"JobNameEditboxLabel", u"UserNameEditboxLabel"}) {}

void CFeaturePrintModeCore::ReadBox(const CPSOption& option, PrintModeData& job) {
    // A number that was cut to fit would be another person's box.
    job.UserBoxIndex = GetScoredNumber<WORD>(option, kBoxIndex).value_or(job.UserBoxIndex);

    // In doubt a job with a password is secure. One without is public, so that it can be fetched.
    const auto type = GetScoredText(option, kBoxType);
    // The password has to be in the job already. Without one, a missing type gives StoreFlag 1 and
    // only "Secure" gives 0. With one, "Public" gives 1, while another type, or none beside a
    // named password, gives 0. If the option names neither, StoreFlag stays as it was.
    if (!job.Password[0])
        job.StoreFlag = type != kSecure;
    else if (type || NamesPassword(option))
        job.StoreFlag = type == kPublic;
}

void CFeaturePrintModeCore::ReadMore(const CPSFeature& feature, bool, PrintModeData& job) const {
    if (IsKeptInBox(job.Mode)) ReadBox(feature.GetOption(), job);
    // The condition asks whether the ticket has the switch, not whether it is on. An "off" is
    // therefore taken over, and a missing switch leaves ConfirmPrint alone.
    if (HasModelFlag(u"CONFIRMPRINT"))
        if (const auto isOn = ReadSwitch(feature.GetSubFeature(kConfirm))) job.ConfirmPrint = *isOn;
}

void CFeaturePrintModeCore::WriteMore(const CPSFeature& feature, const CPSOption& option,
                                      const PrintModeData& job) const {
    // Other kinds write no box, just as ReadMore looks for one only when the kind is kept in a
    // box.
    if (IsKeptInBox(job.Mode)) {
        AddScoredInt(option, kBoxIndex, job.UserBoxIndex);
        AddScoredText(option, kBoxType, job.StoreFlag != 0 ? kPublic : kSecure);
    }
    if (HasModelFlag(u"CONFIRMPRINT"))
        feature.AppendChild(CreateSwitch(feature.GetParser(), kConfirm, job.ConfirmPrint != 0));
}

void CFeaturePrintModeCore::OfferKind(const CPSFeature& feature, WORD kind,
                                      const PrintModeData& job) const {
    // Kinds with a box are built here from start to end. The base class offers only the others, so
    // no kind is offered twice.
    if (!IsKeptInBox(kind)) return CJobRetentionCore::OfferKind(feature, kind, job);
    CPSParser& capabilities = feature.GetParser();
    const CPSOption option = CreateOffer(capabilities, GetOptionName({{kind}, 0, 0}), kind);
    // The offer refers to the two parameters by name instead of listing values. DefineBox has to
    // put their definitions into the same capabilities, or the references would lead nowhere.
    AddScoredParameter(option, kBoxIndex, kBoxIndexParameter);
    AddScoredParameter(option, kBoxType, kBoxTypeParameter);
    feature.AppendChild(option);
    DefineBox(capabilities);
}

void CFeaturePrintModeCore::OfferMore(const CPSFeature& feature) const {
    if (HasModelFlag(u"CONFIRMPRINT"))
        feature.AppendChild(CreateSwitchOffer(feature.GetParser(), kConfirm));
}

// Boxes say by their number whether they are secure.
void CFeaturePrintModeCore::DescribeStoring(ChangeText& text, const PrintModeData& old,
                                            const PrintModeData& now) const {
    if (!IsKeptInBox(now.Mode)) return;
    const bool hasNewAccess = now.StoreFlag != old.StoreFlag;
    if (!HasDocumentBoxes(GetConfigurator())) {
        // The check box stands for secure, so a change of StoreFlag from 1 to 0 is described as
        // "on".
        if (hasNewAccess) text.Add(GetControlText(u"StoreCheck"), GetOnOffText(now.StoreFlag == 0));
    } else if (IsKeptInBox(old.Mode) && (hasNewAccess || now.UserBoxIndex != old.UserBoxIndex)) {
        // Reached only when the job was in a box before as well. A job that moves into a box from
        // another kind gets no line about the box here.
        text.Add(GetItemText(u"InboxList", u"InboxNumberColumn"), Format(u"%d", now.UserBoxIndex));
    }
}

std::u16string CFeaturePrintModeCore::Compare(IDevMode* first, IDevMode* second) {
    // A missing side and two equal jobs both give an empty text, which means no difference.
    if (!first || !second ||
        IsSameJob(ReadBlock<PrintModeData>(first, GetFeatureId()),
                  ReadBlock<PrintModeData>(second, GetFeatureId())))
        return {};
    const std::u16string text = CJobRetentionCore::Compare(first, second);
    // The jobs are known to differ at this point. If the base class finds no words for it,
    // kChangedWithoutText keeps the caller from taking the empty text for equality.
    return text.empty() ? kChangedWithoutText : text;
}
