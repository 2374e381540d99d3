#include "Files/Folders.h"
#include "Graphics/IntegerOutlineMesh.h"
#include "Graphics/WeaponRenderFeatureCameraData.h"
#include "Graphics/WeaponRenderFeatureStudio.h"
#include "Helion/PipelineBase.h"
#include "Input/Input.h"
#include "Models/ModelScene.h"
#include "Models/RoomLight.h"
#include "Models/Scenery.h"
#include "Render/DrawScene.h"
#include "Render/RenderQuality.h"
#include "Render/ShaderWarmUp.h"
#include "Scene/Application.h"
#include "Text/Format.h"

#include <gtest/gtest.h>

namespace Kvd::Helion {
namespace {

// Draws the game's models with the game's shaders, 64 by 64 pixels.
struct PipelinesTest : testing::Test {
    PipelinesTest() {
        Folders::SetCurrent({"", "", "", Folders::FindContent()});
        input.screen.width = input.screen.height = 64;
        QualityLevels::SetLevel(0);
        QualityLevels::maximumShaderLod = 800;
        handlerBefore =
            SetUnhandledErrorHandler([](const std::exception_ptr& error) { ADD_FAILURE() << ErrorText(error).View(); });
    }
    ~PipelinesTest() override { SetUnhandledErrorHandler(handlerBefore); }

    Figure& AddBoiler(Vector3 position, float scale, int32_t layer = 0) {
        Figure& figure = AddActor(root, "Boiler", nullptr, 0);
        figure.Object().transform.position(position - Vector3{0, 0.8f * scale, 0}); // the centre of its ball
        figure.Object().transform.localScale({scale, scale, scale});
        figure.Object().layer(layer);
        figure.hasShadow = false;
        return figure;
    }
    std::shared_ptr<PipelineConfig> StudioWithoutSteps() {
        const auto config = PipelineConfig::Load("Rendering/Studio");
        config->shadowConfig.shadowMapAtlasSize = 512;
        for (auto& step : config->postProcessAsset->steps) step.isEnabled = false;
        return config;
    }
    Picture Draw() {
        DrawCameras(*device);
        return surface->Read();
    }
    // A main light whose rays go over {3, 0, 3} to the middle of what stands 8 m away.
    Light& AddMainLight() {
        Light& light = root.AddChild("Light").AddComponent<Light>();
        light.Object().transform.position({5, 0, 1});
        light.Object().transform.localEulerAngles({0, -45, 0});
        light.Object().tag = "MainLight";
        light.type = LightType::Directional;
        light.shadows = LightShadows::Hard;
        light.range = 20;
        return light;
    }
    int32_t RedInTheMiddle() { return Draw().pixels[(32 * 64 + 32) * 4]; }

    const std::unique_ptr<Surface> surface = Surface::OpenInMemory(64, 64);
    const std::unique_ptr<RenderDevice> device = RenderDevice::Open(*surface);
    Input input;
    Application application;
    SceneObject& root = application.ActiveScene().Add("Root");
    Camera& camera = root.AddChild("Camera").AddComponent<Camera>();
    UnhandledErrorHandler handlerBefore;
};

TEST_F(PipelinesTest, WeaponIsDrawnOverTheWorldWithItsOwnFieldOfView) {
    constexpr int32_t playerLayer = 3;
    auto& weaponData = camera.Object().AddComponent<Qel::Graphics::WeaponRenderFeatureCameraData>();
    AddBoiler({0, 0, 1.2f}, 1).tint = {0, 0, 0, 1};
    Figure& weapon = AddBoiler({0, 0, 4}, 1, playerLayer);
    weapon.flash = 1;
    const auto whitePixels = [&] { return std::ranges::count(Draw().pixels, std::lround(0.96f * 255)); };
    const auto wide = whitePixels();
    EXPECT_GT(wide, 100);
    weaponData.fov(30);
    EXPECT_GT(whitePixels(), wide * 3 / 2);
    weaponData.enabled(false);
    EXPECT_LT(whitePixels(), 5);

    const Vector3 muzzle = {0.3f, 0, 2};
    EXPECT_NEAR(camera.WorldToViewport(weaponData.TransformWorldPosition(muzzle)).x * 2 - 1,
        Matrix::Perspective(30, 1, 0.1f, 10).ProjectPoint(camera.View().TransformPoint(muzzle)).x, 1e-4f);
}

TEST_F(PipelinesTest, OutlineShowsOnlyThroughWhatStandsInFront) {
    constexpr int32_t outlineLayer = 18;
    Figure& figure = AddBoiler({0, 0, 6}, 1);
    const Picture seen = Draw();
    figure.drawnLayer = outlineLayer;
    EXPECT_EQ(Draw().pixels, seen.pixels);
    AddBoiler({0, 0, 1.2f}, 1);
    const Picture outlined = Draw();
    figure.drawnLayer = -1;
    const Picture hidden = Draw();
    EXPECT_NE(outlined.pixels, hidden.pixels);
    EXPECT_EQ(outlined.pixels[(32 * 64 + 32) * 4], hidden.pixels[(32 * 64 + 32) * 4]);
}

TEST_F(PipelinesTest, OutlineMeshGoesToTheSkinnedRendererAndDiesWithItsObject) {
    SceneObject& model = root.AddChild("Model");
    model.activeSelf(false);
    auto& outline = model.AddComponent<Qel::Graphics::IntegerOutlineMesh>();
    auto& skinned = root.AddComponent<SkinnedMeshRenderer>();
    auto& rigid = root.AddComponent<MeshRenderer>();
    outline.modifiedSkinnedMeshRenderer = &skinned;
    outline.modifiedMeshFilter = &rigid;
    for (auto* vectors : {&outline._meshVertices, &outline._meshNormals}) *vectors = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}};
    outline._meshIndexes = {0, 1, 2};
    model.activeSelf(true);
    application.RunFrame(0);
    ASSERT_TRUE(skinned.mesh);
    EXPECT_EQ(skinned.mesh->Data().vertices.size(), 3);
    EXPECT_FALSE(rigid.mesh);
    model.DestroyNow();
    EXPECT_FALSE(skinned.mesh);
}

TEST_F(PipelinesTest, EachKindOfLightCastsAShadowInBothForms) {
    AddBoiler({0, 0, 8}, 4);
    constexpr int32_t blockerLayer = 5;
    AddBoiler({3, 0, 3}, 1.5f, blockerLayer);
    Light& light = AddMainLight();
    for (const bool isUniform : {true, false})
        for (const LightType type : {LightType::Directional, LightType::Spot, LightType::Point}) {
            const auto config = StudioWithoutSteps();
            config->useUniformLights = isUniform;
            PipelineBase pipeline(config);
            pipeline.Activate();
            light.type = type;
            light.intensity = type == LightType::Directional ? 1 : 50;
            camera.cullingMask = ~(1 << blockerLayer);
            const int32_t lit = RedInTheMiddle();
            camera.cullingMask = -1;
            EXPECT_LT(RedInTheMiddle(), lit - 30) << isUniform << " " << int32_t(type);
            QualityLevels::maximumShaderLod = 200;
            EXPECT_EQ(RedInTheMiddle() < lit - 30, isUniform || type == LightType::Directional);
            QualityLevels::maximumShaderLod = 800;
        }
}

TEST_F(PipelinesTest, EachOfEightSpotLightsCastsAShadow) {
    AddBoiler({0, 0, 8}, 4);
    AddBoiler({3, 0, 3}, 1.5f);
    PipelineBase pipeline(StudioWithoutSteps());
    pipeline.Activate();
    const int32_t dark = RedInTheMiddle();
    for (int i = 0; i < 8; i++) {
        Light& light = AddMainLight();
        light.Object().tag = "";
        light.type = LightType::Spot;
        light.intensity = 50;
    }
    EXPECT_NEAR(RedInTheMiddle(), dark, 3);
}

TEST_F(PipelinesTest, DirectionalShadowsFadeOutBeforeTheirDistanceEnds) {
    AddBoiler({0, 0, 8}, 4).tint = {0.4f, 0.4f, 0.4f, 1};
    AddBoiler({3, 0, 3}, 1.5f);
    Light& light = AddMainLight();
    for (const auto& [isUniform, tag] : {std::pair(true, "MainLight"), {true, "OtherLight"}, {false, "MainLight"}}) {
        light.Object().tag = tag;
        const auto config = StudioWithoutSteps();
        config->useUniformLights = isUniform;
        PipelineBase pipeline(config);
        pipeline.Activate();
        const auto redAt = [&](float maxShadowDistance) { // the surface is 6.2 m away
            config->shadowConfig.maxShadowDistance = maxShadowDistance;
            return RedInTheMiddle();
        };
        EXPECT_LT(redAt(8) + 8, redAt(6.5f));
        EXPECT_LT(redAt(6.5f) + 8, redAt(5));
    }
}

TEST_F(PipelinesTest, StaticShadowStaysUntilItIsDiscarded) {
    AddBoiler({0, 0, 8}, 4);
    AddMainLight();
    const auto addColumn = [&](Vector3 position) -> SceneObject& {
        SceneObject& column = root.AddChild("Column");
        column.transform.position(position);
        Scenery::AddTo(column, "Column");
        column.AddComponent<RoomLight>().BakeNow();
        return column;
    };
    // The second ends below the ray, so the point is beyond the edge of a map of it alone.
    SceneObject &blocker = addColumn({3, -2, 3}), &below = addColumn({3, -9, 3});
    PipelineBase pipeline(StudioWithoutSteps());
    pipeline.Activate();
    const int32_t shadowed = RedInTheMiddle();
    for (SceneObject* column : {&blocker, &below}) {
        column->activeSelf(false);
        if (column == &blocker) EXPECT_EQ(RedInTheMiddle(), shadowed);
        PipelineBase::discardStaticShadowMap().OnNext();
        EXPECT_GT(RedInTheMiddle(), shadowed + 30) << column->transform.position().y;
    }
}

TEST_F(PipelinesTest, EachStepChangesThePictureAndAllTogetherAllocateOnlyOnce) {
    AddBoiler({0, 0, 2}, 1.5f).flash = 0.7f;
    camera.backgroundColor = {0.3f, 0.4f, 0.5f};
    auto& info = camera.Object().AddComponent<CameraInfo>();
    info.copyDepthAfter = info.renderPostProcess = true;
    const auto config = StudioWithoutSteps();
    PipelineBase pipeline(config);
    pipeline.Activate();
    const Picture plain = Draw();
    for (auto& step : config->postProcessAsset->steps) {
        step.isEnabled = true;
        EXPECT_NE(Draw().pixels, plain.pixels) << int32_t(step.type);
        step.isEnabled = false;
    }

    for (auto& step : config->postProcessAsset->steps) step.isEnabled = true;
    RecordingDevice first, later;
    DrawCameras(first);
    DrawCameras(later);
    EXPECT_EQ(String::Join("\n", first.lines), String::Join("\n", later.lines)); // the targets have the same names
}

TEST_F(PipelinesTest, StepsAreCompiledBeforeThereIsACamera) {
    PipelineBase pipeline(PipelineConfig::Load("Rendering/StudioMatch"));
    pipeline.Activate();
    const auto drawnPasses = [] {
        RecordingDevice recording;
        DrawCameras(recording);
        Set<String> passes;
        for (const String& line : recording.lines)
            if (line.StartsWith("draw") && line.Contains("Shaders/Studio/")) passes.Add(line);
        return passes;
    };
    camera.enabled(false);
    const Set<String> early = drawnPasses();
    EXPECT_EQ(drawnPasses().Count(), 0);
    camera.enabled(true);
    camera.focusDistance = 1;
    const Set<String> seen = drawnPasses();
    EXPECT_GT(seen.Count(), 5);
    for (const String& pass : seen) EXPECT_TRUE(early.Contains(pass)) << pass.View();
}

TEST_F(PipelinesTest, ShadersOfItsLightsAreCompiledAheadOnANewDevice) {
    PipelineBase pipeline(PipelineConfig::Load("Rendering/StudioMatch"));
    pipeline.Activate();
    const Async<> drawing = ShaderWarmUp::Draw({&application.GetAssets().Get<Material>("Rendering/Beam")});
    EXPECT_NO_THROW(ShaderWarmUp::DrawAgain(*device));
}

TEST_F(PipelinesTest, PassesComeFirstAndTheLastUICameraPresents) {
    camera.Object().AddComponent<CameraInfo>().renderPassId = 7;
    for (const auto& [name, depth] : {std::pair("Ui", 0.6f), {"Sky", -1}}) {
        Camera& other = root.AddChild(name).AddComponent<Camera>();
        other.depth = depth;
        other.Object().AddComponent<CameraInfo>().cameraUI = depth > 0;
    }
    const auto config = StudioWithoutSteps();
    config->backBufferScaleX = 0.5f;
    for (const auto& [name, isEnabled, id] : {std::tuple("World", true, 7), {"Lost", true, 8}, {"PlayerVFX", false, 7}})
        config->renderPassesAsset.passes.Add({name, isEnabled, id});
    PipelineBase pipeline(config);
    pipeline.Activate();
    Material effect;
    Qel::Graphics::WeaponRenderFeatureStudio(&camera, nullptr).effectMaterial(&effect);

    RecordingDevice recording;
    DrawCameras(recording);
    EXPECT_TRUE(recording.lines.Contains("target CacheRT[0]_32x64 CacheRT[0]_32x64"));
    recording.lines.RemoveIf([](const String& line) {
        return !line.StartsWith("begin") || line.Contains("Geometry") || line.Contains("SetBack");
    });
    EXPECT_EQ(String::Join(",", recording.lines).Replace("begin ", ""),
        "World,PlayerVFX,Sky,Air,Volumetric,Ui,PostProcessPresent");
}

TEST_F(PipelinesTest, TargetsFollowTheSizeOfTheWindow) {
    PipelineBase pipeline(StudioWithoutSteps());
    pipeline.Activate();
    for (const int32_t width : {64, 32, 48}) {
        input.screen.width = width;
        RecordingDevice recording;
        DrawCameras(recording);
        const String target = Format("CacheRT[0]_{0}x64", width); // the first, as those of the old size are gone
        EXPECT_TRUE(recording.lines.Contains("target " + target + " " + target));
    }
}

TEST_F(PipelinesTest, FiguresThrowShadowsInTheLightOfBakedLamps) {
    Scenery::AddTo(root.AddChild("Floor"), "Tile");
    SceneObject& lamp = root.AddChild("Lamp"); // it shines from 3 m below
    lamp.transform.position({2, 7, 0});
    Scenery::AddTo(lamp, "Chandelier");
    root.AddComponent<RoomLight>().BakeNow();
    Figure& boiler = AddBoiler({0, 1, 0}, 1);
    camera.Object().transform.position({-1, 3, -3});
    camera.Object().transform.localEulerAngles({45, 0, 0});
    const auto config = PipelineConfig::Load("Rendering/StudioMatch");
    PipelineBase pipeline(config);
    pipeline.Activate();
    const auto brightness = [&] {
        const Picture picture = Draw();
        return std::accumulate(picture.pixels.begin(), picture.pixels.end(), int64_t{});
    };
    const int64_t shadowed = brightness();
    RenderQuality::Current().hasShadowMap = true;
    EXPECT_LT(brightness(), shadowed - 64 * 64 / 2) << "no shadow from above";
    boiler.dissolve = 0.99f;
    const int64_t dissolved = brightness();
    boiler.Object().activeSelf(false);
    EXPECT_NEAR(dissolved, brightness(), 64 * 64 / 4) << "its shadow stays longer than the figure";
    boiler.Object().activeSelf(true);
    boiler.dissolve = 0;
    config->useShadows = false;
    EXPECT_GT(brightness(), shadowed + 64 * 64);
}

TEST_F(PipelinesTest, OnlyTheStudioPipelineShowsFogRainAndShine) {
    Scenery::AddTo(root.AddChild("Floor"), "Tile");
    Scenery::AddTo(root.AddChild("Window"), "RainyWindow");
    RoomLight& room = root.AddComponent<RoomLight>();
    room.BakeNow();
    camera.Object().transform.position({0, 2, -12});
    const auto countVisible = [&] {
        return std::ranges::count_if(
            std::array{&RoomGrading::fog, &RoomGrading::rain, &RoomGrading::shine}, [&](float RoomGrading::* value) {
            room.grading = {.shine = 0};
            const Picture plain = Draw();
            room.grading.*value = 1;
            return Draw().pixels != plain.pixels;
        });
    };
    EXPECT_EQ(countVisible(), 0);
    PipelineBase pipeline(PipelineConfig::Load("Rendering/StudioMatch"));
    pipeline.Activate();
    EXPECT_EQ(countVisible(), 3);
}

TEST_F(PipelinesTest, OnlyTheStudioPipelineLetsCrystalsThrowFlecks) {
    Scenery::AddTo(root.AddChild("Table"), "BanquetTable");
    SceneObject& chandelier = root.AddChild("Chandelier");
    chandelier.transform.position({0, 7, 0});
    Scenery::AddTo(chandelier, "CrystalChandelier");
    root.AddComponent<RoomLight>().BakeNow();
    camera.Object().transform.position({0, 3, 0}); // below the crystals
    camera.Object().transform.localEulerAngles({80, 0, 0});
    const auto shimmers = [&] {
        const Picture before = Draw();
        application.RunFrame(0.5);
        return Draw().pixels != before.pixels;
    };
    application.RunFrame(0.1);
    EXPECT_FALSE(shimmers());
    PipelineBase pipeline(PipelineConfig::Load("Rendering/StudioMatch"));
    pipeline.Activate();
    EXPECT_TRUE(shimmers());
}

} // namespace
} // namespace Kvd::Helion
