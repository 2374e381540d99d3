#include "Fonts/DistanceField.h"

#include "Fonts/GlyphAtlas.h"

namespace Engine {

namespace {

constexpr float Reach = GlyphPage::Range / 2;

float SquaredDistance(Vector2 point, const OutlineEdge& edge) {
    const Vector2 along = edge.to - edge.from, toPoint = point - edge.from;
    const float t = std::clamp(Dot(toPoint, along) / std::max(Dot(along, along), 1e-9f), 0.0f, 1.0f);
    const Vector2 away = toPoint - along * t;
    return Dot(away, away);
}

} // namespace

std::vector<uint8_t> DrawDistances(const std::vector<OutlineEdge>& edges, int32_t width, int32_t height) {
    // Of each pixel's middle: the squared distance to the nearest edge, and how often the outlines run around it. The
    // latter is first noted where it changes along a row.
    std::vector<float> distances(width * height, Reach * Reach);
    std::vector<int32_t> turns(width * height);
    const auto clamp = [](float value, int32_t limit) {
        return static_cast<int32_t>(std::clamp(std::ceil(value - 0.5f), 0.0f, static_cast<float>(limit)));
    };
    for (const OutlineEdge& edge : edges) {
        const auto [left, right] = std::minmax(edge.from.x, edge.to.x);
        const auto [low, high] = std::minmax(edge.from.y, edge.to.y);
        const int32_t xEnd = clamp(right + Reach, width), yEnd = clamp(high + Reach, height);
        for (int32_t y = clamp(low - Reach, height); y < yEnd; y++)
            for (int32_t x = clamp(left - Reach, width); x < xEnd; x++) {
                float& distance = distances[y * width + x];
                distance = std::min(distance, SquaredDistance({x + 0.5f, y + 0.5f}, edge));
            }

        const int32_t turn = edge.to.y > edge.from.y ? 1 : -1;
        for (int32_t y = clamp(low, height), end = clamp(high, height); y < end; y++) {
            const float t = (y + 0.5f - edge.from.y) / (edge.to.y - edge.from.y);
            const int32_t x = clamp(edge.from.x + t * (edge.to.x - edge.from.x), width);
            if (x < width) turns[y * width + x] += turn;
        }
    }

    std::vector<uint8_t> pixels(width * height);
    for (int32_t y = 0; y < height; y++)
        for (int32_t x = 0, around = 0; x < width; x++) {
            const int32_t pixel = y * width + x;
            around += turns[pixel];
            const float distance = std::sqrt(distances[pixel]) * (around ? 1 : -1);
            pixels[pixel] = std::clamp(128 + distance * 256 / GlyphPage::Range, 0.0f, 255.0f);
        }
    return pixels;
}

} // namespace Engine
