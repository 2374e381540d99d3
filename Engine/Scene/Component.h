#pragma once
#include "Tasks/Cancellation.h"
#include "Tasks/TaskScope.h"
#include "Types/Handle.h"

namespace Engine {

class SceneObject;

// The base of behaviours and data on a scene object, which owns them. A component wakes once, when its object first
// becomes active; after that it is active while both it is enabled and its object is active.
class Component : public EngineObject {
public:
    SceneObject& Object() const { return *_object; }

    // The component's own switch, regardless of its object.
    bool enabled() const { return _isEnabled; }
    void enabled(bool value);
    // Returns whether it is enabled and its object is active.
    bool IsActive() const { return _isActive; }

    // Returns a token that is cancelled when the component becomes inactive.
    CancellationToken WhileActive() const;
    // Returns the scope that cancels the component's member coroutines when it is destroyed.
    TaskScope& GetTaskScope() const { return _tasks; }

    // Casts to another class or an interface, or returns nullptr. It is cached, and far cheaper than a dynamic_cast.
    template<class T> T* As() const;

    // Removes it from its object at the end of the frame.
    void Destroy();

protected:
    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Start() {} // once, before its first frame
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // only if Awake was called

private:
    friend class SceneObject;
    friend class Application;
    friend class ComponentLoop;
    friend String ToText(const Component& component);

    void JoinObject(SceneObject& object);
    void Wake();
    bool ShouldBeActive() const;
    void UpdateActivity();
    void End();
    void DestroyNow();
    std::unique_ptr<Component> TakeOff();

    SceneObject* _object = nullptr;
    int32_t _class = 0; // the index of its dynamic type
    bool _isEnabled = true, _isAwake = false, _isActive = false, _isStarted = false, _hasEnded = false;
    struct {
        int32_t fixedUpdate = -1, update = -1, lateUpdate = -1, start = -1;
    } _loopIndices; // its indices in the frame loop's lists
    mutable std::unique_ptr<CancellationSource> _whileActive;
    mutable TaskScope _tasks;
};
DESCRIBED(Component)

// Returns the object's name and the class for messages: "Start (Button)".
String ToText(const Component& component);

// Per-frame callbacks of an active component: in each physics step, before the animations, and after them.
struct IFixedUpdate {
    virtual void FixedUpdate() = 0;

protected:
    ~IFixedUpdate() = default;
};
struct IUpdate {
    virtual void Update() = 0;

protected:
    ~IUpdate() = default;
};
struct ILateUpdate {
    virtual void LateUpdate() = 0;

protected:
    ~ILateUpdate() = default;
};

// Notified of changes in the object tree while it is active.
struct IHierarchyChanged {
    virtual void ParentChanged() {}   // its object or an ancestor was reparented
    virtual void ChildrenChanged() {} // its object's children or their order changed

protected:
    ~IHierarchyChanged() = default;
};

template<class T> T* Component::As() const {
    Component* self = const_cast<Component*>(this);
    if (!_object) return dynamic_cast<T*>(self); // its class has no number yet
    constexpr int32_t unknown = std::numeric_limits<int32_t>::min(), none = unknown + 1;
    static std::vector<int32_t> offsets; // from a component to the T in it, by its class
    if (static_cast<size_t>(_class) >= offsets.size()) offsets.resize(_class + 1, unknown);
    int32_t& offset = offsets[_class];
    if (offset == unknown) {
        T* found = dynamic_cast<T*>(self);
        offset = found ? reinterpret_cast<char*>(found) - reinterpret_cast<char*>(self) : none;
    }
    return offset == none ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(self) + offset);
}

} // namespace Engine
