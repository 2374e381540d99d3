#include "Composition/RootMain.h"
#include "Files/ByteSource.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Files/LockFile.h"
#include "Files/SystemError.h"
#include "Fonts/Font.h"
#include "Game/Display.h"
#include "Overlays/Overlays.h"
#include "Scene/FrameCosts.h"
#include "Scene/StartupHook.h"
#include "Startup/StartOption.h"
#include "Tasks/Workers.h"
#include "Text/Parse.h"

#include <unistd.h>

#include <filesystem>

namespace {

const StartOption helpOption("--help", {.help = "print this text"});
const StartOption framesOption("--frames", {"N", "end after N frames"});
const StartOption screenshotOption("--screenshot", {"FILE", "save the last frame as a PNG"});
const StartOption monitorsOption("--monitors", {.help = "show the frame rate, and a button that opens the log"});
const StartOption lateFramesOption(
    "--late-frames", {"MS", "print what each frame of more than MS milliseconds has read, compiled or copied",
                         [](Jub::DI::IScope&, const String& value) { FrameCosts::PrintAbove(Parse<double>(value)); }});
const StartOption daysLaterOption(
    "--days-later", {"N", "play as if it was N days later, from now on; 0 returns to the right time",
                        [](Jub::DI::IScope& root, const String& value) {
                            const auto time = root.Resolve<Kvd::Meta::TimeManager>();
                            const auto days = Parse<int32_t>(value);
                            time->SetTrustDeviceTime(days != 0);
                            if (days != 0) time->SetTimeOffset(days * TimeSpan::Day);
                        }});

// Returns nullptr to play the game.
const StartOption* FindGivenTool() {
    for (const StartOption* option : StartOption::All())
        if (option->IsGiven() && option->definition.tool) return option;
    return nullptr;
}

// A second game would save over this one.
std::unique_ptr<LockFile> KeepOutSecondGame() {
    try {
        return std::make_unique<LockFile>(Folders::Current().data + "/running");
    } catch (const FileException&) {
        throw;
    } catch (const IOException&) {
        throw IOException("Roomfall is running already. Go on in its window, or close that first.");
    }
}

// The driver maps its cache of shaders into memory. Without room on the disk, writing there would end the program.
void SpareFullDisk() {
    constexpr uintmax_t needed = 32 << 20;
    std::error_code error; // then there seems to be room
    if (std::filesystem::space(Folders::Current().cache.CString(), error).available < needed)
        setenv("MESA_SHADER_CACHE_DISABLE", "true", 0);
}

// Started from a desktop, a game without a window would run on unseen, with no way to end it.
bool CanBeHidden() {
    const auto isTerminal = [](int file) { return isatty(file) != 0; };
    return framesOption.IsGiven() || screenshotOption.IsGiven() ||
           std::ranges::any_of(std::array{STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO}, isTerminal);
}

std::unique_ptr<Surface> OpenSurface() {
    constexpr int32_t width = 1280, height = 720;
    try {
        return Surface::OpenWindow("Roomfall", width, height);
    } catch (const NotSupportedException& error) {
        if (!CanBeHidden())
            throw IOException(error.Message() + " To draw a picture without one, add --frames 300 --screenshot FILE.");
        fprintf(stderr, "%s Drawing in memory instead.%s\n", error.what(),
            framesOption.IsGiven() ? "" : " Ctrl+C ends the game.");
        return Surface::OpenInMemory(width, height);
    }
}

// Starts the game, or what an option runs instead. A failure ends the program.
Async<> Start(Kvd::Ibo::RootMain& game) {
    try {
        for (const StartOption* option : StartOption::All())
            if (option->IsGiven() && option->definition.instead)
                co_return co_await option->definition.instead(game.GetRootScope(), option->value());
        co_await game.Start();
        for (const StartOption* option : StartOption::All())
            if (option->IsGiven() && option->definition.afterStart)
                co_await option->definition.afterStart(*game.GetMetaScope(), option->value());
    } catch (...) {
        Application::Get().Quit();
        throw;
    }
}

// Lets the system have all files of the content in its memory. A frame that shows a picture for the first time would
// wait for the disk otherwise, or one that begins some music.
Async<> ReadContentAhead() {
    constexpr double afterStart = 2; // seconds, as the start needs the disk itself
    constexpr int32_t filesInFrame = 16;
    co_await Application::Get().DelayUnscaled(afterStart);
    const List<String> files =
        co_await Workers::Run([content = Folders::Current().content] { return Files::Below(content); });
    for (int32_t first = 0; first < files.Count(); first += filesInFrame) {
        const int32_t end = std::min(first + filesInFrame, files.Count());
        co_await Workers::Run([part = std::vector<String>(files.begin() + first, files.begin() + end)] {
            std::vector<char> buffer(1 << 16);
            for (const String& file : part) try {
                    for (FileSource source(file); source.Read(buffer) > 0;) {
                    }
                } catch (const IOException&) {
                    // The code that needs the file reports it.
                }
        });
    }
}

void RunFrames(Application& application) {
    if (!framesOption.IsGiven()) return application.Run();
    // A given number of frames is the same on every machine.
    for (auto left = Parse<int64_t>(framesOption.value()); left > 0 && !application.IsQuitting(); left--) {
        if (left == 1) application.Quit();
        Workers::Finish();
        application.RunFrame(1.0 / 60);
    }
}

void Run() {
    Folders::SetCurrent(Folders::OfUser("roomfall"));
    if (Files::Below(Folders::Current().content + "/Views").IsEmpty())
        throw IOException("The game's Content folder is missing. It belongs beside the program.");
    if (const StartOption* option = FindGivenTool()) {
        Application application; // the tool may read its templates
        return option->definition.tool(option->value());
    }
    const std::unique_ptr<LockFile> running = KeepOutSecondGame();
    SpareFullDisk();
    Surface::PrepareProcess();
    std::unique_ptr<Surface> surface; // these two outlive the application
    std::unique_ptr<RenderDevice> device;
    WindowInput input;
    AudioDevice sound;
    Application application;
    Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
    StartupHook::RunAll(); // what it starts on workers is done while the driver loads
    surface = OpenSurface();
    device = RenderDevice::Open(*surface);
    Roomfall::Display display(*surface, *device, input, sound, screenshotOption.IsGiven());

    Kvd::Ibo::RootMain game;
    const auto preferences = game.GetRootScope().Resolve<Preferences>();
    if (preferences->GetInt("fullScreen")) surface->isFullScreen(true);
    // Kept at once, like all settings: a game that is killed saves nothing more.
    const Disposable keeping =
        application.Frames(Phase::Input).Subscribe([&] { preferences->SetInt("fullScreen", surface->isFullScreen()); });
    Roomfall::AddOverlays(std::make_shared<Kvd::BuildTag::BuildTagModel>(preferences), monitorsOption.IsGiven());
    const Async<> starting = Start(game);
    ReadContentAhead().Detach();
    RunFrames(application);
    if (starting.IsFaulted()) starting.Result();
    if (screenshotOption.IsGiven()) display.screenshot().SavePng(screenshotOption.value());
    if (framesOption.IsGiven() && game.HasFailed()) throw IOException("The game ended in its error window.");
}

// Tells the player why the game has ended. When a script has started it, there may be nobody at the screen.
int Fail(const String& why) {
    fprintf(stderr, "%s\n", why.CString());
    if (framesOption.IsGiven() || FindGivenTool() || Surface::ShowMessage("Roomfall", why)) return 1;
    try {
        Roomfall::ShowInOwnWindow(why);
    } catch (const std::exception&) {
        // Without a display, a driver or the content there is only the terminal.
    }
    return 1;
}

// Returns whether an option names the file, or a folder above it.
bool IsNamedByOption(const String& path) {
    return std::ranges::any_of(StartOption::All(), [&](const StartOption* option) {
        return option->IsGiven() && std::ranges::any_of(option->value().Split(",", true),
                                        [&](const String& named) { return path.StartsWith(named); });
    });
}

// Returns what the player can do, and a line break; nothing about a file that he has named himself.
String Advise(const FileException& error) {
    return error.IsDiskFull()            ? "The disk is full. Make some room, then start Roomfall again.\n"
           : IsNamedByOption(error.path) ? ""
           : error.IsForbidden()
               ? "Roomfall may not write to its own folder. Give it the permission, then start again.\n"
               : "Roomfall can't use its own folder. Check the disk, then start again.\n";
}

int FailUnexpectedly() {
    return Fail("Roomfall has met an error. Start it again. If that doesn't help, install it again.\n" +
                ErrorText(std::current_exception()));
}

// Returns whether a value from the command line was acted on, so that it may be what could not be read.
bool HasOptionWithEffect() {
    return std::ranges::any_of(StartOption::All(), [](const StartOption* option) {
        const auto& [valueName, help, apply, tool, instead, afterStart] = option->definition;
        return option->IsGiven() && valueName && (apply || tool || instead || afterStart);
    });
}

int FailToRead(const Exception& error) {
    if (!HasOptionWithEffect()) return FailUnexpectedly();
    fprintf(stderr, "%s\n", error.what());
    return 2;
}

void PrintUsage(FILE* to) { fprintf(to, "Usage: roomfall [OPTION]...\n%s", StartOption::Usage().CString()); }

} // namespace

int main(int count, char** arguments) {
    try {
        StartOption::ReadAll({arguments + 1, arguments + count});
        if (framesOption.IsGiven() && TryParse<int64_t>(framesOption.value()).value_or(0) < 1)
            throw FormatException("--frames needs a positive number.");
    } catch (const FormatException& error) {
        fprintf(stderr, "%s\n", error.what());
        PrintUsage(stderr);
        return 2;
    }
    try {
        if (helpOption.IsGiven())
            PrintUsage(stdout);
        else
            Run();
        return 0;
    } catch (const FileException& error) {
        return Fail(Advise(error) + error.Message());
    } catch (const IOException& error) {
        return Fail(error.Message());
    } catch (const FormatException& error) {
        return FailToRead(error);
    } catch (const OverflowException& error) {
        return FailToRead(error);
    } catch (...) {
        return FailUnexpectedly();
    }
}
