#pragma once
#include "Types/Rect.h"

// Packs rectangles into one that grows, with a binary tree; y grows downwards. Each function takes their sizes in
// pixels, replaces them by their places as parts of the result, and returns the size of that. A rectangle that can't be
// placed is logged and left as it is.
namespace Kvd::Helion::RectPacker {

// Grows towards a square, without a limit.
Vector2Int FitV0(std::span<Rect> rects, int32_t border);
// Where it has the choice, grows down until the limit and then to the right.
Vector2Int FitV1(std::span<Rect> rects, int32_t maxTextureSize, int32_t border);
// Tries both ways at each step, which takes exponential time, and keeps the smallest result. Throws if each is too
// high.
Vector2Int FitV2(std::span<Rect> rects, int32_t maxTextureSize, int32_t border);

} // namespace Kvd::Helion::RectPacker
