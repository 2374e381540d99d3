#include "Combat/Characters/CharacterEntityController.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Vfx.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/BotAnimations.h"
#include "Core/Views/IFirstPersonView.h"
#include "Core/Views/IThirdPersonView.h"
#include "Records/BotAttacks.h"

// What shots and reloads look and sound like. These systems change no state of the match.
namespace Gameplay::ECS::Systems {

namespace {

class WeaponPresentationSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

protected:
    GameEntity Find(EntityId id) const { return _contexts.game.Find<EntityIdComponent>(id); }
    // Returns nullptr for a bot, and for a hero who is gone or dying.
    static IFirstPersonView* HandsOf(GameEntity character) {
        if (!character.Has<FirstPersonViewComponent>() || character.Has<PlayerDeathReviveProcessComponent>())
            return nullptr;
        return character.Get<FirstPersonViewComponent>().firstPersonView.Get();
    }

    const VfxEntityFactory _vfx{_contexts.vfx};
};

struct FireWeaponTriggerAnimationSystem final : WeaponPresentationSystem {
    using WeaponPresentationSystem::WeaponPresentationSystem;

    void Execute() override {
        for (const EventsEntity event : _shots) {
            const auto& shot = event.Get<WeaponPrepareShotEventComponent>();
            const GameEntity weapon = Find(shot.weaponId);
            IFirstPersonView* hands = HandsOf(Find(shot.shooterId));
            if (hands && weapon.Has<WeaponShotIntervalComponent>())
                hands->Fire(weapon.Get<WeaponShotIntervalComponent>().value);
        }
    }

private:
    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponPrepareShotEventComponent>>();
};
const MatchSystem<FireWeaponTriggerAnimationSystem> fireWeaponTriggerAnimationSystem;

// Muzzle flashes and ejected shells.
struct FirePresentationSystem final : WeaponPresentationSystem {
    using WeaponPresentationSystem::WeaponPresentationSystem;

    void Execute() override {
        for (const EventsEntity event : _playerShots) {
            const IFirstPersonView* hands = HandsOf(Find(event.Get<WeaponShotsCountComponent>().shooterId));
            if (const WeaponEffectAnchors* anchors = hands ? hands->weaponAnchors() : nullptr) Show(*anchors);
        }
        for (const EventsEntity event : _botShots) {
            const auto& shot = event.Get<BotShotEventComponent>();
            const GameEntity bot = Find(shot.botEntityCharacterId);
            if (shot.botAttackRef && bot.Has<CharacterViewComponent>())
                Show(shot.botAttackRef->muzzleFX, *bot.Get<CharacterViewComponent>().view);
        }
    }

private:
    void Show(const WeaponEffectAnchors& anchors) const {
        for (int32_t i = 0; i < std::min(anchors.muzzleTransforms.Count(), anchors.muzzleFxNames.Count()); i++)
            _vfx.Play(anchors.muzzleFxNames[i], {}, anchors.muzzleTransforms[i]);
        for (const auto& extractor : anchors.shellExtractorTransforms) _vfx.Play(anchors.shellFxName, {}, extractor);
    }
    void Show(const String& flash, const IWeaponDummiesProvider& bot) const {
        if (bot.MuzzleTransform()) _vfx.Play(flash, {}, bot.MuzzleTransform());
        for (const auto& muzzle : bot.AdditionalMuzzleTransforms()) _vfx.Play(flash, {}, muzzle);
    }

    const EventsGroup _playerShots = _contexts.events.GetGroup<AllOf<WeaponShotsCountComponent>>();
    const EventsGroup _botShots = _contexts.events.GetGroup<AllOf<BotShotEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<FirePresentationSystem> firePresentationSystem;

struct TracerPresentationSystem final : WeaponPresentationSystem {
    using WeaponPresentationSystem::WeaponPresentationSystem;

    void Execute() override {
        for (const EventsEntity event : _hits) {
            const auto& hit = event.Get<HitPresentationEventComponent>();
            const GameEntity shooter = Find(hit.shooterId);
            if (IFirstPersonView* hands = HandsOf(shooter); hands && shooter.Has<WeaponSlotsComponent>())
                ShowPlayerTracers(shooter, *hands, hit, event.Get<HitWeaponEventComponent>().isSecondaryHit);
            else if (shooter.Has<BotComponent>() && shooter.Has<CharacterAimingWithMuzzleComponent>())
                Play(shooter.Get<BotComponent>().config->attacks.currentAttackRef->shotFX,
                    shooter.Get<CharacterAimingWithMuzzleComponent>().characterAimingWithMuzzle->muzzlePosition(),
                    hit.position);
        }
    }

private:
    void ShowPlayerTracers(
        GameEntity shooter, IFirstPersonView& hands, const HitPresentationEventComponent& hit, bool isSecondary) const {
        const GameEntity weapon = GetCurrentWeapon(_contexts.game, shooter);
        if (!weapon) return;
        const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
        const WeaponAssetsRef& assets = config.assets();
        const String& name = !shooter.Has<ActiveCharacterComponent>() ? assets.tracerFX
                             : isSecondary                            ? assets.tracerFPSecondaryFX
                                                                      : assets.tracerFPFX;
        if (name.IsNullOrEmpty()) return;
        for (const Vector3 barrel : hands.tracerPositions()) {
            if (_contexts.singleton.services().random->Value() > config.tracerOccurrenceProbalityCoef()) continue;
            const VfxEntity tracer = Play(name, isSecondary ? hit.invokerPos : barrel, hit.position);
            tracer.Add<Kvd::Features::Gameplay::Vfx::Components::AimDirectionComponent>(GetLookRay(shooter).direction);
        }
    }
    VfxEntity Play(const String& name, Vector3 start, Vector3 end) const {
        const VfxEntity tracer = _vfx.Play(name, start, nullptr, end - start);
        if (tracer) tracer.Add<Kvd::Features::Gameplay::Vfx::Components::TracerComponent>(start, end);
        return tracer;
    }

    const EventsGroup _hits =
        _contexts.events.GetGroup<AllOf<HitPresentationEventComponent, HitWeaponEventComponent>>();
};
const MatchSystem<TracerPresentationSystem> tracerPresentationSystem;

struct ReloadWeaponTriggerAnimationSystem final : WeaponPresentationSystem {
    using WeaponPresentationSystem::WeaponPresentationSystem;

    void Execute() override {
        for (const EventsEntity event : _reloads) {
            const auto& reload = event.Get<ReloadEventComponent>();
            const GameEntity weapon = Find(reload.weaponId);
            IFirstPersonView* hands = HandsOf(Find(reload.entityCharacterId));
            if (hands && weapon.Has<WeaponReloadTimerComponent>() && !reload.reloadWasCanceled)
                hands->Reload(weapon.Get<WeaponReloadTimerComponent>().fullTime, reload.reloadWeaponType);
        }
    }

private:
    const EventsGroup _reloads = _contexts.events.GetGroup<AllOf<ReloadEventComponent>>();
};
const MatchSystem<ReloadWeaponTriggerAnimationSystem> reloadWeaponTriggerAnimationSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
