#include "UiExt/LinearGradient.h"

#include "Ui/Image.h"

#include <gtest/gtest.h>

using Kvd::UiExt::LinearGradient;

namespace {

struct LinearGradientTest : testing::Test {
    SceneObject object;
    RectTransform& rect = object.AddComponent<RectTransform>();
    Image& image = object.AddComponent<Image>();
    LinearGradient& gradient = object.AddComponent<LinearGradient>();
    GraphicMesh mesh;

    LinearGradientTest() { rect.sizeDelta({200, 100}); }
    void Modify() { static_cast<IMeshEffect&>(gradient).ModifyMesh(mesh); }
    Vector2 At(size_t index) const {
        const Vector3 position = mesh.vertices[mesh.indices[index]].position;
        return {position.x, position.y};
    }
};

} // namespace

TEST_F(LinearGradientTest, RunsAcrossTheRectangle) {
    const struct {
        float angle, kept;
        Color32 lowerLeft, upperRight;
    } cases[] = {{0, 0, {0, 0, 0}, {255, 0, 0}}, {-90, 270, {255, 0, 0}, {0, 0, 0}}, {720, 0, {0, 0, 0}, {255, 0, 0}},
        {180, 180, {255, 0, 0}, {0, 0, 0}}};
    gradient.gradient({{{{0, 0, 0}, 0}, {{1, 1, 1}, 1}}, {}});
    image.color({1, 0, 0});
    for (const auto& [angle, kept, lowerLeft, upperRight] : cases) {
        mesh.Clear();
        mesh.Begin({});
        mesh.AddQuad(rect.rect(), {0, 0, 1, 1}, {});
        gradient.angle(angle);
        EXPECT_EQ(gradient.angle(), kept);
        Modify();
        EXPECT_EQ(mesh.indices.size(), 6) << "nothing to cut between the ends";
        EXPECT_EQ(mesh.vertices[0].color, lowerLeft) << angle;
        EXPECT_EQ(mesh.vertices[2].color, upperRight) << angle;
    }
}

TEST_F(LinearGradientTest, CutsTrianglesAtItsKeys) {
    gradient.gradient({{{{1, 0, 0}, 0}, {{0, 1, 0}, 0.5f}, {{0, 0, 1}, 0.8f}}, {{1, 0.5f}, {0, 1}}});
    mesh.Begin({});
    mesh.AddQuad({-100, -50, 50, 100}, {0, 0, 1, 1}, {});
    mesh.Begin({}, true);
    mesh.AddQuad({-50, -50, 150, 100}, {0, 0, 1, 1}, {});
    Modify();
    ASSERT_EQ(mesh.parts[1].start, 6) << "the first quad lies before the second key";

    float area = 0;
    for (size_t i = 6; i < mesh.indices.size(); i += 3) {
        const Vector2 a = At(i), b = At(i + 1), c = At(i + 2);
        const float twice = (b.y - a.y) * (c.x - a.x) - (b.x - a.x) * (c.y - a.y);
        EXPECT_GE(twice, 0) << "still turns clockwise";
        area += twice / 2;
        for (const float key : {0.0f, 60.0f}) { // at 0.5 and 0.8
            const auto [least, most] = std::minmax({a.x, b.x, c.x});
            EXPECT_TRUE(least >= key - 0.01f || most <= key + 0.01f) << least << " to " << most;
        }
        const Vertex& corner = mesh.vertices[mesh.indices[i]];
        EXPECT_GT(corner.normal.x, 0) << "still text";
        EXPECT_NEAR(corner.uv.x, (a.x + 50) / 150, 1e-5f);
    }
    EXPECT_NEAR(area, 150 * 100, 1);
    for (const Vertex& vertex : mesh.vertices) {
        if (vertex.position.x == 0) EXPECT_EQ(vertex.color, Color32(0, 255, 0));
        if (vertex.position.x == 100) EXPECT_EQ(vertex.color, Color32(0, 0, 255, 0));
    }
}
