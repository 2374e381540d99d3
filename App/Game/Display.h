#pragma once
#include "Audio/AudioDevice.h"
#include "Input/WindowInput.h"
#include "Scene/Application.h"
#include "Ui/ScreenPainter.h"
#include "Ui/Ui.h"

namespace Roomfall {

// Shows the application's frames on a surface, keeps the sound going, and hands on what the player does there.
class Display {
public:
    // A screenshot is a whole picture of the last frame, also of a hidden window.
    Display(Surface& surface, RenderDevice& device, WindowInput& input, AudioDevice& sound, bool takesScreenshot);

    const Picture& screenshot() const { return _screenshot; }

private:
    void BeginFrame();
    void Draw();
    void EndFrame();

    Application& _application = Application::Get();
    Surface& _surface;
    WindowInput& _input;
    AudioDevice& _sound;
    const bool _takesScreenshot;
    ScreenPainter _painter;
    std::chrono::steady_clock::time_point _frameStart;
    bool _isNew = false; // what was drawn, but not shown
    Picture _screenshot;
    const Disposable _beginning; // of a frame, before the user interface takes its input
    Ui _ui;
    const Disposable _drawing, _ending;
};

// Shows the text in a window of the game's own, until it is closed.
void ShowInOwnWindow(const String& text);

} // namespace Roomfall
