#pragma once

namespace Engine {

// An intrusive reference count. It is not thread-safe: streams belong to the main thread.
class Counted {
public:
    Counted() = default;
    Counted(const Counted&) = delete;
    virtual ~Counted() = default;

    // Called by a Disposable that holds it.
    virtual void Dispose() {}

    void Hold() { _holders++; }
    void LetGo();

private:
    int32_t _holders = 0;
};

template<class T> class Held {
public:
    Held() = default;
    Held(T* object) : _object(object) {
        if (_object) _object->Hold();
    }
    template<class U> Held(const Held<U>& other) : Held(other.Get()) {}
    Held(const Held& other) : Held(other._object) {}
    Held(Held&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    Held& operator=(Held other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }
    ~Held() {
        if (_object) _object->LetGo();
    }

    T* Get() const { return _object; }
    T* operator->() const { return _object; }
    T& operator*() const { return *_object; }
    explicit operator bool() const { return _object; }

private:
    T* _object = nullptr;
};

} // namespace Engine
