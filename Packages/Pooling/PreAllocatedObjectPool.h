#pragma once
#include "Types/Exception.h"

namespace Kvd::Qel::Utils {

// The base of pools of plain objects. The object that came back last is handed out first. Not used by the game.
template<class TArgs, class T> class PreAllocatedObjectPool {
public:
    // Reserves room for so many idle objects, but makes none.
    explicit PreAllocatedObjectPool(size_t capacity) { _pool->reserve(capacity); }
    virtual ~PreAllocatedObjectPool() = default;

    // Takes an idle object, or makes one. Throws after Dispose, as ReturnObject does.
    T GetInstance(const TArgs& arguments) {
        T object = Idle().empty() ? CreateInstance(arguments) : Pop();
        OnOutOfPool(object, arguments);
        return object;
    }
    void ReturnObject(T object) {
        OnPutIntoPool(object);
        Idle().push_back(std::move(object));
    }

    // Discards the idle objects; those that are handed out are not tracked.
    virtual void Dispose() {
        while (_pool && !_pool->empty()) OnPoolDispose(Pop());
        _pool.reset();
    }

protected:
    virtual T CreateInstance(const TArgs& arguments) = 0;
    virtual void OnOutOfPool(T&, const TArgs&) {}
    virtual void OnPutIntoPool(T&) {}
    virtual void OnPoolDispose(T) {}

private:
    std::vector<T>& Idle() { return _pool ? *_pool : throw InvalidOperationException("The pool has been disposed."); }
    T Pop() {
        T object = std::move(_pool->back());
        _pool->pop_back();
        return object;
    }

    std::optional<std::vector<T>> _pool{std::in_place};
};

} // namespace Kvd::Qel::Utils
