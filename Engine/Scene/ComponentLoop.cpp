#include "Scene/ComponentLoop.h"

namespace Engine {

void ComponentLoop::Add(Component& component) {
    _fixedUpdates.Add(component, component._places);
    _updates.Add(component, component._places);
    _lateUpdates.Add(component, component._places);
    if (!component._isStarted) _new.push_back(&component);
}

void ComponentLoop::Remove(Component& component) {
    _fixedUpdates.Remove(component._places);
    _updates.Remove(component._places);
    _lateUpdates.Remove(component._places);
}

void ComponentLoop::StartNew() {
    // A start may bring in further components; they start at once, too.
    for (size_t i = 0; i < _new.size(); i++) {
        Component* component = _new[i].Get();
        if (!component || !component->IsActive() || std::exchange(component->_isStarted, true)) continue;
        Guard([&] { component->Start(); });
    }
    _new.clear();
}

void ComponentLoop::FixedUpdate() {
    StartNew();
    _fixedUpdates.Run();
}

void ComponentLoop::Update() {
    StartNew();
    _updates.Run();
}

void ComponentLoop::LateUpdate() {
    StartNew();
    _lateUpdates.Run();
}

} // namespace Engine
