/*
 * Walks the table of public fields, copies the bytes of those the source has marked and marks them
 * in the target.
 */
#include "settings/store/public_fields.h"

#include <cstring>

void CopyPublicFields(DEVMODEW& target, const DEVMODEW& source) {
    for (const PublicField& field : kPublicFields) {
        if ((source.dmFields & field.bit) == 0) continue;
        std::memcpy(reinterpret_cast<BYTE*>(&target) + field.offset,
                    reinterpret_cast<const BYTE*>(&source) + field.offset, field.size);
        target.dmFields |= field.bit;
    }
}
