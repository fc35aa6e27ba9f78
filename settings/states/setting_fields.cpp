#include "settings/states/setting_fields.h"

#include <cstring>

#include "interfaces/dev_mode_interface.h"

WORD ReadField(IDevMode* settings, const ConstraintField& field) {
    BYTE block[sizeof(SpecialPagesData)];  // no block with fields of its own is larger
    const DWORD size = settings->GetFeatureData(field.feature, block, sizeof(block));
    WORD value = 0;
    if (size <= sizeof(block) && field.offset + sizeof(value) <= size)
        std::memcpy(&value, block + field.offset, sizeof(value));
    return value;
}
