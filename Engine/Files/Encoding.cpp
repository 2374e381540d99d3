#include "Files/Encoding.h"

#include "Types/Exception.h"

namespace Engine {

namespace {

// Digits that stand for a whole number of bits each.
class Digits {
public:
    constexpr explicit Digits(std::string_view digits) : _digits(digits), _bits(std::countr_zero(digits.size())) {
        _values.fill(-1);
        for (size_t i = 0; i < digits.size(); i++) _values[static_cast<uint8_t>(digits[i])] = i;
    }

    std::string Write(std::string_view bytes) const {
        std::string text;
        text.reserve(bytes.size() * 8 / _bits + 4);
        uint32_t held = 0;
        int count = 0;
        for (const uint8_t byte : bytes) {
            held = held << 8 | byte;
            count += 8;
            while (count >= _bits) {
                count -= _bits;
                text += Digit(held >> count);
            }
        }
        if (count > 0) text += Digit(held << (_bits - count));
        return text;
    }

    Bytes Read(std::string_view text) const {
        Bytes bytes;
        bytes.reserve(text.size() * _bits / 8);
        uint32_t held = 0;
        int count = 0;
        for (const uint8_t digit : text) {
            if (_values[digit] < 0) throw FormatException("The text has a character that is no digit.");
            held = held << _bits | _values[digit];
            count += _bits;
            if (count >= 8) {
                count -= 8;
                bytes.push_back(held >> count);
            }
        }
        if (count >= _bits || (held & ((1u << count) - 1)) != 0) throw FormatException("The text is cut.");
        return bytes;
    }

private:
    char Digit(uint32_t held) const { return _digits[held & (_digits.size() - 1)]; }

    std::string_view _digits;
    int _bits;
    std::array<int8_t, 256> _values;
};

constexpr Digits Base64("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/");
constexpr Digits Hex("0123456789abcdef");

} // namespace

String ToBase64(std::string_view bytes) {
    std::string text = Base64.Write(bytes);
    text.append(-text.size() % 4, '=');
    return text;
}

Bytes FromBase64(std::string_view text) {
    if (text.size() % 4 != 0) throw FormatException("The text is cut.");
    for (int i = 0; i < 2 && text.ends_with('='); i++) text.remove_suffix(1);
    return Base64.Read(text);
}

String ToHex(std::string_view bytes) { return Hex.Write(bytes); }

Bytes FromHex(std::string_view text) { return Hex.Read(text); }

} // namespace Engine
