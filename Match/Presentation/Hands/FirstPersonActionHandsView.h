#pragma once
#include "Animation/Animator.h"

namespace Gameplay::Views {

// How the rig moves while these hands are shown; see InertialRoll and RotationDamper.
struct FPWeaponViewSettings {
    float turnInertia = 0.1f;
    float rollFromLook = 0.05f, rollFromStrafe = 2.5f;
    float leftRollAngleLimit = 12, rightRollAngleLimit = 6; // degrees
};
DESCRIBED(FPWeaponViewSettings)

// Stands on the root of a template of first-person hands, beside their animator.
class FirstPersonActionHandsView : public Component {
public:
    Handle<SceneObject> cameraTransform; // the bone that the camera follows
    FPWeaponViewSettings weaponViewSettings;

    // Throws when the object has none.
    Animator& animator() const;
};
DESCRIBED(FirstPersonActionHandsView)

// Returns the speed at which a clip takes the wanted seconds; 1 when either is not above 0.
inline float PlaybackSpeed(float clipLength, float wanted) {
    return clipLength > 0 && wanted > 0 ? clipLength / wanted : 1;
}

// Returns the seconds of the animator's clip of this name, or of the clip that replaces it; 0 when there is none. Clips
// share one name space, so "Reload" also matches a name with a prefix, such as "Hands.Reload".
float FindClipLength(const Animator& animator, std::string_view name);

} // namespace Gameplay::Views
