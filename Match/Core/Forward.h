#pragma once
#include "Core/EntityId.h"
#include "Core/Values.h"
#include "Ecs/Entity.h"
#include "Records/Forward.h"
#include "Types/Handle.h"
#include "Types/Quaternion.h"
#include "Types/Ray.h"

// What components refer to, each class in the namespace where it lives: a system includes only those that it works
// with. All are known by their short names. Times are in seconds and angles in degrees.

namespace Engine {

class BehaviourTreeOwner;
class Camera;
class CharacterController;
class RigidBody;
class SceneObject;
class SkinnedMeshRenderer;
class TimelineDirector;
struct Curve;

} // namespace Engine

namespace Configs {
using ICurve = Engine::Curve;
}
using ::Configs::ICurve;

#define TYPE(SPACE, T)                                                                                                 \
    namespace SPACE {                                                                                                  \
    struct T;                                                                                                          \
    }                                                                                                                  \
    using ::SPACE::T;
#define COMPONENTS(SPACE)                                                                                              \
    namespace SPACE {}                                                                                                 \
    using namespace ::SPACE;

TYPE(Gameplay::Tmp::HUD, AbilitiesIcons)
TYPE(Gameplay, AnalyticGameplayStats)
TYPE(Gameplay, AnimationStatesManager)
TYPE(Gameplay::AI::LocalAvoidance, BoidsAgent)
TYPE(Gameplay::Tmp::HUD, BossHUDContainers)
TYPE(Gameplay, BotMindAgent)
TYPE(Gameplay, CameraShakeInfo)
TYPE(Gameplay, CharacterControllerCollisionDetector)
TYPE(Gameplay, CharacterControllerFixer)
TYPE(Gameplay, CharacterEntityController)
TYPE(Gameplay, CharacterGroundNormal)
TYPE(Gameplay, CharacterSlideOff)
TYPE(Gameplay::Cheats, CheatConfig)
TYPE(Gameplay, CutsceneBotSpawnTrigger)
TYPE(Gameplay, CutsceneDeathTrigger)
TYPE(Kvd::Features::Gameplay::Cutscenes::Presentation, CutsceneDialogViewModel)
TYPE(Gameplay, CutscenePhysicalTrigger)
TYPE(Gameplay, CutsceneRegionTrigger)
TYPE(Gameplay, CutsceneTutorialBotDeathTrigger)
TYPE(Gameplay, CutsceneTutorialBotShootCountTrigger)
TYPE(Gameplay, DamageInfo)
TYPE(Gameplay, DodgeData)
TYPE(Gameplay, DropItemView)
TYPE(Gameplay, EnemyInfo)
TYPE(Kvd::Features::Gameplay::Hazards::Runtime::Presentation, ExplosiveBarrelView)
TYPE(Gameplay, FlameBallConfig)
TYPE(Gameplay, FlamethrowerSkillData)
TYPE(Gameplay, FrametimeAnalyzer)
TYPE(Gameplay::Cheats, GameplayDebugHelpers)
TYPE(Gameplay, GameplayOptions)
TYPE(Gameplay, GrenadeBehaviour)
TYPE(Gameplay::Tmp::HUD, HUDElementsList)
TYPE(Gameplay, HideFpvBindingTarget)
TYPE(Gameplay, HudControlBindingTarget)
TYPE(Gameplay, IAirStrikeVolume)
TYPE(Gameplay, IBaseBotAnimation)
TYPE(Gameplay, IBotCharacterFX)
TYPE(Gameplay::Tmp::HUD, IBottomHitEffectContainerView)
TYPE(Gameplay, IBruteSniperAnimation)
TYPE(Gameplay, IBufferAnimation)
TYPE(Gameplay, ICharacterAiming)
TYPE(Gameplay, ICharacterAimingWithMuzzle)
TYPE(Gameplay, ICharacterBodyHitAnimation)
TYPE(Gameplay, ICharacterConfiguration)
TYPE(Gameplay, ICharacterDeathAnimation)
TYPE(Gameplay, ICharacterDeathFX)
TYPE(Gameplay, ICharacterDodgeAnimation)
TYPE(Gameplay, ICharacterEnragedAnimation)
TYPE(Gameplay, ICharacterExplodeAnimation)
TYPE(Gameplay, ICharacterFireSpitterAnimation)
TYPE(Gameplay, ICharacterLadyAnimation)
TYPE(Gameplay, ICharacterLookView)
TYPE(Gameplay, ICharacterMeleeAnimation)
TYPE(Gameplay, ICharacterMeleeExtendedAnimation)
TYPE(Gameplay, ICharacterMoveAnimation)
TYPE(Gameplay, ICharacterPouncerAnimation)
TYPE(Gameplay, ICharacterPukerAnimation)
TYPE(Gameplay, ICharacterRotateAnimation)
TYPE(Gameplay, ICharacterShooterAnimation)
TYPE(Gameplay, ICharacterSpitAttackAnimation)
TYPE(Gameplay, ICharacterSpitAttackExtendedAnimation)
TYPE(Gameplay, ICharacterView)
TYPE(Gameplay, ICharacterWanderAnimation)
TYPE(Gameplay, ICharacterWithAttackIndicator)
TYPE(Gameplay, ICharacterWithShieldRoot)
TYPE(Gameplay::Tmp::HUD, ICrosshairsView)
TYPE(Gameplay::Tmp::HUD, IDamageLabelsView)
TYPE(Gameplay::Tmp::HUD, IDamageTypeLabel)
TYPE(Gameplay::Tmp::HUD, IDashEffectView)
TYPE(Kvd::Game::View, IDeactivateAsyncView)
TYPE(Gameplay, IDeathDissolveEffect)
TYPE(Gameplay, IDecapitationEffect)
TYPE(Gameplay, IDetachablePartsView)
TYPE(Gameplay, IDropCountersInfoView)
TYPE(Gameplay, IDropItemInfo)
TYPE(Gameplay::Tmp::HUD, IEnragedPlateView)
TYPE(Gameplay::Tmp::HUD, IEnragedTimerView)
TYPE(Gameplay::Tmp::HUD, IEquippedWeaponFanfareView)
TYPE(Gameplay, IFirstPersonView)
TYPE(Gameplay, IFlameBallController)
TYPE(Gameplay, IFlyingMenaceAnimation)
TYPE(Gameplay::Tmp::HUD, IHUDAmmoFull)
TYPE(Gameplay::HUD, IHUDButton)
TYPE(Gameplay::HUD, IHUDChargeInfo)
TYPE(Gameplay::HUD, IHUDLabel)
TYPE(Gameplay::HUD, IHUDMastery)
TYPE(Gameplay::HUD, IHUDReloadButton)
TYPE(Gameplay::Tmp::HUD, IHUDTutorial)
TYPE(Gameplay::HUD, IHUDVFXView)
TYPE(Gameplay::Tmp::HUD, IHUDWeaponAmmo)
TYPE(Gameplay::Tmp::HUD, IHUDWeaponButtons)
TYPE(Gameplay::Tmp::HUD, IHealthSlider)
TYPE(Gameplay::Tmp::HUD, IHitBlood)
TYPE(Gameplay::Tmp::HUD, IHitIndicatorsView)
TYPE(Gameplay::Tmp::HUD, IHudRoots)
TYPE(Gameplay, IInteractiveObjectView)
TYPE(Gameplay::Helpers, ILaunchData)
TYPE(Gameplay::AI, IMind)
TYPE(Gameplay, IMinimapMarkerView)
TYPE(Gameplay, IMinimapView)
TYPE(Gameplay, INavigationLineView)
TYPE(Gameplay, IOutOfAmmoDialogViewModel)
TYPE(Gameplay, IScenario)
TYPE(Gameplay, IScorpView)
TYPE(Gameplay, IScorpyView)
TYPE(Kvd::SoundManager, ISoundEffectInstance)
TYPE(Kvd::SoundManager, ISoundManager)
TYPE(Gameplay, ISummonerAnimation)
TYPE(Gameplay, ISuperZyborgAnimation)
TYPE(Gameplay, ITheThingAnimation)
TYPE(Gameplay, IThirdPersonView)
TYPE(Gameplay, ITutorialCutScenesView)
TYPE(Kvd::Game::View, IView)
TYPE(Gameplay, IWeaponDrop)
TYPE(Kvd::Features::Gameplay::Drop::Presentation, IWeaponDropData)
TYPE(Gameplay, IZyborgAnimation)
TYPE(Gameplay, InitialBotStats)
TYPE(Gameplay, InvisibilityKillEffectView)
TYPE(Kvd::Features::Gameplay::Skills::Presentation, InvisibilityView)
TYPE(Gameplay, LaserMagnitude)
TYPE(Gameplay, LevelEnter)
TYPE(Gameplay, LevelExit)
TYPE(Gameplay, MapMarker)
TYPE(Gameplay, MedkitDrop)
TYPE(Gameplay, MineConfiguration)
TYPE(Gameplay::AI, NavMeshLinkInfo)
TYPE(Gameplay::AI::NodePathfinder, NodePathfinder)
TYPE(Gameplay::AI::NodePathfinder, PathAgent)
TYPE(Gameplay, PathNode)
TYPE(Gameplay, PlayerDamageStatistics)
TYPE(Gameplay, ProjectileConfiguration)
TYPE(Gameplay, ProjectileData)
TYPE(Gameplay::AI, PveBotConfiguration)
TYPE(Gameplay, PveBotNavigation)
TYPE(Gameplay, RunDataManager)
TYPE(Kvd::Features::Gameplay::Abilities, SelectAbilityDialogParameters)
TYPE(Gameplay, SelectAbilityDialogResult)
TYPE(Gameplay::HUD, SkillButton)
TYPE(Gameplay, SpawnPoint)
TYPE(Gameplay, SpawnPointsCollection)
TYPE(Gameplay, SpeechBubbleBindingTarget)
TYPE(Kvd::Features::Gameplay::SpeechBubbles::Presentation, SpeechBubbleDialogViewModel)
TYPE(Kvd::Features::Gameplay::LevelGenerator, Tile)
TYPE(Gameplay, TimeDilationBindingTarget)
TYPE(Kvd::Qel::Gameplay, TouchJoystick)
TYPE(Kvd::Qel::Gameplay, TouchPad)
TYPE(Gameplay::Weapon, WeaponConfiguration)
TYPE(Gameplay, WeaponDropSignalReceiver)
TYPE(Gameplay, WeaponInfo)
TYPE(Gameplay, WeaponShotData)

// The components themselves. Those of views and visual effects keep their namespaces: some of them are called like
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

#undef TYPE
#undef COMPONENTS
