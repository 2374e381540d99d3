#include "Models/RoomLight.h"

#include "ModelTest.h"
#include "Models/ModelScene.h"
#include "Models/Scenery.h"
#include "Render/DrawScene.h"
#include "Support/WaitFor.h"

namespace Tests {
namespace {

using RoomLightTest = ModelTest;

// Seen from above, 8 pixels a metre.
TEST_F(RoomLightTest, DrawsBakedLampsShadowsFlashesAndFigures) {
    WriteModels(R"(
palette Night
colour ambient #202040
colour bounce #000000
model Room
panel #FFFFFF  0 0 0  8 8 turn 90 0 0 cell .25
box #FFFFFF  1 1 0  .2 2 2
light #FF0000  0 1 0  6 3
model Pea
ball #00FF00  0 0 0  1 1 1
)");
    input.screen.width = input.screen.height = 64;
    const auto surface = Surface::OpenInMemory(64, 64);
    const auto device = RenderDevice::Open(*surface);
    SceneObject& root = application.ActiveScene().Add("Root");
    Camera& camera = root.AddChild("Camera").AddComponent<Camera>();
    camera.isOrthographic = true;
    camera.orthographicSize = 4;
    camera.Object().transform.position({0, 4, 0});
    camera.Object().transform.localEulerAngles({90, 0, 0});
    Scenery::AddTo(root, "Room");
    Figure& pea = AddActor(root, "Pea", nullptr, 0);
    pea.Object().transform.position({0, 1, 3});
    WaitFor(BakeRoom(root, "Night"));

    const auto colorAt = [&](float x, float z) {
        DrawCameras(*device);
        const Picture picture = surface->Read();
        const uint8_t* pixel = &picture.pixels[(int(32 - z * 8) * 64 + int(32 + x * 8)) * 4];
        return Color32(pixel[0], pixel[1], pixel[2]);
    };
    EXPECT_GT(colorAt(-2, 0).r, 150);
    EXPECT_LT(colorAt(2, 0).r, 100); // behind the wall
    EXPECT_GT(colorAt(2, 0).b, 40);

    const int32_t blueBefore = colorAt(2, 0).b;
    Light& flash = root.AddChild("Flash").AddComponent<Light>();
    flash.Object().transform.position({2, 1, 0});
    EXPECT_GT(colorAt(2, 0).b, blueBefore + 25);

    EXPECT_GT(colorAt(0, 3).g, 150);
    EXPECT_LT(colorAt(0, 3).r, 50);
    pea.flash = 1;
    EXPECT_EQ(colorAt(0, 3).r, 255);
    pea.dissolve = 0.99f;
    EXPECT_LT(colorAt(0, 3).g, 100);
    EXPECT_TRUE(errors.IsEmpty()) << errors[0].View();
}

TEST_F(RoomLightTest, KeepsTheFrontOfTheThinnestSlab) {
    WriteModels("model Hand\nslab #000000  0 0 -.21 .01  -.05 -.1 .05 -.1 0 .66\n");
    const Model hand("Hand");
    const BakedRoom room = BakedRoom::Bake(std::array{BakedRoom::Source{&hand.data, {}}}, Palette::Default(), 1);
    const MeshData& mesh = room.chunks[0].near;
    EXPECT_TRUE(
        std::ranges::any_of(mesh.indices, [&](uint32_t index) { return mesh.vertices[index].normal.z < -0.9f; }));
}

} // namespace
} // namespace Tests
