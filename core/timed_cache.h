// Blocks that are costly to get, kept in the user's registry for a moment, so that calls which
// follow one another closely share them.
#pragma once

#include <string>
#include <vector>

#include "platform/types/structures.h"

class IConfigurator;

class TimedRegistryBlock {
public:
    // Loads the block unless it is older than the greatest age; reading it renews its age. Both
    // value names are followed by the configuration key.
    TimedRegistryBlock(IConfigurator* configurator, LPCWSTR subKey, LPCWSTR stampName,
                       LPCWSTR dataName, DWORD greatestAge);

    bool HasData() const { return !m_block.empty(); }
    DWORD GetDataSize() const { return static_cast<DWORD>(m_block.size()); }
    const void* GetBytes() const { return HasData() ? m_block.data() : nullptr; }

    // Keeps a new block for those who come next; this object's own stays.
    bool Store(const void* data, DWORD size);
    // Those who come next find nothing.
    void Forget();

private:
    void Load();

    IConfigurator* m_configurator;
    std::u16string m_subKey;
    std::u16string m_stampName;
    std::u16string m_dataName;
    DWORD m_greatestAge;
    std::vector<BYTE> m_block;
};

template <class T>
class CRegistryRetrictedDataT : public TimedRegistryBlock {
public:
    using TimedRegistryBlock::TimedRegistryBlock;
    const T* GetData() const { return static_cast<const T*>(GetBytes()); }
};

// The printer's default DEVMODE. Its bytes are checked by who takes it.
class CRegistryDevMode : public CRegistryRetrictedDataT<DEVMODEW> {
public:
    explicit CRegistryDevMode(IConfigurator* configurator);
};
