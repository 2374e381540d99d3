#include "Json/Lexer.h"

#include "Types/Utf8.h"

#include <charconv>

namespace Kvd::JSON {

namespace {

constexpr bool IsStructural(char c) {
    return c == '"' || c == ',' || c == ':' || c == '[' || c == ']' || c == '{' || c == '}';
}

// What certainly goes on with a word.
constexpr std::array<bool, 256> IsPlain = [] {
    std::array<bool, 256> isPlain{};
    for (char c = ' ' + 1; c < 0x7F; c++) isPlain[c] = !IsStructural(c);
    return isPlain;
}();

} // namespace

void Lexer::ThrowCorrupted() { throw JSONException("JSON string is corrupted"); }

void Lexer::Finish() {
    if (std::any_of(_at, _end, IsStructural)) ThrowCorrupted();
}

void Lexer::SkipAllBlanks() {
    while (_at != _end) {
        const size_t size = BlankSize();
        if (size == 0) return;
        _at += size;
    }
}

size_t Lexer::BlankSize() const {
    if (static_cast<uint8_t>(*_at) < 0x80) return *_at <= ' ' || *_at == 0x7F;
    const char* next = _at;
    const char32_t character = Utf8::Next(next, _end);
    return character < 0xA0 || Utf8::IsBlank(character) ? static_cast<size_t>(next - _at) : 0;
}

bool Lexer::TakeWord(std::string_view word) {
    const char* start = _at;
    if (Literal() == word) return true;
    _at = start;
    return false;
}

int64_t Lexer::TakeDigits(uint64_t most) {
    SkipBlanks();
    const char* const end = _at + std::min<ptrdiff_t>(_end - _at, 19); // so many digits always fit
    const char* at = _at;
    uint64_t number = 0;
    for (; at != end && *at >= '0' && *at <= '9'; at++) number = number * 10 + (*at - '0');
    const bool isWhole = at != _at && at != end && IsStructural(*at);
    if (!isWhole || number > most) return -1;
    _at = at;
    return number;
}

std::string_view Lexer::Literal() {
    const char* const start = _at;
    for (;; _at++) {
        _at = std::find_if_not(_at, _end, [](char c) { return IsPlain[static_cast<uint8_t>(c)]; });
        if (_at == _end || IsStructural(*_at) || BlankSize() > 0) break;
    }
    if (_at == start) ThrowCorrupted();
    return {start, _at};
}

std::string_view Lexer::Quoted() {
    const char* const start = ++_at;
    _at = std::find_if(_at, _end, [](char c) { return c == '"' || c == '\\'; });
    if (_at == _end) ThrowCorrupted();
    return *_at == '"' ? std::string_view(start, _at++) : Unescape(start);
}

std::string_view Lexer::Unescape(const char* start) {
    _unescaped.assign(start, _at);
    for (;;) {
        if (_at == _end) ThrowCorrupted();
        const char c = *_at++;
        if (c == '"') return _unescaped;
        if (c == '\\')
            Utf8::Append(_unescaped, TakeEscaped());
        else
            _unescaped.push_back(c);
    }
}

char32_t Lexer::TakeEscaped() {
    if (_at == _end) ThrowCorrupted();
    switch (const char c = *_at++) {
    case '"':
    case '/':
    case '\\': return c;
    case 'b': return '\b';
    case 'f': return '\f';
    case 'n': return '\n';
    case 'r': return '\r';
    case 't': return '\t';
    case 'u': break;
    default: throw JSONIncorrectEscapedSymbolException();
    }
    const char32_t unit = TakeUnit();
    // The two halves of one character.
    if (unit >= 0xD800 && unit < 0xDC00 && std::string_view(_at, _end).starts_with("\\u")) {
        const char* second = _at;
        _at += 2;
        const char32_t low = TakeUnit();
        if (low >= 0xDC00 && low < 0xE000) return 0x10000 + ((unit - 0xD800) << 10) + (low - 0xDC00);
        _at = second;
    }
    return unit;
}

char32_t Lexer::TakeUnit() {
    if (_end - _at < 4) ThrowCorrupted();
    uint16_t unit = 0;
    const auto [end, error] = std::from_chars(_at, _at + 4, unit, 16);
    if (end != _at + 4) throw JSONIncorrectEscapedSymbolException();
    _at = end;
    return unit;
}

} // namespace Kvd::JSON
