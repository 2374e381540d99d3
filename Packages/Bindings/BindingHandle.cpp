#include "Bindings/BindingHandle.h"

#include "Scene/Application.h"
#include "Streams/FirstError.h"

namespace Kvd::Mvvm {

BindingHandle& BindingHandle::operator=(BindingHandle&& other) noexcept {
    auto parts = std::move(other._parts);
    Guard([this] { Dispose(); });
    _parts = std::move(parts);
    return *this;
}

void BindingHandle::Add(BindingHandle&& other) {
    std::move(other._parts.begin(), other._parts.end(), std::back_inserter(_parts));
    other._parts.clear();
}

void BindingHandle::Update() const {
    for (size_t i = 0; i < _parts.size(); i++) { // it may be disposed meanwhile
        const std::shared_ptr<Part> part = _parts[i];
        Guard(part->update);
    }
}

void BindingHandle::Dispose() {
    FirstError errors;
    for (const auto& part : std::exchange(_parts, {})) errors.Guard([&] { part->binding.Dispose(); });
    errors.Raise();
}

Disposable UpdateEveryFrame(BindingHandle view) {
    const auto shared = std::make_shared<BindingHandle>(std::move(view));
    auto frames = std::make_shared<Disposable>(
        Application::Get().Frames(Phase::Update).Subscribe([shared](float) { shared->Update(); }));
    return Disposable([shared, frames] {
        frames->Dispose();
        shared->Dispose();
    });
}

} // namespace Kvd::Mvvm
