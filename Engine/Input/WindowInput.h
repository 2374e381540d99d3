#pragma once
#include "Input/Input.h"

union SDL_Event;
struct SDL_MouseMotionEvent;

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
    bool IsPosition(const SDL_MouseMotionEvent& motion);
    void ReadCaps();
    // Frees the mouse. Whoever had captured it does so again in this frame.
    void RestartCapture() { mouseCaptured(false); }
    void SwitchTextInput();
    void TurnAtEdges(float seconds);

    std::vector<int64_t> _fingers; // SDL's ids of the fingers, numbered after the mouse; -1 for none
    bool _isLocked = false;        // the pointer, while the mouse is captured
    bool _staysFree = false;       // the pointer, even then: it reports only positions, and nothing while it is locked
    bool _isRelative = false;      // the pointer of X11 has reported a relative movement since it was locked
    std::optional<Vector2> _point; // where the player has moved the pointer since then, in a window that has settled
    float _confinedFor = 0;        // seconds until the freed pointer can leave the window
    bool _skipsMovement = false;   // the next one, which only leads to the pointer's place
    float _settlesFor = 0;         // seconds until the resized window has settled
    // Buttons that were released in another window. SDL takes them for held, and reports only the end of the next
    // click.
    uint32_t _stuckButtons = 0;
};

} // namespace Engine
