#include "Render/Areas.h"

namespace Engine {

namespace {

float SizeOf(const Rect& area) { return area.width * area.height; }

Rect Join(const Rect& a, const Rect& b) { return Rect::FromCorners(Min(a.Min(), b.Min()), Max(a.Max(), b.Max())); }

// Returns how many pixels more than both of them the rectangle around them has.
float GetWaste(const Rect& a, const Rect& b) { return SizeOf(Join(a, b)) - SizeOf(a) - SizeOf(b); }

} // namespace

void Areas::Add(const Rect& area) {
    // Each one costs about as much as so many pixels, whatever its size.
    constexpr float cost = 20'000;
    constexpr size_t most = 8;
    if (area.IsEmpty()) return;
    const Vector2 min = {std::floor(area.x), std::floor(area.y)};
    Rect added = Rect::FromCorners(min, {std::ceil(area.XMax()), std::ceil(area.YMax())});
    while (!_all.empty()) {
        const auto nearest =
            std::ranges::min_element(_all, {}, [&](const Rect& area) { return GetWaste(area, added); });
        if (GetWaste(*nearest, added) > cost && _all.size() < most) break;
        added = Join(*nearest, added);
        _all.erase(nearest);
    }
    _all.push_back(added);
}

float Areas::Size() const {
    float size = 0;
    for (const Rect& area : _all) size += SizeOf(area);
    return size;
}

Rect Areas::Bounds() const {
    Rect bounds;
    for (const Rect& area : _all) bounds = bounds.IsEmpty() ? area : Join(bounds, area);
    return bounds;
}

} // namespace Engine
