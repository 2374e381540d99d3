#include "Scene/ComponentLoop.h"

namespace Engine {

void ComponentLoop::Add(Component& component) {
    auto& indices = component._loopIndices;
    _fixedUpdates.Add(component, indices.fixedUpdate);
    _updates.Add(component, indices.update);
    _lateUpdates.Add(component, indices.lateUpdate);
    if (component._isStarted) return;
    indices.start = static_cast<int32_t>(_new.size());
    _new.push_back(&component);
}

void ComponentLoop::Remove(Component& component) {
    auto& indices = component._loopIndices;
    _fixedUpdates.Remove(indices.fixedUpdate);
    _updates.Remove(indices.update);
    _lateUpdates.Remove(indices.lateUpdate);
    if (indices.start >= 0) _new[std::exchange(indices.start, -1)] = nullptr;
}

void ComponentLoop::StartNew() {
    // A start may bring in further components; they start at once, too.
    for (size_t i = 0; i < _new.size(); i++) {
        Component* component = _new[i];
        if (!component) continue;
        component->_loopIndices.start = -1;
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
