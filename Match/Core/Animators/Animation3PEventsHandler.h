#pragma once
#include "Scene/Component.h"
#include "Streams/Subject.h"

namespace Gameplay {

enum class Animator3PEventsType : int32_t {
    SetWeapon,
    Dead,
    DropWeapon,
    MeleeHit,
    RunStep,
    SprintStep,
    HideConsumable,
    TutorialActionComplete,
    ShotFired,
    Fall,
    Shoot,
    Spawn,
    SpawnComplete,
    DetachShield,
};
DESCRIBED(Animator3PEventsType)

// Receives the events of a character's clips, by the names of its actions, and forwards them to subscribers.
class Animation3PEventsHandler final : public Component {
public:
    const Subject<Animator3PEventsType> OnEventAction;
    const Subject<String> OnPlayFX, OnStopFX;

    void PlayAction(Animator3PEventsType type) { OnEventAction.OnNext(type); }
    void PlayFX(const String& name) { OnPlayFX.OnNext(name); }
    void StopFX(const String& name) { OnStopFX.OnNext(name); }

    void SetWeapon(float) { PlayAction(Animator3PEventsType::SetWeapon); }
    void Die(float) { PlayAction(Animator3PEventsType::Dead); }
    void DropWeapon(float) { PlayAction(Animator3PEventsType::DropWeapon); }
    void MeleeHit(float) { Hit(); }
    void Hit() { PlayAction(Animator3PEventsType::MeleeHit); }
    void RunStep(float) { Footstep(); }
    void Footstep() { PlayAction(Animator3PEventsType::RunStep); }
    void SprintStep(float) { PlayAction(Animator3PEventsType::SprintStep); }
    void HideConsumable(float) { PlayAction(Animator3PEventsType::HideConsumable); }
    void TutorialActionComplete() { PlayAction(Animator3PEventsType::TutorialActionComplete); }
    void ShotFired() { PlayAction(Animator3PEventsType::ShotFired); }
    void Fall() { PlayAction(Animator3PEventsType::Fall); }
    void Shoot() { PlayAction(Animator3PEventsType::Shoot); }
    void Spawn() { PlayAction(Animator3PEventsType::Spawn); }
    void SpawnComplete() { PlayAction(Animator3PEventsType::SpawnComplete); }
    void DetachShield() { PlayAction(Animator3PEventsType::DetachShield); }
};
DESCRIBED(Animation3PEventsHandler)

} // namespace Gameplay
