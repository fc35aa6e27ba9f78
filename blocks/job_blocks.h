// Who prints, and what the printer does with the job: accounting, held and stored jobs, boxes.
//
// Passwords and PINs stand here in plain text because the printer needs them. They never go into a
// log line, a message or a shared copy (see secret_fields.h).
#pragma once

#include "platform/types/structures.h"

enum AccountingMode : WORD { kAccountingUserId = 0, kAccountingPinCode = 1 };

enum JobKind : WORD {
    kJobNormal = 0,
    kJobProof = 2,
    kJobPrivate = 4,
    kJobStore = 6,
    kJobDelay = 8,
    kJobSpool = 9,
    kJobStorePrint = 10,
};

#pragma pack(push, 2)

struct JobAccountingData {
    WORD Mode;
    WCHAR UserId[130];
    WCHAR Password[33];
    WCHAR PinCode[130];
    WORD Permission;          // 0 personal, 1 group
    WORD PasswordEncryption;  // a flag for the printer; nothing here is encrypted
    WORD Confirm;
    WORD AdminAccounting;
};
static_assert(sizeof(JobAccountingData) == 596);

struct PrintHoldData {
    WORD Mode;       // a JobKind
    WORD StoreFlag;  // keep the job on the disk too; in PrintModeData: the box is public
    WCHAR JobName[65];
    WCHAR UserName[21];
    WCHAR Password[21];
    SYSTEMTIME PrintingTime;
    WORD HardDiskFlag;  // the printer has a disk for stored jobs
};
static_assert(sizeof(PrintHoldData) == 236);

// The second front end of held jobs: the same record, and a box of the printer.
struct PrintModeData : PrintHoldData {
    WORD UserBoxIndex;
    WORD ConfirmPrint;
};
static_assert(sizeof(PrintModeData) == 240);

// A box as the device reports it.
struct UserBoxRecord {
    WORD Number;
    WORD Secure;
    WCHAR Name[21];
};
static_assert(sizeof(UserBoxRecord) == 46);

#pragma pack(pop)

// A secure box needs a password.
constexpr bool IsSecureUserBox(const PrintModeData& job) {
    return (job.Mode == kJobStore || job.Mode == kJobStorePrint) && job.StoreFlag == 0;
}
