// Icons of the driver: the module's own small ones, and the large ones of its resource library.
#pragma once

#include <memory>
#include <span>

#include "platform/types/basic_types.h"

struct IconEnder {
    void operator()(HICON icon) const;
};
using IconHolder = std::unique_ptr<std::remove_pointer_t<HICON>, IconEnder>;

struct ImageListEnder {
    void operator()(HIMAGELIST list) const;
};
using ImageListHolder = std::unique_ptr<std::remove_pointer_t<HIMAGELIST>, ImageListEnder>;

// Icons that mark a value or a control.
inline constexpr WORD kEcoLeafIcon = 331;        // ruled by eco printing
inline constexpr WORD kRefusedIcon = 337;        // can't be chosen with the present settings
inline constexpr WORD kChangesOthersIcon = 338;  // can be chosen, but changes other settings

enum class IconStore { Module, ResourceLibrary };

// Null when the store lacks the icon. Size 0 x 0 is the icon's own.
IconHolder LoadIconImage(WORD id, IconStore store, SIZE size = {}, UINT flags = 0);

// Icons of the module at their own size, side by side; those that it lacks are left out.
ImageListHolder CreateImageListFromIcons(SIZE size, std::span<const WORD> ids);
// Bitmaps of the module, each with one or more pictures of the width side by side. The colour of
// their first pixel is transparent.
ImageListHolder CreateImageListFromBitmaps(SIZE size, std::span<const WORD> ids);
// A bitmap of the module cut at that width. Black is transparent.
ImageListHolder CreateImageListFromStrip(WORD bitmap, int width);
