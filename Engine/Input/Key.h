#pragma once

namespace Engine {

// Keyboard keys and the mouse's other buttons. The left mouse button is reported as a touch.
// A device's back key is Escape. Letters, digits and the back quote name a key by its place: that of the letter on an
// American keyboard, whatever the player's own layout prints there.
enum class Key : uint8_t {
    None,
    Escape,
    Return,
    Tab,
    Backspace,
    Delete,
    Space,
    Left,
    Up,
    Right,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Shift,
    Control,
    Alt,
    MouseRight,
    MouseMiddle,
    BackQuote,
    D0 = '0', // to D9
    A = 'A',  // to Z
    F1 = 'a', // to F12
};

constexpr Key Digit(int32_t digit) { return static_cast<Key>('0' + digit); }
constexpr Key Letter(char letter) { return static_cast<Key>(letter); }
constexpr Key FunctionKey(int32_t number) { return static_cast<Key>('a' + number - 1); }

} // namespace Engine
