#include "RxMvvm/TiledLayoutGroup.h"

#include "UiSupport/UiTest.h"

using namespace Jub::RxMvvm;

namespace {

// "x,y wxh" of each child, from the upper left corner.
std::string Arrange(SceneObject& screen, int32_t rowCount, std::initializer_list<TileType> tiles) {
    SceneObject& parent = screen.AddChild("tiles");
    auto& rect = parent.AddComponent<RectTransform>();
    auto& group = parent.AddComponent<TiledLayoutGroup>();
    group.spacing({10, 10});
    group.rowCount(rowCount);
    for (const TileType tile : tiles) {
        SceneObject& child = parent.AddChild("tile");
        child.AddComponent<RectTransform>();
        if (tile != TileType::Normal) child.AddComponent<TiledLayoutElement>().tileType = tile;
    }
    Layout::ForceRebuildImmediate(rect);
    std::ostringstream places;
    for (const auto& child : parent.Children()) {
        const Rect place = child->GetComponent<RectTransform>()->RectIn(rect), own = rect.rect();
        places << place.x - own.x << "," << own.y + own.height - place.y - place.height << " " << place.width << "x"
               << place.height << "; ";
    }
    places << group.GetLayoutSize(Axis::Horizontal).preferred << "x" << group.GetLayoutSize(Axis::Vertical).preferred;
    return places.str();
}

} // namespace

using TiledLayoutGroupTest = UiTest;

TEST_F(TiledLayoutGroupTest, FillsColumns) {
    using enum TileType;
    EXPECT_EQ(Arrange(screen, 2, {Normal, Normal, Normal}), "0,0 100x100; 0,110 100x100; 110,0 100x100; 210x210");
    EXPECT_EQ(Arrange(screen, 3, {Normal, Column, Normal}), "0,0 100x100; 110,0 100x320; 220,0 100x100; 320x320");
    EXPECT_EQ(Arrange(screen, 2, {Quad, Normal}), "0,0 210x210; 220,0 100x100; 320x210");
    EXPECT_EQ(Arrange(screen, 0, {Normal, Column}), "0,0 100x100; 110,0 100x100; 210x100");
}
