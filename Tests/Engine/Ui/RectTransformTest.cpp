#include "UiSupport/UiTest.h"

TEST_F(UiTest, RectanglesFollowTheirAnchors) {
    RectTransform& rect = AddRect(screen, {100, 50}, {10, 20});
    EXPECT_EQ(rect.rect(), (Rect{-50, -25, 100, 50}));
    EXPECT_EQ(rect.Object().transform.position(), (Vector3{510, 270, 0}));
    EXPECT_EQ(rect.WorldCorners()[1], (Vector3{460, 295, 0})) << "upper left";

    rect.anchorMin({0, 0});
    rect.anchorMax({0.5f, 1});
    EXPECT_EQ(rect.anchoredPosition(), (Vector2{10, 20}));
    EXPECT_EQ(rect.Size(), (Vector2{600, 550}));
    EXPECT_EQ(rect.offsetMin(), (Vector2{-40, -5}));
    EXPECT_EQ(rect.offsetMax(), (Vector2{60, 45}));
    rect.pivot({0, 1});
    rect.offsetMin({5, 6});
    rect.offsetMax({-7, -8});
    EXPECT_EQ(rect.offsetMin(), (Vector2{5, 6}));
    EXPECT_EQ(rect.WorldCorners()[0], (Vector3{5, 6, 0}));
    EXPECT_EQ(rect.WorldCorners()[2], (Vector3{493, 492, 0}));

    RectTransform& inner = AddRect(rect.Object(), {10, 10});
    inner.Object().transform.position({100, 100, 3});
    EXPECT_EQ(inner.Object().transform.position(), (Vector3{100, 100, 3}));
    EXPECT_EQ(inner.RectIn(rect), (Rect{90, -397, 10, 10}));
    inner.SetSizeWithCurrentAnchors(Axis::Horizontal, 44);
    inner.anchorMax({1, 1});
    inner.SetSizeWithCurrentAnchors(Axis::Vertical, 44);
    EXPECT_EQ(inner.Size().y, 44);
    EXPECT_TRUE(rect.Contains({5, 6}));
    EXPECT_FALSE(rect.Contains({4, 6}));
}

TEST_F(UiTest, RectanglesLieAtAnEdge) {
    const std::tuple<RectEdge, Vector3, Vector3> cases[] = {
        {RectEdge::Left, {10, 225, 0}, {40, 275, 0}},
        {RectEdge::Right, {960, 225, 0}, {990, 275, 0}},
        {RectEdge::Top, {450, 460, 0}, {550, 490, 0}},
        {RectEdge::Bottom, {450, 10, 0}, {550, 40, 0}},
    };
    for (const auto& [edge, min, max] : cases) {
        RectTransform& rect = AddRect(screen, {100, 50});
        rect.pivot({0.5f, 0.5f});
        rect.SetInsetAndSizeFromParentEdge(edge, 10, 30);
        EXPECT_EQ(rect.WorldCorners()[0], min) << static_cast<int>(edge);
        EXPECT_EQ(rect.WorldCorners()[2], max) << static_cast<int>(edge);
    }
}

TEST_F(UiTest, ACanvasCoversTheScreenInItsOwnUnits) {
    screen.GetComponent<Canvas>()->scaleFactor(2);
    RectTransform& rect = AddRect(screen, {});
    rect.anchorMax({1, 1});
    rect.anchorMin({0, 0});
    EXPECT_EQ(rect.Size(), (Vector2{500, 250}));
    input.screen.width = 800;
    RunFrame();
    EXPECT_EQ(rect.Size(), (Vector2{400, 250}));
    EXPECT_EQ(rect.WorldCorners()[2], (Vector3{800, 500, 0}));
    screen.GetComponent<Canvas>()->referenceSize({100, 100});
    EXPECT_EQ(rect.Size(), (Vector2{160, 100}));
    input.screen.height = 1600;
    RunFrame();
    EXPECT_EQ(rect.Size(), (Vector2{100, 200})) << "more of it is seen the other way";
}

TEST_F(UiTest, RectanglesTellWhenTheirSizeChanges) {
    struct Listener : Component, IRectChanged {
        int calls = 0;
        void RectChanged() override { calls++; }
    };
    RectTransform &outer = AddRect(screen, {100, 100}), &stretched = AddRect(outer.Object(), {});
    stretched.anchorMin({0, 0});
    stretched.anchorMax({1, 0});
    auto &own = outer.Object().AddComponent<Listener>(), &inner = stretched.Object().AddComponent<Listener>();
    auto& fixed = AddRect(outer.Object(), {5, 5}).Object().AddComponent<Listener>();
    outer.anchoredPosition({40, 40});
    EXPECT_EQ(own.calls, 0);
    outer.sizeDelta({200, 100});
    EXPECT_EQ(own.calls + inner.calls, 2);
    EXPECT_EQ(fixed.calls, 0);
}

TEST_F(UiTest, WhatIsNoPlaceLeavesItWhereItIs) {
    RectTransform& rect = AddRect(screen, {10, 10}, {5, 5});
    rect.anchoredPosition({NAN, 0});
    rect.sizeDelta({INFINITY, 0});
    rect.localPosition({0, NAN, 0});
    EXPECT_EQ(rect.anchoredPosition(), (Vector2{5, 5}));
    EXPECT_EQ(rect.Size(), (Vector2{10, 10}));
}
