#include "Ui/CanvasGroup.h"
#include "Ui/Image.h"
#include "Ui/RectMask.h"
#include "UiSupport/UiTest.h"

namespace {

struct CanvasTest : UiTest {
    Texture texture{"texture", 64, 64};

    // Shows its name by its colour: the letter's number in the red channel.
    Image& AddImage(SceneObject& parent, Vector2 size, Vector2 position, char name) {
        auto& image = AddRect(parent, size, position, String(std::string(1, name))).Object().AddComponent<Image>();
        image.color({name / 255.0f, 1, 1});
        return image;
    }
    // The names of what is drawn in order, with a comma between draws.
    std::string Drawn() {
        RunFrame();
        std::string names;
        for (const CanvasDraw& draw : ui.Draws()) {
            if (!names.empty()) names += ",";
            const auto [start, count] = draw.mesh->Part(draw.part);
            for (uint32_t i = start; i < start + count; i += 6)
                names += static_cast<char>(draw.mesh->Data().vertices[draw.mesh->Data().indices[i]].color.r);
        }
        return names;
    }
    std::string HitAt(Vector2 point) {
        const Graphic* hit = ui.HitTest(point);
        return hit ? std::string(hit->Object().name.View()) : "";
    }
};

} // namespace

TEST_F(CanvasTest, DrawsInTheOrderOfTheTree) {
    Image& a = AddImage(screen, {100, 100}, {}, 'a');
    AddImage(a.Object(), {50, 50}, {}, 'b');
    Image& c = AddImage(screen, {100, 100}, {}, 'c');
    EXPECT_EQ(Drawn(), "abc") << "what looks alike is drawn at once";
    EXPECT_EQ(HitAt({500, 250}), "c");
    EXPECT_EQ(ui.Draws()[0].mesh->Data().vertices[0].position, (Vector3{450, 200, 0}));

    c.Object().siblingIndex(0);
    EXPECT_EQ(Drawn(), "cab");
    EXPECT_EQ(HitAt({500, 250}), "b");
    EXPECT_EQ(HitAt({460, 250}), "a");
    c.Object().SetParent(&a.Object());
    EXPECT_EQ(Drawn(), "abc");
    c.Object().activeSelf(false);
    EXPECT_EQ(HitAt({500, 250}), "b");
    EXPECT_EQ(Drawn(), "ab");
    a.Object().Destroy();
    EXPECT_EQ(Drawn(), "");
    EXPECT_EQ(HitAt({500, 250}), "");
}

TEST_F(CanvasTest, DrawsAnewOnlyWhatHasChanged) {
    AddImage(screen, {10, 10}, {}, 'a');
    SceneObject& dialog = AddRect(screen, {100, 100}).Object();
    dialog.AddComponent<Canvas>();
    Image& b = AddImage(dialog, {10, 10}, {}, 'b');
    AddImage(screen, {10, 10}, {}, 'c');
    EXPECT_EQ(Drawn(), "a,b,c");
    const auto versions = [&] { return std::pair(ui.Draws()[0].mesh->Version(), ui.Draws()[1].mesh->Version()); };
    const auto [outer, inner] = versions();
    RunFrame();
    EXPECT_EQ(versions(), std::pair(outer, inner));
    b.color({0.5f, 1, 1});
    RunFrame();
    EXPECT_EQ(versions(), std::pair(outer, inner + 1));
    b.GetRect().anchoredPosition({3, 3});
    RunFrame();
    EXPECT_EQ(versions(), std::pair(outer, inner + 2));
    EXPECT_EQ(ui.Draws()[1].mesh->Data().vertices[0].position, (Vector3{498, 248, 0}));

    dialog.GetComponent<Canvas>()->overridesSorting(true);
    EXPECT_EQ(Drawn(), "a,c,\x80");
    dialog.GetComponent<Canvas>()->sortingOrder = -1;
    EXPECT_EQ(Drawn(), "\x80,a,c");
    screen.GetComponent<Canvas>()->enabled(false);
    EXPECT_EQ(Drawn(), "");
    EXPECT_EQ(HitAt({500, 250}), "");
}

TEST_F(CanvasTest, GroupsAndMasksReachAllBelow) {
    SceneObject& panel = AddRect(screen, {100, 100}).Object();
    auto& group = panel.AddComponent<CanvasGroup>();
    panel.AddComponent<RectMask>();
    SceneObject& dialog = AddRect(panel, {100, 100}).Object();
    dialog.AddComponent<Canvas>();
    Image& a = AddImage(dialog, {40, 40}, {50, 0}, 'a');
    AddImage(dialog, {40, 40}, {500, 0}, 'b');
    group.alpha(0.5f);
    a.CrossFadeAlpha(0.5f, 0, true);
    EXPECT_EQ(Drawn(), "a") << "what is outside of the mask costs nothing";
    EXPECT_EQ(ui.Draws()[0].clip, (Rect{450, 200, 100, 100}));
    EXPECT_EQ(ui.Draws()[0].mesh->Data().vertices[0].color.a, 64);
    EXPECT_EQ(HitAt({549, 250}), "a");
    EXPECT_EQ(HitAt({551, 250}), "");

    group.blocksPointer = false;
    EXPECT_EQ(HitAt({549, 250}), "");
    group.enabled(false);
    panel.GetComponent<RectMask>()->enabled(false);
    EXPECT_EQ(Drawn(), "ab");
    EXPECT_EQ(ui.Draws()[0].mesh->Data().vertices[0].color.a, 128);
    EXPECT_EQ(HitAt({551, 250}), "a");
}

TEST_F(CanvasTest, WhatIsBehindAWholePageIsNotDrawn) {
    AddImage(screen, {100, 100}, {}, 'a');
    SceneObject& page = AddRect(screen, {1000, 500}).Object();
    page.AddComponent<Canvas>();
    Image& b = AddImage(page, {1000, 500}, {}, 'b');
    AddImage(screen, {100, 100}, {}, 'c');
    EXPECT_EQ(Drawn(), "b,c");
    EXPECT_EQ(ui.Clearness(), 0);
    b.color({'b' / 255.0f, 1, 1, 0.9f});
    EXPECT_EQ(Drawn(), "a,b,c");
    b.color({'b' / 255.0f, 1, 1});
    b.GetRect().anchoredPosition({1, 0});
    EXPECT_EQ(Drawn(), "a,b,c") << "a column of pixels is free";
    b.GetRect().anchoredPosition({});
    b.Object().transform.localRotation(Quaternion::Euler({0, 0, 10}));
    EXPECT_EQ(Drawn(), "a,b,c") << "the corners are free";
}

TEST_F(CanvasTest, AFaultyGraphicHidesNoOther) {
    struct Breaker : Component, IMeshEffect {
        void ModifyMesh(GraphicMesh&) override { throw FormatException("bad"); }
    };
    int errors = 0;
    const auto before = SetUnhandledErrorHandler([&](const std::exception_ptr&) { errors++; });
    AddImage(screen, {10, 10}, {}, 'a').Object().AddComponent<Breaker>();
    screen.AddChild("no rectangle").AddComponent<Image>();
    Image& b = AddImage(screen, {10, 10}, {}, 'b');
    AddImage(screen, {10, 10}, {}, 'c');
    EXPECT_EQ(Drawn(), "bc");
    EXPECT_EQ(errors, 2);
    b.GetRect().Destroy();
    EXPECT_EQ(Drawn(), "c");
    SetUnhandledErrorHandler(before);
}

TEST_F(CanvasTest, FadesAreATintOverTheColor) {
    Image& image = AddImage(screen, {10, 10}, {}, 'a');
    image.color({1, 1, 0.5f, 0.5f});
    application.SetTimeScale(0);
    image.CrossFadeColor({0, 0.5f, 1, 0}, 0.4f, true, false);
    for (int i = 0; i < 2; i++) RunFrame();
    EXPECT_EQ(ui.Draws()[0].mesh->Data().vertices[0].color, Color32(128, 191, 128, 128));
    image.CrossFadeColor({1, 1, 1, 1}, 0.1f, false, true);
    RunFrame();
    EXPECT_EQ(image.Tint(), (Color{0.5f, 0.75f, 1})) << "the game's time stands still, and the older fade is over";
    application.SetTimeScale(1);
    RunFrame();
    EXPECT_EQ(image.Tint(), (Color{1, 1, 1}));
    EXPECT_EQ(image.color(), (Color{1, 1, 0.5f, 0.5f}));
}

TEST_F(CanvasTest, ImagesShowTheirSprites) {
    Sprite sprite(texture, Rect{0, 0, 32, 32});
    sprite.border = {8, 4, 8, 4};
    Image& image = AddImage(screen, {100, 100}, {}, 'a');
    image.sprite(&sprite);
    const auto vertices = [&]() -> const std::vector<Vertex>& {
        RunFrame();
        return ui.Draws()[0].mesh->Data().vertices;
    };
    EXPECT_EQ(vertices().size(), 4u);
    EXPECT_EQ(ui.Draws()[0].picture.Get(), &texture);
    EXPECT_EQ(vertices()[2].uv, (Vector2{0.5f, 0.5f}));
    EXPECT_EQ(image.GetLayoutSize(Axis::Vertical).preferred, 32);

    image.type(ImageType::Filled);
    image.fillOrigin(RectEdge::Top);
    image.fillAmount(0.25f);
    EXPECT_EQ(vertices()[0].position, (Vector3{450, 275, 0}));
    EXPECT_EQ(vertices()[0].uv, (Vector2{0, 0.375f}));
    image.fillAmount(-1);
    RunFrame();
    EXPECT_TRUE(ui.Draws().empty());

    image.type(ImageType::Sliced);
    ASSERT_EQ(vertices().size(), 36u);
    EXPECT_EQ(vertices()[2].position, (Vector3{458, 204, 0})) << "the corner keeps its size";
    EXPECT_EQ(vertices()[2].uv, (Vector2{0.125f, 0.0625f}));
    image.GetRect().sizeDelta({8, 100});
    EXPECT_EQ(vertices()[2].position, (Vector3{500, 204, 0})) << "borders without room shrink";
}

TEST_F(CanvasTest, PicturesThatCoverKeepTheirProportions) {
    Sprite sprite(texture, {0, 0, 32, 64});
    Image& image = AddImage(screen, {100, 50}, {}, 'a');
    image.sprite(&sprite);
    image.type(ImageType::Covering);
    EXPECT_EQ(Drawn(), "a");
    const auto& vertices = ui.Draws()[0].mesh->Data().vertices;
    const auto [lowest, highest] =
        std::ranges::minmax_element(vertices, {}, [](const auto& vertex) { return vertex.uv.x + vertex.uv.y; });
    EXPECT_EQ(lowest->uv, (Vector2{0, 0.375f})) << "all of its width, and a quarter of its height";
    EXPECT_EQ(highest->uv, (Vector2{0.5f, 0.625f}));
}
