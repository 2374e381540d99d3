#include "Particles/ParticleSystemRenderer.h"

#include "Engine/Models/ModelTest.h"
#include "Models/ModelScene.h"
#include "Physics/Collider.h"
#include "Render/DrawScene.h"
#include "Render/ForwardRenderer.h"
#include "Text/Format.h"

#include <gtest/gtest.h>

namespace {

// A picture of 20 by 20 pixels that shows as many units from the front.
struct ParticleSystemRendererTest : Tests::ModelTest {
    const std::unique_ptr<Surface> surface = Surface::OpenInMemory(20, 20);
    const std::unique_ptr<RenderDevice> device = RenderDevice::Open(*surface);
    SceneObject& object = application.ActiveScene().Add("particles");
    ParticleSystem& system = object.AddComponent<ParticleSystem>();
    ParticleSystemRenderer* renderer = nullptr;
    Camera& camera = application.ActiveScene().Add("camera").AddComponent<Camera>();

    ParticleSystemRendererTest() {
        Files::Write(content / "Materials/Particles.json", R"({ "shader": "Shaders/Particles" })");
        Files::Write(
            content / "Materials/Streaks.json", R"({ "shader": "Shaders/Particles", "keywords": ["STRETCHED"] })");
        input.screen = {20, 20, 160, {0, 0, 20, 20}};
        camera.isOrthographic = true;
        camera.orthographicSize = 10;
        camera.backgroundColor = {0, 0, 1};
        camera.Object().transform.position({0, 0, -100});
        renderer = &object.AddComponent<ParticleSystemRenderer>();
        system.Stop();
        system.shape.radius = 0;
        system.startSpeed = 0;
        system.startSize = Vector3{4, 12, 1};
        system.startColor = Color{1, 0, 0};
    }

    // The part of the picture that has this colour: "2x4 at 9 8".
    String Find(Color32 color) {
        application.RunFrame(0.001);
        ForwardRenderer pipeline;
        pipeline.Activate();
        DrawCameras(*device);
        const Picture picture = surface->Read();
        int32_t left = 20, right = 0, low = 20, high = 0;
        for (int32_t y = 0; y < 20; y++)
            for (int32_t x = 0; x < 20; x++) {
                const uint8_t* pixel = &picture.pixels[((19 - y) * 20 + x) * 4];
                if (Color32(pixel[0], pixel[1], pixel[2]) != color) continue;
                left = std::min(left, x);
                right = std::max(right, x + 1);
                low = std::min(low, y);
                high = std::max(high, y + 1);
            }
        return Format("{0}x{1} at {2} {3}", right - left, high - low, left, low);
    }
};

} // namespace

TEST_F(ParticleSystemRendererTest, ParticlesFaceTheCamera) {
    constexpr Color32 red = {255, 0, 0};
    system.Emit(1);
    EXPECT_EQ(Find(red), "4x12 at 8 4");
    object.transform.localEulerAngles({0, 60, 0});
    EXPECT_EQ(Find(red), "4x12 at 8 4");
    renderer->alignment = ParticleAlignment::Object;
    EXPECT_EQ(Find(red), "2x12 at 9 4") << "seen from the side";

    renderer->alignment = ParticleAlignment::View;
    system.Clear();
    system.startRotation = Vector3{0, 0, 90};
    system.Emit(1);
    renderer->pivot = {0, 0.5f};
    EXPECT_EQ(Find(red), "10x4 at 10 8") << "from the middle to the right, beyond the edge";
}

TEST_F(ParticleSystemRendererTest, ParticlesStretchAlongTheirWay) {
    renderer->alignment = ParticleAlignment::Velocity;
    renderer->velocityScale = 2;
    renderer->lengthScale = 0.5f;
    system.shape.angle = 0;
    system.shape.rotation = {0, 90, 0}; // to the right
    system.startSpeed = 1;
    system.Emit(1);
    EXPECT_EQ(Find({255, 0, 0}), "8x4 at 6 8");
    renderer->glows = true;
    EXPECT_EQ(Find({255, 0, 255}), "8x4 at 6 8");
}

TEST_F(ParticleSystemRendererTest, TheParticlesOfABurstStayClearOfFloorAndWalls) {
    constexpr Color32 red = {255, 0, 0};
    const auto addBox = [&](Vector3 position, int32_t layer) {
        SceneObject& box = application.ActiveScene().Add("box");
        box.transform.position(position);
        box.layer(layer);
        box.AddComponent<Collider>().size({2, 2, 2});
    };
    addBox({0, -1.5f, 0}, 3);
    addBox({2, 0, 0}, 4);
    addBox({-1.5f, 0, 0}, 5);
    renderer->clearance = 0.5f;
    renderer->surfaceLayers = 1 << 3 | 1 << 4;
    system.startSize = Vector3{4, 4, 1};
    system.Emit(1);
    EXPECT_EQ(Find(red), "4x4 at 8 8") << "it loops";
    system.loops = false;
    EXPECT_EQ(Find(red), "4x4 at 7 10");
    addBox({1, 1.6f, 0}, 3);
    system.Object().transform.position({1, 0, 0});
    EXPECT_EQ(Find(red), "4x4 at 7 10") << "on the wall, below a window sill";
}

TEST_F(ParticleSystemRendererTest, WhoIsHitStandsBeforeTheBurst) {
    constexpr Color32 red = {255, 0, 0};
    WriteModels("model Guest\nbox #00FF00  2 0 1  2 8 .2 noink\n");
    AddActor(application.ActiveScene().Add("root"), "Guest", nullptr, 0);
    system.startSize = Vector3{4, 4, 1};
    system.Emit(1);
    EXPECT_EQ(Find(red), "4x4 at 8 8");
    renderer->clearance = 0.5f;
    EXPECT_EQ(Find(red), "3x4 at 8 8") << "its right edge is hidden";

    for (const float z : {-1.8f, 1.8f}) {
        SceneObject& wall = application.ActiveScene().Add("wall");
        wall.transform.position({0, 0, z});
        wall.layer(3);
        wall.AddComponent<Collider>().size({2, 2, 2});
    }
    renderer->surfaceLayers = 1 << 3;
    system.loops = false;
    EXPECT_EQ(Find(red), "4x4 at 8 8") << "what is behind the near wall doesn't hide it";
}
