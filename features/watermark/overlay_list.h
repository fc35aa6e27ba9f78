// The overlay files that a user knows. Each printer language has its own.
#pragma once

#include <string>
#include <vector>

#include "blocks/watermark_blocks.h"

class IConfigurator;

// Windows doesn't tell letter case in paths.
std::vector<std::u16string>::const_iterator FindPath(const std::vector<std::u16string>& paths,
                                                     std::u16string_view path);

class OverlayList {
public:
    OverlayList(IConfigurator* configurator, WORD language);

    std::u16string_view GetExtension() const;

    // Files that are gone are left out, but for one that is still to be made. Settings can come
    // with a file that the user's list doesn't have: it is the last one then.
    std::vector<std::u16string> Load(const OverlayData& current);
    // Does nothing after a Load that couldn't read all of the list: the rest would be lost.
    void Save(const std::vector<std::u16string>& paths) const;

    // Where the user looked for overlays last. Without such a folder, one is made for them.
    std::u16string GetEntryDir() const;
    void StoreEntryDir(std::u16string_view folder) const;

private:
    LPCWSTR GetValueName() const;

    IConfigurator* m_configurator;
    WORD m_language;
    bool m_isUnreadable = false;
};
