#pragma once
#include "Types/DescribeValues.h"

namespace Engine {

class EngineObject;

// What remains of an engine object when it is gone; lives as long as a handle looks at it.
struct ObjectLife {
    EngineObject* object;
    int32_t handles = 0;
};

// Scene objects, components, textures, sounds: what exists until it is destroyed, whoever still refers to it.
class EngineObject {
public:
    EngineObject();
    EngineObject(const EngineObject&) = delete;
    EngineObject& operator=(const EngineObject&) = delete;
    virtual ~EngineObject() { EndLife(); }

    // Unique while the program runs, and never used again.
    int32_t InstanceId() const { return _id; }

    ObjectLife& Life() const;

protected:
    // From now on handles read as none.
    void EndLife();

private:
    int32_t _id;
    mutable ObjectLife* _life = nullptr;
};

class HandleBase {
public:
    HandleBase() = default;
    HandleBase(const EngineObject* object, void* pointer) : _pointer(pointer) {
        if (object) Take(&object->Life());
    }
    HandleBase(const HandleBase& other) : _pointer(other._pointer) { Take(other._life); }
    HandleBase& operator=(HandleBase other) noexcept {
        std::swap(_life, other._life);
        std::swap(_pointer, other._pointer);
        return *this;
    }
    ~HandleBase() {
        if (_life && --_life->handles == 0 && !_life->object) delete _life;
    }

    // The object itself, whatever it is referred to as; nullptr when there is none or it is gone.
    EngineObject* Object() const { return _life ? _life->object : nullptr; }
    // The same reference to another object of exactly the same class.
    HandleBase Redirect(const EngineObject& other) const;

    explicit operator bool() const { return Object(); }
    friend bool operator==(const HandleBase& a, const HandleBase& b) { return a.Object() == b.Object(); }
    uint32_t Hash() const { return Hasher<ObjectLife*>()(_life); }

protected:
    void* _pointer = nullptr;

private:
    void Take(ObjectLife* life) {
        _life = life;
        if (_life) _life->handles++;
    }

    ObjectLife* _life = nullptr;
};

// A reference to an engine object, or to one as an interface, that may be destroyed at any time; it then reads as none,
// and reaching through it is an error, not a crash.
template<class T> class Handle : public HandleBase {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* object) : HandleBase(AsEngineObject(object), const_cast<std::remove_const_t<T>*>(object)) {}
    template<std::derived_from<T> D> Handle(const Handle<D>& other) : Handle(static_cast<T*>(other.Get())) {}

    T* Get() const { return *this ? static_cast<T*>(_pointer) : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) throw NullReferenceException();
        return *static_cast<T*>(_pointer);
    }

private:
    static const EngineObject* AsEngineObject(T* object) {
        if constexpr (std::derived_from<T, EngineObject>)
            return object;
        else
            return dynamic_cast<const EngineObject*>(object);
    }
};

template<class T> const Type& DescribeType(Tag<Handle<T>>) {
    static constexpr TypeShape shape = HolderShape<Handle<T>, T>(Kind::Handle, ValueOperationsOf<HandleBase>);
    static const Type& type = MakeType("Handle", shape);
    return type;
}

} // namespace Engine
