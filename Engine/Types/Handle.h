#pragma once
#include "Types/DescribeValues.h"

namespace Engine {

class EngineObject;

// The control block of handles; it outlives its object while any handle refers to it.
struct ObjectLife {
    EngineObject* object;
    int32_t handles = 0;
};

// The base of scene objects, components, textures and sounds: objects that are destroyed explicitly, whatever still
// refers to them.
class EngineObject {
public:
    EngineObject();
    EngineObject(const EngineObject&) = delete;
    EngineObject& operator=(const EngineObject&) = delete;
    virtual ~EngineObject() { ClearHandles(); }

    // Unique while the program runs, and never used again.
    int32_t InstanceId() const { return _id; }

    ObjectLife& Life() const;

protected:
    // Makes all handles to it null.
    void ClearHandles();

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

    // Returns the object as its base; nullptr when there is none or it is destroyed.
    EngineObject* Object() const { return _life ? _life->object : nullptr; }
    // Returns the same kind of reference to another object of exactly the same class.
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

// A weak reference to an engine object, or to an interface of one. It becomes null when the object is destroyed;
// dereferencing it then throws.
template<class T> class Handle : public HandleBase {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* object) : HandleBase(AsEngineObject(object), const_cast<std::remove_const_t<T>*>(object)) {}
    template<std::derived_from<T> D> Handle(const Handle<D>& other) : Handle(static_cast<T*>(other.Get())) {}

    T* Get() const { return *this ? static_cast<T*>(_pointer) : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!*this) ThrowNullReference();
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
