/*
 * Collects the effect handlers at and below an object and then passes play, stop, activity and
 * level calls on to them. ActivateGameObjectsAtGameplayStart switches its listed objects off when
 * it wakes; Activate switches them on and plays the aggregators inside. Handlers that were
 * unavailable or below an inactive child when collected stay out until Init runs again.
 */
#include "Core/Vfx/VFXHandlerAggregator.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Kvd::Gameplay::VFXs {

DESCRIBE(VFXHandlerAggregator, BASE(Component) ACTIONS(Play, Stop, SetActive, Evaluate))
DESCRIBE(ActivateGameObjectsAtGameplayStart, BASE(Component) FIELDS(gameObjects))

// Goes by the objects' own switches, so that it finds the same below a root that is still inactive.
static void CollectHandlers(const SceneObject& object, std::vector<Handle<IVFXHandler>>& handlers) {
    for (const auto& component : object.Components())
        if (auto* handler = component->As<IVFXHandler>(); handler && handler->IsAvailable())
            handlers.push_back(handler);
    // Tests the child's switch, not that of the starting object; one inactive child cuts off its
    // whole subtree.
    for (const auto& child : object.Children())
        if (child->activeSelf()) CollectHandlers(*child, handlers);
}

void VFXHandlerAggregator::Awake() {
    if (!_initialized) Init();
}

void VFXHandlerAggregator::Init() {
    _initialized = true;
    // Init can be called again after the objects have changed; clearing first keeps a handler from
    // being listed, and so played, twice.
    _vfxHandlers.clear();
    CollectHandlers(Object(), _vfxHandlers);
}

void VFXHandlerAggregator::Play() const {
    for (const auto& handler : _vfxHandlers)
        if (handler) handler->Play();
}

void VFXHandlerAggregator::Stop() const {
    for (const auto& handler : _vfxHandlers)
        if (handler) handler->Stop();
}

void VFXHandlerAggregator::SetActive(bool value) const {
    for (const auto& handler : _vfxHandlers)
        if (handler) handler->SetActive(value);
}

void VFXHandlerAggregator::Evaluate(float time) const {
    for (const auto& handler : _vfxHandlers)
        if (handler) handler->Evaluate(time);
}

void ActivateGameObjectsAtGameplayStart::Awake() {
    for (const Handle<SceneObject>& object : gameObjects)
        if (object) object->activeSelf(false);
}

void ActivateGameObjectsAtGameplayStart::Activate() const {
    for (const Handle<SceneObject>& object : gameObjects) {
        if (!object) continue;
        // Has to come before Play: an aggregator that has neither woken nor been initialized has
        // an empty list, and its Play would do nothing.
        object->activeSelf(true);
        for (const auto* aggregator : object->GetComponentsInChildren<VFXHandlerAggregator>()) aggregator->Play();
    }
}

} // namespace Kvd::Gameplay::VFXs
