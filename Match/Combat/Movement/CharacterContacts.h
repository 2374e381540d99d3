#pragma once
#include "Physics/CharacterController.h"

// Components that note what a character stands on.
namespace Gameplay {

// Marks a level object on which the player must not stand.
struct SlideOffCollider final : Component {
    static constexpr const char* SlideTagName = "Slide";

private:
    void Awake() override;
};
DESCRIBED(SlideOffCollider)

// Notes when the player stands on a SlideOffCollider or on a bot. Stands on the player's object.
struct CharacterSlideOff final : Component, IControllerHit {
    bool MustSlideOff() const { return _colliderHit || _onBotHead; }
    void ResetSlideOffCollider();

private:
    void OnControllerHit(const ControllerHit& hit) override;

    Handle<SlideOffCollider> _colliderHit;
    bool _onBotHead = false;
};
DESCRIBED(CharacterSlideOff)

struct CharacterGroundNormal final : Component, IControllerHit {
    Vector3 hitNormal{0, 1, 0}; // of the last contact

private:
    void OnControllerHit(const ControllerHit& hit) override { hitNormal = hit.normal; }
};
DESCRIBED(CharacterGroundNormal)

} // namespace Gameplay
