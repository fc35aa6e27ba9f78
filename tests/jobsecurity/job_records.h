// Settings of jobs, and how tests read them.
#pragma once

#include <string>

#include "blocks/field_text.h"
#include "blocks/job_blocks.h"
#include "platform/text/text_conversion.h"
#include "platform/text/wide_format.h"

// Fields without a parameter start at zero, HardDiskFlag and ConfirmPrint among them. Tests that
// need those set them afterwards.
inline PrintModeData Job(WORD kind, LPCWSTR password = u"", WORD store = 0, WORD box = 0) {
    PrintModeData job{};
    job.Mode = kind;
    job.StoreFlag = store;
    SetFieldText(job.JobName, u"Minutes");
    SetFieldText(job.UserName, u"ada");
    SetFieldText(job.Password, password);
    // The third number is the day of the week, which is left at 0; the day of the month is the 25
    // after it.
    job.PrintingTime = {2026, 3, 0, 25, 14, 5, 9, 0};
    job.UserBoxIndex = box;
    return job;
}

// The mode stays 0, which means a user ID and not a PIN.
inline JobAccountingData Account(WORD permission, LPCWSTR userId, LPCWSTR password) {
    JobAccountingData account{};
    account.Permission = permission;
    SetFieldText(account.UserId, userId);
    SetFieldText(account.Password, password);
    account.PasswordEncryption = 1;
    return account;
}
// The user ID and password are empty, so a test can tell whether something else filled them.
inline JobAccountingData Pin(WORD permission, LPCWSTR pinCode) {
    JobAccountingData account = Account(permission, u"", u"");
    account.Mode = kAccountingPinCode;
    SetFieldText(account.PinCode, pinCode);
    return account;
}

// "4 stored, box 5: Minutes, ada, 1234, 2026-03-25 14:05:09"
inline std::string Describe(const PrintModeData& job) {
    // ConfirmPrint and HardDiskFlag aren't part of the text, so two jobs that differ only there
    // read the same.
    const SYSTEMTIME& time = job.PrintingTime;
    return std::to_string(job.Mode) + (job.StoreFlag != 0 ? " stored" : "") + ", box " +
           std::to_string(job.UserBoxIndex) + ": " + ToUtf8(FieldText(job.JobName)) + ", " +
           ToUtf8(FieldText(job.UserName)) + ", " + ToUtf8(FieldText(job.Password)) + ", " +
           ToUtf8(Format(u"%04u-%02u-%02u %02u:%02u:%02u", time.wYear, time.wMonth, time.wDay,
                         time.wHour, time.wMinute, time.wSecond));
}
// "1 group encrypted: ada, 1234, pin 5678"
inline std::string Describe(const JobAccountingData& account) {
    // AdminAccounting is left out. An empty PIN still leaves "pin " with its space at the end,
    // which the expected texts have to repeat.
    return std::to_string(account.Mode) + (account.Permission != 0 ? " group" : "") +
           (account.PasswordEncryption != 0 ? " encrypted" : "") +
           (account.Confirm != 0 ? " confirmed" : "") + ": " + ToUtf8(FieldText(account.UserId)) +
           ", " + ToUtf8(FieldText(account.Password)) + ", pin " +
           ToUtf8(FieldText(account.PinCode));
}
