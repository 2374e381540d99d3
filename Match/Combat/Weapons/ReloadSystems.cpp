#include "Combat/Weapons/Ammo.h"
#include "Combat/Weapons/FireConditions.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/ActionEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IFirstPersonView.h"

// Weapons are reloaded, some in several cycles, each of which loads a few rounds.
namespace Gameplay::ECS::Systems {

namespace {

// Returns whether the clip has room, and there is a round for it.
bool CanLoad(GameEntity character, GameEntity weapon) {
    const auto& [ammo, clipSize, clipSizeBase] = weapon.Get<WeaponAmmoComponent>();
    const AmmoState* stock = GetAmmoState(character, weapon);
    return ammo < clipSize && !(stock && stock->amount && *stock->amount <= 0);
}

bool IsReloadAllowed(Contexts& contexts, GameEntity character, GameEntity weapon) {
    if (!CanLoad(character, weapon) || IsInReloading(weapon) || weapon.Has<WeaponSwitchingTimerComponent>() ||
        character.Has<DeadComponent>() || character.Has<PlayerDeathReviveProcessComponent>() ||
        character.Has<ProjectileClient1PThrowingComponent>() || !CanSwitchWeapon(contexts.game))
        return false;
    const float delay =
        weapon.Get<WeaponConfigComponent>().weaponConfig->GetValue(WeaponStats::reloadAfterLastShotDelay);
    return !weapon.Has<LastShotTimeComponent>() ||
           contexts.game.Get<TimeComponent>().time >= weapon.Get<LastShotTimeComponent>().time + delay;
}

void Load(GameEntity character, GameEntity weapon, bool isWhole) {
    const int32_t cycle = weapon.Get<WeaponConfigComponent>().weaponConfig->GetValue(WeaponStats::reloadCycleAmmoCount);
    LoadRounds(character, weapon, isWhole || cycle == 0 ? weapon.Get<WeaponAmmoComponent>().clipSize : cycle);
}

// When the player wants to, or has nothing left in the clip.
struct WeaponReloadTriggerSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _armed) {
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
            if (!weapon.Has<WeaponAmmoComponent>() || !weapon.Has<WeaponConfigComponent>() ||
                (character.Get<CommandInputComponent>().reloadWeapon == ReloadWeaponType::None &&
                    weapon.Get<WeaponAmmoComponent>().ammo > 0) ||
                !IsReloadAllowed(_contexts, character, weapon))
                continue;
            CreateNeedReloadEventEntity(_contexts.events, character, weapon.Get<EntityIdComponent>().id, false);
        }
    }

private:
    const GameGroup _armed =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, CommandInputComponent, WeaponSlotsComponent, EntityIdComponent>,
                NoneOf<DeadComponent>>();
};
const MatchSystem<WeaponReloadTriggerSystem> weaponReloadTriggerSystem;

class UpdateReloadTimer final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity weapon : _reloading) {
            const GameEntity owner =
                _contexts.game.Find<EntityIdComponent>(weapon.Get<WeaponOwnerComponent>().entityCharacterId);
            auto& reload = weapon.Get<WeaponReloadTimerComponent>();
            if (!owner) {
                weapon.Remove<WeaponReloadTimerComponent>();
                continue;
            }
            const bool isCancelled = owner.Has<InvokeReloadCancelComponent>();
            // A buff that begins during the reload may make it instant, or load the weapon.
            const bool isInstant = owner.Has<WeaponInstantReloadComponent>();
            if (isCancelled || isInstant || !CanLoad(owner, weapon)) {
                weapon.Remove<WeaponReloadTimerComponent>();
                if (isCancelled)
                    owner.Set<InvokeReloadCancelComponent>(false);
                else if (isInstant)
                    Load(owner, weapon, true);
                if (owner.Has<FirstPersonViewComponent>())
                    owner.Get<FirstPersonViewComponent>().firstPersonView->EndReload();
                continue;
            }
            reload.cancelQueued |= ShouldCancel(owner, weapon);
            const float now = _contexts.game.Get<TimeComponent>().time;
            reload.timer -= now - std::exchange(reload.lastTime, now);
            if (reload.timer <= 0) Finish(owner, weapon, reload.cancelQueued);
        }
    }

private:
    void Finish(GameEntity owner, GameEntity weapon, bool isCancelled) {
        weapon.Remove<WeaponReloadTimerComponent>();
        Load(owner, weapon, false);
        if (isCancelled || ShouldCancel(owner, weapon) || !IsReloadAllowed(_contexts, owner, weapon))
            weapon.Replace<WeaponPostReloadTimerComponent>(
                weapon.Get<WeaponConfigComponent>().weaponConfig->reloadOutTime);
        else
            CreateNeedReloadEventEntity(_contexts.events, owner, weapon.Get<EntityIdComponent>().id, true);
    }

    // A character who has rounds and sees a target shoots instead.
    static bool ShouldCancel(GameEntity owner, GameEntity weapon) {
        return weapon.Get<WeaponAmmoComponent>().ammo > 0 &&
               HasTargetAvailableForShooting(owner, *weapon.Get<WeaponConfigComponent>().weaponConfig);
    }

    const GameGroup _reloading = _contexts.game.GetGroup<AllOf<WeaponReloadTimerComponent, WeaponConfigComponent,
        WeaponAmmoComponent, WeaponOwnerComponent, EntityIdComponent>>();
};
const MatchSystem<UpdateReloadTimer> updateReloadTimer;

struct UpdatePostReloadTimer final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity weapon : _weapons) {
            float& timer = weapon.Get<WeaponPostReloadTimerComponent>().timer;
            timer -= _contexts.game.Get<TimeComponent>().deltaTime;
            if (timer <= 0) weapon.Remove<WeaponPostReloadTimerComponent>();
        }
    }

private:
    const GameGroup _weapons = _contexts.game.GetGroup<AllOf<WeaponPostReloadTimerComponent>>();
};
const MatchSystem<UpdatePostReloadTimer> updatePostReloadTimer;

struct StartReloadTimerSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _events) {
            auto& reload = event.Get<ReloadEventComponent>();
            const GameEntity character = _contexts.game.Find<EntityIdComponent>(reload.entityCharacterId);
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
            reload.reloadWasCanceled = weapon && weapon.Get<EntityIdComponent>().id != reload.weaponId;
            if (reload.reloadWasCanceled || !weapon.Has<WeaponConfigComponent>()) continue;
            if (character.Has<WeaponInstantReloadComponent>()) {
                Load(character, weapon, true);
                continue;
            }
            const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
            const float leadIn = reload.reloadWeaponType == ReloadWeaponType::Continue ? 0 : config.reloadInTime;
            const float time = (config.GetValue(WeaponStats::reloadTime) + leadIn) * reload.multiplier;
            weapon.Replace<WeaponReloadTimerComponent>(time, _contexts.game.Get<TimeComponent>().time, time);
        }
    }

private:
    const EventsGroup _events = _contexts.events.GetGroup<AllOf<ReloadEventComponent>>();
};
const MatchSystem<StartReloadTimerSystem> startReloadTimerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
