#include "Scene/Event.h"

#include "Tasks/MainThread.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(EventCall, FIELDS(target, action))
DESCRIBE(EventBase, FIELDS(calls))

static void Call(const SceneObject& target, const String& name, const Type* type, const void* value) {
    for (const auto& component : target.Components()) {
        const Component& called = *component;
        const Type* calledType = FindType(typeid(called));
        const Action* action = calledType ? calledType->FindAction(name) : nullptr;
        if (action && (!action->argument || (type && action->argument() == *type)))
            return action->Call(dynamic_cast<void*>(component.get()), value);
    }
    if (auto* other = target.GetComponent<IActionTarget>()) return other->CallAction(name, type, value);
    throw InvalidOperationException(target.Path() + " has no action \"" + name + "\" that this event can call.");
}

void EventBase::CallAll(const Type* type, const void* value) const {
    for (int32_t i = 0; i < calls.Count(); i++)
        if (const Handle<SceneObject> target = calls[i].target)
            Guard([&] { Call(*target, calls[i].action, type, value); });
}

} // namespace Engine
