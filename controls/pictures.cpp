/*
 * Loads icons and bitmaps from the modules that Module() names and hands them out in holders that
 * free them. The list builders copy each picture into the image list, so the loaded originals are
 * let go within the loop.
 */
#include "controls/pictures.h"

#include "core/module_state.h"
#include "platform/drawing/bitmaps.h"
#include "platform/drawing/device_context.h"
#include "platform/drawing/icons.h"
#include "platform/drawing/image_list.h"
#include "platform/modules/module_resources.h"

void IconEnder::operator()(HICON icon) const {
    DestroyIcon(icon);
}

void ImageListEnder::operator()(HIMAGELIST list) const {
    ImageList_Destroy(list);
}

// LR_SHARED doesn't belong in the flags: the holder destroys the icon, and shared ones are the
// system's.
IconHolder LoadIconImage(WORD id, IconStore store, SIZE size, UINT flags) {
    const HINSTANCE module =
        store == IconStore::Module ? Module().instance : Module().resourceLibrary;
    return IconHolder(static_cast<HICON>(
        LoadImageW(module, MAKEINTRESOURCEW(id), IMAGE_ICON, size.cx, size.cy, flags)));
}

ImageListHolder CreateImageListFromIcons(SIZE size, std::span<const WORD> ids) {
    ImageListHolder list(ImageList_Create(size.cx, size.cy, ILC_COLOR32 | ILC_MASK,
                                          static_cast<int>(ids.size()), 0));
    // A missing icon shifts the later ones: of three ids with the second missing, the third gets
    // index 1.
    for (const WORD id : ids)
        if (const IconHolder icon = LoadIconImage(id, IconStore::Module))
            ImageList_ReplaceIcon(list.get(), -1, icon.get());
    return list;
}

ImageListHolder CreateImageListFromBitmaps(SIZE size, std::span<const WORD> ids) {
    ImageListHolder list(ImageList_Create(size.cx, size.cy, ILC_COLOR32 | ILC_MASK,
                                          static_cast<int>(ids.size()), 0));
    for (const WORD id : ids) {
        const HBITMAP bitmap = LoadBitmapW(Module().instance, MAKEINTRESOURCEW(id));
        if (!bitmap) continue;
        ImageList_AddMasked(list.get(), bitmap, CLR_DEFAULT);
        DeleteObject(bitmap);
    }
    return list;
}

ImageListHolder CreateImageListFromStrip(WORD bitmap, int width) {
    constexpr COLORREF kBlack = 0;
    // The number of pictures follows from the bitmap: 96 pixels at width 16 give 6.
    return ImageListHolder(ImageList_LoadImageW(Module().instance, MAKEINTRESOURCEW(bitmap), width,
                                                0, kBlack, IMAGE_BITMAP, 0));
}
