#pragma once
#include "Mvvm/Versioned.h"

namespace Kvd::Mvvm {

// A value that a view model works out again only when a version has changed, or just once without one. After an error
// the next look tries again.
template<class T> class ValueQuery {
public:
    // Makes a query that always has this value.
    explicit ValueQuery(T value) : _value(std::move(value)) { _versions.Update(); }
    ValueQuery(std::function<T()> getter, VersionSource versions)
        : _getter(std::move(getter)), _versions(std::move(versions)) {}
    // Made from a value of the model, and made anew only when that is another one: so a view keeps its view model.
    template<std::invocable G, class C> requires std::invocable<C, std::invoke_result_t<G>>
    ValueQuery(G getter, C converter, VersionSource versions)
        : ValueQuery(
              [this, getter = std::move(getter), converter = std::move(converter),
                  last = std::optional<std::remove_cvref_t<std::invoke_result_t<G>>>()]() mutable -> T {
                  auto model = getter();
                  if (last && *last == model) return _value;
                  T made = converter(model);
                  last = std::move(model);
                  return made;
              },
              std::move(versions)) {}
    ValueQuery(const ValueQuery&) = delete;
    ValueQuery& operator=(const ValueQuery&) = delete;

    const T& value() const {
        _versions.Update([this] { _value = _getter(); });
        return _value;
    }

private:
    std::function<T()> _getter;
    mutable VersionTracker _versions;
    mutable T _value{};
};

} // namespace Kvd::Mvvm
