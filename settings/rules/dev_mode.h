// The settings object of the driver, from which the host derives its own class.
#pragma once

#include "settings/store/dev_mode_store.h"

// Left to the host's class: PrepareStamp, Clone, ValidateDevMode, the preinstalled flags, the
// checksum and the two words of the stamp, both sizes, and the operations without a caller.
class CDevMode : public CDevModeStore {
public:
    using CDevModeStore::CDevModeStore;

    DWORD TryFeatureValue(DWORD id, LONGLONG value, FeatureReasonList* reasons) override;
    bool ValidateExtra(FeatureIdList* changed, DWORD changedId, IDevMode* other) override;
    bool Validate(FeatureIdList* changed, FeatureIdList* reset, FeatureIdList* marked,
                  FeatureReasonList* reasons, IDevMode* counters, DWORD changedId,
                  IDevMode* other) override;
};
