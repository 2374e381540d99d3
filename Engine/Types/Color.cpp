#include "Types/Color.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Color, FIELDS(r, g, b, a))

static uint8_t ToByte(float channel) {
    return channel > 0 ? std::min(channel, 1.0f) * 255 + 0.5f : 0; // also for what is no number
}

Color32::Color32(const Color& color) : Color32(ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)) {}

} // namespace Engine
