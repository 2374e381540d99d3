#pragma once
#include "Types/Hash.h"

namespace Engine {

template<class T> class List;
class String;

template<class T>
concept TextLike = std::convertible_to<const T&, std::string_view> && !std::same_as<std::remove_cvref_t<T>, String>;

// An immutable, reference-counted string of eight bytes, with a cached hash. It can be absent, which differs from
// empty. It stores UTF-8, with U+FFFD for malformed bytes; lengths, positions and order count UTF-16 units.
class String {
public:
    String() = default;
    String(std::nullptr_t) {}
    template<TextLike T> requires(!std::is_pointer_v<T>)
    String(const T& text) : String(Make(text)) {}
    String(const char* text) : String(text ? Make(text) : String()) {}
    String(char* text) : String(static_cast<const char*>(text)) {}
    String(const String& other) : _text(other._text) { Retain(); }
    String(String&& other) noexcept : _text(std::exchange(other._text, nullptr)) {}
    String& operator=(const String& other) { return *this = String(other); }
    String& operator=(String&& other) noexcept {
        std::swap(_text, other._text);
        return *this;
    }
    ~String() { Release(); }

    bool IsNull() const { return !_text; }
    bool IsNullOrEmpty() const { return !_text || _text->size == 0; }

    // Returns the UTF-8 bytes; empty for an absent string.
    std::string_view View() const { return _text ? std::string_view(_text->Bytes(), _text->size) : std::string_view(); }
    operator std::string_view() const { return View(); }
    const char* CString() const { return _text ? _text->Bytes() : ""; }

    uint32_t Hash() const { return _text ? _text->hash : 0; }

    // Positions and lengths below are in UTF-16 units; searches return -1 when nothing is found.
    int32_t Length() const { return _text ? _text->length : 0; }
    String Substring(int32_t start) const { return Substring(start, Length() - start); }
    String Substring(int32_t start, int32_t length) const;
    int32_t IndexOf(std::string_view part, int32_t start = 0) const;
    int32_t LastIndexOf(std::string_view part) const;

    bool Contains(std::string_view part) const { return View().find(part) != std::string_view::npos; }
    bool StartsWith(std::string_view part) const { return View().starts_with(part); }
    bool EndsWith(std::string_view part) const { return View().ends_with(part); }

    String Trim() const;
    String ToLower() const;
    String ToUpper() const;
    String Replace(std::string_view part, std::string_view by) const;

    // Returns the substrings between the separators, or the whole string if it has no separator.
    List<String> Split(std::string_view separator, bool removeEmpty = false) const;
    static String Join(std::string_view separator, const List<String>& parts);

    friend String operator+(const String& a, const String& b) { return Concat(a, b); }
    template<TextLike T> friend String operator+(const String& a, const T& b) { return Concat(a, b); }
    template<TextLike T> friend String operator+(const T& a, const String& b) { return Concat(a, b); }

    // An absent string equals only another absent string.
    friend bool operator==(const String& a, const String& b) {
        if (a._text == b._text) return true;
        if (!a._text || !b._text) return false;
        return a._text->hash == b._text->hash && a._text->size == b._text->size &&
               memcmp(a._text->Bytes(), b._text->Bytes(), a._text->size) == 0;
    }
    template<TextLike T> friend bool operator==(const String& a, const T& b) {
        return a._text && a.View() == std::string_view(b);
    }
    friend bool operator==(const String& a, std::nullptr_t) { return !a._text; }

    // An absent string sorts first; others are compared by UTF-16 unit.
    friend std::strong_ordering operator<=>(const String& a, const String& b) { return Compare(a, b) <=> 0; }
    template<TextLike T> friend std::strong_ordering operator<=>(const String& a, const T& b) {
        return a <=> String(b);
    }

private:
    struct Text {
        std::atomic<uint32_t> references;
        uint32_t hash, size;
        int32_t length;

        char* Bytes() { return reinterpret_cast<char*>(this + 1); }
    };

    static String Make(std::string_view text);
    static String Concat(std::string_view a, std::string_view b);
    static int Compare(const String& a, const String& b);

    bool IsAscii() const { return static_cast<uint32_t>(_text->length) == _text->size; }
    void Retain() const {
        if (_text) _text->references.fetch_add(1, std::memory_order_relaxed);
    }
    void Release() const {
        if (_text && _text->references.fetch_sub(1, std::memory_order_acq_rel) == 1) ::operator delete(_text);
    }

    Text* _text = nullptr;
};

// Hashes any text without allocating a String.
template<> struct Hasher<String> {
    uint32_t operator()(const String& key) const { return key.Hash(); }
    uint32_t operator()(std::string_view key) const { return HashBytes(key); }
};

} // namespace Engine
