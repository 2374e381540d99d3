#pragma once
#include "Types/DescribeValues.h"
#include "Types/Each.h"

// Describes a type once, for everything that works on types at run time: JSON, content, saved state, bindings,
// animation.
//
//     DESCRIBE(HeroSkinRef, BASE(InventoryRef) PROPERTIES(icon, lidName) FIELDS(heroRef) UNIQUE(heroRef))
//     DESCRIBE(QuestStatus, VALUES(Pending, Started, Completed))
//
// It stands in a source file, in the type's own namespace. A property is a data member, or a function name() that may
// have a name(value) beside it.
#define DESCRIBE(T, ...)                                                                                               \
    const ::Engine::Type& DescribeType(::Engine::Tag<T>) {                                                             \
        using Self = T;                                                                                                \
        static const ::Engine::Type& type =                                                                            \
            ::Engine::TypeBuilder(::Engine::FullName<Self>(), #T, ::Engine::ClassShape<Self>()) __VA_ARGS__.Done();    \
        return type;                                                                                                   \
    }                                                                                                                  \
    static const ::Engine::TypeEntry ENGINE_JOIN(described, __COUNTER__)(                                              \
        ::Engine::FullName<T>(), #T, typeid(T), &::Engine::TypeOf<T>);

#define BASE(B) .Base(::Engine::PartOf<Self, B>())
#define INTERFACES(...) ENGINE_EACH(BASE, __VA_ARGS__)
#define FIELDS(...) .Members({}, {ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)})
#define PROPERTIES(...) .Members(::Engine::Marker::Property, {ENGINE_EACH(ENGINE_PROPERTY, __VA_ARGS__)})
#define ACTIONS(...) .Actions({ENGINE_EACH(ENGINE_ACTION, __VA_ARGS__)})
#define VALUES(...) .Values({ENGINE_EACH(ENGINE_VALUE, __VA_ARGS__)})
#define UNIQUE(...) .Mark(::Engine::Marker::Unique, #__VA_ARGS__)
#define VOLATILE(...) .Mark(::Engine::Marker::Volatile, #__VA_ARGS__)
#define IMMUTABLE(...) .Mark(::Engine::Marker::Immutable, #__VA_ARGS__)

#define ENGINE_FIELD(f) {{#f}, &::Engine::TypeOf<std::remove_const_t<decltype(Self::f)>>, offsetof(Self, f)},
#define ENGINE_PROPERTY(f)                                                                                             \
    []<class S>(S*) -> ::Engine::Member {                                                                              \
        if constexpr (requires(S& self) { self.f; }) {                                                                 \
            return {{#f}, &::Engine::TypeOf<std::remove_const_t<decltype(S::f)>>, offsetof(S, f)};                     \
        } else {                                                                                                       \
            using V = std::remove_cvref_t<decltype(std::declval<S&>().f())>;                                           \
            ::Engine::Member member = {{#f}, &::Engine::TypeOf<V>};                                                    \
            member.getter = [](void* self, void* place) ENGINE_PLAIN -> const void* {                                  \
                return ::Engine::Placed(static_cast<S*>(self)->f(), place);                                            \
            };                                                                                                         \
            if constexpr (requires(S& self, const V& value) { self.f(value); }) {                                      \
                member.setter = [](void* self, const void* value) ENGINE_PLAIN -> void {                               \
                    S& own = *static_cast<S*>(self);                                                                   \
                    own.f(*static_cast<const V*>(value));                                                              \
                };                                                                                                     \
            }                                                                                                          \
            return member;                                                                                             \
        }                                                                                                              \
    }(static_cast<Self*>(nullptr)),
#define ENGINE_ACTION(a) ::Engine::ToAction<Self, &Self::a>(#a, decltype(::Engine::SignatureOf(&Self::a)){}),
#define ENGINE_VALUE(v) {#v, static_cast<int64_t>(Self::v)},

// Leaves out the sanitizers' checks in the thousands of small functions made here, where they would be most of the
// code.
#define ENGINE_PLAIN __attribute__((no_sanitize("address", "undefined")))

#define ENGINE_JOIN(a, b) ENGINE_JOIN_AGAIN(a, b)
#define ENGINE_JOIN_AGAIN(a, b) a##b

namespace Engine {

class TypeBuilder {
public:
    TypeBuilder(std::string_view fullName, std::string_view ownName, const TypeShape& shape);

    TypeBuilder& Base(const BaseType& base);
    TypeBuilder& Members(Marker marker, std::initializer_list<Member> members);
    TypeBuilder& Actions(std::initializer_list<Action> actions);
    TypeBuilder& Values(std::initializer_list<std::pair<const char*, int64_t>> values);
    TypeBuilder& Mark(Marker marker, std::string_view names);
    const Type& Done();

private:
    template<class T> void Inherit(std::vector<T> Type::* list);

    Type& _type;
};

template<class T> consteval TypeShape ClassShape() {
    static_assert(alignof(T) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__);
    TypeShape shape = {.kind = std::is_enum_v<T> ? Kind::Enum : Kind::Object, .size = sizeof(T)};
    if constexpr (std::is_enum_v<T>) shape.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
    if constexpr (!std::is_abstract_v<T>) shape.value = &ValueOperationsOf<T>;
    if constexpr (std::is_polymorphic_v<T>)
        shape.findExact = [](void* object) ENGINE_PLAIN -> std::pair<const std::type_info*, void*> {
            return {&typeid(*static_cast<T*>(object)), dynamic_cast<void*>(static_cast<T*>(object))};
        };
    if constexpr (std::is_default_constructible_v<T> && requires(T& object) { object.weak_from_this(); })
        shape.makeShared = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    return shape;
}

template<class T, class B> BaseType PartOf() {
    static_assert(std::has_virtual_destructor_v<B> || !std::is_destructible_v<B>,
        "An owner may know an object by its base only: give the base a virtual destructor.");
    if constexpr (requires(B* base) { static_cast<T*>(base); }) {
        // The offset of a base is the same in every object, so a fake address finds it.
        T* object = reinterpret_cast<T*>(uintptr_t{1} << 16);
        return {&TypeOf<B>(),
            int32_t(reinterpret_cast<char*>(static_cast<B*>(object)) - reinterpret_cast<char*>(object)), nullptr,
            nullptr};
    } else {
        return {
            &TypeOf<B>(), 0, [](void* object) -> void* { return static_cast<B*>(static_cast<T*>(object)); }, nullptr};
    }
}

// Returns the address of a returned value: that of a reference, or `place`, into which any other is moved.
template<class V> const void* Placed(V&& value, void* place) {
    if constexpr (std::is_lvalue_reference_v<V>) {
        return &value;
    } else {
        static_assert(sizeof(V) <= MemberValue::LargestCopy, "Return so large a value by reference.");
        return new (place) std::remove_const_t<V>(std::move(value));
    }
}

// The type of a member function as one of a plain function.
template<class C, class R, class... A> auto SignatureOf(R (C::*)(A...)) -> R (*)(A...);
template<class C, class R, class... A> auto SignatureOf(R (C::*)(A...) const) -> R (*)(A...);

template<class T, auto Function, class R> Action ToAction(const char* name, R (*)()) {
    return {{name}, nullptr, [](void* self, const void*) { (void)(static_cast<T*>(self)->*Function)(); }};
}
template<class T, auto Function, class R, class A> Action ToAction(const char* name, R (*)(A)) {
    using V = std::remove_cvref_t<A>;
    return {{name}, &TypeOf<V>, [](void* self, const void* argument) {
        (void)(static_cast<T*>(self)->*Function)(*static_cast<const V*>(argument));
    }};
}

} // namespace Engine
