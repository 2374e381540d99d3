#pragma once
#include "Input/Input.h"

union SDL_Event;

namespace Engine {

// Input from windows of SDL.
class WindowInput final : public Input {
public:
    WindowInput();

    // Call it with each SDL event.
    void Take(const SDL_Event& event);

    void Update(float seconds) override;
    using Input::mouseCaptured;
    void mouseCaptured(bool isCaptured) override;
    void ConfinePointer(float seconds) override;
    void ShowKeyboard() override;
    using Input::clipboard;
    String clipboard() const override;
    void clipboard(const String& text) override;

private:
    int32_t FingerOf(int64_t id);
    void ReadCaps();
    void SwitchTextInput();

    std::vector<int64_t> _fingers; // whom SDL means by the fingers after the mouse; -1 for nobody
    bool _isLocked = false;        // the pointer, while the mouse is captured
    float _confinedFor = 0;        // seconds until the freed pointer can leave the window
    bool _isResized = false;       // the window, and the mouse hasn't moved since it settled
    float _settlesFor = 0;         // seconds until the resized window has settled
};

} // namespace Engine
