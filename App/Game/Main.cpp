#include "Audio/AudioDevice.h"
#include "Composition/RootMain.h"
#include "Files/Folders.h"
#include "Files/LockFile.h"
#include "Fonts/Font.h"
#include "Input/WindowInput.h"
#include "Overlays/Overlays.h"
#include "Render/DrawScene.h"
#include "Scene/Application.h"
#include "Scene/StartupHook.h"
#include "Text/Parse.h"
#include "Ui/Ui.h"
#include "Ui/UiPainter.h"

namespace {

constexpr const char* Usage =
    R"(Usage: roomfall [--frames N] [--screenshot FILE] [--days-later N] [--monitors] [--gallery]
  --frames N          end after N frames
  --screenshot FILE   save the last frame as a PNG
  --days-later N      play as if it was so many days later, from now on; with 0 by the right time again
  --monitors          show the frame rate, and a button that opens the log
  --gallery           show every control of the game instead
)";

struct Options {
    std::optional<int64_t> frames;
    String screenshot;
    std::optional<int32_t> daysLater;
    bool withMonitors = false, showsGallery = false;
};

// None when they are not as in Usage.
std::optional<Options> ReadOptions(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; i++) {
        const std::string_view name = arguments[i];
        if (name == "--monitors" || name == "--gallery") {
            (name == "--monitors" ? options.withMonitors : options.showsGallery) = true;
            continue;
        }
        const String value = arguments[++i]; // absent after the last argument
        if (name == "--frames") {
            options.frames = TryParse<int64_t>(value).value_or(0);
            if (options.frames < 1) return {};
        } else if (name == "--screenshot" && value != nullptr) {
            options.screenshot = value;
        } else if (name == "--days-later") {
            options.daysLater = TryParse<int32_t>(value);
            if (!options.daysLater) return {};
        } else {
            return {};
        }
    }
    return options;
}

std::unique_ptr<Surface> OpenSurface() {
    constexpr int32_t width = 1280, height = 720;
    try {
        return Surface::OpenWindow("Roomfall", width, height);
    } catch (const NotSupportedException& error) {
        fprintf(stderr, "%s Drawing in memory instead.\n", error.what());
        return Surface::OpenInMemory(width, height);
    }
}

void SetDaysLater(Kvd::Meta::TimeManager& time, int32_t days) {
    time.SetTrustDeviceTime(days != 0);
    if (days != 0) time.SetTimeOffset(days * TimeSpan::Day);
}

Async<> ShowGallery() {
    Application::Get().LoadScene("Scenes/Gallery");
    co_return;
}

void Run(const Options& options) {
    Folders::SetCurrent(Folders::OfUser("roomfall"));
    const LockFile running(Folders::Current().data + "/running"); // a second game would save over this one
    const std::unique_ptr<Surface> surface = OpenSurface();
    const std::unique_ptr<RenderDevice> device = RenderDevice::Open(*surface);
    WindowInput input;
    AudioDevice sound;
    Application application;
    Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
    StartupHook::RunAll();
    const Disposable listening = application.Frames(Phase::Input).Subscribe([&] {
        input.screen.width = surface->Width();
        input.screen.height = surface->Height();
        input.screen.safeArea = {0, 0, float(surface->Width()), float(surface->Height())};
        const Surface::State state = surface->ReadState([&](const SDL_Event& event) { input.Take(event); });
        input.Update(application.GetTime().unscaledDelta);
        sound.Update(application.GetTime().unscaledDelta);
        application.focused.value(state.isFocused);
        application.paused.value(state.isHidden);
        if (state.isClosed) application.Quit();
    });
    Ui ui;
    UiPainter painter(*device);
    const Disposable drawing = application.Frames(Phase::Draw).Subscribe([&] {
        DrawCameras(*device);
        painter.Draw(ui);
    });

    Picture last;
    const Disposable showing = application.Frames(Phase::End).Subscribe([&] {
        if (application.IsQuitting()) last = surface->Read();
        surface->Present();
    });

    Kvd::Ibo::RootMain game;
    if (options.daysLater) SetDaysLater(*game.GetRootScope().Resolve<Kvd::Meta::TimeManager>(), *options.daysLater);
    const Async<> starting = options.showsGallery ? ShowGallery() : game.Start();
    const auto preferences = game.GetRootScope().Resolve<Preferences>();
    Roomfall::AddOverlays(std::make_shared<Kvd::BuildTag::BuildTagModel>(preferences), options.withMonitors);
    if (!options.frames) application.Run();
    // A given number of frames is the same on every machine.
    for (int64_t left = options.frames.value_or(0); left > 0 && !application.IsQuitting(); left--) {
        if (left == 1) application.Quit();
        application.RunFrame(1.0 / 60);
    }
    if (starting.IsFaulted()) starting.Result();
    if (options.screenshot != nullptr) last.SavePng(options.screenshot);
}

} // namespace

int main(int count, char** arguments) {
    const auto options = ReadOptions(count, arguments);
    if (!options) {
        fputs(Usage, stderr);
        return 2;
    }
    try {
        Run(*options);
        return 0;
    } catch (...) {
        fprintf(stderr, "%s\n", ErrorText(std::current_exception()).CString());
        return 1;
    }
}
