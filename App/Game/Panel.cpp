#include "Panel.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

#include <numbers>

namespace Roomfall {

DESCRIBE(Panel, BASE(Component) FIELDS(size, color, phase))

void Panel::Update() {
    const double seconds = Application::Get().GetTime().scaled + phase;
    _light = 0.65f + 0.35f * static_cast<float>(std::sin(seconds * std::numbers::pi / 2));
}

void Panel::Draw(Surface& surface) const {
    const float unit = surface.Height() / 100.0f;
    const Vector3 middle = Object().transform.position() * unit;
    const Vector2 pixels = size * unit;
    surface.Fill(std::lround(surface.Width() / 2.0f + middle.x - pixels.x / 2),
        std::lround(surface.Height() / 2.0f + middle.y - pixels.y / 2), std::lround(pixels.x), std::lround(pixels.y),
        {color.r * _light, color.g * _light, color.b * _light});
}

} // namespace Roomfall
