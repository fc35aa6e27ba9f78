// Passwords and PINs in settings.
#pragma once

class IDevMode;

// For copies that others can read: shared presets, exported files, documents. All other settings
// stay as they are.
void ClearSecretFields(IDevMode* copy);
