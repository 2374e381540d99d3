#pragma once
#include "Scene/SceneObject.h"
#include "Streams/Subject.h"

namespace Engine {

// A component that knows who else takes calls to its object.
struct IActionTarget {
    // The type and the value are nullptr when the event has none.
    virtual void CallAction(const String& name, const Type* type, const void* value) = 0;

protected:
    ~IActionTarget() = default;
};

// An action that content wants to be called, of whichever component of the object has it.
struct EventCall {
    Handle<SceneObject> target;
    String action;
};
DESCRIBED(EventCall)

// What an event is without the type of its value.
struct EventBase {
    List<EventCall> calls;

protected:
    // The value is passed on to whom can take it. An error doesn't keep the others.
    void CallAll(const Type* type = nullptr, const void* value = nullptr) const;
};
DESCRIBED(EventBase)

// Something that a component tells: first to whom its content names, then to whoever has subscribed.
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
