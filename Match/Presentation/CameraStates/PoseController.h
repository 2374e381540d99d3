#pragma once
#include "Core/Animators/AnimationEvents.h"
#include "Presentation/CameraStates/CameraStatesController.h"

namespace Gameplay {

enum class CharacterPose : int32_t { Stand, Crouch, Slide, Incapacitated, Crawl, Hide };

// Not used by the game.
struct PoseCameraSettings {
    Animation::Cameras::AnimationStatesOptions cameraOptions;
    float blendSpeed = 1;         // per second
    List<String> availableStates; // the main camera states in which the offset shows
};
DESCRIBED(PoseCameraSettings)

// Derives an offset of camera and weapon from the states of a character's animator. Not used by the game.
class PoseController final : public Component, public IUpdate {
public:
    Handle<Animator> animator;
    Handle<AnimationEvents> animationEvents;
    PoseCameraSettings cameraSettings;

    void Subscribe();
    void Unsubscribe();
    void UpdatePose(CharacterPose pose) const;
    // Returns the offset. From now on it fades in or out, as the main camera state allows.
    Animation::Cameras::StateParameters GetCameraAdditionalStateParameters(const String& mainStateName);
    // Is a transition between two poses going on?
    bool IsComplex() const { return _states.current && _states.entering; }

private:
    void Update() override;
    Animation::Cameras::StateParameters Read(Animation::Cameras::StateInfo& info) const;

    std::optional<Animation::Cameras::CameraStatesController> _cameraStatesController;
    Animation::Cameras::StateTracker _states;
    CompositeDisposable _subscription;
    float _blend = 1;
    bool _cameraOffsetEnabled = true;
};
DESCRIBED(PoseController)

// Tells where the blob shadow of a character goes. Not used by the game.
struct CharacterShadowBlobCaster final : Component {
    float shadowSize = 1, shadowMaxDistance = 1; // metres
    Handle<SceneObject> shadowRoot;

    // The size is 0 while the root is missing or inactive.
    std::pair<Vector3, float> GetShadowBlobPositionAndSize() const;
};
DESCRIBED(CharacterShadowBlobCaster)

} // namespace Gameplay
