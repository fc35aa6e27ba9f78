// Defaults of held jobs and of job accounting. Names and passwords come from the model's profile.
#include "blocks/field_text.h"
#include "platform/text/wide_text.h"
#include "settings/store/defaults.h"

namespace {

constexpr std::u16string_view kUntitled = u"Untitled";

constexpr ItemWord kPrintModeItem[] = {
    {nullptr},
    {u"STORE", offsetof(PrintHoldData, StoreFlag), true},
    {u"OPTIONALHDD", offsetof(PrintHoldData, HardDiskFlag), true},
    {u"USERBOX", field::kUserBox.offset},
    {u"CONFIRMPRINT", field::kConfirmPrint.offset},
};

constexpr ItemWord kAccountingItem[] = {
    {u"TYPE", offsetof(JobAccountingData, Mode)},
    {u"PERMISSION", offsetof(JobAccountingData, Permission), true},
    {u"ENCRYPTION", offsetof(JobAccountingData, PasswordEncryption), true},
    {u"CONFIRMPRINT", offsetof(JobAccountingData, Confirm)},
    {u"ADMIN", offsetof(JobAccountingData, AdminAccounting), true},
};

template <std::size_t room>
void ReadText(const ConfigItem& item, LPCWSTR attribute, WCHAR (&field)[room]) {
    if (const ConfigAttribute* text = item.FindAttribute(attribute))
        SetFieldText(field, text->GetValue());
}

// "YYYY MM WW DD HH MM MMM" with any separators; a piece that is missing counts as 0.
void ReadTime(const ConfigItem& item, SYSTEMTIME* time) {
    constexpr struct {
        std::size_t first;
        std::size_t length;
        WORD SYSTEMTIME::*part;
    } pieces[] = {
        {0, 4, &SYSTEMTIME::wYear},          {5, 2, &SYSTEMTIME::wMonth},
        {8, 2, &SYSTEMTIME::wDayOfWeek},     {11, 2, &SYSTEMTIME::wDay},
        {14, 2, &SYSTEMTIME::wHour},         {17, 2, &SYSTEMTIME::wMinute},
        {20, 4, &SYSTEMTIME::wMilliseconds},
    };
    const ConfigAttribute* attribute = item.FindAttribute(u"TIME");
    if (!attribute) return;
    const std::u16string& text = attribute->GetValue();
    for (const auto& piece : pieces) {
        const std::u16string digits =
            piece.first < text.size() ? text.substr(piece.first, piece.length) : std::u16string();
        time->*piece.part = static_cast<WORD>(_wtoi(digits.c_str()));
    }
}

// The larger dialog names a job after its document; without it the job needs a name.
bool NeedsJobName(const CDevModeStore& settings) {
    return settings.HasFeature(kFeaturePrintHold) ||
           !settings.HasModelFlag(kFeaturePrintMode, u"ENHANCEDDLG");
}

}  // namespace

void DefaultSettings::WritePrintMode() {
    PrintModeData builtIn{};
    if (NeedsJobName(m_settings)) SetFieldText(builtIn.JobName, kUntitled);
    auto job = Start(kFeaturePrintMode, builtIn);

    const DWORD profiled =
        m_profile.FindItem(kFeaturePrintHold) ? kFeaturePrintHold : kFeaturePrintMode;
    if (const ConfigItem* item = m_profile.FindItem(profiled)) {
        m_profile.ReadItem(profiled, kPrintModeItem, &job);
        ReadText(*item, u"DEFAULTJOBNAME", job.JobName);
        ReadText(*item, u"DEFAULTUSERNAME", job.UserName);
        ReadText(*item, u"PASS", job.Password);
        ReadTime(*item, &job.PrintingTime);
    }
    WriteBlock(&m_settings, kFeaturePrintMode, job);
}

void DefaultSettings::WriteJobAccounting() {
    auto accounting = Start(kFeatureJobAccounting, JobAccountingData{});
    // The profile's own defaults count where its item says nothing.
    m_profile.ReadDefault(kFeaturePermission, &accounting.Permission);
    m_profile.ReadDefault(kFeatureEncryption, &accounting.PasswordEncryption);
    if (const ConfigItem* item = m_profile.FindItem(kFeatureJobAccounting)) {
        m_profile.ReadItem(kFeatureJobAccounting, kAccountingItem, &accounting);
        ReadText(*item, u"PASS", accounting.Password);
        ReadText(*item, u"PIN", accounting.PinCode);
    }
    WriteBlock(&m_settings, kFeatureJobAccounting, accounting);
}
