#include "ModelTest.h"
#include "Models/ModelScene.h"
#include "Physics/Casts.h"
#include "Render/CullingResults.h"
#include "Render/DrawScene.h"
#include "Render/MeshRenderer.h"
#include "Render/RenderQuality.h"

namespace Tests {
namespace {

using FigureTest = ModelTest;

constexpr std::string_view Puppet = R"(
model Puppet
bone chest root  0 1 0
bone armR chest  .5 1 0 mirror
on chest
ball #FF0000  0 1 0  .6 .6 .6 solid
on armR
limb #00FF00  .5 1 0 .1  1.5 1 0 .1 mirror solid 9
mark handR  1.5 1 0 mirror
)";

TEST_F(FigureTest, TemplateAddsToBonesAndCopiesHaveTheirOwn) {
    WriteModels(Puppet);
    SceneObject& puppet = InstantiateText(R"({ "position": [0, 0, 5],
        "components": [{ "@type": "Figure", "model": "Puppet", "solidLayer": 4 },
            { "@type": "MeshRenderer", "probeAnchor": "**/handL" }],
        "**/armL": { "children": [{ "name": "Watch" }] } })");
    const Figure& figure = *puppet.GetComponent<Figure>();
    EXPECT_EQ(puppet.GetComponent<MeshRenderer>()->probeAnchor.Get(), puppet.FindChild("root/chest/armL/handL"));
    EXPECT_NE(puppet.FindChild("root/chest/armL/Watch"), nullptr);

    const auto distanceAt = [](float x, float y, int32_t layer) {
        const RaycastHit hit = Physics::Raycast({{x, y, 0}, {0, 0, 1}}, 10, 1 << layer);
        return hit.collider ? hit.distance : -1;
    };
    EXPECT_NEAR(distanceAt(0, 1, 4), 4.7f, 0.05f);
    EXPECT_NEAR(distanceAt(-1.2f, 1, 9), 4.9f, 0.01f);
    figure.Find("armL")->transform.localEulerAngles({0, 0, -90});
    ExpectAt(figure.Find("handL")->transform.position(), {-0.5f, 2, 5});
    EXPECT_EQ(distanceAt(-1.2f, 1, 9), -1);
    EXPECT_NEAR(distanceAt(-0.5f, 1.7f, 9), 4.9f, 0.01f);
    EXPECT_TRUE(errors.IsEmpty());
}

TEST_F(FigureTest, WrongLineIsReportedWithFileAndLineAndShowsAStandIn) {
    const std::pair<const char*, const char*> cases[] = {{"cube #FFFFFF 0 0 0 1 1 1", "can't start with \"cube\""},
        {"box #FFFFFF 0 0 0 1 1", "needs 6 numbers, not 5"}, {"box #FFFFFF 0 0 0 1 1 1x", "\"1x\" is not a number"},
        {"box #FFFFFF 0 0 0 1 1 1 bevil .1", "no option \"bevil\""}, {"box puce 0 0 0 1 1 1", "no colour puce"},
        {"bone arm chest 0 0 0", "no bone chest"}, {"put Nobody", "no model Nobody"},
        {"lathe #FFFFFF 0 0 0 1 0 1 1 2", "pairs of numbers"}, {"put M8", "contain itself"},
        {"blend wide turn 0 9 0", "needs a shape above it"}};
    std::string text;
    for (size_t i = 0; i < std::size(cases); i++) text += "model M" + std::to_string(i) + "\n" + cases[i].first + "\n";
    WriteModels(text);
    for (size_t i = 0; i < std::size(cases); i++) {
        const Figure& figure = Figure::AddTo(application.ActiveScene().Add("Thing"), "M" + std::to_string(i));
        EXPECT_EQ(figure.model->name, "Missing");
        EXPECT_FALSE(figure.model->data.shapes.empty());
        ASSERT_EQ(errors.Count(), i + 1);
        EXPECT_TRUE(errors[i].Contains("Models/Test.model:" + std::to_string(2 * i + 2) + ": ")) << errors[i].View();
        EXPECT_TRUE(errors[i].Contains(cases[i].second)) << errors[i].View();
    }
}

TEST_F(FigureTest, LooksSwapColoursAndPartsOfAModel) {
    WriteModels(R"(
model Ring
model Hand
box #FFFFFF  0 0 0  1 1 1
put Ring
model Glove // it may put what it takes the place of
swap #FFFFFF #0000FF
put Hand
model GoldRing
ball #FFFF00  0 0 0  1 1 1
model Held
put Hand
look Gloved
swap Hand Glove
look Rich
swap Ring GoldRing
model Gentleman
wear Rich
put Hand
)");
    const auto paintsOf = [&](const char* path) {
        std::vector<String> paints;
        for (const ModelData::Piece& piece : application.GetAssets().Get<Model>(path).data.shapes)
            paints.push_back(piece.lowerPaint);
        return paints;
    };
    EXPECT_EQ(paintsOf("Held"), std::vector<String>{"#FFFFFF"});
    EXPECT_EQ(paintsOf("Held+Gloved+Rich"), (std::vector<String>{"#0000FF", "#FFFF00"}));
    EXPECT_EQ(paintsOf("Gentleman"), (std::vector<String>{"#FFFFFF", "#FFFF00"}));
    EXPECT_TRUE(errors.IsEmpty());
    EXPECT_EQ(paintsOf("Held+Poor").size(), paintsOf("Missing").size());
    EXPECT_TRUE(errors[0].Contains("no look Poor")) << errors[0].View();
}

TEST_F(FigureTest, OnlyTheLargestOnScreenHaveNearDetailAndInk) {
    WriteModels(Puppet);
    SceneObject& root = application.ActiveScene().Add("Root");
    for (const float z : {30, 10, 20, -10}) AddActor(root, "Puppet", nullptr, 0).Object().transform.position({0, 0, z});
    const RenderQuality before =
        std::exchange(RenderQuality::Current(), {.nearFigures = 1, .middleFigures = 2, .inkedFigures = 1});
    const CullingResults visible(root.AddComponent<Camera>());
    RenderQuality::Current() = before;

    const Model& model = application.GetAssets().Get<Model>("Puppet");
    const auto meshes = [&](int32_t detail) { return &model.GetMeshes(detail, Palette::Default()); };
    ASSERT_EQ(visible.Items().size(), 5); // the last one has the shadows
    EXPECT_EQ(visible.Items()[0].mesh, &meshes(0)->body);
    EXPECT_EQ(visible.Items()[1].mesh, &meshes(0)->ink);
    EXPECT_EQ(visible.Items()[2].mesh, &meshes(1)->body);
    EXPECT_EQ(visible.Items()[3].mesh, &meshes(2)->body);
    EXPECT_FLOAT_EQ(visible.Items()[3].distance, 30);
    EXPECT_LT(meshes(2)->body.Data().indices.size(), meshes(0)->body.Data().indices.size());
}

TEST_F(FigureTest, IsDrawnOnceALimbReachesIntoTheView) {
    WriteModels(Puppet);
    input.screen.width = input.screen.height = 16;
    SceneObject& root = application.ActiveScene().Add("Root");
    const Camera& camera = root.AddComponent<Camera>();
    Figure& puppet = AddActor(root, "Puppet", nullptr, 0);
    puppet.hasShadow = false;
    puppet.Object().transform.position({8.2f, 0, 10});
    EXPECT_TRUE(CullingResults(camera).Items().empty());
    puppet.Find("armL")->transform.localScale({2, 1, 1});
    EXPECT_FALSE(CullingResults(camera).Items().empty());
}

TEST_F(FigureTest, BendingShapeFollowsTheNearestBoneOfItsChain) {
    WriteModels(R"(
model Tail
bone tail root  0 0 0
bone tip tail  0 0 1
bone nose root  0 0 1.1
on tail
limb #FFFFFF  0 0 0 .1  0 0 1 .1 bends
)");
    const Model& model = application.GetAssets().Get<Model>("Tail");
    for (const Mesh* mesh : {&model.GetMeshes(0, Palette::Default()).body, &model.GetMeshes(0, Palette::Default()).ink})
        for (const Vertex& vertex : mesh->Data().vertices) EXPECT_EQ(vertex.uv.y, vertex.position.z < 0.5f ? 1 : 2);
}

// In a picture of 4 by 4 metres.
TEST_F(FigureTest, BlendShapesMoveBothCopiesOfAMirroredShape) {
    WriteModels(R"(
model Eyes
box #FF0000  1 0 0  .5 .5 .1 mirror
blend raise  1 1.5 0  .5 .5 .1
blend unused turn 0 0 45
)");
    input.screen.width = input.screen.height = 16;
    const auto surface = Surface::OpenInMemory(16, 16);
    const auto device = RenderDevice::Open(*surface);
    SceneObject& root = application.ActiveScene().Add("Root");
    Camera& camera = root.AddChild("Camera").AddComponent<Camera>();
    camera.isOrthographic = true;
    camera.orthographicSize = 2;
    camera.Object().transform.position({0, 0, -5});
    Figure& eyes = Figure::AddTo(root, "Eyes");
    for (const float weight : {0, 100}) {
        eyes.blendShapeWeights.Set("raise", weight);
        DrawCameras(*device);
        const Picture picture = surface->Read();
        for (const int32_t x : {4, 12})
            for (const bool isRaised : {false, true})
                EXPECT_EQ(picture.pixels[((isRaised ? 2 : 8) * 16 + x) * 4] > 100, isRaised == (weight > 0));
    }
    EXPECT_TRUE(errors.IsEmpty());
}

TEST_F(FigureTest, ClipMirrorsHoldsAndLagsItsPoses) {
    WriteModels(std::string(Puppet) + R"(
clip Flap 2 loop mirrored
hold chest 10 0 0
key 0    armR 0 0 90  shift 1 0 0
key .25  chest 20 0 0
lag chest .25
)");
    SceneObject& root = application.ActiveScene().Add("Root");
    const auto at = [&](float time) -> Figure& { return AddActor(root, "Puppet", "Flap", time); };
    ExpectAt(at(0).Find("armR")->transform.localEulerAngles(), {0, 0, 90});
    ExpectAt(at(0.5f).Find("armL")->transform.localEulerAngles(), {0, 0, 270});
    ExpectAt(at(0.5f).Find("root")->transform.position(), {-1, 0, 0});
    ExpectAt(at(0).Find("chest")->transform.localEulerAngles(), {30, 0, 0});
    ExpectAt(at(0.25f).Find("chest")->transform.localEulerAngles(), {10, 0, 0});
    EXPECT_TRUE(errors.IsEmpty());
}

TEST_F(FigureTest, ClipHasEventsRootMotionAndParameterCurves) {
    WriteModels(R"(
clip Base 1
event OnHit .25 Left
curve playerFov 0 40 1 50
clip Lunge 2 speed 1.5
like Base
root x 0 0 .5 1 1 1
clip Wrong 1
key 0 armR 1 2
)");
    const auto& clip = application.GetAssets().Get<AnimationClip>("Clips/Lunge");
    ExpectAt(clip.RootBetween(0, 0.25).position, {0.5f, 0, 0.75f});
    ASSERT_EQ(clip.events.Count(), 1);
    EXPECT_EQ(clip.events[0].time, 0.5f);
    EXPECT_EQ(clip.events[0].argument.Get<String>(), "Left");
    ASSERT_EQ(clip.tracks.Count(), 1);
    EXPECT_EQ(clip.tracks[0].member, "playerFov");
    EXPECT_FLOAT_EQ(clip.tracks[0].curve.Evaluate(1), 45);

    application.GetAssets().Get<AnimationClip>("Clips/Wrong");
    ASSERT_EQ(errors.Count(), 1);
    EXPECT_TRUE(errors[0].Contains("Test.model:9: \"armR\" needs three angles"));
}

} // namespace
} // namespace Tests
