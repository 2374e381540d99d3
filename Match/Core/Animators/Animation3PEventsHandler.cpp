#include "Core/Animators/Animation3PEventsHandler.h"

#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(Animator3PEventsType, VALUES(SetWeapon, Dead, DropWeapon, MeleeHit, RunStep, SprintStep, HideConsumable,
                                   TutorialActionComplete, ShotFired, Fall, Shoot, Spawn, SpawnComplete, DetachShield))
DESCRIBE(Animation3PEventsHandler,
    BASE(Component) ACTIONS(PlayAction, PlayFX, StopFX, SetWeapon, Die, DropWeapon, MeleeHit, Hit, RunStep, Footstep,
        SprintStep, HideConsumable, TutorialActionComplete, ShotFired, Fall, Shoot, Spawn, SpawnComplete, DetachShield))

} // namespace Gameplay
