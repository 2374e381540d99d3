#pragma once
#include "Scene/SceneObject.h"
#include "Streams/Subject.h"

namespace Engine {

// A component that forwards calls of actions on its object to another receiver.
struct IActionTarget {
    // The type and the value are nullptr when the event has none.
    virtual void CallAction(const String& name, const Type* type, const void* value) = 0;

protected:
    ~IActionTarget() = default;
};

// An authored call of an action, on whichever component of the object has it.
struct EventCall {
    Handle<SceneObject> target;
    String action;
};
DESCRIBED(EventCall)

// The untyped part of an event.
struct EventBase {
    List<EventCall> calls;

protected:
    // Passes the value to the actions that take one. An exception in one doesn't stop the others.
    void CallAll(const Type* type = nullptr, const void* value = nullptr) const;
};
DESCRIBED(EventBase)

// An event of a component: it calls the authored actions first, then the subscribers.
//
//     "clicked": { "calls": [ { "target": "Tooltip", "action": "Show" } ] }
template<class T = Unit> class Event : public EventBase, public Subject<T> {
public:
    void OnNext(T value) const {
        if (!calls.IsEmpty()) {
            if constexpr (std::same_as<T, Unit>)
                CallAll();
            else
                CallAll(&TypeOf<T>(), &value);
        }
        Subject<T>::OnNext(std::move(value));
    }
    void OnNext() const requires std::same_as<T, Unit>
    {
        OnNext(Unit());
    }
};
template<class T> const Type& DescribeType(Tag<Event<T>>) { return TypeOf<EventBase>(); }

} // namespace Engine
