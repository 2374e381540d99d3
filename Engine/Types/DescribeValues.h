#pragma once
#include "Types/Id.h"
#include "Types/List.h"
#include "Types/Map.h"
#include "Types/Ref.h"
#include "Types/Set.h"
#include "Types/TextId.h"
#include "Types/Type.h"

// The descriptions of values that are not classes of one's own: numbers, texts, typed ids, and whatever is made of
// others.
namespace Engine {

class DateTime;
class Decimal;
class Fixed;
class TimeSpan;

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
const Type& DescribeType(Tag<Fixed>);
const Type& DescribeType(Tag<DateTime>);
const Type& DescribeType(Tag<TimeSpan>);

template<class T> struct ValueFunctions {
    static void Construct(void* at) { new (at) T(); }
    static void Copy(void* at, const void* from) { new (at) T(*static_cast<const T*>(from)); }
    static void Destroy(void* at) { static_cast<T*>(at)->~T(); }
    static bool Equal(const void* a, const void* b) { return *static_cast<const T*>(a) == *static_cast<const T*>(b); }

    static constexpr ValueOperations Make() {
        ValueOperations operations{.destroy = Destroy};
        if constexpr (std::is_default_constructible_v<T>) operations.construct = Construct;
        if constexpr (!std::is_polymorphic_v<T> && std::is_copy_constructible_v<T>) operations.copy = Copy;
        if constexpr (!std::is_polymorphic_v<T> && std::equality_comparable<T>) operations.equal = Equal;
        return operations;
    }
};
template<class T> constexpr ValueOperations ValueOperationsOf = ValueFunctions<T>::Make();

// "Kvd::Heroes::HeroRef"
template<class T> consteval std::string_view FullName() {
    const std::string_view text = __PRETTY_FUNCTION__;
    const size_t start = text.find("T = ") + 4;
    return text.substr(start, text.size() - start - 1);
}

// A new description, which lives as long as the program. The name of a type that is made of others goes on with theirs:
// "List<HeroRef>".
const Type& MakeType(std::string_view name, const TypeShape& shape);

template<TypedId T> const Type& DescribeType(Tag<T>) {
    static const Type& type = MakeType(
        FullName<T>(), {.kind = Kind::Id, .size = sizeof(T), .isSigned = true, .value = &ValueOperationsOf<T>});
    return type;
}

// A typed text id is described as a plain string.
template<TypedText T> const Type& DescribeType(Tag<T>) {
    static_assert(sizeof(T) == sizeof(String));
    static const Type& type =
        MakeType(FullName<T>(), {.kind = Kind::Text, .size = sizeof(T), .value = &ValueOperationsOf<T>});
    return type;
}

// A pointer or handle; std::optional stands apart.
template<class H, class T> struct HolderFunctions {
    static void* Get(const void* holder) {
        const H& typed = *static_cast<const H*>(holder);
        if constexpr (requires { typed.Get(); })
            return typed.Get();
        else
            return typed.get();
    }
    static void Construct(void* at, void* object, [[maybe_unused]] std::shared_ptr<void>&& owner) {
        if constexpr (std::same_as<H, std::shared_ptr<T>>)
            new (at) H(std::move(owner), static_cast<T*>(object));
        else
            new (at) H(static_cast<T*>(object));
    }
};
template<class T> struct HolderFunctions<std::optional<T>, T> {
    static void* Get(const void* holder) {
        auto& typed = *static_cast<std::optional<T>*>(const_cast<void*>(holder));
        return typed ? &*typed : nullptr;
    }
    static void Construct(void* at, void*, std::shared_ptr<void>&&) { new (at) std::optional<T>(std::in_place); }
};

template<class H, class T>
constexpr HolderOperations HolderOperationsOf = {HolderFunctions<H, T>::Get, HolderFunctions<H, T>::Construct};

template<class H, class T>
consteval TypeShape HolderShape(Kind kind, const ValueOperations& value = ValueOperationsOf<H>,
    const HolderOperations& holder = HolderOperationsOf<H, T>) {
    return {.kind = kind, .size = sizeof(H), .value = &value, .holder = &holder, .element = &TypeOf<T>};
}

template<class T> const Type& DescribeType(Tag<std::optional<T>>) {
    static constexpr TypeShape shape = HolderShape<std::optional<T>, T>(Kind::Optional);
    static const Type& type = MakeType("Optional", shape);
    return type;
}
template<class T> const Type& DescribeType(Tag<std::unique_ptr<T>>) {
    static constexpr TypeShape shape = HolderShape<std::unique_ptr<T>, T>(Kind::Owner);
    static const Type& type = MakeType("Unique", shape);
    return type;
}
template<class T> const Type& DescribeType(Tag<std::shared_ptr<T>>) {
    static constexpr TypeShape shape = HolderShape<std::shared_ptr<T>, T>(Kind::Shared);
    static const Type& type = MakeType("Shared", shape);
    return type;
}

// All links are alike: their operations know nothing of the record.
extern const ValueOperations linkValue;
extern const HolderOperations linkHolder;

template<class T> const Type& DescribeType(Tag<Ref<T>>) {
    static constexpr TypeShape shape = HolderShape<Ref<T>, T>(Kind::Link, linkValue, linkHolder);
    static const Type& type = MakeType("Ref", shape);
    return type;
}

template<class C> struct ContainerFunctions {
    static constexpr bool IsMap = requires { typename C::Key; };

    static void* Add(void* container, [[maybe_unused]] void* keyOrItem) {
        C& typed = *static_cast<C*>(container);
        if constexpr (IsMap) {
            return &typed.Add(std::move(*static_cast<typename C::Key*>(keyOrItem)), typename C::Value());
        } else if constexpr (requires { typed.Emplace(); }) {
            return &typed.Emplace();
        } else {
            typed.Add(std::move(*static_cast<typename C::Item*>(keyOrItem)));
            return nullptr;
        }
    }

    static void Reserve(void* container, int32_t count) { static_cast<C*>(container)->Reserve(count); }

    static constexpr ValueOperations value = {
        ValueFunctions<C>::Construct, nullptr, ValueFunctions<C>::Destroy, nullptr};
    static constexpr ContainerOperations container = [] {
        if constexpr (IsMap)
            return ContainerOperations{sizeof(typename C::Entry), offsetof(typename C::Entry, value), Add, Reserve};
        else
            return ContainerOperations{sizeof(typename C::Item), 0, Add, Reserve};
    }();
};

template<class C, class T> consteval TypeShape ContainerShape(Kind kind, TypeFunction key = nullptr) {
    return {.kind = kind,
        .size = sizeof(C),
        .value = &ContainerFunctions<C>::value,
        .container = &ContainerFunctions<C>::container,
        .element = &TypeOf<T>,
        .key = key};
}

template<class T> const Type& DescribeType(Tag<List<T>>) {
    static constexpr TypeShape shape = ContainerShape<List<T>, T>(Kind::List);
    static const Type& type = MakeType("List", shape);
    return type;
}
template<class T> const Type& DescribeType(Tag<Set<T>>) {
    static constexpr TypeShape shape = ContainerShape<Set<T>, T>(Kind::Set);
    static const Type& type = MakeType("Set", shape);
    return type;
}
template<class K, class V> const Type& DescribeType(Tag<Map<K, V>>) {
    static constexpr TypeShape shape = ContainerShape<Map<K, V>, V>(Kind::Map, &TypeOf<K>);
    static const Type& type = MakeType("Map", shape);
    return type;
}

} // namespace Engine
