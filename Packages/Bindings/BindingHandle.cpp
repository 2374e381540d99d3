#include "Bindings/BindingHandle.h"

#include "Scene/Application.h"
#include "Streams/FirstError.h"

namespace Kvd::Mvvm {

void BindingHandle::Add(BindingHandle&& other) {
    if (!_parts) _parts = std::make_shared<Parts>();
    if (!other._parts) return;
    std::move(other._parts->begin(), other._parts->end(), std::back_inserter(*_parts));
    other._parts = nullptr;
}

void BindingHandle::Update() const {
    const std::shared_ptr<Parts> parts = _parts;
    for (size_t i = 0; parts && i < parts->size(); i++) {
        const std::shared_ptr<Part> part = (*parts)[i];
        Guard(part->update);
    }
}

void BindingHandle::Dispose() {
    const std::shared_ptr<Parts> parts = std::exchange(_parts, nullptr);
    if (!parts) return;
    FirstError errors;
    for (const auto& part : std::exchange(*parts, {})) errors.Guard([&] { part->binding.Dispose(); });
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
