#include "Game/Display.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Fonts/Font.h"
#include "Scene/Instantiate.h"
#include "Ui/Label.h"

namespace Roomfall {

// Takes the size of the surface, and what the player has done there since the last frame.
static Surface::State TakeInput(Surface& surface, WindowInput& input, const Application& application) {
    input.screen.width = surface.Width();
    input.screen.height = surface.Height();
    input.screen.safeArea = {0, 0, float(surface.Width()), float(surface.Height())};
    const Surface::State state = surface.ReadState([&](const SDL_Event& event) { input.Take(event); });
    input.Update(application.GetTime().unscaledDelta);
    return state;
}

Display::Display(Surface& surface, RenderDevice& device, WindowInput& input, AudioDevice& sound, bool takesScreenshot)
    : _surface(surface), _input(input), _sound(sound), _takesScreenshot(takesScreenshot), _painter(device),
      _beginning(_application.Frames(Phase::Input).Subscribe([this] { BeginFrame(); })),
      _drawing(_application.Frames(Phase::Draw).Subscribe([this] { Draw(); })),
      _ending(_application.Frames(Phase::End).Subscribe([this] { EndFrame(); })) {}

void Display::BeginFrame() {
    _frameStart = std::chrono::steady_clock::now();
    const Surface::State state = TakeInput(_surface, _input, _application);
    _sound.Update(_application.GetTime().unscaledDelta);
    _application.focused.value(state.isFocused);
    _application.paused.value(state.isHidden);
    if (state.hasLostPictures) _painter.Forget();
    if (state.isClosed) _application.Quit();
}

void Display::Draw() {
    if (_isNew) _surface.Present();
    if (_application.IsQuitting() && _takesScreenshot) _painter.Forget(); // it needs a whole picture
    const bool isSeen = !_application.paused.value() || _takesScreenshot;
    _isNew = isSeen && _painter.Draw(_ui);
}

void Display::EndFrame() {
    if (_application.IsQuitting() && _takesScreenshot) _screenshot = _surface.Read();
    // A picture that isn't filled when the next frame is due is shown in that frame, which is simulated meanwhile.
    const double length = _application.targetFrameRate > 0 ? 1.0 / _application.targetFrameRate : 0;
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - _frameStart;
    const double screenRate = _surface.FollowScreen(_application.targetFrameRate);
    const bool isPresented = _isNew && _surface.PresentWithin(length - passed.count());
    _isNew &= !isPresented;
    _application.screenRate = isPresented ? screenRate : 0;
}

void ShowInOwnWindow(const String& text) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()}); // those of the user may be what has failed
    if (!Files::Exists(ContentFile("Startup/Message.json"))) return;
    const std::unique_ptr<Surface> surface = Surface::OpenWindow("Roomfall", 800, 360);
    const std::unique_ptr<RenderDevice> device = RenderDevice::Open(*surface);
    WindowInput input;
    Application application;
    Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
    Ui ui;
    ScreenPainter painter(*device);
    std::unique_ptr<SceneObject> message = Copy(application.GetTemplates().Get("Startup/Message"));
    message->FindChild("Text")->GetComponent<Label>()->text(text);
    application.LastingScene().Add(std::move(message));
    const Disposable listening = application.Frames(Phase::Input).Subscribe([&] {
        const Surface::State state = TakeInput(*surface, input, application);
        if (state.hasLostPictures) painter.Forget();
        if (state.isClosed || input.WentDown(Key::Escape)) application.Quit();
    });
    const Disposable drawing = application.Frames(Phase::Draw).Subscribe([&] {
        if (painter.Draw(ui)) surface->Present();
    });
    application.Run();
}

} // namespace Roomfall
