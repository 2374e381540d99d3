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

template<class T> struct ValueFunctions {
    static void Construct(void* at) { new (at) T(); }
    static void Copy(void* at, const void* from) { new (at) T(*static_cast<const T*>(from)); }
    static void Destroy(void* at) { std::destroy_at(static_cast<T*>(at)); }
    static bool Equal(const void* a, const void* b) { return *static_cast<const T*>(a) == *static_cast<const T*>(b); }

    static constexpr ValueOperations Make() {
        ValueOperations operations{.destroy = Destroy};
        if constexpr (std::is_default_constructible_v<T>) operations.construct = Construct;
        if constexpr (std::is_copy_constructible_v<T>) operations.copy = Copy;
        if constexpr (std::equality_comparable<T>) operations.equal = Equal;
        return operations;
    }
};
template<class T> constexpr ValueOperations ValueOperationsOf = ValueFunctions<T>::Make();

template<class T> Type MakeType(Kind kind, String name) {
    return {.name = name, .fullName = name, .kind = kind, .size = sizeof(T), .value = &ValueOperationsOf<T>};
}

// "List<HeroRef>"
template<class T, class E> Type MakeTypeOf(Kind kind, const char* name) {
    Type type = MakeType<T>(kind, name + ("<" + TypeOf<E>().name + ">"));
    type.element = &TypeOf<E>;
    return type;
}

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

template<TypedId T> const Type& DescribeType(Tag<T>) {
    static const Type& type = *new Type(MakeType<T>(Kind::Id, ShortName(FullName<T>())));
    return type;
}

// Pointers, links and handles.
template<class H, class T> struct HolderFunctions {
    static T* Pointer(const void* holder) {
        const H& own = *static_cast<const H*>(holder);
        if constexpr (requires { own.get(); })
            return own.get();
        else
            return const_cast<T*>(own.Get());
    }
    static void* Get(const void* holder) { return Pointer(holder); }
    static void Hold(void* holder, void* object) { *static_cast<H*>(holder) = H(static_cast<T*>(object)); }
    static ExactObject Exact(const void* holder) { return ExactOf(*Pointer(holder)); }

    static constexpr HolderOperations operations = {Get, Hold, nullptr, Exact};
};

template<class T> struct HolderFunctions<std::optional<T>, T> {
    static void* Get(const void* holder) {
        auto& own = *static_cast<std::optional<T>*>(const_cast<void*>(holder));
        return own ? &*own : nullptr;
    }
    static void Clear(void* holder, void*) { static_cast<std::optional<T>*>(holder)->reset(); }
    static void* Make(void* holder) { return &static_cast<std::optional<T>*>(holder)->emplace(); }
    static ExactObject Exact(const void* holder) { return {&TypeOf<T>(), Get(holder)}; }

    static constexpr HolderOperations operations = {Get, Clear, Make, Exact};
};

template<class H, class T> const Type& DescribeHolder(Kind kind, const char* name) {
    static const Type& type = [&]() -> const Type& {
        Type& made = *new Type(MakeTypeOf<H, T>(kind, name));
        made.holder = &HolderFunctions<H, T>::operations;
        return made;
    }();
    return type;
}

template<class T> const Type& DescribeType(Tag<std::optional<T>>) {
    return DescribeHolder<std::optional<T>, T>(Kind::Optional, "Optional");
}
template<class T> const Type& DescribeType(Tag<std::unique_ptr<T>>) {
    return DescribeHolder<std::unique_ptr<T>, T>(Kind::Owner, "Unique");
}
template<class T> const Type& DescribeType(Tag<std::shared_ptr<T>>) {
    return DescribeHolder<std::shared_ptr<T>, T>(Kind::Shared, "Shared");
}
template<class T> const Type& DescribeType(Tag<Ref<T>>) { return DescribeHolder<Ref<T>, T>(Kind::Link, "Ref"); }

template<class C> struct ContainerFunctions {
    static constexpr bool IsMap = requires { typename C::Value; };
    static constexpr bool IsList = requires(C items) { items[0]; };

    static int32_t Count(const void* container) {
        const C& own = *static_cast<const C*>(container);
        return own.IsNull() ? -1 : own.Count();
    }
    static void Reset(void* container, bool isAbsent) { *static_cast<C*>(container) = isAbsent ? C(nullptr) : C(); }
    static void Each(const void* container, void* context, ContainerOperations::Visit visit) {
        for (const auto& item : *static_cast<const C*>(container)) {
            if constexpr (IsMap)
                visit(context, &item.key, &item.value);
            else
                visit(context, nullptr, &item);
        }
    }
    static void* Add(void* container, [[maybe_unused]] void* keyOrItem) {
        C& own = *static_cast<C*>(container);
        if constexpr (IsMap) {
            return &own.Add(std::move(*static_cast<typename C::Key*>(keyOrItem)), typename C::Value());
        } else if constexpr (IsList) {
            return &own.Emplace();
        } else {
            own.Add(std::move(*static_cast<typename C::Item*>(keyOrItem)));
            return nullptr;
        }
    }

    static constexpr ContainerOperations operations = {Count, Reset, Each, Add};
};

template<class C, class E> Type& MakeContainer(Kind kind, const char* name) {
    Type& type = *new Type(MakeTypeOf<C, E>(kind, name));
    type.container = &ContainerFunctions<C>::operations;
    return type;
}

template<class T> const Type& DescribeType(Tag<List<T>>) {
    static const Type& type = MakeContainer<List<T>, T>(Kind::List, "List");
    return type;
}
template<class T> const Type& DescribeType(Tag<Set<T>>) {
    static const Type& type = MakeContainer<Set<T>, T>(Kind::Set, "Set");
    return type;
}
template<class K, class V> const Type& DescribeType(Tag<Map<K, V>>) {
    static const Type& type = []() -> const Type& {
        Type& made = MakeContainer<Map<K, V>, V>(Kind::Map, "Map");
        made.key = &TypeOf<K>;
        return made;
    }();
    return type;
}

} // namespace Engine
