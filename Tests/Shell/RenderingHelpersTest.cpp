#include "Input/Input.h"
#include "Render/MeshRenderer.h"
#include "Scene/Application.h"
#include "Shell/Common/LinearGradientExtensions.h"
#include "Support/ExpectedLog.h"
#include "Utils/Rendering/MeshBinder.h"
#include "Utils/Rendering/ModelRenderer.h"
#include "Utils/Rendering/PipelineCameraController.h"
#include "Utils/Rendering/SimpleSpriteRenderer.h"

#include <gtest/gtest.h>

namespace {

struct RenderingHelpersTest : testing::Test {
    Input input;
    Application application;

    Camera& AddCamera(const char* name) { return application.ActiveScene().Add(name).AddComponent<Camera>(); }
    // "A B C": the base and its stack.
    static String StackOf(const Camera& camera) {
        EXPECT_EQ(camera.type, CameraType::Base);
        String names = camera.Object().name;
        for (const Handle<Camera>& overlay : camera.stack) {
            EXPECT_EQ(overlay->type, CameraType::Overlay);
            names = names + " " + overlay->Object().name;
        }
        return names;
    }
};

} // namespace

TEST_F(RenderingHelpersTest, CamerasAreStackedInOrder) {
    Utils::PipelineCameraController controller;
    Camera &a = AddCamera("A"), &b = AddCamera("B"), &h = AddCamera("H"), &u1 = AddCamera("U1"), &u2 = AddCamera("U2");
    controller.SetBaseCamera(a);
    controller.AddCameras({&u1, &u2});
    controller.InsertCamera(h, controller.camerasCount() - 2);
    EXPECT_EQ(StackOf(a), "A H U1 U2");
    EXPECT_THROW(controller.InsertCamera(b, 5), Exception);
    controller.SetCameras({});
    EXPECT_EQ(controller.camerasCount(), 4);

    controller.SetBaseCamera(b);
    EXPECT_EQ(StackOf(b), "B A H U1 U2");
    EXPECT_TRUE(a.stack.IsEmpty());
    h.Object().Destroy();
    application.RunFrame(0.1);
    EXPECT_EQ(StackOf(b), "B A U1 U2");
    controller.RemoveCamera(b);
    EXPECT_EQ(b.type, CameraType::Overlay);
    EXPECT_TRUE(b.stack.IsEmpty());
    EXPECT_EQ(StackOf(a), "A U1 U2");
}

TEST_F(RenderingHelpersTest, CamerasOutliveTheirController) {
    Camera& camera = AddCamera("A");
    Utils::PipelineCameraController().SetBaseCamera(camera);
    camera.Object().DestroyNow();
}

TEST_F(RenderingHelpersTest, ModelsAreDrawnForThemselves) {
    SceneObject &model = application.ActiveScene().Add("model"), &part = model.AddChild("part");
    const Handle<SceneObject> living = &model;
    for (const auto& [height, size] : {std::pair(2048, 1024), {600, 409}}) {
        input.screen.height = height;
        ModelRenderer renderer(nullptr, application.ActiveScene().Add("model"), nullptr, {}, 0);
        EXPECT_EQ(renderer.GetTexture().width, size);
    }
    {
        ModelRenderer renderer(nullptr, model, nullptr, {}, 2);
        const Camera& camera = *model.Parent()->GetComponentsInChildren<Camera>()[0];
        EXPECT_EQ(camera.targetTexture.Get(), &renderer.GetTexture());
        EXPECT_EQ(camera.cullingMask, 1 << part.layer());
        EXPECT_EQ(part.transform.position(), (Vector3{400, 0, 0}));
    }
    application.RunFrame(0.1);
    EXPECT_FALSE(living);
}

TEST_F(RenderingHelpersTest, SpritesAreCutToMeasure) {
    SceneObject& object = application.ActiveScene().Add("sprite");
    const auto& renderer = object.AddComponent<MeshRenderer>();
    auto& sprite = object.AddComponent<SimpleSpriteRenderer>();
    const auto draw = [&]() -> const MeshData& {
        application.RunFrame(0.1);
        return renderer.mesh->Data();
    };
    sprite.color({1, 0, 0});
    EXPECT_EQ(draw().vertices.size(), 4u);
    EXPECT_EQ(draw().vertices[0].color, Color32(255, 0, 0));
    EXPECT_EQ(renderer.mesh->Version(), 1u);

    sprite.mode(SpriteMode::Radial360Filled);
    // Vertices and indices of a fill amount, and the last corner of the first quarter that is left.
    const std::tuple<float, size_t, size_t, Vector3> cases[] = {
        {1, 16, 24, {0, -0.5f, 0}},
        {0.75f, 12, 18, {0.5f, 0, 0}},
        {0.875f, 15, 21, {0.5f, -0.5f, 0}},
        {316 / 360.0f, 16, 24, {0.482844f, -0.5f, 0}},
        {0, 0, 0, {}},
    };
    for (const bool clockwise : {true, false})
        for (const auto& [amount, vertices, indices, last] : cases) {
            sprite._clockwise = clockwise;
            sprite.fillAmount(0.5f);
            draw();
            sprite.fillAmount(amount);
            const MeshData& mesh = draw();
            EXPECT_EQ(mesh.vertices.size(), vertices) << amount;
            EXPECT_EQ(mesh.indices.size(), indices) << amount;
            if (vertices > 0) {
                const Vector3 position = mesh.vertices[vertices % 4 == 0 ? 3 : 2].position;
                EXPECT_NEAR(Distance(position, clockwise ? last : Vector3{-last.x, last.y, 0}), 0, 1e-6f) << amount;
            }
        }
    sprite.fillAmount(0.5f);
    const uint32_t version = (draw(), renderer.mesh->Version());
    sprite.fillAmount(0.5001f);
    draw();
    EXPECT_EQ(renderer.mesh->Version(), version) << "too small a change to be seen";

    Texture texture("texture", 100, 100);
    Sprite picture(texture);
    picture.border = {10, 20, 30, 40};
    sprite.sprite(&picture);
    sprite.slicedWidth(2);
    sprite.mode(SpriteMode::Sliced);
    const std::vector<Vertex>& vertices = draw().vertices;
    ASSERT_EQ(vertices.size(), 36u);
    EXPECT_FLOAT_EQ(vertices[0].position.x, -1);
    EXPECT_FLOAT_EQ(vertices[2].position.x, -0.9f) << "the border keeps its width";
    EXPECT_FLOAT_EQ(vertices[2].position.y, -0.3f);
    EXPECT_FLOAT_EQ(vertices[2].uv.x, 0.1f);
    EXPECT_FLOAT_EQ(vertices[24].position.x, 0.7f);
}

TEST_F(RenderingHelpersTest, GradientsTakeTheirColorsFromRecords) {
    Portable::Reference::ColorRef amber, sea, none;
    amber.codeHex = "#FFCC00";
    sea.codeHex = "#003366";
    none.codeHex = "#12";
    Portable::Reference::GradientRef record;
    record.id = EntityRefId("gradient_id");
    record.firstColor = &amber;
    record.lastColor = &none;

    auto& effect = application.ActiveScene().Add("panel").AddComponent<Kvd::UiExt::LinearGradient>();
    const auto errorOf = [&] {
        try {
            SetGradientByRef(effect, record);
        } catch (const Exception& error) {
            return error.Message();
        }
        return String("none");
    };
    EXPECT_EQ(errorOf(), "Invalid gradient colors points count");
    effect.gradient({{{{}, 0.2f}, {{}, 0.7f}}, {}});
    EXPECT_EQ(errorOf(), "Invalid GradientRef.lastColor.codeHex '#12' of 'gradient_id'");
    EXPECT_EQ(effect.gradient().Evaluate(0), Color()) << "as it was";

    record.lastColor = &sea;
    EXPECT_EQ(errorOf(), "none");
    EXPECT_EQ(effect.gradient().Evaluate(0.2f), (Color{1, 0.8f, 0}));
    EXPECT_EQ(effect.gradient().Evaluate(0.7f), (Color{0, 0.2f, 0.4f}));
}

TEST_F(RenderingHelpersTest, GearFollowsTheBonesOfItsWearer) {
    const Tests::ExpectedLog log{"Cannot find bone neck", "Bone Mismatch"};
    SceneObject &hero = application.ActiveScene().Add("hero"), &spine = hero.AddChild("spine"),
                &head = spine.AddChild("head");
    // Made on a skeleton with a neck that the hero does not have.
    SceneObject &gear = application.ActiveScene().Add("gear"), &ownSpine = gear.AddChild("spine"),
                &ownHead = ownSpine.AddChild("neck").AddChild("head"), &loose = gear.AddChild("loose");
    auto& coat = gear.AddChild("coat").AddComponent<SkinnedMeshRenderer>();
    coat.bones = {&ownSpine, ownSpine.FindChild("neck"), nullptr, &ownHead};
    SceneObject &hat = ownHead.AddChild("hat"), &box = loose.AddChild("box");
    hat.AddComponent<MeshRenderer>();
    box.AddComponent<MeshRenderer>();

    EXPECT_THROW(Utils::MeshBinder::BindToSkeleton(gear, hero, nullptr), KeyNotFoundException) << "no root bone";
    EXPECT_EQ(coat.Object().Parent(), &gear);
    coat.rootBone = &ownSpine;
    hat.SetParent(&ownHead);
    const List<Handle<SceneObject>> bound = Utils::MeshBinder::BindToSkeleton(gear, hero, &head);
    ASSERT_EQ(bound.Count(), 2);
    EXPECT_EQ(bound[0].Get(), &coat.Object());
    EXPECT_EQ(hat.Parent(), &head);
    EXPECT_EQ(box.Parent(), &loose);
    EXPECT_EQ(coat.Object().Parent(), &hero);
    EXPECT_EQ(coat.rootBone.Get(), &spine);
    EXPECT_EQ(coat.probeAnchor.Get(), &head);
    const List<Handle<SceneObject>> expected = {&spine, &spine, nullptr, &head};
    EXPECT_TRUE(std::ranges::equal(coat.bones, expected)) << "what the hero lacks follows the bone above";

    EXPECT_FALSE(Utils::MeshBinder::ChangeParentAndAssignBasePartBonesToRenderer(coat, gear)) << "a bone is missing";
    coat.bones = {&spine, &head};
    EXPECT_TRUE(Utils::MeshBinder::ChangeParentAndAssignBasePartBonesToRenderer(coat, gear));
    EXPECT_EQ(coat.bones[1].Get(), &ownHead);
    EXPECT_EQ(coat.rootBone.Get(), &ownSpine);
}
