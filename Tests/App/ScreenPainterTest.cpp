#include "Ui/ScreenPainter.h"

#include "GameTest.h"
#include "Quality/QelQualitySettings.h"
#include "Render/DrawScene.h"
#include "Render/ForwardRenderer.h"
#include "Render/Rehearsal.h"
#include "Screens/Lobby/MetaSceneManager.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Tasks/Workers.h"

namespace {

// Can lose all that was drawn on textures, as some drivers do while the computer sleeps.
struct ForgetfulDevice final : RenderDevice {
    explicit ForgetfulDevice(std::unique_ptr<RenderDevice> device) : device(std::move(device)) {}

    void Execute(const CommandBuffer& commands) override {
        device->screen = screen;
        device->screenDepth = screenDepth;
        targets.push_back(screen);
        for (const auto& command : commands.Commands())
            if (const auto* to = std::get_if<CommandBuffer::SetTarget>(&command)) targets.push_back(to->color);
        device->Execute(commands);
    }
    void LoseDrawings() {
        device->screen = device->screenDepth = {};
        CommandBuffer commands;
        for (const Handle<Texture>& target : targets) {
            if (!target) continue;
            commands.Add(CommandBuffer::SetTarget{target});
            commands.Add(CommandBuffer::Clear{Color{1, 0, 1, 1}});
        }
        device->Execute(commands);
    }

    const std::unique_ptr<RenderDevice> device;
    std::vector<Handle<Texture>> targets;
};

// Some drivers round otherwise when they draw only a part, by 1 of 255, and later passes such as the bloom make that
// more.
bool LookAlike(const Picture& one, const Picture& other) {
    return std::ranges::equal(one.pixels, other.pixels, [](int32_t a, int32_t b) { return std::abs(a - b) <= 8; });
}

struct ScreenPainterTest : GameTest, testing::WithParamInterface<const char*> {
    ScreenPainterTest() { input.screen = {640, 360, 160, {0, 0, 640, 360}}; }

    // Draws all of the frame, as if there had been none before.
    Picture DrawAnew() {
        std::vector<Camera*> cameras = application.FindComponents<Camera>();
        std::erase_if(cameras, [](const Camera* camera) { return !camera->IsActive() || !camera->DrawsOnScreen(); });
        ForwardRenderer("Rendering/Forward").Render(device, cameras);
        UiPainter(device).Draw(ui);
        return surface->Read();
    }
    // Runs a second of frames, and compares some of them.
    void ExpectSamePictures(const char* where) {
        for (int i = 0; i < 60; i++) {
            RunFrame();
            const bool isCompared = i % 10 == 9;
            kept += !painter.Draw(ui);
            if (isCompared) EXPECT_TRUE(LookAlike(surface->Read(), DrawAnew())) << where << ", frame " << i;
        }
    }

    const std::unique_ptr<Surface> surface = Surface::OpenInMemory(640, 360);
    ForgetfulDevice device{RenderDevice::Open(*surface)};
    ScreenPainter painter{device};
    int32_t kept = 0; // frames in which nothing was drawn
};

} // namespace

INSTANTIATE_TEST_SUITE_P(Qualities, ScreenPainterTest, testing::Values("Low", "Medium", "High"));

TEST_P(ScreenPainterTest, ChangedAreasLookAsIfAllWereDrawn) {
    Kvd::LandingScreen::MetaSceneManager::BakeLight().Detach(); // as the program does while it starts
    Workers::Finish();
    Start();
    game->GetRootScope().Resolve<Common::QualitySettings::QelQualitySettings>()->TryOut(GetParam());
    for (int i = 0; i < 60; i++) { // the calendar gives a reward as it closes
        if (i % 20 == 0) Root().CloseAllDialogs();
        RunFrame();
    }
    ExpectSamePictures("the lobby, where a hero moves");
    RunFrame();
    Rehearsal rehearsal; // as before the quality changes
    DrawCameras(rehearsal);
    painter.Draw(ui);
    EXPECT_TRUE(LookAlike(surface->Read(), DrawAnew())) << "A rehearsal counts as a picture";
    const auto navigation = game->GetMetaScope()->Resolve<INavigationInteractor>();
    navigation->NavigateTo(MainPages::Heroes);
    ExpectSamePictures("another page, after the camera has moved");
    EXPECT_EQ(kept, 0);
    navigation->NavigateTo(MainPages::Store);
    ExpectSamePictures("a page that hides the lobby");
    EXPECT_GT(kept, 20);
    navigation->NavigateTo(MainPages::Armory);
    ExpectSamePictures("rays that turn in front of what rests");

    const Picture before = surface->Read();
    device.LoseDrawings();
    painter.Forget();
    painter.Draw(ui);
    EXPECT_TRUE(LookAlike(surface->Read(), before)) << "Something is kept that was lost";
}
