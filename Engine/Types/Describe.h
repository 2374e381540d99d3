#pragma once
#include "Types/DescribeValues.h"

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
        static const ::Engine::Type& type = ::Engine::TypeBuilder<Self>(#T) __VA_ARGS__.Done();                        \
        return type;                                                                                                   \
    }                                                                                                                  \
    static const ::Engine::TypeEntry ENGINE_JOIN(described, __LINE__)(                                                 \
        ::Engine::FullName<T>(), #T, typeid(T), &::Engine::TypeOf<T>);

#define BASE(B) .template Base<B>()
#define INTERFACES(...) ENGINE_EACH(BASE, __VA_ARGS__)
#define FIELDS(...) .Fields({ENGINE_EACH(ENGINE_FIELD, __VA_ARGS__)})
#define PROPERTIES(...) ENGINE_EACH(ENGINE_PROPERTY, __VA_ARGS__)
#define ACTIONS(...) ENGINE_EACH(ENGINE_ACTION, __VA_ARGS__)
#define VALUES(...) ENGINE_EACH(ENGINE_VALUE, __VA_ARGS__)
#define UNIQUE(...) .Mark(::Engine::Marker::Unique, #__VA_ARGS__)
#define VOLATILE(...) .Mark(::Engine::Marker::Volatile, #__VA_ARGS__)
#define IMMUTABLE(...) .Mark(::Engine::Marker::Immutable, #__VA_ARGS__)

#define ENGINE_FIELD(f) {#f, &::Engine::TypeOf<std::remove_const_t<decltype(Self::f)>>, offsetof(Self, f)},
#define ENGINE_PROPERTY(f)                                                                                             \
    .Property(#f, []<class S>(S*) -> decltype(&S::f) { return &S::f; }, []<class S>(S& self) -> decltype(self.f()) {   \
        return self.f();                                                                                               \
    }, []<class S, class V>(S& self, const V& value) -> decltype(void(self.f(value))) { self.f(value); })
#define ENGINE_ACTION(a) .template Action<&Self::a>(#a)
#define ENGINE_VALUE(v) .Value(#v, Self::v)

// Applies a macro to each argument, up to 340.
#define ENGINE_EACH(macro, ...) __VA_OPT__(ENGINE_E1(ENGINE_STEP(macro, __VA_ARGS__)))
#define ENGINE_STEP(macro, first, ...) macro(first) __VA_OPT__(ENGINE_AGAIN ENGINE_PARENTHESES(macro, __VA_ARGS__))
#define ENGINE_AGAIN() ENGINE_STEP
#define ENGINE_PARENTHESES ()
#define ENGINE_E1(...) ENGINE_E2(ENGINE_E2(ENGINE_E2(ENGINE_E2(__VA_ARGS__))))
#define ENGINE_E2(...) ENGINE_E3(ENGINE_E3(ENGINE_E3(ENGINE_E3(__VA_ARGS__))))
#define ENGINE_E3(...) ENGINE_E4(ENGINE_E4(ENGINE_E4(ENGINE_E4(__VA_ARGS__))))
#define ENGINE_E4(...) ENGINE_E5(ENGINE_E5(ENGINE_E5(ENGINE_E5(__VA_ARGS__))))
#define ENGINE_E5(...) __VA_ARGS__
#define ENGINE_JOIN(a, b) ENGINE_JOIN_AGAIN(a, b)
#define ENGINE_JOIN_AGAIN(a, b) a##b

namespace Engine {

// The part of the work that needs no knowledge of the class; thousands of classes share it.
class TypeBuilderBase {
public:
    struct DataMember {
        const char* name;
        TypeFunction type;
        size_t offset;
    };

    const Type& Done() const { return _type; }

protected:
    TypeBuilderBase(std::string_view ownName, std::string_view fullName, Kind kind, uint32_t size);

    Member& Add(std::string_view name, TypeFunction type, int64_t offset, Marker marker);
    void AddFields(std::initializer_list<DataMember> fields);
    void AddBase(TypeFunction type, void* (*cast)(void*), int32_t offset);
    void AddAction(std::string_view name, TypeFunction argument, void (*call)(void*, const void*));
    void AddValue(std::string_view name, int64_t value);
    void Mark(Marker marker, std::string_view names);

    Type& _type;
};

template<class T> class TypeBuilder : public TypeBuilderBase {
public:
    explicit TypeBuilder(std::string_view ownName)
        : TypeBuilderBase(ownName, FullName<T>(), std::is_enum_v<T> ? Kind::Enum : Kind::Object, sizeof(T)) {
        _type.isAbstract = std::is_abstract_v<T>;
        if constexpr (std::is_enum_v<T>) _type.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
        if constexpr (!std::is_abstract_v<T>) _type.value = &ValueOperationsOf<T>;
    }

    template<class B> TypeBuilder&& Base() && {
        auto cast = [](void* object) -> void* { return static_cast<B*>(static_cast<T*>(object)); };
        int32_t offset = -1;
        if constexpr (requires(B* base) { static_cast<T*>(base); }) {
            alignas(T) static char place[sizeof(T)];
            offset = static_cast<int32_t>(static_cast<char*>(cast(place)) - place);
        }
        AddBase(&TypeOf<B>, cast, offset);
        return std::move(*this);
    }

    TypeBuilder&& Fields(std::initializer_list<DataMember> fields) && {
        AddFields(fields);
        return std::move(*this);
    }

    template<class D, class G, class S> TypeBuilder&& Property(std::string_view name, D data, G, S) && {
        if constexpr (requires { std::enable_if_t<std::is_member_object_pointer_v<decltype(data((T*)nullptr))>>(); }) {
            AddData(name, data((T*)nullptr));
        } else {
            using R = std::invoke_result_t<G, T&>;
            using V = std::remove_cvref_t<R>;
            Member& member = Add(name, &TypeOf<V>, -1, Marker::Property);
            member.get = [](void* self, void* buffer) -> const void* {
                if constexpr (std::is_reference_v<R>)
                    return &G()(*static_cast<T*>(self));
                else
                    return new (buffer) V(G()(*static_cast<T*>(self)));
            };
            if constexpr (std::invocable<S, T&, const V&>)
                member.set = [](void* self, const void* value) {
                    S()(*static_cast<T*>(self), *static_cast<const V*>(value));
                };
        }
        return std::move(*this);
    }

    template<auto Function> TypeBuilder&& Action(std::string_view name) && {
        AddCall<Function>(name, Function);
        return std::move(*this);
    }

    TypeBuilder&& Value(std::string_view name, T value) && {
        AddValue(name, static_cast<int64_t>(value));
        return std::move(*this);
    }

    TypeBuilder&& Mark(Marker marker, std::string_view names) && {
        TypeBuilderBase::Mark(marker, names);
        return std::move(*this);
    }

private:
    // A pointer to a data member is its distance from the start of the object.
    template<class V, class C> static int64_t Offset(V C::* field) {
        V T::* own = field;
        return std::bit_cast<int64_t>(own);
    }
    template<class V, class C> void AddData(std::string_view name, V C::* field) {
        Add(name, &TypeOf<std::remove_const_t<V>>, Offset(field), Marker::Property);
    }

    template<auto Function, class R, class C> void AddCall(std::string_view name, R (C::*)()) {
        AddAction(name, nullptr, [](void* self, const void*) { (void)(static_cast<T*>(self)->*Function)(); });
    }
    template<auto Function, class R, class C, class A> void AddCall(std::string_view name, R (C::*)(A)) {
        using V = std::remove_cvref_t<A>;
        AddAction(name, &TypeOf<V>, [](void* self, const void* argument) {
            (void)(static_cast<T*>(self)->*Function)(*static_cast<const V*>(argument));
        });
    }
};

} // namespace Engine
