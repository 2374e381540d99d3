#include "Input/Input.h"
#include "Render/DrawScene.h"
#include "Render/ForwardRenderer.h"
#include "Render/MeshRenderer.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace {

class CameraTest : public testing::Test {
protected:
    Input input;
    Application application;
    ForwardRenderer pipeline;
    Shader solid, glass;
    Material wall{solid}, window{glass};
    Mesh square{"Square"};

    CameraTest() {
        pipeline.Activate();
        input.screen.width = 16;
        input.screen.height = 8;
        for (Shader* shader : {&solid, &glass}) {
            shader->passes[0].tag = "Forward";
            shader->passes[0].cull = CullMode::Back;
        }
        solid.name = "Solid";
        glass.name = "Glass";
        glass.queue = 3000;
        MeshData data;
        data.vertices = {{{-1, -1, 0}}, {{-1, 1, 0}}, {{1, 1, 0}}, {{1, -1, 0}}};
        data.indices = {0, 1, 2, 2, 3, 0};
        square.Swap(data);
    }

    Camera& AddCamera(Vector3 position = {}) {
        SceneObject& object = application.ActiveScene().Add("Camera");
        object.transform.position(position);
        return object.AddComponent<Camera>();
    }
    MeshRenderer& AddSquare(Vector3 position, Material& material, int32_t layer = 0) {
        SceneObject& object = application.ActiveScene().Add("Square");
        object.transform.position(position);
        object.layer(layer);
        auto& renderer = object.AddComponent<MeshRenderer>();
        renderer.mesh = &square;
        renderer.materials = {&material};
        return renderer;
    }
};

void ExpectNear(Vector3 a, Vector3 b) { EXPECT_LT(Distance(a, b), 1e-3f) << a.x << " " << a.y << " " << a.z; }

} // namespace

TEST_F(CameraTest, FindsPointsOfTheWorldOnTheScreenAndBack) {
    Camera& camera = AddCamera({1, 2, 3});
    camera.Object().transform.rotation(Quaternion::Euler({0, 90, 0})); // looks along X
    camera.fieldOfView = 90;
    // At a distance of 4 it sees 4 up and down, and twice as much to the sides: Z is to its left.
    for (const bool isOrthographic : {false, true}) {
        camera.isOrthographic = isOrthographic;
        camera.orthographicSize = 4;
        ExpectNear(camera.WorldToScreen({5, 4, 7}), {4, 6, 4});
        ExpectNear(camera.ScreenToWorld({4, 6, 4}), {5, 4, 7});
        ExpectNear(camera.WorldToViewport({5, 2, 3}), {0.5f, 0.5f, 4});
    }
}

TEST_F(CameraTest, DrawsInOrderOfTheStackTheQueuesAndTheDistance) {
    Camera &hud = AddCamera(), &world = AddCamera(), &mirror = AddCamera();
    Texture picture("Mirror", 8, 8);
    mirror.targetTexture = &picture;
    mirror.depth = -1;
    mirror.cullingMask = 0;
    hud.type = CameraType::Overlay;
    hud.cullingMask = 1 << 5;
    world.stack.Add(&hud);
    world.cullingMask = ~hud.cullingMask;
    AddSquare({0, 0, 1}, wall, 5);
    Mesh farther("Farther");
    AddSquare({0, 0, 2}, window);
    AddSquare({0, 0, 3}, window).mesh = &farther;
    AddSquare({0, 0, 9}, wall).materials.Add(&window); // one more than it has parts

    RecordingDevice device;
    DrawCameras(device);
    device.lines.RemoveIf([](const String& line) { return line.StartsWith("value") || line.StartsWith("keyword"); });
    EXPECT_EQ(String::Join("\n", device.lines), R"(target screen
clear color depth
target Mirror -
clear color depth
camera
target screen
clear color depth
camera
draw Square Solid part 0 pass 0
draw Farther Glass part 0 pass 0
draw Square Glass part 0 pass 0
clear depth
camera
draw Square Solid part 0 pass 0)");
}

TEST_F(CameraTest, DrawsAnewWhatAnotherHasDrawnOver) {
    Camera &hud = AddCamera(), &world = AddCamera();
    hud.type = CameraType::Overlay;
    Texture screen("Screen", 16, 8);
    RecordingDevice device;
    device.screen = &screen;
    for (int i = 0; i < 8; i++) DrawCameras(device);
    world.stack.Add(&hud);
    DrawCameras(device);
    world.stack.Clear();
    device.lines.Clear();
    DrawCameras(device);
    EXPECT_FALSE(device.lines.IsEmpty());
}

TEST_F(CameraTest, ShowsTheFrontsOfWhatLiesAhead) {
    const auto surface = Surface::OpenInMemory(16, 8);
    const auto device = RenderDevice::Open(*surface);
    AddCamera().fieldOfView = 90;
    AddSquare({4, 0, 4}, wall);
    AddSquare({-4, 0, 4}, wall).Object().transform.rotation(Quaternion::Euler({0, 180, 0}));
    AddSquare({0, 0, -4}, wall);
    DrawCameras(*device);
    const Picture picture = surface->Read();
    std::string row; // the fifth from above
    for (int x = 0; x < 16; x++) row += picture.pixels[(4 * 16 + x) * 4] ? '#' : '.';
    EXPECT_EQ(row, "...........##...");
}
