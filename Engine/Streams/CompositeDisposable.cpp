#include "Streams/CompositeDisposable.h"

#include "Streams/FirstError.h"

namespace Engine {

void Counted::LetGo() {
    if (--_holders == 0) delete this;
}

Disposable& Disposable::operator=(Disposable&& other) noexcept {
    Disposable taken(std::move(other));
    std::swap(_held, taken._held);
    return *this;
}

Disposable::~Disposable() {
    if (_held) Guard([&] { Dispose(); });
}

void Disposable::Dispose() {
    if (const Held<Counted> held = std::move(_held)) held->Dispose();
}

CompositeDisposable::~CompositeDisposable() {
    Guard([&] { CompositeDisposable::Dispose(); });
}

void CompositeDisposable::Add(Disposable&& item) {
    if (_isDisposed) return item.Dispose();
    _items.push_back(std::move(item));
}

void CompositeDisposable::Dispose() {
    _isDisposed = true;
    Clear();
}

void CompositeDisposable::Clear() {
    std::vector<Disposable> items = std::move(_items); // letting go of one may end the life of this composite
    FirstError errors;
    for (Disposable& item : items) errors.Guard([&] { item.Dispose(); });
    errors.Raise();
}

} // namespace Engine
