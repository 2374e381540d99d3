#pragma once

namespace Engine {

// Returns a picture at half its size, rounded down to at least one pixel. Each pixel is the mean of four. Drivers can
// do it too, but a software renderer compiles code for it in the middle of a frame.
std::vector<uint8_t> HalvePicture(std::span<const uint8_t> pixels, int32_t width, int32_t height, int32_t pixelSize);

} // namespace Engine
