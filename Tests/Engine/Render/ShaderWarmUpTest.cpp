#include "Render/ShaderWarmUp.h"

#include "Render/Rehearsal.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"
#include "Support/WaitFor.h"

TEST(ShaderWarmUp, DrawsEachMaterialOnceAndOneAFrame) {
    const auto surface = Surface::OpenInMemory(8, 8);
    const auto device = RenderDevice::Open(*surface);
    Application application;
    Shader shader; // that of a missing one paints all it can
    shader.passes[0].tag = "Forward";
    Material first(shader), second(shader);
    RecordingDevice recorded;
    const Async<> drawing = ShaderWarmUp::Draw({&first, &second, &first});
    for (int i = 0; i < 2; i++) {
        EXPECT_FALSE(drawing.IsCompleted());
        recorded.lines.Clear();
        ShaderWarmUp::DrawNext(recorded);
        EXPECT_EQ(recorded.lines.Count(), 5) << "the target, the camera, two keywords of the quality and one mesh";
        application.RunFrame(1.0 / 60);
    }
    EXPECT_TRUE(drawing.IsCompleted());
    EXPECT_TRUE(ShaderWarmUp::Draw({&second}).IsCompleted());

    // What it draws is not seen, and a program that draws nothing meanwhile goes on.
    Material third(shader);
    const Async<> unseen = ShaderWarmUp::Draw({&third});
    application.RunFrame(1.0 / 60);
    EXPECT_TRUE(unseen.IsCompleted());
    const Picture before = surface->Read();
    ShaderWarmUp::DrawNext(*device);
    EXPECT_EQ(surface->Read().pixels, before.pixels);
}

// Or the shaders that read shadows would be compiled when the first fight begins.
TEST(ShaderWarmUp, CompilesForTheCurrentQuality) {
    const auto surface = Surface::OpenInMemory(8, 8);
    const auto device = RenderDevice::Open(*surface);
    Application application;
    RenderQuality& quality = RenderQuality::Current();
    const RenderQuality before = quality;
    quality.hasPixelLights = quality.hasShadowMap = true;
    Shader shader;
    shader.passes[0].tag = "Forward";
    Material material(shader);
    RecordingDevice recorded;
    const Async<> drawing = ShaderWarmUp::Draw({&material});
    ShaderWarmUp::DrawNext(recorded);
    for (const char* keyword : {"keyword PIXEL_LIGHTS on", "keyword FIGURE_SHADOWS on"})
        EXPECT_TRUE(recorded.lines.Contains(keyword)) << keyword;

    // The player chooses another one.
    quality.hasPixelLights = false;
    recorded.lines.Clear();
    ShaderWarmUp::DrawAgain(recorded);
    EXPECT_TRUE(recorded.lines.Contains("keyword PIXEL_LIGHTS off"));
    quality = before;
}

// Without one, a rehearsal compiles nothing and says nothing.
TEST(Rehearsal, HasASurfaceLikeTheWindow) {
    const auto surface = Surface::OpenLikeWindow();
    const auto device = RenderDevice::Open(*surface);
    CommandBuffer commands;
    commands.Add(CommandBuffer::Clear{Color{0, 1, 0}, 1});
    device->Execute(commands);
    EXPECT_EQ(surface->Read().pixels[1], 255);
}

// A stand-in that misses a keyword or a texture would compile another shader than the frame needs.
TEST(Rehearsal, CompilesTheSameShadersOnWorkers) {
    static std::atomic<int32_t> errors;
    errors = 0;
    const UnhandledErrorHandler before = SetUnhandledErrorHandler([](const std::exception_ptr&) { errors++; });
    const Disposable end([&] { SetUnhandledErrorHandler(before); });
    Application application;
    Shader shader;
    shader.keywords = {"OF_FRAME", "OF_MATERIAL", "UNUSED"};
    shader.passes[0].source = "#if !defined(OF_FRAME) || !defined(OF_MATERIAL) || defined(UNUSED)\n"
                              "#error wrong keywords\n"
                              "#endif\n" +
                              shader.passes[0].source;
    Material material(shader);
    material.keywords.Add("OF_MATERIAL");
    Mesh triangle;
    CommandBuffer commands;
    commands.Add(CommandBuffer::SetKeyword{"OF_FRAME", true});
    commands.Add(CommandBuffer::DrawMesh{.mesh = &triangle, .material = &material});
    Rehearsal rehearsal;
    rehearsal.Execute(commands);
    Tests::WaitFor(rehearsal.Draw());
    EXPECT_EQ(errors, 0);
}
