#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Component, PROPERTIES(enabled))

void Component::enabled(bool value) {
    _isEnabled = value;
    UpdateActivity();
}

CancellationToken Component::WhileActive() const {
    if (!ShouldBeActive()) return CancellationToken::Cancelled();
    if (!_whileActive) _whileActive = std::make_unique<CancellationSource>();
    return _whileActive->Token();
}

void Component::Destroy() {
    if (_hasEnded) return;
    if (!_object->IsTemplate()) return Application::Get()._marked.push_back(this);
    // On a template nothing runs that could still need it.
    End();
    TakeOff();
}

String ToText(const Component& component) {
    const String name = ShortName(Demangle(typeid(component).name()));
    return component._object ? component._object->name + " (" + name + ")" : name;
}

void Component::JoinObject(SceneObject& object) {
    static Map<const std::type_info*, int32_t> classes;
    int32_t& number = classes.GetOrAdd(&typeid(*this));
    if (number == 0) number = classes.Count();
    _class = number;
    _object = &object;
    if (auto* placement = As<IPlacement>()) object.transform._placement = placement;
}

void Component::Wake() {
    if (_isAwake || _hasEnded || !_object->IsActive()) return;
    _isAwake = true;
    Guard([this] { Awake(); });
}

bool Component::ShouldBeActive() const { return _isEnabled && _isAwake && !_hasEnded && _object->IsActive(); }

void Component::UpdateActivity() {
    const bool isActive = ShouldBeActive();
    const auto ended = isActive ? nullptr : std::move(_whileActive);
    if (std::exchange(_isActive, isActive) != isActive) {
        ComponentLoop& loop = Application::Get()._components;
        if (isActive) {
            loop.Add(*this);
            Guard([this] { OnEnable(); });
        } else {
            loop.Remove(*this);
            Guard([this] { OnDisable(); });
        }
    }
    if (ended) Guard([&] { ended->Cancel(); });
}

void Component::End() {
    if (std::exchange(_hasEnded, true)) return;
    UpdateActivity();
    _tasks.End();
    if (_isAwake) Guard([this] { OnDestroy(); });
}

void Component::DestroyNow() {
    if (_hasEnded) return;
    End();
    ClearHandles();
    Application::Get()._destroyed.push_back(TakeOff());
}

std::unique_ptr<Component> Component::TakeOff() {
    auto& all = _object->_components;
    const auto found = std::find_if(all.begin(), all.end(), [this](auto& other) { return other.get() == this; });
    std::unique_ptr<Component> taken = std::move(*found);
    all.erase(found);
    if (_object->transform._placement == As<IPlacement>()) _object->transform._placement = nullptr;
    return taken;
}

} // namespace Engine
