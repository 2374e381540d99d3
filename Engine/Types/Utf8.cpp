#include "Types/Utf8.h"

namespace Engine::Utf8 {

namespace {

uint8_t Byte(const char* at) { return static_cast<uint8_t>(*at); }

bool IsSurrogate(char32_t character) { return character >= 0xD800 && character < 0xE000; }

// In a valid text a character's first byte tells its UTF-16 units.
int32_t Units(uint8_t first) { return (first & 0xC0) != 0x80 ? first >= 0xF0 ? 2 : 1 : 0; }

// How many bytes from here on are plain ASCII; most texts are nothing else.
size_t CountAscii(std::string_view bytes) {
    size_t at = 0;
    for (uint64_t word; at + 8 <= bytes.size(); at += 8) {
        memcpy(&word, bytes.data() + at, 8);
        if (word & 0x8080808080808080ull) break;
    }
    while (at < bytes.size() && Byte(bytes.data() + at) < 0x80) at++;
    return at;
}

} // namespace

char32_t Next(const char*& at, const char* end) {
    const uint8_t first = Byte(at++);
    if (first < 0x80) return first;
    const int more = first >= 0xC2 && first < 0xE0   ? 1
                     : first >= 0xE0 && first < 0xF0 ? 2
                     : first >= 0xF0 && first < 0xF5 ? 3
                                                     : 0;
    if (!more) return Replacement;
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; i++) {
        if (at == end) return Replacement;
        const uint8_t next = Byte(at);
        // The second byte also rules out overlong forms, surrogates and characters above U+10FFFF.
        const uint8_t low = i ? 0x80 : first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
        const uint8_t high = i ? 0xBF : first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
        if (next < low || next > high) return Replacement;
        character = character << 6 | (next & 0x3F);
        at++;
    }
    return character;
}

void Append(std::string& text, char32_t character) {
    if (IsSurrogate(character) || character > 0x10FFFF) character = Replacement;
    auto add = [&text](char32_t byte) { text.push_back(static_cast<char>(byte)); };
    if (character < 0x80) return add(character);
    if (character < 0x800) {
        add(0xC0 | character >> 6);
    } else {
        if (character < 0x10000) {
            add(0xE0 | character >> 12);
        } else {
            add(0xF0 | character >> 18);
            add(0x80 | (character >> 12 & 0x3F));
        }
        add(0x80 | (character >> 6 & 0x3F));
    }
    add(0x80 | (character & 0x3F));
}

bool IsBlank(char32_t character) {
    constexpr std::u32string_view blanks = U" \t\n\v\f\r\u0085\u00A0\u1680\u2028\u2029\u202F\u205F\u3000";
    return blanks.find(character) != blanks.npos || (character >= 0x2000 && character <= 0x200A);
}

bool IsAscii(std::string_view bytes) { return CountAscii(bytes) == bytes.size(); }

bool IsValid(std::string_view bytes) {
    const char* at = bytes.data() + CountAscii(bytes);
    const char* end = bytes.data() + bytes.size();
    while (at != end) {
        const char* start = at;
        // A written U+FFFD is three bytes, and the only text that reads as one without being malformed.
        if (Next(at, end) == Replacement && std::string_view(start, static_cast<size_t>(at - start)) != "\uFFFD")
            return false;
    }
    return true;
}

std::string Repair(std::string_view bytes) {
    std::string text;
    text.reserve(bytes.size());
    for (const char *at = bytes.data(), *end = at + bytes.size(); at != end;) Append(text, Next(at, end));
    return text;
}

int32_t Length(std::string_view text) {
    const size_t ascii = CountAscii(text);
    int32_t length = static_cast<int32_t>(ascii);
    for (size_t i = ascii; i < text.size(); i++) length += Units(Byte(text.data() + i));
    return length;
}

size_t Offset(std::string_view text, int32_t unit) {
    size_t at = 0;
    for (int32_t units = 0; at < text.size(); at++) {
        const int32_t here = Units(Byte(text.data() + at));
        if (here && units >= unit) break;
        units += here;
    }
    return at;
}

int Compare(std::string_view a, std::string_view b) {
    const size_t common = std::min(a.size(), b.size());
    const auto [left, right] = std::mismatch(a.data(), a.data() + common, b.data());
    if (left == a.data() + common) return a.size() < b.size() ? -1 : a.size() > b.size();
    // Characters above U+FFFF start with a surrogate in UTF-16, which sorts before U+E000 to U+FFFF (0xEE and 0xEF
    // here).
    auto rank = [](uint8_t byte) { return byte == 0xEE || byte == 0xEF ? byte + 0x10 : byte; };
    return rank(Byte(left)) < rank(Byte(right)) ? -1 : 1;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    for (const char *at = text.data(), *end = at + text.size(); at != end;) {
        const char32_t character = Next(at, end);
        if (character < 0x10000) {
            units.push_back(static_cast<char16_t>(character));
        } else {
            units.push_back(static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10)));
            units.push_back(static_cast<char16_t>(0xDC00 + ((character - 0x10000) & 0x3FF)));
        }
    }
    return units;
}

std::string FromUtf16(std::u16string_view units) {
    std::string text;
    text.reserve(units.size());
    for (size_t i = 0; i < units.size(); i++) {
        char32_t character = units[i];
        if (character >= 0xD800 && character < 0xDC00 && i + 1 < units.size() && units[i + 1] >= 0xDC00 &&
            units[i + 1] < 0xE000)
            character = 0x10000 + ((character - 0xD800) << 10) + (units[++i] - 0xDC00u);
        Append(text, character);
    }
    return text;
}

} // namespace Engine::Utf8
