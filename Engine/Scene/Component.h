#pragma once
#include "Tasks/Cancellation.h"
#include "Types/Handle.h"

namespace Engine {

class SceneObject;

// What a scene object does or is. Components live with their object. They wake once, when it is active for the first
// time; from then on they are enabled while it is active and they themselves are switched on.
class Component : public EngineObject {
public:
    SceneObject& Object() const { return *_object; }

    // Switched on by itself, whatever its object is.
    bool enabled() const { return _isEnabled; }
    void enabled(bool value);
    // Switched on, on an active object.
    bool IsActive() const { return _isActive; }
    // Cancelled as soon as it is not active any more, for tasks that stop with it.
    CancellationToken WhileActive();

    // Takes it off its object at the end of the frame.
    void Destroy();

protected:
    virtual void Awake() {}
    virtual void OnEnable() {}
    virtual void Start() {} // once, before its first frame
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // only if it was ever awake

private:
    friend class SceneObject;
    friend class Application;
    friend class ComponentLoop;

    void Wake();
    void UpdateActivity();
    void End();

    SceneObject* _object = nullptr;
    bool _isEnabled = true, _isAwake = false, _isActive = false, _isStarted = false, _hasEnded = false;
    std::optional<CancellationSource> _whileActive;
    std::array<int32_t, 3> _places = {-1, -1, -1}; // in the lists of the frame loop
};
DESCRIBED(Component)

// A component that is one of these is called in every frame while it is active: in each physics step, before and after
// the animations.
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

} // namespace Engine
