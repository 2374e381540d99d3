#include "Render/SkinnedMeshRenderer.h"

#include "Scene/Application.h"

#include <gtest/gtest.h>

TEST(SkinnedMeshRenderer, FollowsItsBones) {
    Application application;
    SceneObject &body = application.ActiveScene().Add("body"), &arm = application.ActiveScene().Add("arm");
    SceneObject& hand = arm.AddChild("hand");
    hand.transform.localPosition({2, 0, 0});

    Mesh mesh;
    MeshData data{.vertices = {{{0, 0, 0}}, {{2, 0, 0}}, {{4, 0, 0}}}, .indices = {0, 1, 2, 2, 1, 0}};
    mesh.Swap(data, {0, 3});
    const Matrix handPose = Matrix::Place({-2, 0, 0}, {}, {1, 1, 1});
    EXPECT_THROW(mesh.Skin({{{{{0, 1}}}}, {Matrix()}}), ArgumentException) << "not for each vertex";
    EXPECT_THROW(mesh.Skin({{{{{2, 1}}}, {}, {}}, {Matrix(), handPose}}), ArgumentException) << "no such bone";
    mesh.Skin({{{{{0, 1}}}, {{{0, 0.5f}, {1, 0.5f}}}, {{{1, 1}}}}, {Matrix(), handPose}});

    auto& renderer = body.AddComponent<SkinnedMeshRenderer>();
    EXPECT_EQ(renderer.GetMesh(), nullptr);
    renderer.mesh = &mesh;
    renderer.bones = {&arm, &hand};
    const auto bent = [&](size_t vertex) {
        application.RunFrame(0.1);
        return renderer.GetMesh()->Data().vertices[vertex].position;
    };
    EXPECT_EQ(bent(2), (Vector3{4, 0, 0}));
    EXPECT_EQ(renderer.GetMesh()->PartCount(), 2);

    arm.transform.position({0, 10, 0});
    hand.transform.localEulerAngles({0, 0, 90});
    EXPECT_EQ(bent(0), (Vector3{0, 10, 0}));
    EXPECT_EQ(bent(1), (Vector3{2, 10, 0})) << "the joint";
    EXPECT_NEAR(bent(2).x, 2, 1e-5f);
    EXPECT_NEAR(bent(2).y, 12, 1e-5f);

    body.transform.position({0, 0, 5});
    hand.DestroyNow();
    EXPECT_EQ(bent(2), (Vector3{4, 0, 5})) << "without its bone it stays with the object";
}
