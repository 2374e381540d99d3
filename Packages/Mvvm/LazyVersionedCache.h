#pragma once
#include "Mvvm/Versioned.h"

namespace Kvd::Fyr::Meta {

// Like a ValueQuery, but the function gets the previous value, so that it can refill a list in place. Not used by the
// game.
template<class T> class LazyVersionedCache {
public:
    LazyVersionedCache(std::function<T(T previous)> updateFunc, const Mvvm::IVersioned& versioned)
        : _updateFunc(std::move(updateFunc)), _versioned(versioned) {}

    const T& Value() { return _version == _versioned.version() ? _value : forcedUpdated(); }
    const T& forcedUpdated() {
        const int32_t version = _versioned.version();
        _version.reset(); // a refill that fails is tried again
        _value = _updateFunc(std::move(_value));
        _version = version;
        return _value;
    }

private:
    const std::function<T(T)> _updateFunc;
    const Mvvm::IVersioned& _versioned;
    std::optional<int32_t> _version;
    T _value{};
};

} // namespace Kvd::Fyr::Meta
