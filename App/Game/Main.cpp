#include "Files/Folders.h"
#include "Panel.h"
#include "Render/Surface.h"
#include "Scene/Application.h"
#include "Scene/StartupHook.h"
#include "Text/Parse.h"

using namespace Engine;
using Roomfall::Panel;

namespace {

struct Options {
    int64_t frames = -1; // end by itself after so many
    String screenshot;   // the last frame as a PNG
};

constexpr const char* Usage = R"(Usage: roomfall [--frames N] [--screenshot FILE]
  --frames N          end after N frames
  --screenshot FILE   save the last frame as a PNG
)";

Options ReadOptions(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; i++) {
        const std::string_view option = arguments[i];
        if (i + 1 == count) throw ArgumentException(Usage, "option");
        if (option == "--frames")
            options.frames = Parse<int64_t>(arguments[++i]);
        else if (option == "--screenshot")
            options.screenshot = arguments[++i];
        else
            throw ArgumentException(Usage, "option");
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

void Draw(Surface& surface, const Application& application) {
    surface.Fill(0, 0, surface.Width(), surface.Height(), {0.05f, 0.06f, 0.09f});
    for (const Panel* panel : application.FindComponents<Panel>()) panel->Draw(surface);
}

void Run(const Options& options) {
    Folders::SetCurrent(Folders::OfUser("roomfall"));
    const std::unique_ptr<Surface> surface = OpenSurface();
    Application application;
    StartupHook::RunAll();
    const Disposable input = application.Frames(Phase::Input).Subscribe([&] {
        const Surface::State state = surface->ReadState();
        application.focused.value(state.isFocused);
        application.paused.value(state.isHidden);
        if (state.isClosed) application.Quit();
    });
    const Disposable drawing = application.Frames(Phase::Draw).Subscribe([&] { Draw(*surface, application); });

    application.LoadScene("Scenes/Opening");

    if (options.frames < 0) {
        const Disposable showing = application.Frames(Phase::End).Subscribe([&] { surface->Present(); });
        application.Run();
    }
    // A given number of frames is the same on every machine.
    for (int64_t i = 0; i < options.frames && !application.IsQuitting(); i++) {
        application.RunFrame(1.0 / 60);
        if (i + 1 == options.frames && options.screenshot != nullptr) surface->Read().SavePng(options.screenshot);
        surface->Present();
    }
}

} // namespace

int main(int count, char** arguments) {
    try {
        Run(ReadOptions(count, arguments));
        return 0;
    } catch (const ArgumentException& error) {
        fprintf(stderr, "%s", error.what());
        return 2;
    } catch (...) {
        fprintf(stderr, "%s\n", ErrorText(std::current_exception()).CString());
        return 1;
    }
}
