#pragma once
#include "Text/AnyText.h"
#include "Types/Ref.h"

#include <ostream>

// GoogleTest looks for this file, so that a project can say how its values are printed. Without it, a failed comparison
// shows the bytes of vectors, times, enumerations and links to records.
namespace testing::internal {

inline void PrintDescribed(const Engine::Type& type, const void* value, std::ostream& to) {
    if (type.kind != Engine::Kind::Object) {
        to << (type.value->copy ? TextOf(Engine::Any(type, value)) : type.name).View();
        return;
    }
    to << '{';
    const char* separator = "";
    for (const Engine::Member& member : type.members) {
        const void* const field = member.Find(const_cast<void*>(value));
        if (!field) continue;
        to << std::exchange(separator, ", ") << member.name << ": ";
        PrintDescribed(member.type(), field, to);
    }
    to << '}';
}

template<class T> constexpr bool isFromTemplate = false;
template<template<class...> class C, class... A> constexpr bool isFromTemplate<C<A...>> = true;

// What GoogleTest can't print by itself, as it can texts, numbers and containers.
template<class T>
concept OnlyDescribed =
    (std::is_enum_v<T> || std::is_class_v<T>) && !isFromTemplate<T> &&
    !std::convertible_to<const T&, std::string_view> && requires { DescribeType(Engine::Tag<T>()); };

template<OnlyDescribed T> class UniversalPrinter<T> {
public:
    static void Print(const T& value, std::ostream* to) { PrintDescribed(Engine::TypeOf<T>(), &value, *to); }
};

template<class T> class UniversalPrinter<Engine::Ref<T>> {
public:
    static void Print(Engine::Ref<T> link, std::ostream* to) {
        if constexpr (requires { link->id.id.View(); })
            *to << (link ? link->id.id.View() : "none");
        else
            *to << link.Get();
    }
};

// A literal that is compared with a String is a text, too, and no address.
template<> class FormatForComparison<const char*, Engine::String> {
public:
    static std::string Format(const char* text) { return PrintToString(text); }
};

} // namespace testing::internal
