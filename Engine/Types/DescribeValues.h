#pragma once
#include "Types/Id.h"
#include "Types/List.h"
#include "Types/Ref.h"
#include "Types/Set.h"
#include "Types/Type.h"

// The descriptions of values that are not classes of one's own: numbers, texts, typed ids, and whatever is made of
// others.
namespace Engine {

class DateTime;
class Decimal;
class TimeSpan;

// "Kvd::Heroes::HeroRef"
template<class T> consteval std::string_view FullName() {
    const std::string_view text = __PRETTY_FUNCTION__;
    const size_t start = text.find("T = ") + 4;
    return text.substr(start, text.size() - start - 1);
}

template<class T>
constexpr ValueOperations ValueOperationsOf = {
    []() -> void (*)(void*) {
    if constexpr (std::is_default_constructible_v<T>)
        return [](void* at) { new (at) T(); };
    else
        return nullptr;
}(),
    []() -> void (*)(void*, const void*) {
    if constexpr (std::is_copy_constructible_v<T> && !std::is_polymorphic_v<T>)
        return [](void* at, const void* from) { new (at) T(*static_cast<const T*>(from)); };
    else
        return nullptr;
}(),
    [](void* at) { std::destroy_at(static_cast<T*>(at)); },
    []() -> bool (*)(const void*, const void*) {
    if constexpr (std::equality_comparable<T>)
        return [](const void* a, const void* b) { return *static_cast<const T*>(a) == *static_cast<const T*>(b); };
    else
        return nullptr;
}(),
};

const Type& DescribeType(Tag<bool>);
const Type& DescribeType(Tag<int8_t>);
const Type& DescribeType(Tag<uint8_t>);
const Type& DescribeType(Tag<int16_t>);
const Type& DescribeType(Tag<uint16_t>);
const Type& DescribeType(Tag<int32_t>);
const Type& DescribeType(Tag<uint32_t>);
const Type& DescribeType(Tag<int64_t>);
const Type& DescribeType(Tag<uint64_t>);
const Type& DescribeType(Tag<float>);
const Type& DescribeType(Tag<double>);
const Type& DescribeType(Tag<String>);
const Type& DescribeType(Tag<Decimal>);
const Type& DescribeType(Tag<DateTime>);
const Type& DescribeType(Tag<TimeSpan>);

template<class T> Type MakeType(Kind kind, String name) {
    return {.name = name, .fullName = name, .kind = kind, .size = sizeof(T), .value = &ValueOperationsOf<T>};
}

// "List<HeroRef>"
template<class T, class E> Type MakeTypeOf(Kind kind, const char* name) {
    Type type = MakeType<T>(kind, name + ("<" + TypeOf<E>().name + ">"));
    type.element = &TypeOf<E>;
    return type;
}

template<TypedId T> const Type& DescribeType(Tag<T>) {
    static const Type& type = *new Type(MakeType<T>(Kind::Id, ShortName(FullName<T>())));
    return type;
}

template<class H, class T>
constexpr HolderOperations HolderOperationsOf = {
    [](const void* holder) -> void* {
    if constexpr (requires(H h) { h.get(); })
        return static_cast<const H*>(holder)->get();
    else
        return const_cast<std::remove_const_t<T>*>(static_cast<const H*>(holder)->Get());
},
    [](void* holder, void* object) { *static_cast<H*>(holder) = H(static_cast<T*>(object)); },
    nullptr,
};

template<class T>
constexpr HolderOperations HolderOperationsOf<std::optional<T>, T> = {
    [](const void* holder) -> void* {
    auto* value = const_cast<std::optional<T>*>(static_cast<const std::optional<T>*>(holder));
    return *value ? &**value : nullptr;
},
    [](void* holder, void*) { static_cast<std::optional<T>*>(holder)->reset(); },
    [](void* holder) -> void* { return &static_cast<std::optional<T>*>(holder)->emplace(); },
};

template<class H, class T> const Type& DescribeHolder(Kind kind, const char* name) {
    static const Type& type = [&]() -> const Type& {
        Type made = MakeTypeOf<H, T>(kind, name);
        made.holder = &HolderOperationsOf<H, T>;
        return *new Type(std::move(made));
    }();
    return type;
}

template<class T> const Type& DescribeType(Tag<std::optional<T>>) {
    return DescribeHolder<std::optional<T>, T>(Kind::Optional, "Optional");
}
template<class T> const Type& DescribeType(Tag<std::shared_ptr<T>>) {
    return DescribeHolder<std::shared_ptr<T>, T>(Kind::Shared, "Shared");
}
template<class T> const Type& DescribeType(Tag<std::unique_ptr<T>>) {
    return DescribeHolder<std::unique_ptr<T>, T>(Kind::Owner, "Unique");
}
template<class T> const Type& DescribeType(Tag<Ref<T>>) { return DescribeHolder<Ref<T>, T>(Kind::Link, "Ref"); }

template<class C>
constexpr ContainerOperations ContainerOperationsOf = {
    [](const void* container) {
    const C& items = *static_cast<const C*>(container);
    return items.IsNull() ? -1 : items.Count();
},
    [](void* container, bool isAbsent) {
    if (isAbsent)
        *static_cast<C*>(container) = nullptr;
    else
        *static_cast<C*>(container) = C();
},
    [](const void* container, void* context, ContainerOperations::Visit visit) {
    for (const auto& item : *static_cast<const C*>(container)) {
        if constexpr (requires {
                          typename C::Key;
                          typename C::Value;
                      })
            visit(context, &item.key, &item.value);
        else
            visit(context, nullptr, &item);
    }
},
    [](void* container, [[maybe_unused]] void* item) -> void* {
    C& items = *static_cast<C*>(container);
    if constexpr (requires { typename C::Value; }) {
        return &items.Add(std::move(*static_cast<typename C::Key*>(item)), typename C::Value());
    } else if constexpr (requires { items[0]; }) {
        return &items.Emplace();
    } else {
        items.Add(std::move(*static_cast<typename C::Item*>(item)));
        return nullptr;
    }
},
};

template<class C, class T> Type MakeContainer(Kind kind, const char* name) {
    Type type = MakeTypeOf<C, T>(kind, name);
    type.container = &ContainerOperationsOf<C>;
    return type;
}

template<class T> const Type& DescribeType(Tag<List<T>>) {
    static const Type& type = *new Type(MakeContainer<List<T>, T>(Kind::List, "List"));
    return type;
}
template<class T> const Type& DescribeType(Tag<Set<T>>) {
    static const Type& type = *new Type(MakeContainer<Set<T>, T>(Kind::Set, "Set"));
    return type;
}
template<class K, class V> const Type& DescribeType(Tag<Map<K, V>>) {
    static const Type& type = [&]() -> const Type& {
        Type made = MakeContainer<Map<K, V>, V>(Kind::Map, "Map");
        made.key = &TypeOf<K>;
        return *new Type(std::move(made));
    }();
    return type;
}

} // namespace Engine
