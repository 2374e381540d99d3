#pragma once
#include "Types/Exception.h"

namespace Kvd::JSON {

struct JSONException : Exception {
    using Exception::Exception;
};
// What follows a backslash means nothing.
struct JSONIncorrectEscapedSymbolException : JSONException {};

// Cuts a JSON text into its pieces, one after the other, and checks that each stands where it may; a piece out of place
// or cut off is a JSONException. Typed values are read from it, and any tree can be:
//
//     lexer.Open('{');
//     while (lexer.Next('}')) {
//         String name = lexer.Text();
//         lexer.Colon();
//         ...
//     }
//
// More is accepted than strict JSON has: names and texts may stand without quotes, and any character may stand in one
// with quotes.
class Lexer {
public:
    // Greatest depth of nested objects and lists; a deeper document is refused.
    static constexpr int Deepest = 200;

    explicit Lexer(std::string_view text) : _at(text.data()), _end(_at + text.size()) {}

    bool IsAtEnd() {
        SkipBlanks();
        return _at == _end;
    }
    // Where the next piece starts, or blanks before it.
    const char* Position() const { return _at; }
    // How the next piece starts: a bracket, a quote, or whatever a word or number starts with.
    char Peek() {
        SkipBlanks();
        if (_at == _end) ThrowCorrupted();
        return *_at;
    }

    // Enters an object or a list.
    void Open(char bracket) {
        Take(bracket);
        if (++_depth > Deepest) ThrowCorrupted();
        _isFirst = true;
    }
    // Whether there is one more pair or item; if not, the object or list is left.
    bool Next(char closingBracket) {
        const char next = Peek();
        const bool isFirst = std::exchange(_isFirst, false);
        if (next == ',' && !isFirst) {
            _at++;
            return true;
        }
        if (next != closingBracket) {
            if (!isFirst) ThrowCorrupted();
            return true;
        }
        _at++;
        _depth--;
        return false;
    }
    void Colon() {
        Take(':');
        _isFirst = false;
    }

    // A text, or a word or number as it is written. Holds until the next one is read.
    std::string_view Text() { return Peek() == '"' ? Quoted() : Literal(); }

    // Passes a number that is written in plain digits and is not above `most`. Returns -1 when something else is next.
    int64_t TakeDigits(uint64_t most);

    // Passes whole pieces that are written exactly so.
    bool Take(std::string_view pieces) {
        SkipBlanks();
        if (!StartsWith({_at, _end}, pieces)) return false;
        _at += pieces.size();
        return true;
    }
    // Passes a null.
    bool TakeNull() { return Peek() == 'n' && TakeWord("null"); }

    // Throws if anything but white space follows the value that was read.
    void Finish();

    [[noreturn]] static void ThrowCorrupted();

private:
    // The standard one calls a function, which takes longer than to compare a name.
    static bool StartsWith(std::string_view text, std::string_view start) {
        const size_t size = start.size();
        if (text.size() < size) return false;
        const auto differ = [&](size_t at) {
            uint64_t a, b;
            memcpy(&a, &text[at], sizeof a);
            memcpy(&b, &start[at], sizeof b);
            return a != b;
        };
        size_t at = 0;
        if (size < sizeof(uint64_t)) {
            while (at < size && text[at] == start[at]) at++;
            return at == size;
        }
        for (; at + sizeof(uint64_t) < size; at += sizeof(uint64_t))
            if (differ(at)) return false;
        return !differ(size - sizeof(uint64_t));
    }

    void Take(char expected) {
        if (Peek() != expected) ThrowCorrupted();
        _at++;
    }
    bool TakeWord(std::string_view word);

    // Most pieces have no blanks before them, and this is asked many times for each.
    void SkipBlanks() {
        if (_at != _end && (static_cast<uint8_t>(*_at) <= ' ' || static_cast<uint8_t>(*_at) >= 0x7F)) SkipAllBlanks();
    }
    [[gnu::noinline]] void SkipAllBlanks();
    // How many bytes of blanks or control characters are here.
    size_t BlankSize() const;

    std::string_view Quoted();
    std::string_view Literal();
    std::string_view Unescape(const char* start);
    char32_t TakeEscaped();
    char32_t TakeUnit();

    const char *_at, *_end;
    int _depth = 0;
    bool _isFirst = false; // at the start of an object or list
    std::string _unescaped;
};

} // namespace Kvd::JSON
