#pragma once
#include "Audio/AudioSource.h"
#include "Core/Values.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

struct IInteractiveObjectView {
    virtual ~IInteractiveObjectView() = default;

    virtual void Show(InteractiveObjectState state, bool isOutlined) = 0;
};

// A chest or the like: it glows while it can be used, and its lid swings open afterwards.
struct InteractiveObjectView final : Component, IInteractiveObjectView, IUpdate {
    void Show(InteractiveObjectState state, bool isOutlined) override;
    void Update() override;

    Handle<SceneObject> interactiveGlow, outline, lid;
    Vector3 openAngles;        // of the lid, in degrees
    float openDuration = 0.3f; // seconds
    Handle<AudioSource> opening;

private:
    bool _isUsed = false;
    float _opened = 0; // from 0 to 1
};
DESCRIBED(InteractiveObjectView)

} // namespace Gameplay
