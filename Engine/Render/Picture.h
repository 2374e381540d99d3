#pragma once
#include "Types/String.h"

namespace Engine {

// Rows of pixels from the top, four bytes each: red, green, blue, opacity.
struct Picture {
    int32_t width = 0, height = 0;
    std::vector<uint8_t> pixels;

    // Loads a PNG or JPEG file; errors name it.
    static Picture Load(const String& path);
    void SavePng(const String& path) const;
};

} // namespace Engine
