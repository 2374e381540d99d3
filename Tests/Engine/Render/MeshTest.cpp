#include "Render/Sprite.h"

#include <gtest/gtest.h>

TEST(Mesh, RefusesWhatWouldReadOutsideIt) {
    Mesh mesh;
    MeshData data{.vertices = std::vector<Vertex>(3), .indices = {0, 1, 2}};
    EXPECT_THROW(mesh.Swap(data, {0, 4}), ArgumentOutOfRangeException);
    data.indices[1] = 3;
    EXPECT_THROW(mesh.Swap(data), ArgumentOutOfRangeException);
    data.indices = {0, 1, 2, 2, 1, 0};
    mesh.Swap(data, {0, 3});
    EXPECT_EQ(mesh.Part(1), std::pair(3u, 3u));
    EXPECT_THROW(mesh.Part(2), ArgumentOutOfRangeException);
}

TEST(Texture, TakesPartsThatFit) {
    Texture texture("Some", 4, 2, TextureFormat::Alpha);
    const std::vector<uint8_t> bytes = {1, 2};
    texture.Write(2, 1, 2, 1, bytes);
    EXPECT_EQ(texture.Pixels(), (std::vector<uint8_t>{0, 0, 0, 0, 0, 0, 1, 2}));
    EXPECT_THROW(texture.Write(3, 1, 2, 1, bytes), ArgumentOutOfRangeException);
    EXPECT_THROW(texture.Write(0, 0, 3, 1, bytes), ArgumentOutOfRangeException);
}

TEST(Sprite, LiesInItsPartOfTheTexture) {
    Texture texture("Some", 256, 128);
    Sprite sprite(texture, Rect{128, 0, 128, 64});
    sprite.border = {16, 8, 32, 16};
    sprite.pivot = {0, 1};
    sprite.pixelsPerUnit = 64;
    EXPECT_EQ(sprite.OuterUv(), (Rect{0.5f, 0, 0.5f, 0.5f}));
    EXPECT_EQ(sprite.InnerUv(), (Rect{0.5625f, 0.0625f, 0.3125f, 0.3125f}));
    MeshData mesh;
    sprite.AddTo(mesh, {255, 255, 255});
    EXPECT_EQ(mesh.vertices[0].position, (Vector3{0, -1, 0}));
    EXPECT_EQ(mesh.vertices[2].position, (Vector3{2, 0, 0}));
    EXPECT_EQ(mesh.vertices[2].uv, (Vector2{1, 0.5f}));
}
