#include "Render/Picture.h"

#include "Types/Exception.h"

#include <SDL2/SDL_image.h>

namespace Engine {

void Picture::SavePng(const String& path) const {
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(
            const_cast<uint8_t*>(pixels.data()), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), path.CString()) != 0)
        throw IOException("The picture " + path + " can't be written: " + SDL_GetError());
}

} // namespace Engine
