#include "Bench/Support/Compare.h"
#include "Files/Folders.h"
#include "Input/Input.h"
#include "Models/ModelScene.h"
#include "Render/DrawScene.h"
#include "Render/RenderQuality.h"
#include "Scene/Application.h"

namespace {

// Adds walking bots to the far half of the room until there are so many figures.
void FillWithBots(SceneObject& root, size_t count) {
    constexpr std::pair<const char*, const char*> kinds[] = {{"Lodger", "Shamble"}, {"Bellhop", "Run"},
        {"Lodger", "Shamble"}, {"Boiler", "Waddle"}, {"LinenCat", "Prowl"}, {"LastDance", "Waltz"}};
    for (size_t i = root.GetComponentsInChildren<Figure>().size(); i < count; i++) {
        const auto spread = [&](float step) { return std::fmod(i * step, 1.0f); };
        const auto& [model, clip] = kinds[i % std::size(kinds)];
        Transform& transform = AddActor(root, model, clip, spread(0.37f)).Object().transform;
        const float z = 9 + spread(0.618f) * 17;
        transform.position({(spread(0.755f) - 0.5f) * std::min(z, 16.0f), 0, z});
        transform.localEulerAngles({0, 180, 0});
    }
}

} // namespace

// Animates and draws the scene "Fight" on Low at 1280 by 720 pixels, and waits for each picture.
BENCH(fight, SixtyBots) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    const auto surface = Surface::OpenInMemory(1280, 720);
    const auto device = RenderDevice::Open(*surface);
    Input input;
    input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
    Application application;
    QualityLevels::SetLevel(0);
    SceneObject& root = application.ActiveScene().Add("Fight");
    BuildModelScene(root, "Fight");
    FillWithBots(root, 62); // with the weapon and a pick-up

    std::vector<double> frames;
    for (int32_t i = -10; i < 200; i++) { // the first ones bake, and compile shaders
        const auto start = std::chrono::steady_clock::now();
        application.RunFrame(1.0 / 60);
        DrawCameras(*device);
        surface->WaitUntilDrawn();
        if (i >= 0)
            frames.push_back(
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(frames);
    Bench::Count("A fight of 60 bots, median frame in milliseconds", frames[frames.size() / 2], 13);
}
