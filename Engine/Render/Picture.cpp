#include "Render/Picture.h"

#include "Files/Files.h"

#include <SDL2/SDL_image.h>

namespace Engine {

namespace {

using SurfacePointer = std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)>;

// The width and height that a file promises, before memory is taken for them; 0 when it is cut before that.
std::pair<int32_t, int32_t> PromisedSize(std::string_view bytes, bool isPng) {
    auto number = [&](size_t at, int length) {
        int64_t value = 0;
        for (int i = 0; i < length; i++) value = value << 8 | (at + i < bytes.size() ? uint8_t(bytes[at + i]) : 0);
        return std::min<int64_t>(value, std::numeric_limits<int32_t>::max());
    };
    if (isPng) return {number(16, 4), number(20, 4)};
    // A JPEG is a row of segments: a marker, the length, the content. One of the markers C0 to CF has the size.
    for (size_t at = 2; at < bytes.size(); at += 2 + number(at + 2, 2)) {
        const int marker = number(at, 2) & 0xFF;
        if (marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC)
            return {number(at + 7, 2), number(at + 5, 2)};
    }
    return {0, 0};
}

} // namespace

Picture Picture::Load(const String& path) {
    // In pixels. A downloaded file of some kilobytes could otherwise take a gigabyte.
    constexpr int64_t largest = 12 << 20;
    const Bytes bytes = Files::Read(path, largest * 4);
    const bool isPng = bytes.starts_with("\x89PNG"), isJpeg = bytes.starts_with("\xFF\xD8");
    if (!isPng && !isJpeg) throw InvalidDataException(path + " is neither a PNG nor a JPEG picture.");
    const auto [width, height] = PromisedSize(bytes, isPng);
    if (int64_t{width} * height > largest) throw InvalidDataException("The picture " + path + " is too large.");

    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), bytes.size());
    SurfacePointer read(isPng ? IMG_LoadPNG_RW(source) : IMG_LoadJPG_RW(source), SDL_FreeSurface);
    SDL_RWclose(source);
    const SurfacePointer surface(
        read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr, SDL_FreeSurface);
    if (!surface) throw InvalidDataException("The picture " + path + " is damaged: " + SDL_GetError());
    read.reset(); // before memory is taken for the pixels

    Picture picture{surface->w, surface->h, std::vector<uint8_t>(size_t(surface->w) * surface->h * 4)};
    const size_t row = size_t(picture.width) * 4;
    for (int32_t y = 0; y < picture.height; y++)
        std::copy_n(static_cast<const uint8_t*>(surface->pixels) + y * surface->pitch, row, &picture.pixels[y * row]);
    return picture;
}

void Picture::SavePng(const String& path) const {
    const SurfacePointer surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(pixels.data()), width, height,
                                     32, width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (!surface || IMG_SavePNG(surface.get(), path.CString()) != 0)
        throw IOException("The picture " + path + " can't be written: " + SDL_GetError());
}

} // namespace Engine
