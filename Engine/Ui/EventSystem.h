#pragma once
#include "Scene/SceneObject.h"
#include "Tasks/MainThread.h"
#include "Ui/Events.h"

namespace Engine {

class Ui;

// Turns input into events of scene objects, and knows the one that is selected.
class EventSystem {
public:
    // Returns nullptr when there is no user interface.
    static EventSystem* Current();

    SceneObject* selected() const { return _selected.Get(); }
    // Notifies the old and the new selection. nullptr clears it.
    void selected(SceneObject* object);
    // Returns whether Space and Enter go to the selected object. Not when a press has selected it: a player who has
    // paid by a click doesn't mean to pay again by the next key.
    bool TakesKeys() const { return selected() && (!_isSelectedByPress || IsTyping()); }

    // Ends what pointers have begun on the object or below it: whatever it shows next is another thing to press.
    void Forget(const SceneObject& object);

    // How far a finger moves before it drags, in pixels.
    float dragThreshold = 10;
    // How far a notch of the mouse's wheel scrolls.
    float scrollMultiplier = 1;

    // Call it once a frame.
    void Process(const Ui& ui, const Input& input);

    // The nearest object from here upward with an active component that is an I; nullptr when there is none.
    template<class I> static SceneObject* FindHandler(SceneObject* from) {
        for (SceneObject* object = from; object; object = object->Parent())
            for (const auto& component : object->Components())
                if (component->IsActive() && component->As<I>()) return object;
        return nullptr;
    }
    // Calls each active component of the object that is an I, in order.
    template<class I, class... P, class... A>
    static void Send(SceneObject* object, void (I::*call)(P...), const A&... arguments) {
        for (size_t i = 0; object && i < object->Components().size(); i++) {
            const Component& component = *object->Components()[i];
            if (I* handler = component.IsActive() ? component.As<I>() : nullptr)
                Guard([&] { (handler->*call)(arguments...); });
        }
    }

private:
    // A finger, or a button of the mouse.
    struct Pointer {
        PointerEvent event;
        Handle<SceneObject> pressed, clicked, dragged; // notified of the end
        std::vector<Handle<SceneObject>> entered;      // from what it is over up to the root
        Handle<SceneObject> lastClicked;
        Vector2 clickPosition;                                     // where that click ended
        float sinceClick = std::numeric_limits<float>::infinity(); // seconds
    };

    Pointer& FindPointer(int32_t id, PointerButton button);
    void Move(const Ui& ui, Pointer& pointer, Vector2 position);
    void Enter(Pointer& pointer, SceneObject* object);
    // Returns whether the player can mean what he presses: not what has only just appeared, nor what the first half of
    // a double click has brought there.
    bool IsMeant(const Pointer& pointer) const;
    void Press(Pointer& pointer);
    void Drag(Pointer& pointer);
    void Release(Pointer& pointer);
    void Navigate(const Typed& typed);
    // Returns whether a field is selected.
    bool IsTyping() const;

    Handle<SceneObject> _selected;
    bool _isSelectedByPress = false;
    std::vector<Pointer> _pointers;
};

} // namespace Engine
