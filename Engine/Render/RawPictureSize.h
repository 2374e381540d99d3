#pragma once
#include "Types/String.h"

namespace Engine {

// Returns the width and the height of a raw picture, without reading its pixels. Throws when the file doesn't have the
// size that they need.
std::array<int32_t, 2> ReadRawPictureSize(const String& path);

} // namespace Engine
