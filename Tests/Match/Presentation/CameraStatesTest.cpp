#include "Graphics/WeaponRenderFeatureCameraData.h"
#include "Presentation/CameraStates/CameraHitController.h"
#include "Presentation/CameraStates/StatesFlow.h"
#include "Presentation/Zones/TelegraphMeshes.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

namespace Gameplay::Animation::Cameras {

TEST(CameraStates, BlendAndContinueFromWhereATransitionWasCutShort) {
    Application application;
    SceneObject& eyes = application.ActiveScene().Add("Eyes");
    Camera& camera = eyes.AddComponent<Camera>();
    StatesFlow flow({&eyes.AddComponent<Kvd::Qel::Graphics::WeaponRenderFeatureCameraData>(), &camera, nullptr, &eyes,
        &eyes.AddChild("Weapon")});
    AnimationStatesOptions options;
    options.States.Add({.Name = "Aim", .EnvironmentCameraFov = {SettingsType::Const, 25}});
    options.States.Add({.Name = "Sprint", .EnvironmentCameraFov = {SettingsType::Const, 85}});
    const CameraStatesController states(options);
    const CameraState twins[] = {{.Name = "Idle"}, {.Name = "Idle"}};
    EXPECT_THROW(CameraStatesController(options, twins), ArgumentException);
    const auto& idle = states.GetStateForAnimatorState({});
    const auto& aim =
        states.GetStateForAnimatorState({.name = AnimatorName("Aim").hash, .tag = AnimatorName("Sprint").hash});
    const auto& sprint = states.GetStateForAnimatorState({.tag = AnimatorName("Sprint").hash});

    flow.EnterState(idle, 0, 1);
    flow.EnterState(aim, 0, 0.5f);
    flow.Apply({}, false);
    EXPECT_EQ(camera.fieldOfView, 45);

    flow.ExitState(aim);
    flow.EnterState(sprint, 0, 0.25f);
    const StateParameters kick{.envFov = 2};
    flow.Apply({&kick, 1}, false);
    EXPECT_EQ(camera.fieldOfView, 57);
}

TEST(CameraHitController, BlendsTheTwoDirectionsAroundAHit) {
    // Each reaction shows its own angle as the field of view.
    const auto fovOf = [](std::initializer_list<float> angles, float hit) {
        CameraHitConfig config;
        for (const float angle : angles)
            config.cameraHitParams.Add({angle}).variants.Add({.EnvironmentCameraFov = {SettingsType::Const, angle}});
        CameraHitController controller(config);
        controller.PlayHit(hit);
        controller.PlayHit(hit + 90); // too soon
        float progress = 0;
        const float fov = controller.GetCameraAdditiveStateParameters(0.4f, progress)->envFov;
        EXPECT_FALSE(controller.GetCameraAdditiveStateParameters(0.1f, progress));
        return fov;
    };
    EXPECT_FLOAT_EQ(fovOf({0, 90, 180, 270}, 100), 100);
    EXPECT_FLOAT_EQ(fovOf({0, 90, 180, 270}, 300), 180); // a third of the way from 270 to 0
    EXPECT_FLOAT_EQ(fovOf({0, 180}, 90), 90);
    EXPECT_FLOAT_EQ(fovOf({10, 20}, 5), 20);
    EXPECT_FLOAT_EQ(fovOf({40}, 50), 40);
}

TEST(TelegraphMeshes, ASectorCoversExactlyItsAngleAndRadii) {
    Mesh mesh;
    Kvd::Features::Gameplay::Telegraphing::Presentation::BuildSectorMesh(mesh, 1, 3, 60, 10, {});
    EXPECT_EQ(mesh.Part(0).second, 132u);
    EXPECT_EQ(mesh.Part(1).second, 60u);
    float widest = 0;
    for (const Vertex& vertex : mesh.Data().vertices) {
        EXPECT_NEAR(std::abs(std::hypot(vertex.position.x, vertex.position.z) - 2), 1, 1e-5);
        widest = std::max(widest, std::abs(std::atan2(vertex.position.x, vertex.position.z)));
    }
    EXPECT_NEAR(widest, 0.5236f, 1e-4);
}

} // namespace Gameplay::Animation::Cameras
