#include "Fonts/GlyphAtlas.h"

namespace Engine {

namespace {

// The row of pictures that is being filled on the last page.
struct Shelf {
    int32_t x = 0, y = 0, height = 0;
} shelf;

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
    const Place place{static_cast<int32_t>(pages.size()) - 1, shelf.x, shelf.y};
    pages.back()->texture.Write(place.x, place.y, width, height, pixels);
    shelf.x += width;
    shelf.height = std::max(shelf.height, height);
    return place;
}

} // namespace Engine
