#pragma once
#include "Render/Picture.h"

namespace Engine {

// The pixels of a texture: as in a picture, but from the lowest row on. Its files hold them as they are in memory, for
// content that must load without being decoded.
struct RawPicture {
    int32_t width = 0, height = 0;
    std::vector<uint8_t> pixels;

    static RawPicture Of(Picture picture);
    static RawPicture Load(const String& path);
    void Save(const String& path) const;
};

} // namespace Engine
