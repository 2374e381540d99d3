#pragma once
#include "Types/Vector.h"

namespace Engine {

// A straight piece of an outline.
struct OutlineEdge {
    Vector2 from, to;
};

// Returns the signed distance field of closed outlines, in the form of a GlyphPage. The outlines are in pixels from the
// lower left corner; rows come from the top.
std::vector<uint8_t> DrawDistances(const std::vector<OutlineEdge>& edges, int32_t width, int32_t height);

} // namespace Engine
