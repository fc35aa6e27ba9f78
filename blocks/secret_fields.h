// Passwords and PINs in settings.
#pragma once

#include "platform/types/basic_types.h"

class IDevMode;

// The fields of the records, one after the other.
struct SecretFields {
    WCHAR AccountingPassword[33];
    WCHAR AccountingPinCode[130];
    WCHAR PrintHoldPassword[21];
    WCHAR PrintModePassword[21];
    WCHAR EcoPassword[9];

    bool operator==(const SecretFields&) const = default;
    bool IsEmpty() const { return *this == SecretFields{}; }
};
static_assert(sizeof(SecretFields) == 428);

SecretFields ReadSecretFields(IDevMode* settings);
// All other settings stay as they are.
void WriteSecretFields(IDevMode* settings, const SecretFields& secrets);

// For copies that are stored or that others can read: presets, exported files, documents.
void ClearSecretFields(IDevMode* copy);

// What an administrator has entered to count all jobs, the user ID too, belongs to the printer and
// ends when he switches it off. A user's own accounting stays.
void ClearAdminCredentials(IDevMode* settings);
