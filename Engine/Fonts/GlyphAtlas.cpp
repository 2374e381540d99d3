#include "Fonts/GlyphAtlas.h"

namespace Engine {

namespace {

// The row of pictures that is being filled on the last page.
struct Shelf {
    int32_t x = 0, y = 0, height = 0;
} shelf;

void Join(GlyphPage::Region& region, const GlyphPage::Region& other) {
    if (region.width == 0) {
        region = other;
        return;
    }
    const int32_t right = std::max(region.x + region.width, other.x + other.width);
    const int32_t bottom = std::max(region.y + region.height, other.y + other.height);
    region.x = std::min(region.x, other.x);
    region.y = std::min(region.y, other.y);
    region.width = right - region.x;
    region.height = bottom - region.y;
}

} // namespace

std::vector<std::unique_ptr<GlyphPage>>& GlyphAtlas::Pages() {
    static std::vector<std::unique_ptr<GlyphPage>> pages;
    return pages;
}

GlyphAtlas::Place GlyphAtlas::Add(const std::vector<uint8_t>& pixels, int32_t width, int32_t height) {
    auto& pages = Pages();
    if (shelf.x + width > GlyphPage::Size) shelf = {0, shelf.y + shelf.height};
    if (pages.empty() || shelf.y + height > GlyphPage::Size) {
        pages.push_back(std::make_unique<GlyphPage>());
        shelf = {};
    }
    GlyphPage& page = *pages.back();
    const Place place{static_cast<int32_t>(pages.size()) - 1, shelf.x, shelf.y};
    for (int32_t row = 0; row < height; row++)
        std::copy_n(&pixels[row * width], width, &page.pixels[(place.y + row) * GlyphPage::Size + place.x]);
    Join(page.changed, {place.x, place.y, width, height});
    shelf.x += width;
    shelf.height = std::max(shelf.height, height);
    return place;
}

} // namespace Engine
