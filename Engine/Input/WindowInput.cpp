#include "Input/WindowInput.h"

#include "Input/WaylandPointer.h"

#include <SDL2/SDL.h>

namespace Engine {

namespace {

constexpr int32_t LetterCount = 26;

Key LetterOf(SDL_Keycode code) {
    return code >= SDLK_a && code <= SDLK_z ? Letter(static_cast<char>(code - SDLK_a + 'A')) : Key::None;
}

// Letters and digits go by their place, and all others by what they do: a player may have exchanged those.
Key KeyOf(const SDL_Keysym& pressed) {
    const SDL_Scancode scancode = pressed.scancode;
    const SDL_Keycode code = pressed.sym;
    if (scancode >= SDL_SCANCODE_A && scancode <= SDL_SCANCODE_Z)
        return Letter(static_cast<char>(scancode - SDL_SCANCODE_A + 'A'));
    if (scancode >= SDL_SCANCODE_1 && scancode <= SDL_SCANCODE_0) return Digit((scancode - SDL_SCANCODE_1 + 1) % 10);
    if (scancode == SDL_SCANCODE_GRAVE) return Key::BackQuote;
    if (scancode == SDL_SCANCODE_UNKNOWN) return LetterOf(code); // from a remote desktop, for one
    if (code >= SDLK_F1 && code <= SDLK_F12) return FunctionKey(code - SDLK_F1 + 1);
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Escape;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Return;
    case SDLK_TAB: return Key::Tab;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_SPACE: return Key::Space;
    case SDLK_LEFT: return Key::Left;
    case SDLK_UP: return Key::Up;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_DOWN: return Key::Down;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_PAGEUP: return Key::PageUp;
    case SDLK_PAGEDOWN: return Key::PageDown;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT: return Key::Shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL: return Key::Control;
    case SDLK_LALT:
    case SDLK_RALT: return Key::Alt;
    default: return Key::None;
    }
}

// Returns the letter that the layout prints on the key, or the key's place in a layout without Latin letters.
Key TypedKeyOf(const SDL_Keysym& pressed) {
    if (const Key letter = LetterOf(pressed.sym); letter != Key::None) return letter;
    const Key key = KeyOf(pressed);
    if (key < Key::A || key >= Letter('A' + LetterCount)) return key;
    for (int i = 0; i < LetterCount; i++)
        if (LetterOf(SDL_GetKeyFromScancode(SDL_Scancode(SDL_SCANCODE_A + i))) != Key::None) return Key::None;
    return key;
}

// SDL counts a window's points from the top, and they may be larger than pixels.
Vector2 ToPixels(uint32_t windowId, float x, float y) {
    SDL_Window* window = SDL_GetWindowFromID(windowId);
    if (!window) return {x, y};
    int width = 1, height = 1, pixelsWide = 1, pixelsHigh = 1;
    SDL_GetWindowSize(window, &width, &height);
    SDL_GL_GetDrawableSize(window, &pixelsWide, &pixelsHigh);
    return {x * pixelsWide / width, pixelsHigh - y * pixelsHigh / height};
}

bool IsOnX11() { return SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetCurrentVideoDriver() == std::string_view("x11"); }

} // namespace

WindowInput::WindowInput() {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a finger is not reported as a mouse, too
    // On X11, SDL would drop the click with which a player returns to the window, even one on a button.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    float density = 0;
    if (SDL_GetDisplayDPI(0, &density, nullptr, nullptr) == 0) screen.density = density;
}

// Where another script than these three is written, the keys have Latin letters, too.
void WindowInput::ReadCaps() {
    constexpr SDL_Keycode endOfCyrillic = 0x530;
    std::vector<String> caps;
    for (int i = 0; i < LetterCount; i++) {
        const SDL_Keycode code = SDL_GetKeyFromScancode(SDL_Scancode(SDL_SCANCODE_A + i));
        caps.push_back(String(SDL_GetKeyName(code < endOfCyrillic ? code : SDL_Keycode(SDLK_a + i))).ToUpper());
    }
    SetCaps(std::move(caps));
}

int32_t WindowInput::FingerOf(int64_t id) {
    auto finger = std::find(_fingers.begin(), _fingers.end(), id);
    if (finger == _fingers.end()) finger = std::find(_fingers.begin(), _fingers.end(), -1);
    if (finger == _fingers.end()) finger = _fingers.insert(finger, -1);
    *finger = id;
    return static_cast<int32_t>(finger - _fingers.begin()) + Mouse + 1;
}

// Over VNC and in virtual machines, X11 reports positions, and SDL takes them for relative movements. They are never
// negative, and a mouse starts in the middle of the window, so a movement that equals the pointer's position is one.
// Virtual machines count positions in such small units that the first is longer than any movement.
bool WindowInput::IsPosition(const SDL_MouseMotionEvent& motion) {
    constexpr float longest = 5000, tolerance = 100;
    const Vector2 movement{float(motion.xrel), float(motion.yrel)};
    if (!_isLocked || _staysFree || _isRelative || !IsOnX11()) return false;
    if (Length(movement) > longest) return true;
    _isRelative = movement.x < 0 || movement.y < 0;
    int x = 0, y = 0;
    SDL_GetGlobalMouseState(&x, &y);
    return !_isRelative && Distance(movement, {float(x), float(y)}) < tolerance;
}

void WindowInput::Take(const SDL_Event& event) {
    const auto fingerPlace = [&] {
        return Vector2{event.tfinger.x * screen.width, (1 - event.tfinger.y) * screen.height};
    };
    const SDL_MouseButtonEvent& button = event.button;
    const Key otherButton = button.button == SDL_BUTTON_RIGHT ? Key::MouseRight : Key::MouseMiddle;
    const auto pressButton = [&] {
        _stuckButtons &= ~SDL_BUTTON(button.button);
        return button.button == SDL_BUTTON_LEFT ? TouchDown(Mouse, ToPixels(button.windowID, button.x, button.y))
                                                : KeyDown(otherButton);
    };
    switch (event.type) {
    case SDL_MOUSEMOTION: {
        if (IsPosition(event.motion)) {
            RestartCapture();
            _staysFree = _skipsMovement = true; // the next movement leads to the free pointer's position
            _settlesFor = 0.3f;
            return;
        }
        const Vector2 position = ToPixels(event.motion.windowID, event.motion.x, event.motion.y);
        if (_settlesFor <= 0) _point = position;
        if (!std::exchange(_skipsMovement, _settlesFor > 0))
            MouseMoveBy({float(event.motion.xrel), float(-event.motion.yrel)});
        return MouseMove(position);
    }
    case SDL_MOUSEBUTTONDOWN: return pressButton();
    case SDL_MOUSEBUTTONUP:
        if (_stuckButtons & SDL_BUTTON(button.button)) pressButton();
        return button.button == SDL_BUTTON_LEFT ? TouchUp(Mouse) : KeyUp(otherButton);
    case SDL_MOUSEWHEEL: return MouseScroll({event.wheel.preciseX, event.wheel.preciseY});
    case SDL_FINGERDOWN:
        // When the mouse next moves, GNOME 48 reports where the locked pointer is, and SDL takes the way there for a
        // movement. It does so again once the finger is lifted.
        _skipsMovement |= !IsOnX11();
        return TouchDown(FingerOf(event.tfinger.fingerId), fingerPlace());
    case SDL_FINGERMOTION: return TouchMove(FingerOf(event.tfinger.fingerId), fingerPlace());
    case SDL_FINGERUP: {
        const int32_t finger = FingerOf(event.tfinger.fingerId);
        _fingers[finger - Mouse - 1] = -1;
        _skipsMovement |= !IsOnX11();
        return TouchUp(finger);
    }
    case SDL_KEYDOWN:
        // The window has taken the press, as with Alt+Enter, and the key is still held.
        if (event.key.repeat && !IsDown(KeyOf(event.key.keysym))) return;
        return KeyDown(KeyOf(event.key.keysym), TypedKeyOf(event.key.keysym));
    case SDL_KEYUP: return KeyUp(KeyOf(event.key.keysym));
    case SDL_KEYMAPCHANGED: return ReadCaps();
    case SDL_TEXTINPUT: return Type(event.text.text);
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) ReleaseAll();
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
            ReadCaps();
            _stuckButtons = SDL_GetMouseState(nullptr, nullptr);
        }
        // After a change to or from full screen, GNOME 48 tells a locked pointer's new place in the window: soon, or
        // when the mouse next moves. SDL takes the way there for a movement, and nothing tells it from those of the
        // mouse.
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
            _skipsMovement = true;
            _settlesFor = 0.3f;
            // GNOME and KWin hold a pointer still that is confined to the former size.
            if (_staysFree) RestartCapture();
        }
        return;
    default: return;
    }
}

// SDL would show the freed pointer where looking around has moved it, mostly at an edge; the player looks at the
// middle. A player who still turns and clicks by habit would click beside the window, and the game would lose the
// focus, so the pointer can't leave it at first. While he uses another program, it is left alone.
void WindowInput::mouseCaptured(bool isCaptured) {
    // On Xfce and LXQt, Alt+Tab goes to no other window while the mouse is locked. The player still looks around by it.
    const bool isLocked = isCaptured && !(IsDown(Key::Alt) && IsOnX11());
    if (isLocked != _isLocked && SDL_WasInit(SDL_INIT_VIDEO)) {
        _isLocked = isLocked;
        _isRelative = false;
        _point = {};
        // Before it is locked, only the pointer of X11 goes to the middle, for IsPosition: sway would turn the view.
        const bool isMoved = !_staysFree && (!isLocked || IsOnX11());
        SDL_Window* const window = isMoved ? SDL_GetKeyboardFocus() : nullptr;
        int width = 0, height = 0;
        if (window) SDL_GetWindowSize(window, &width, &height);
        if (window) SDL_WarpMouseInWindow(window, width / 2, height / 2); // XWayland moves only a hidden pointer
        SDL_SetRelativeMouseMode(isLocked && !_staysFree ? SDL_TRUE : SDL_FALSE);
        SDL_ShowCursor(isLocked && _staysFree ? SDL_DISABLE : SDL_ENABLE);
        if (isLocked && _staysFree) ConfinePointer(0);
        if (window && !isLocked) WarpWaylandPointer(*window, width / 2, height / 2);
        _skipsMovement |= !isLocked; // to the middle, or back to where it was locked
        // A fall takes most of the longer time. A player who presses Escape has stopped by himself, and may want to
        // leave.
        if (!isCaptured) ConfinePointer(IsDown(Key::Escape) || WentUp(Key::Escape) ? 0.6f : 2.5f);
    }
    Input::mouseCaptured(isCaptured);
}

void WindowInput::ConfinePointer(float seconds) {
    SDL_Window* const window = SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GetKeyboardFocus() : nullptr;
    if (!window) return;
    if (SDL_GetCurrentVideoDriver() == std::string_view("wayland")) {
        // GNOME 43 lets a confined pointer rest just beyond the right and the lower edge. From there, it could neither
        // be moved to the middle nor be confined again.
        SDL_Rect inside{};
        SDL_GetWindowSize(window, &inside.w, &inside.h);
        inside.w--;
        inside.h--;
        SDL_SetWindowMouseRect(window, &inside);
    }
    SDL_SetWindowMouseGrab(window, SDL_TRUE);
    _confinedFor = std::max(_confinedFor, seconds);
}

void WindowInput::SwitchTextInput() {
    const bool isOn = isTyping && SDL_GetKeyboardFocus(); // Wayland starts it only for the window that has the focus
    if (!SDL_WasInit(SDL_INIT_VIDEO) || isOn == SDL_IsTextInputActive()) return;
    // After a touch, SDL 2.26 would show a tablet's keyboard at once, and not only when the field is tapped. What is
    // typed on a real keyboard arrives without it, too.
    (isOn && !isPlayedByTouch() ? SDL_StartTextInput : SDL_StopTextInput)();
    if (isOn) SDL_EventState(SDL_TEXTINPUT, SDL_ENABLE);
}

// GNOME shows its keyboard when text input is started while it is on. SDL 2.26 starts none that it has started before.
void WindowInput::ShowKeyboard() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    SDL_StopTextInput();
    SDL_StartTextInput();
    SDL_StartTextInput();
}

// Once the player has moved a free pointer to the window's edge, the view turns on by itself.
void WindowInput::TurnAtEdges(float seconds) {
    constexpr float edge = 0.04f, speed = 900; // in parts of the window, and in counts a second
    const auto turn = [](float value) { return value < edge ? -speed : value > 1 - edge ? speed : 0; };
    if (_point) MouseMoveBy(Vector2{turn(_point->x / screen.width), turn(_point->y / screen.height)} * seconds);
}

void WindowInput::Update(float seconds) {
    Input::Update(seconds);
    if (SDL_Window* const window = SDL_GetMouseFocus()) {
        const bool staysFree = ReportsOnlyPositions(*window).value_or(_staysFree);
        if (staysFree != _staysFree) RestartCapture();
        _staysFree = staysFree;
    }
    if (SDL_Window* const window = SDL_GetKeyboardFocus(); window && HasLostTouches(*window)) ReleaseAll();
    SwitchTextInput();
    const float step = std::min(seconds, 0.1f); // while the game loads a window, the player sees nothing of it
    _confinedFor -= step;
    _settlesFor -= step;
    if (_isLocked && _staysFree) return TurnAtEdges(step);
    if (IsDown(Key::Alt)) _confinedFor = 0; // on Xfce, Alt+Tab doesn't work in a window that holds the pointer, either
    SDL_Window* const window = SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GetGrabbedWindow() : nullptr;
    if (!window || _confinedFor > 0 || !SDL_GetWindowMouseGrab(window)) return;
    SDL_SetWindowMouseRect(window, nullptr);
    SDL_SetWindowMouseGrab(window, SDL_FALSE);
}

String WindowInput::clipboard() const {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return Input::clipboard();
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text.get();
}

void WindowInput::clipboard(const String& text) {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return Input::clipboard(text);
    SDL_SetClipboardText(text.CString());
}

} // namespace Engine
