#pragma once
#include "Core/EntityId.h"
#include "Core/Values.h"
#include "Ecs/Entity.h"
#include "Records/Forward/Declare.h"
#include "Types/Handle.h"
#include "Types/Quaternion.h"
#include "Types/Ray.h"

// Declarations that nearly all components need. Almost every source of the match includes this header, so new types
// go elsewhere. Times are in seconds and angles in degrees.

namespace Engine {

class BehaviourTreeOwner;
class Camera;
class CharacterController;
class Director;
class Rigidbody;
class SceneObject;
class SkinnedMeshRenderer;
struct Curve;

} // namespace Engine

namespace Configs {
using ICurve = Engine::Curve;
}
using ::Configs::ICurve;

// Forward-declares a struct and imports its short name. A component header uses it for types that only it needs.
#define FORWARD(SPACE, T)                                                                                              \
    namespace SPACE {                                                                                                  \
    struct T;                                                                                                          \
    }                                                                                                                  \
    using ::SPACE::T;
#define COMPONENTS(SPACE)                                                                                              \
    namespace SPACE {}                                                                                                 \
    using namespace ::SPACE;

FORWARD(Gameplay, GameplayOptions)
FORWARD(Kvd::SoundManager, ISoundManager)
FORWARD(Gameplay, ProjectileConfiguration)
FORWARD(Gameplay, ProjectileData)
FORWARD(Gameplay::AI, PveBotConfiguration)
FORWARD(Gameplay, RunDataManager)
FORWARD(Gameplay::Weapon, WeaponConfiguration)
FORWARD(Gameplay, WeaponShotData)

// The components. Those of views and visual effects keep their namespaces, because some share their names with
// other components.
COMPONENTS(Gameplay::ECS::Components)
COMPONENTS(Kvd::Features::Gameplay::Cutscenes::Components)
COMPONENTS(Kvd::Features::Gameplay::Director::Components)
COMPONENTS(Kvd::Features::Gameplay::Hazards::Runtime::Components)
COMPONENTS(Kvd::Features::Gameplay::InteractiveObjects::Components)
COMPONENTS(Kvd::Features::Gameplay::KeyboardCheats::Components)
COMPONENTS(Kvd::Features::Gameplay::LaserView::Components)
COMPONENTS(Kvd::Features::Gameplay::LevelGenerator::Components)
COMPONENTS(Kvd::Features::Gameplay::Minimap::Runtime::Components)
COMPONENTS(Kvd::Features::Gameplay::Missile::Components)
COMPONENTS(Kvd::Features::Gameplay::Modifiers::Components)
COMPONENTS(Kvd::Features::Gameplay::PlayerDamageStatistics::Runtime::Components)
COMPONENTS(Kvd::Features::Gameplay::SFX::Components)
COMPONENTS(Kvd::Features::Gameplay::Skills::Components)
COMPONENTS(Kvd::Features::Gameplay::SubscriptionGarageSlot::Components)
COMPONENTS(Kvd::Features::Gameplay::Telegraphing::Components)
COMPONENTS(Kvd::Features::Gameplay::TimeScaling::Components)
COMPONENTS(Kvd::Features::Gameplay::Voiceover::Components)
COMPONENTS(Kvd::Features::Gameplay::WeaponDropTooltip::Runtime::Components)
COMPONENTS(Kvd::Features::Gameplay::WeaponsRoom::Runtime::Components)
COMPONENTS(Kvd::Gameplay::Damage::Components)
COMPONENTS(Kvd::Gameplay::Elemental::Runtime::Components)

#undef COMPONENTS
