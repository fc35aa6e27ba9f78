/*
 * Reads, compares and changes one field inside a feature's block, although settings hand over and
 * take whole blocks. Each field operation loads the block into a FeatureBlock and works at the
 * field's offset; a write stores the whole block again, so the neighbouring fields keep their
 * values. CopyFeatureField builds on ChangeFeatureField, and that on WriteFeatureField.
 */
#include "settings/rules/field_copies.h"

#include <algorithm>
#include <cstring>
#include <vector>

#include "core/arrays.h"
#include "interfaces/dev_mode_interface.h"

namespace {

// A feature's whole block, zeros while the settings have no value for it. All but lists of tray
// options fit without memory from the heap.
class FeatureBlock {
public:
    FeatureBlock(IDevMode* settings, const ConstraintField& field)
        : m_field(field),
          m_size(settings ? settings->GetFeatureData(field.feature, nullptr, 0) : 0) {
        if (m_size > sizeof(m_room)) {
            m_large.resize(m_size);
            m_bytes = m_large.data();
        }
        std::memset(m_bytes, 0, m_size);
        // Settings that say nothing of colour are gray.
        m_hasValue = HasField() && (settings->GetFeatureData(field.feature, m_bytes, m_size) != 0 ||
                                    field.feature == kFeatureColorMode);
    }
    // m_bytes may point to m_room in this same object, so a copied pointer would still refer to
    // the original's memory.
    FeatureBlock(const FeatureBlock&) = delete;
    FeatureBlock& operator=(const FeatureBlock&) = delete;

    // A field of 2 bytes at offset 4 needs a block of at least 6. Null settings give size 0, so no
    // field with content fits. Check this before Holds or Put, which don't check bounds.
    bool HasField() const { return DWORD{m_field.offset} + m_field.size <= m_size; }
    bool HasValue() const { return m_hasValue; }
    BYTE* GetField() const { return m_bytes + m_field.offset; }

    bool Holds(const void* value) const {
        return std::memcmp(GetField(), value, m_field.size) == 0;
    }
    void Put(const void* value) { std::memcpy(GetField(), value, m_field.size); }
    void Store(IDevMode* settings) const {
        settings->SetFeatureData(m_field.feature, m_bytes, m_size);
    }

private:
    const ConstraintField m_field;
    const DWORD m_size;
    bool m_hasValue;
    BYTE m_room[sizeof(SpecialPagesData)];
    std::vector<BYTE> m_large;
    BYTE* m_bytes = m_room;
};

}  // namespace

bool CopyFeatureField(IDevMode* target, IDevMode* source, const ConstraintField& field) {
    const FeatureBlock other(source, field);
    return other.HasValue() && ChangeFeatureField(target, field, other.GetField());
}

bool ChangeFeatureField(IDevMode* target, const ConstraintField& field, const void* value) {
    const FeatureBlock before(target, field);
    if (!before.HasField() || before.Holds(value)) return false;
    // Reads the target again, since it may refuse or adjust the value. The answer is true if the
    // field differs from before, even if it isn't the value asked for.
    return WriteFeatureField(target, field, value) &&
           !FeatureBlock(target, field).Holds(before.GetField());
}

bool WriteFeatureField(IDevMode* target, const ConstraintField& field, const void* value) {
    FeatureBlock block(target, field);
    if (!block.HasField() || block.Holds(value)) return false;
    block.Put(value);
    block.Store(target);
    return true;
}

bool HoldsField(IDevMode* settings, const ConstraintField& field, const void* value) {
    const FeatureBlock block(settings, field);
    return block.HasField() && block.Holds(value);
}

bool IncrementFieldCounters(IDevMode* target, const ConstraintField& field) {
    FeatureBlock block(target, field);
    if (!block.HasField()) return false;
    // Bytes count separately, without a carry: 255 becomes 0 and its neighbour is unaffected.
    std::for_each(block.GetField(), block.GetField() + field.size, [](BYTE& byte) { ++byte; });
    block.Store(target);
    return true;
}

void MoveIdToEnd(FeatureIdList* ids, CapabilityType id) {
    ids->RemoveAt(ids->Find(id));
    ids->Add(id);
}
