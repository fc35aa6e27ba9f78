/*
 * Both functions take the window's picture from WindowPicture, then write it as PNG or reduce it
 * to a checksum.
 */
#include "platform/scripted_user/window_picture.h"

#include "platform/drawing/surface.h"
#include "platform/windows/painting.h"

bool SavePicture(HWND window, const std::string& path) {
    return SavePng(WindowPicture(window), path);
}

std::uint32_t PictureChecksum(HWND window) {
    return Checksum(WindowPicture(window));
}
