#include "Scene/ComponentLoop.h"

namespace Engine {

void ComponentLoop::Add(Component& component) {
    auto& places = component._places;
    _fixedUpdates.Add(component, places.fixedUpdate);
    _updates.Add(component, places.update);
    _lateUpdates.Add(component, places.lateUpdate);
    if (component._isStarted) return;
    places.start = static_cast<int32_t>(_new.size());
    _new.push_back(&component);
}

void ComponentLoop::Remove(Component& component) {
    auto& places = component._places;
    _fixedUpdates.Remove(places.fixedUpdate);
    _updates.Remove(places.update);
    _lateUpdates.Remove(places.lateUpdate);
    if (places.start >= 0) _new[std::exchange(places.start, -1)] = nullptr;
}

void ComponentLoop::StartNew() {
    // A start may bring in further components; they start at once, too.
    for (size_t i = 0; i < _new.size(); i++) {
        Component* component = _new[i];
        if (!component) continue;
        component->_places.start = -1;
        component->_isStarted = true;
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
    _fixedUpdates.CloseGaps();
    _updates.CloseGaps();
    _lateUpdates.CloseGaps();
}

} // namespace Engine
