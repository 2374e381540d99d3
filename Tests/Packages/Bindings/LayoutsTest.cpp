#include "Bindings/ListViewFlowLayout.h"
#include "Bindings/ListViewGridLayout.h"
#include "Bindings/ListViewLinearLayout.h"
#include "Bindings/RectTransformExtensions.h"

#include <gtest/gtest.h>

#include <random>

using namespace Kvd::Mvvm;

namespace {

constexpr Vector2 Viewport = {300, 200};

void Fill(ListViewLayout& layout, std::initializer_list<Vector2> sizes) {
    int32_t count = 0;
    for (const Vector2 size : sizes) layout.Insert(count++, size);
    layout.Fit(Viewport);
}

// Of the first items, as they stand in a content that is as broad as the viewport.
std::vector<Vector2> Places(const ListViewLayout& layout, int32_t count) {
    std::vector<Vector2> places;
    for (int32_t i = 0; i < count; i++) places.push_back(layout.GetItemRect(i, Viewport).Min());
    return places;
}

using Vectors = std::vector<Vector2>;

} // namespace

TEST(ListViewLinearLayout, StacksItemsOfAnySize) {
    ListViewLinearLayout layout;
    layout.padding.top = 10;
    layout.spacing = 5;
    Fill(layout, {{80, 20}, {80, 20}, {80, 20}});
    EXPECT_EQ(Places(layout, 3), (Vectors{{0, 10}, {0, 35}, {0, 60}}));
    EXPECT_EQ(layout.GetContentSize().y, 80);
    layout.Insert(0, {80, 30});
    layout.Resize(1, {100, 40});
    EXPECT_EQ(Places(layout, 4), (Vectors{{0, 10}, {0, 45}, {0, 90}, {0, 115}}));
    layout.forceExpandCrossAxis = false;
    layout.crossAxisAlignment = CrossAxisAlignment::Middle;
    EXPECT_EQ(layout.GetItemRect(1, Viewport), Rect(100, 45, 100, 40));
    for (int32_t i = 0; i < 4; i++) layout.Remove(0);
    EXPECT_EQ(layout.GetContentSize().y, 10);
}

TEST(ListViewGridLayout, FillsLinesOrOneLineAfterTheOther) {
    ListViewGridLayout layout;
    layout.direction = LayoutDirection::Vertical;
    layout.cellSize = {90, 50};
    layout.childAlignment = {0.5f, 1};
    Fill(layout, {{}, {}, {}, {}, {}});
    EXPECT_EQ(Places(layout, 5), (Vectors{{15, 0}, {105, 0}, {195, 0}, {15, 50}, {105, 50}}));
    EXPECT_EQ(layout.GetNeighbourIndex(MoveDirection::Down, 2), 2); // there is none below
    EXPECT_EQ(layout.GetNeighbourIndex(MoveDirection::Down, 1), 4);

    layout.startAxis = LayoutDirection::Vertical;
    layout.childAlignment = {0, 1};
    layout.Remove(0);
    layout.Fit(Viewport); // two lines of four items leave no third column
    EXPECT_EQ(Places(layout, 4), (Vectors{{0, 0}, {0, 50}, {90, 0}, {90, 50}}));
    EXPECT_EQ(layout.GetNeighbourIndex(MoveDirection::Right, 1), 3);
    EXPECT_EQ(layout.GetNeighbourIndex(MoveDirection::Right, 3), 3);

    layout.Clear();
    layout.Insert(0, {});
    EXPECT_EQ(Places(layout, 1), (Vectors{{0, 0}})); // known at once, without another Fit
}

TEST(ListViewFlowLayout, WrapsItemsLikeWords) {
    ListViewFlowLayout layout;
    layout.minimumItemSpacing = 10;
    layout.horizontalAlignment = HorizontalAlignment::Center;
    layout.verticalAlignment = VerticalAlignment::Bottom;
    Fill(layout, {{100, 20}, {100, 50}, {100, 30}, {350, 30}, {100, 30}});
    EXPECT_EQ(Places(layout, 5), (Vectors{{45, 30}, {155, 0}, {100, 50}, {-25, 80}, {100, 110}}));
    EXPECT_EQ(layout.GetContentSize().y, 140);
    layout.Fit({1000, 200});
    EXPECT_EQ(layout.GetContentSize().y, 50);
}

// Whatever comes, goes and changes its size, a layout finds just those items that reach into a part of the content.
TEST(ListViewLayouts, FindWhatCanBeSeen) {
    const auto make = []<class T>(Tag<T>, auto set) -> std::unique_ptr<VirtualLayout> {
        auto layout = std::make_unique<T>();
        set(*layout);
        return layout;
    };
    const auto plain = [](auto&) {};
    const std::unique_ptr<VirtualLayout> layouts[] = {
        make(Tag<ListViewLinearLayout>(), [](auto& layout) { layout.spacing = -3; }),
        make(Tag<ListViewLinearLayout>(), [](auto& layout) { layout.direction = LayoutDirection::Horizontal; }),
        make(Tag<ListViewGridLayout>(), plain),
        make(Tag<ListViewGridLayout>(), [](auto& layout) { layout.startAxis = LayoutDirection::Vertical; }),
        make(Tag<ListViewFlowLayout>(), [](auto& layout) { layout.minimumLineSpacing = 7; }),
    };
    std::mt19937 random(7);
    const auto pick = [&](int32_t end) { return int32_t(random() % end); };
    for (const auto& layout : layouts) {
        layout->padding = {5, 6, 7, 8};
        int32_t count = 0;
        for (int32_t step = 0; step < 500; step++) {
            const Vector2 size = {10.0f + pick(90), 10.0f + pick(90)};
            if (const int32_t what = pick(4); what < 2 || count == 0)
                layout->Insert(pick(++count), size);
            else if (what == 2)
                layout->Remove(pick(count--));
            else
                layout->Resize(pick(count), size);
            layout->Fit(Viewport);
            const Vector2 length = Max(layout->GetContentSize(), Viewport);
            const Rect area = {layout->direction == LayoutDirection::Horizontal ? float(pick(length.x)) : 0,
                layout->direction == LayoutDirection::Vertical ? float(pick(length.y)) : 0, Viewport.x, Viewport.y};
            std::vector<int32_t> found, expected;
            layout->FindVisible(area, found);
            for (int32_t i = 0; i < count; i++)
                if (layout->GetItemRect(i, length).Overlaps(area)) expected.push_back(i);
            ASSERT_EQ(found, expected) << TypeOf(*layout).name.View() << " after " << step;
        }
    }
}

TEST(RectTransformExtensions, CoverTheParentAndMoveEdges) {
    SceneObject parent;
    parent.AddComponent<RectTransform>().sizeDelta({100, 80});
    auto& rect = parent.AddChild("child").AddComponent<RectTransform>();
    rect.anchoredPosition({7, 7});
    RectTransformExtensions::FitParent(rect);
    const RectTransform& outer = *parent.GetComponent<RectTransform>();
    EXPECT_EQ(rect.RectIn(outer), Rect(-50, -40, 100, 80));
    RectTransformExtensions::ExpandEdge(rect, RectEdge::Left, 5);
    RectTransformExtensions::ExpandEdge(rect, RectEdge::Top, -10);
    EXPECT_EQ(rect.RectIn(outer), Rect(-55, -40, 105, 70));
}
