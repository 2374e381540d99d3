#pragma once
#include "Input/Key.h"
#include "Input/VirtualControls.h"
#include "Types/Rect.h"

#include <bitset>

namespace Engine {

enum class TouchPhase : uint8_t { Began, Moved, Stationary, Ended };

// A finger on the screen. The mouse is one, too, while its left button is down.
struct Touch {
    int32_t fingerId = 0; // 0 or more, the same until it is lifted
    TouchPhase phase = TouchPhase::Began;
    Vector2 position, deltaPosition; // in pixels from the lower left corner; since the frame before
    float deltaTime = 0;             // of this frame, in seconds
    bool isCancelled = false;        // it has ended without being lifted
};

// What the player types, in order: a text, or a key that is pressed or repeats itself.
struct Typed {
    Key key = Key::None; // a letter's key goes by what the layout prints on it, as shortcuts do
    String text;
    bool isShift = false, isControl = false;
    bool isRepeated = false; // the key was down already
};

struct Screen {
    int32_t width = 0, height = 0; // in pixels
    float density = 0;             // in pixels an inch; 0 when it is unknown
    Rect safeArea;                 // in pixels: what no notch or rounded corner covers
};

// The player's input, frame by frame. A window or a test reports events, and Update turns them into the state of the
// next frame. There is one instance at a time.
class Input {
public:
    static constexpr int32_t Mouse = 0; // the finger that the mouse is

    Input();
    virtual ~Input();

    static Input& Get();

    // Returns this frame's touches in order of touching; a lifted one is listed one last time.
    const std::vector<Touch>& Touches() const { return _touches; }
    // Does a second finger count while another one is down?
    bool multiTouchEnabled = true;
    Vector2 MousePosition() const { return _mousePosition; }
    // How far its wheel has turned in this frame, in notches; up and right are positive.
    Vector2 Scrolled() const { return _scrolled; }
    // A captured mouse has no pointer and is no finger: it only reports how it moves.
    bool mouseCaptured() const { return _isMouseCaptured; }
    virtual void mouseCaptured(bool isCaptured);
    // Keeps the pointer of a free mouse within the window for so many seconds.
    virtual void ConfinePointer([[maybe_unused]] float seconds) {}
    // Whether the player types into a field. Otherwise no input method takes his keys.
    bool isTyping = false;
    // Shows the desktop's own keyboard on a tablet. Call it when a field is tapped.
    virtual void ShowKeyboard() {}
    // How far the captured mouse has moved in this frame, in its own counts; up and right are positive.
    Vector2 MouseDelta() const { return _mouseDelta; }

    bool IsDown(Key key) const { return Find(_down, key); }
    bool WentDown(Key key) const { return Find(_down, key) && Find(_changed, key); }
    bool WentUp(Key key) const { return !Find(_down, key) && Find(_changed, key); }
    const std::vector<Typed>& GetTyped() const { return _typed; }
    // Returns what the player's layout prints on the key of a letter: "Z" on that of W in France.
    String GetCap(Key letter) const;
    // Does the player use a touch screen, and not keys or mouse?
    bool isPlayedByTouch() const { return _isPlayedByTouch; }
    // Has a finger been down since the mouse last moved? Then its pointer is meant to point at nothing.
    bool isMouseResting() const { return _isMouseResting; }
    // Are events still queued for later frames?
    bool isBehind() const { return !_events.empty(); }

    Screen screen;
    VirtualControls controls;

    // The system's clipboard, or one of the game's own where there is none.
    virtual String clipboard() const { return _clipboard; }
    virtual void clipboard(const String& text) { _clipboard = text; }

    // Begins a frame of this many seconds. Each finger and key changes at most once a frame; further events are queued.
    virtual void Update(float seconds);

    // Reports an input event, as the window does.
    void TouchDown(int32_t fingerId, Vector2 position) { _events.push_back({Event::Down, fingerId, position}); }
    void TouchMove(int32_t fingerId, Vector2 position) { _events.push_back({Event::Move, fingerId, position}); }
    void TouchUp(int32_t fingerId) { _events.push_back({Event::Up, fingerId}); }
    void MouseMove(Vector2 position) { TouchMove(Mouse, position); }
    void MouseMoveBy(Vector2 counts) { _nextMouseDelta += counts; }
    void MouseScroll(Vector2 notches) { _nextScrolled += notches; }
    // A key that is down already repeats itself. `typed` is what it means to a text field.
    void KeyDown(Key key, Key typed);
    void KeyDown(Key key) { KeyDown(key, key); }
    void KeyUp(Key key);
    // With Control, keys are shortcuts. X11 also reports them as text when their letters aren't Latin.
    void Type(const String& text) {
        if (!Find(_held, Key::Control)) _nextTyped.push_back({.text = text});
    }
    // Releases all fingers and keys, as when the window loses focus.
    void ReleaseAll();
    // Sets what is printed on the keys of the letters A to Z.
    void SetCaps(std::vector<String> caps) { _caps = std::move(caps); }

private:
    using Keys = std::bitset<256>;
    struct Event {
        enum Kind { Down, Move, Up, Cancel, KeyDown, KeyUp } kind;
        int32_t id; // a finger or a key
        Vector2 position;
    };

    static bool Find(const Keys& keys, Key key) { return keys[static_cast<size_t>(key)]; }
    bool Apply(const Event& event);
    bool ApplyTouch(const Event& event);

    std::vector<Event> _events;
    std::vector<Touch> _touches;
    Vector2 _mousePosition, _scrolled, _nextScrolled, _mouseDelta, _nextMouseDelta;
    bool _isMouseCaptured = false;
    Keys _down, _changed; // in this frame
    Keys _held;           // by the events so far
    std::vector<Typed> _typed, _nextTyped;
    std::vector<String> _caps;
    bool _isPlayedByTouch = false, _isMouseResting = false;
    String _clipboard;
};

} // namespace Engine
