#include "features/jobsecurity/job_retention_core.h"

#include <algorithm>
#include <tuple>

#include "blocks/block_access.h"
#include "blocks/field_text.h"
#include "core/arrays.h"
#include "platform/machine/clock.h"
#include "platform/machine/locale.h"
#include "platform/text/wide_format.h"
#include "platform/text/wide_text.h"
#include "printer/change_text.h"
#include "printer/model_records.h"
#include "printticket/keyword_map.h"
#include "printticket/scored_values.h"

namespace {

constexpr int kUsualPasswordLength = 4;

// A text of a job: the property of an option that holds it in tickets, and the parameter that
// stands for it in capabilities.
struct JobText {
    PSKeyword property;
    PSKeyword parameter;
    DWORD maxLength;
};
constexpr JobText kUserName = {Private(u"UserName"), Private(u"DocumentJobRetentionUserName"),
                               sizeof(PrintHoldData::UserName)};
constexpr JobText kJobName = {Private(u"JobName"), Private(u"DocumentJobRetentionJobName"),
                              sizeof(PrintHoldData::JobName)};
constexpr JobText kPassword = {Private(u"Password"), Private(u"DocumentJobRetentionPassword"), 0};
constexpr JobText kTime = {Private(u"PrintingTime"), Private(u"DocumentJobRetentionPrintingTime"),
                           14};

constexpr DMOption kStoreOptions[] = {
    {kJobNormal, Private(u"PrintStore")},
    {kJobProof, Private(u"ProofStore")},
    {kJobPrivate, Private(u"PrivateStore")},
    {kJobStore, Private(u"StorePublic")},
};

constexpr DMOptionMap kStoreKeywords(kStoreOptions);

const DMOptionMap& Kinds() {
    return *CPSMap::GetConverter(kFeaturePrintMode);
}

// --- The time, as digits. Printers expect the day before the month ---

constexpr struct {
    WORD SYSTEMTIME::*part;
    std::size_t digits;
} kTimeParts[] = {
    {&SYSTEMTIME::wYear, 4}, {&SYSTEMTIME::wDay, 2},    {&SYSTEMTIME::wMonth, 2},
    {&SYSTEMTIME::wHour, 2}, {&SYSTEMTIME::wMinute, 2}, {&SYSTEMTIME::wSecond, 2},
};

std::u16string FormatTime(const SYSTEMTIME& time) {
    std::u16string text;
    for (const auto& [part, digits] : kTimeParts)
        text += digits == 4 ? Format(u"%04u", time.*part) : Format(u"%02u", time.*part);
    return text;
}

// The time stays unless the text says a whole one that exists.
void ReadTime(std::u16string_view text, SYSTEMTIME& time) {
    if (text.size() != kTime.maxLength || text.find_first_not_of(u"0123456789") != text.npos)
        return;
    SYSTEMTIME read = time;
    for (const auto& [part, digits] : kTimeParts) {
        read.*part = static_cast<WORD>(_wtoi(std::u16string(text.substr(0, digits)).c_str()));
        text.remove_prefix(digits);
    }
    FILETIME existing{};
    if (SystemTimeToFileTime(&read, &existing)) time = read;
}

bool IsSameTime(const SYSTEMTIME& a, const SYSTEMTIME& b) {
    return std::ranges::all_of(kTimeParts,
                               [&](const auto& row) { return a.*row.part == b.*row.part; });
}

std::u16string DescribeTime(const SYSTEMTIME& time) {
    WCHAR clock[MAX_PATH] = u"";
    WCHAR date[MAX_PATH] = u"";
    GetTimeFormatW(LOCALE_USER_DEFAULT, LOCALE_NOUSEROVERRIDE, &time, nullptr, clock, MAX_PATH);
    GetDateFormatW(LOCALE_USER_DEFAULT, LOCALE_NOUSEROVERRIDE, &time, nullptr, date, MAX_PATH);
    return std::u16string(clock) + u" " + date;
}

template <std::size_t room>
void ReadText(const CPSOption& option, const JobText& name, WCHAR (&field)[room]) {
    if (const auto text = GetScoredText(option, name.property)) SetFieldText(field, *text);
}

void Define(CPSParser& capabilities, const JobText& text, DWORD minLength = 0) {
    CPSParameterDef::ReplaceString(capabilities, {.name = text.parameter,
                                                  .defaultValue = {},
                                                  .maxLength = text.maxLength,
                                                  .minLength = minLength});
}

}  // namespace

PSKeyword GetStoreKeyword(WORD kind) {
    return kStoreKeywords.GetOption(kind);
}

bool IsSameJob(const PrintModeData& a, const PrintModeData& b) {
    const auto fields = [](const PrintModeData& job) {
        return std::tuple(job.Mode, job.StoreFlag, job.HardDiskFlag, job.UserBoxIndex,
                          job.ConfirmPrint, FieldText(job.JobName), FieldText(job.UserName),
                          FieldText(job.Password));
    };
    return fields(a) == fields(b) && IsSameTime(a.PrintingTime, b.PrintingTime);
}

PasswordLength GetJobPasswordLength(IConfigurator* configurator, DWORD featureId) {
    const ConfigElement* element = GetModelElement(configurator, featureId);
    const auto read = [&](LPCWSTR attribute) {
        const int length = element ? element->GetIntAttribute(attribute) : 0;
        return std::min(length > 0 ? length : kUsualPasswordLength,
                        static_cast<int>(std::size(PrintHoldData{}.Password)) - 1);
    };
    const int most = read(u"MAXPASS");
    return {std::min(read(u"MINPASS"), most), most};
}

PSKeyword CJobRetentionCore::GetOptionName(const PrintModeData& job) const {
    return Kinds().GetOption(job.Mode);
}

// --- Tickets ---

bool CJobRetentionCore::NamesPassword(const CPSOption& option) {
    return GetScoredText(option, kPassword.property).has_value();
}

bool CJobRetentionCore::ConvertPrintTicketToDevMode(CPSParser* ticket, IDevMode* target) {
    if (!ticket || !target) return false;
    const CPSFeature feature = ticket->GetFeature(*GetPrintSchemaName());
    const CPSOption option = feature.GetOption();
    if (!option) return false;

    auto job = ReadBlock<PrintModeData>(target, GetFeatureId());
    const PrintSchemaName name{option.GetName().name, true};
    const bool isStored = Kinds().IndexOf(name) < 0;
    if (isStored && kStoreKeywords.IndexOf(name) < 0) return false;
    job.Mode = static_cast<WORD>((isStored ? kStoreKeywords : Kinds()).GetValue(name));

    ReadText(option, kUserName, job.UserName);
    ReadText(option, kJobName, job.JobName);
    if (HasPassword(job.Mode)) ReadText(option, kPassword, job.Password);
    if (job.Mode == kJobDelay)
        if (const auto time = GetScoredText(option, kTime.property))
            ReadTime(*time, job.PrintingTime);
    ReadMore(feature, isStored, job);
    return WriteBlock(target, GetFeatureId(), job);
}

bool CJobRetentionCore::ConvertDevModeToPrintTicket(IDevMode* source, CPSParser* ticket) {
    if (!source || !ticket) return false;
    const CPSFeature feature = RecreatePSFeature(ticket);
    const auto job = ReadBlock<PrintModeData>(source, GetFeatureId());
    const PSKeyword name = GetOptionName(job);
    if (name.name.empty()) return false;

    const CPSOption option = CPSOption::Create(*ticket, name);
    AddScoredText(option, kUserName.property, FieldText(job.UserName));
    if (job.JobName[0]) AddScoredText(option, kJobName.property, FieldText(job.JobName));
    if (HasPassword(job.Mode)) AddScoredText(option, kPassword.property, FieldText(job.Password));
    if (job.Mode == kJobDelay) AddScoredText(option, kTime.property, FormatTime(job.PrintingTime));
    feature.AppendChild(option);
    WriteMore(feature, option, job);
    return ticket->AppendToRoot(feature);
}

// --- Capabilities ---

CPSOption CJobRetentionCore::CreateOffer(CPSParser& capabilities, PSKeyword name, WORD kind) const {
    const CPSOption option = CPSOption::Create(capabilities, name);
    const auto refer = [&](const JobText& text) {
        AddScoredParameter(option, text.property, text.parameter);
    };
    refer(kUserName);
    refer(kJobName);
    if (HasPassword(kind)) refer(kPassword);
    if (kind == kJobDelay) {
        refer(kTime);
        Define(capabilities, kTime);
    }
    return option;
}

void CJobRetentionCore::OfferKind(const CPSFeature& feature, WORD kind,
                                  const PrintModeData&) const {
    feature.AppendChild(CreateOffer(feature.GetParser(), Kinds().GetOption(kind), kind));
}

bool CJobRetentionCore::GetPrintCapabilities(IDevMode* source, CPSParser* capabilities) {
    if (!source || !capabilities) return false;
    const CPSFeature feature = RecreatePSOffer(capabilities);
    const auto job = ReadBlock<PrintModeData>(source, GetFeatureId());
    CCoreArrayEx<std::int64_t> kinds;
    source->GetVisibleOptions(GetFeatureId(), &kinds);
    for (const LONGLONG kind : kinds) OfferKind(feature, static_cast<WORD>(kind), job);
    OfferMore(feature);

    Define(*capabilities, kUserName);
    Define(*capabilities, kJobName);
    const PasswordLength length = GetJobPasswordLength(GetConfigurator(), GetFeatureId());
    JobText password = kPassword;
    password.maxLength = static_cast<DWORD>(length.most);
    Define(*capabilities, password, static_cast<DWORD>(length.least));
    return capabilities->AppendToRoot(feature);
}

// --- Words ---

std::u16string CJobRetentionCore::Compare(IDevMode* first, IDevMode* second) {
    if (!first || !second) return {};
    const auto old = ReadBlock<PrintModeData>(first, GetFeatureId());
    const auto now = ReadBlock<PrintModeData>(second, GetFeatureId());
    ChangeText text;
    if (now.Mode != old.Mode) {
        const std::u16string label = GetControlText(u"PrintModeStatic");
        if (!IsKnown(second, now.Mode)) {
            text.Add(label, DescribeMissingValue());
            return text.Text();
        }
        text.Add(label, DescribeValue(now.Mode));
    }
    if (now.ConfirmPrint != old.ConfirmPrint)
        text.Add(GetControlText(u"ConfirmationCheckbox"), GetOnOffText(now.ConfirmPrint != 0));
    if (FieldText(now.JobName) != FieldText(old.JobName))
        text.Add(GetControlText(m_labels.jobName), FieldText(now.JobName));
    if (FieldText(now.UserName) != FieldText(old.UserName))
        text.Add(GetControlText(m_labels.userName), FieldText(now.UserName));
    // The password itself is never shown.
    if (HasPassword(now.Mode) && FieldText(now.Password) != FieldText(old.Password))
        text.Add(LoadMessageText(u"PasswordChanged"));
    if (now.Mode == kJobDelay && !IsSameTime(now.PrintingTime, old.PrintingTime))
        text.Add(GetControlText(u"ScheduleStatic"), DescribeTime(now.PrintingTime));
    DescribeStoring(text, old, now);
    return text.Text();
}
