#pragma once
#include "Types/DescribeValues.h"

namespace Engine {

// An immutable value of any described type, or none. Small values are stored inline, larger ones are shared.
class Any {
public:
    Any() = default;
    Any(std::nullptr_t) {}
    template<TextLike T> Any(const T& text) : Any(String(text)) {}
    template<class T, class V = std::remove_cvref_t<T>>
    requires(!std::same_as<V, Any> && !TextLike<T> && std::constructible_from<V, T>)
    Any(T&& value) {
        if constexpr (IsSmall<V>) {
            new (_storage) V(std::forward<T>(value));
        } else {
            new (_storage) std::shared_ptr<const void>(std::make_shared<V>(std::forward<T>(value)));
        }
        _type = &TypeOf<V>();
        _operations = &(IsSmall<V> ? ValueOperationsOf<V> : ValueOperationsOf<std::shared_ptr<const void>>);
    }
    // Takes over a value that was made at run time.
    Any(OwnedValue value) {
        const Type* type = value.get_deleter().type;
        new (_storage) std::shared_ptr<const void>(std::move(value));
        _type = type;
        _operations = &ValueOperationsOf<std::shared_ptr<const void>>;
    }
    // A copy of a value whose type is known at run time only.
    Any(const Type& type, const void* value);
    Any(const Any& other) : _type(other._type), _operations(other._operations) {
        if (_type) _operations->copy(_storage, other._storage);
    }
    Any(Any&& other) noexcept { Swap(other); }
    Any& operator=(Any other) noexcept {
        Swap(other);
        return *this;
    }
    ~Any() {
        if (_type) _operations->destroy(_storage);
    }

    bool IsNull() const { return !_type; }
    // Returns the type of its value; throws when it is empty.
    const Type& GetType() const;

    // The value when it is of this type, or nullptr.
    template<class T> const T* As() const { return _type == &TypeOf<T>() ? static_cast<const T*>(Data()) : nullptr; }
    template<class T> const T& Get() const {
        if (const T* value = As<T>()) return *value;
        ThrowCast(TypeOf<T>());
    }
    // Copies a value unless it already holds an equal one. Returns whether it changed.
    bool Change(const Type& type, const void* value);

    const void* Data() const { return IsShared() ? static_cast<const void*>(Shared().get()) : _storage; }

    // Equal values of one type.
    friend bool operator==(const Any& a, const Any& b);

private:
    // Inline values are trivially relocatable, so they are swapped as bytes.
    void Swap(Any& other) noexcept {
        std::swap(_storage, other._storage);
        std::swap(_type, other._type);
        std::swap(_operations, other._operations);
    }

    template<class V> static constexpr bool IsSmall = sizeof(V) <= 16 && alignof(V) <= 8 && ValueOperationsOf<V>.copy;

    const std::shared_ptr<const void>& Shared() const {
        return *reinterpret_cast<const std::shared_ptr<const void>*>(_storage);
    }
    bool IsShared() const { return _operations == &ValueOperationsOf<std::shared_ptr<const void>>; }
    [[noreturn]] void ThrowCast(const Type& wanted) const;

    alignas(8) std::byte _storage[16] = {};
    const Type* _type = nullptr;
    const ValueOperations* _operations = nullptr;
};

const Type& DescribeType(Tag<Any>);

} // namespace Engine
