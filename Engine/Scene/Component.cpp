#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Component, PROPERTIES(enabled))

void Component::enabled(bool value) {
    _isEnabled = value;
    UpdateActivity();
}

CancellationToken Component::WhileActive() {
    if (!_whileActive) {
        _whileActive.emplace();
        if (!_isActive) _whileActive->Cancel();
    }
    return _whileActive->Token();
}

void Component::Wake() {
    if (_isAwake || _hasEnded || !_object->IsActive()) return;
    _isAwake = true;
    Guard([this] { Awake(); });
}

void Component::UpdateActivity() {
    const bool isActive = _isEnabled && _isAwake && !_hasEnded && _object->IsActive();
    if (_isActive == isActive) return;
    _isActive = isActive;
    ComponentLoop& loop = Application::Get()._components;
    if (isActive) {
        _whileActive.reset();
        loop.Add(*this);
        Guard([this] { OnEnable(); });
    } else {
        loop.Remove(*this);
        if (auto tasks = std::exchange(_whileActive, {})) Guard([&] { tasks->Cancel(); });
        Guard([this] { OnDisable(); });
    }
}

void Component::End() {
    if (std::exchange(_hasEnded, true)) return;
    if (!_isAwake) return EndLife();
    UpdateActivity();
    Guard([this] { OnDestroy(); });
    EndLife();
}

void Component::Destroy() { Application::Get()._marked.push_back(Handle<EngineObject>(this)); }

} // namespace Engine
