#include "Render/RenderDevice.h"
#include "Tasks/MainThread.h"

#include <gtest/gtest.h>

namespace {

using Commands = CommandBuffer;

constexpr Color32 red = {255, 0, 0}, green = {0, 255, 0}, blue = {0, 0, 255}, white = {255, 255, 255}, black;

constexpr const char* Source = R"(
#ifdef VERTEX
out vec2 place;
out vec4 tint;
void main() {
    place = uv;
    tint = color;
    gl_Position = viewProjectionMatrix * objectMatrix * vec4(position, 1);
}
#else
in vec2 place;
in vec4 tint;
uniform sampler2D picture;
uniform vec4 added;
out vec4 result;
void main() {
    result = texture(picture, place) * tint + added;
#ifdef INVERTED
    result.rgb = 1 - result.rgb;
#endif
}
#endif
)";

class GlDeviceTest : public testing::Test {
protected:
    const std::unique_ptr<Surface> surface = Surface::OpenInMemory(8, 8);
    const std::unique_ptr<RenderDevice> device = RenderDevice::Open(*surface);
    Commands commands;
    Shader shader;
    Material material{shader};
    Mesh square{"Square"}; // all of the target

    GlDeviceTest() {
        shader.passes[0] = {.source = Source};
        shader.keywords = {"INVERTED"};
        SetColor(white);
        commands.Add(Commands::SetTarget{});
        commands.Add(Commands::SetCamera{});
        commands.Add(Commands::Clear{Color(), 1});
    }

    void SetColor(Color32 color) {
        MeshData data;
        data.vertices = {{{-1, -1, 0}, {0, 0}, color}, {{-1, 1, 0}, {0, 1}, color}, {{1, 1, 0}, {1, 1}, color},
            {{1, -1, 0}, {1, 0}, color}};
        data.indices = {0, 1, 2, 2, 3, 0};
        square.Swap(data);
    }
    // At x and y, from 0 to 1 in the target, with half its size.
    void DrawQuarter(float x, float y, float depth = 0) {
        const Matrix place = Matrix::Place({x * 2 - 0.5f, y * 2 - 0.5f, depth}, {}, {0.5f, 0.5f, 1});
        commands.Add(Commands::DrawMesh{&square, &material, place});
    }
    void DrawAll() { commands.Add(Commands::DrawMesh{&square, &material}); }
    void Run() {
        device->Execute(commands);
        commands.Reset();
    }
    // From the lower left corner.
    Color32 At(int32_t x, int32_t y) const {
        const Picture picture = surface->Read();
        const uint8_t* pixel = &picture.pixels[((7 - y) * 8 + x) * 4];
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
};

} // namespace
namespace Engine {
void PrintTo(Color32 color, std::ostream* out) {
    *out << +color.r << " " << +color.g << " " << +color.b << " " << +color.a;
}
} // namespace Engine

TEST_F(GlDeviceTest, DrawsPicturesUprightInTheirPlace) {
    Texture texture("Corners", Picture{2, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 255}});
    texture.isSmooth = false;
    material.values.Set("picture", Handle(&texture));
    DrawQuarter(0.5f, 0.5f);
    Run();
    EXPECT_EQ(At(4, 7), red);
    EXPECT_EQ(At(7, 7), green);
    EXPECT_EQ(At(4, 4), blue);
    EXPECT_EQ(At(3, 3), black);
}

TEST_F(GlDeviceTest, TakesOverWhatHasChanged) {
    Texture texture("Dot", 1, 1, TextureFormat::Alpha);
    texture.Write(0, 0, 1, 1, std::array<uint8_t, 1>{255});
    material.values.Set("picture", Handle(&texture));
    DrawAll();
    device->Execute(commands);
    EXPECT_EQ(At(0, 0), white);
    SetColor(green);
    device->Execute(commands);
    EXPECT_EQ(At(0, 0), green);
    texture.Write(0, 0, 1, 1, std::array<uint8_t, 1>{0});
    shader.passes[0].blend = BlendMode::Alpha;
    device->Execute(commands);
    EXPECT_EQ(At(0, 0), black);
}

TEST_F(GlDeviceTest, KeepsWhatIsNearer) {
    DrawQuarter(0, 0, 0.5f);
    SetColor(white);
    material.values.Set("added", Vector4{-1, 0, 0, 0});
    Run();
    EXPECT_EQ(At(0, 0), (Color32{0, 255, 255})) << "values are read when it is drawn";
    material.values.Clear();
    DrawQuarter(0, 0, 0.6f);
    Run();
    EXPECT_EQ(At(0, 0), (Color32{0, 255, 255}));
    DrawQuarter(0, 0, 0.4f);
    Run();
    EXPECT_EQ(At(0, 0), white);
}

TEST_F(GlDeviceTest, ClipsUntilTheNextTarget) {
    commands.Add(Commands::SetClip{Rect{2, 2, 2, 2}});
    DrawAll();
    Run();
    EXPECT_EQ(At(1, 2), black);
    EXPECT_EQ(At(2, 2), white);
    EXPECT_EQ(At(3, 3), white);
    EXPECT_EQ(At(4, 3), black);
    commands.Add(Commands::SetTarget{});
    DrawAll();
    Run();
    EXPECT_EQ(At(7, 7), white);
}

TEST_F(GlDeviceTest, DrawsOnTexturesAndWithThem) {
    Texture target("Target", 4, 4), depth("Depth", 4, 4, TextureFormat::Depth);
    commands.Add(Commands::SetTarget{&target, &depth});
    commands.Add(Commands::Clear{Color{0, 0, 1}, 1});
    DrawQuarter(0, 0);
    commands.Add(Commands::SetTarget{});
    commands.Add(Commands::DrawMesh{.mesh = &square, .material = &material, .values = {{"picture", Handle(&target)}}});
    Run();
    EXPECT_EQ(At(0, 0), white);
    EXPECT_EQ(At(7, 7), blue);
}

TEST_F(GlDeviceTest, CompilesWithTheKeywordsThatAreOn) {
    material.keywords.Add("INVERTED");
    DrawAll();
    Run();
    EXPECT_EQ(At(0, 0), (Color32{0, 0, 0, 255}));
    material.keywords.Clear();
    DrawAll();
    Run();
    EXPECT_EQ(At(0, 0), white);
    commands.Add(Commands::SetKeyword{"INVERTED", true});
    DrawAll();
    Run();
    EXPECT_EQ(At(0, 0), (Color32{0, 0, 0, 255}));
}

TEST_F(GlDeviceTest, ShowsThatAShaderIsBrokenAndSaysSoOnce) {
    List<String> errors;
    const auto before =
        SetUnhandledErrorHandler([&](const std::exception_ptr& error) { errors.Add(ErrorText(error)); });
    shader.name = "Glass";
    shader.passes[0].source = "void main() { what }";
    DrawAll();
    device->Execute(commands);
    device->Execute(commands);
    SetUnhandledErrorHandler(before);
    EXPECT_EQ(At(0, 0), (Color32{255, 0, 255}));
    ASSERT_EQ(errors.Count(), 1);
    EXPECT_TRUE(errors[0].Contains("Glass"));
}

TEST_F(GlDeviceTest, LeavesOutWhatIsGone) {
    auto mesh = std::make_unique<Mesh>();
    commands.Add(Commands::DrawMesh{mesh.get(), &material});
    mesh.reset();
    commands.Add(Commands::SetClip{Rect{0, 0, 1, 1}});
    DrawAll();
    Run();
    EXPECT_EQ(At(0, 0), white);
    EXPECT_EQ(At(1, 1), black);
}
