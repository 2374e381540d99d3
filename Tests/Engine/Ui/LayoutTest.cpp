#include "Ui/LayoutElement.h"
#include "Ui/LayoutGroup.h"
#include "UiSupport/UiTest.h"

namespace {

struct LayoutTest : UiTest {
    SceneObject& list = AddRect(screen, {300, 200}, {}, "list").Object();

    static LayoutElement& AddElement(SceneObject& parent, float width, float height) {
        auto& element = AddRect(parent, {}).Object().AddComponent<LayoutElement>();
        element.preferredWidth(width);
        element.preferredHeight(height);
        return element;
    }
    static Rect Place(const Component& element) {
        return element.Object().GetComponent<RectTransform>()->RectIn(
            *element.Object().Parent()->GetComponent<RectTransform>());
    }
};

} // namespace

TEST_F(LayoutTest, GroupsPlaceTheirChildren) {
    auto& group = list.AddComponent<HorizontalLayoutGroup>();
    group.padding(std::make_shared<RectOffset>(10, 20, 5, 6));
    group.spacing(3);
    const LayoutElement &a = AddElement(list, 50, 30), &hidden = AddElement(list, 500, 500);
    LayoutElement &free = AddElement(list, 500, 500), &b = AddElement(list, 60, 40);
    hidden.Object().activeSelf(false);
    free.ignoreLayout(true);
    RunFrame();
    EXPECT_EQ(Place(a), (Rect{-140, 65, 50, 30}));
    EXPECT_EQ(Place(b), (Rect{-87, 55, 60, 40}));
    EXPECT_EQ(Place(free).width, 0);
    EXPECT_EQ(group.GetLayoutSize(Axis::Horizontal).preferred, 143);
    EXPECT_EQ(group.GetLayoutSize(Axis::Vertical).preferred, 51);

    b.flexibleWidth(1);
    b.flexibleHeight(1);
    b.minHeight(77);
    RunFrame();
    EXPECT_EQ(Place(b), (Rect{-87, -94, 217, 189}));
    b.Object().siblingIndex(0);
    RunFrame();
    EXPECT_EQ(Place(b).x, -140);
    EXPECT_EQ(Place(a).x, 80);
}

TEST_F(LayoutTest, SizesComeFromTheInsideAndPlacesFromTheOutside) {
    list.AddComponent<VerticalLayoutGroup>();
    auto& fitter = list.AddComponent<ContentSizeFitter>();
    fitter.fitsWidth = true;
    SceneObject& row = AddRect(list, {}, {}, "row").Object();
    row.AddComponent<HorizontalLayoutGroup>();
    AddElement(row, 30, 10);
    LayoutElement& last = AddElement(row, 40, 20);
    AddElement(list, 10, 5);
    RunFrame();
    EXPECT_EQ(list.GetComponent<RectTransform>()->Size(), (Vector2{70, 25}));
    EXPECT_EQ(Place(last), (Rect{-5, -10, 40, 20}));

    last.preferredHeight(100);
    Layout::ForceRebuildImmediate(*list.GetComponent<RectTransform>());
    EXPECT_EQ(list.GetComponent<RectTransform>()->Size(), (Vector2{70, 105}));
    last.Object().Destroy();
    RunFrame();
    EXPECT_EQ(list.GetComponent<RectTransform>()->Size(), (Vector2{30, 15}));
}

TEST_F(LayoutTest, OnlyWhatHasChangedIsMadeAnew) {
    struct Counter : Component, ILayoutSelfController {
        int calls = 0;
        void SetLayout(Axis) override { calls++; }
    };
    list.AddComponent<VerticalLayoutGroup>();
    LayoutElement& inside = AddElement(list, 10, 10);
    auto& counter = inside.Object().AddComponent<Counter>();
    RunFrame();
    counter.calls = 0;
    RunFrame();
    EXPECT_EQ(counter.calls, 0);
    AddElement(screen, 5, 5).preferredWidth(6);
    list.GetComponent<RectTransform>()->anchoredPosition({9, 9});
    RunFrame();
    EXPECT_EQ(counter.calls, 0);
    inside.preferredHeight(20);
    inside.preferredWidth(20);
    RunFrame();
    EXPECT_EQ(counter.calls, 2) << "once on each axis";
}

TEST_F(LayoutTest, TheHighestPriorityThatSetsASizeDecides) {
    // Priority, smallest and preferred width of two elements; what they ask for together.
    struct Case {
        int32_t priority[2];
        float min[2], preferred[2], wanted;
    };
    const Case cases[] = {
        {{1, 1}, {-1, -1}, {30, 20}, 30},
        {{1, 2}, {-1, -1}, {30, 20}, 20},
        {{1, 2}, {-1, -1}, {30, -1}, 30},
        {{1, 2}, {50, -1}, {30, 20}, 50},
        {{2, 1}, {-1, -1}, {-1, -1}, 0},
    };
    for (const Case& each : cases) {
        RectTransform& rect = AddRect(screen, {});
        for (int i = 0; i < 2; i++) {
            auto& element = rect.Object().AddComponent<LayoutElement>();
            element.layoutPriority(each.priority[i]);
            element.minWidth(each.min[i]);
            element.preferredWidth(each.preferred[i]);
        }
        EXPECT_EQ(Layout::GetPreferredSize(rect, Axis::Horizontal), each.wanted) << &each - cases;
    }
}

TEST_F(LayoutTest, TemplatesKnowTheirSize) {
    SceneObject original("template");
    original.AddComponent<RectTransform>();
    original.AddComponent<VerticalLayoutGroup>().spacing(1);
    AddElement(original, 10, 20);
    AddElement(original, 30, 5);
    const auto& rect = *original.GetComponent<RectTransform>();
    EXPECT_EQ(Layout::GetPreferredSize(rect, Axis::Horizontal), 30);
    EXPECT_EQ(Layout::GetPreferredSize(rect, Axis::Vertical), 26);
}
