#pragma once

namespace Engine {

// Lives as long as somebody holds it. Streams belong to the main thread, so plain counting does.
class Counted {
public:
    Counted() = default;
    Counted(const Counted&) = delete;
    virtual ~Counted() = default;

    // What a Disposable asks of it to let go.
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
