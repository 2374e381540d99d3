#pragma once

namespace Engine {

// A string literal as a template argument: template<Literal Name> struct Named {}; Named<"rain">
template<size_t Size> struct Literal {
    char text[Size];

    consteval Literal(const char (&literal)[Size]) { std::copy_n(literal, Size, text); }
    constexpr operator std::string_view() const { return {text, Size - 1}; }
};

} // namespace Engine
