// The timers that decide how soon the player's weapon fires: spin-up, charge, and the delay after taking aim.
#include "Combat/Weapons/FireConditions.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Types/Numbers.h"

namespace Gameplay::ECS::Systems {

namespace {

// Updates each carried weapon that has the timer's component. It does nothing while time stands still.
template<class Timer> class FireTimerSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        const float seconds = _contexts.game.Get<TimeComponent>().deltaTime;
        if (seconds == 0) return;
        for (const GameEntity character : _armed)
            for (const EntityId id : character.Get<WeaponSlotsComponent>().weaponSlots) {
                const GameEntity weapon = _contexts.game.Find<EntityIdComponent>(id);
                if (!weapon.Has<Timer>()) continue;
                if (weapon == GetCurrentWeapon(_contexts.game, character))
                    UpdateInHand(character, weapon, seconds);
                else
                    UpdateHolstered(weapon.Get<Timer>());
            }
    }

protected:
    virtual void UpdateInHand(GameEntity character, GameEntity weapon, float seconds) = 0;
    virtual void UpdateHolstered(Timer& timer) { timer = {}; }

    bool IsPullingTrigger(GameEntity character) const {
        return character.Get<CommandInputComponent>().isFiring && !IsFireDisabled(_contexts.game);
    }

private:
    const GameGroup _armed =
        _contexts.game.template GetGroup<AllOf<CharacterComponent, CommandInputComponent, WeaponSlotsComponent>,
            NoneOf<DeadComponent, StunnedComponent>>();
};

struct UpdateRateOfFireSystem final : FireTimerSystem<WeaponRateOfFireChangeComponent> {
    using FireTimerSystem::FireTimerSystem;

    void UpdateInHand(GameEntity character, GameEntity weapon, float seconds) override {
        const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
        const bool spinsUp = IsPullingTrigger(character) && weapon.Get<WeaponAmmoComponent>().ammo != 0;
        const float duration = spinsUp ? config.rateOfFireProgressTimeSec : config.rateOfFireRestoreTimeSec;
        const float step = duration > 0 ? seconds / duration : 1;
        weapon.Replace<WeaponRateOfFireChangeComponent>(
            Clamp01(weapon.Get<WeaponRateOfFireChangeComponent>().progress + (spinsUp ? step : -step)));
    }
};
const MatchSystem<UpdateRateOfFireSystem> updateRateOfFireSystem;

// A charge takes one shot interval to fill.
struct UpdateShootDelaySystem final : FireTimerSystem<ShootDelayProgressComponent> {
    using FireTimerSystem::FireTimerSystem;

    void UpdateInHand(GameEntity character, GameEntity weapon, float seconds) override {
        auto& charge = weapon.Get<ShootDelayProgressComponent>();
        if (IsInReloading(weapon)) return UpdateHolstered(charge);
        const float cooldown =
            weapon.Get<WeaponConfigComponent>().weaponConfig->GetValue(WeaponStats::shotDelayCooldown);
        if (!IsPullingTrigger(character)) {
            charge.decreaseTime += seconds;
            if (charge.decreaseTime >= _contexts.singleton.services().gameplayCommonRef->shootDelayDecreaseWaitDuration)
                charge.delayTime = std::max(0.f, charge.delayTime - seconds);
        } else if (_contexts.game.Get<TimeComponent>().time >= weapon.Get<LastShotTimeComponent>().time + cooldown) {
            charge.decreaseTime = 0;
            charge.delayTime += seconds;
        }
        charge.delayProgress = Clamp01(charge.delayTime / weapon.Get<WeaponShotIntervalComponent>().value);
    }
};
const MatchSystem<UpdateShootDelaySystem> updateShootDelaySystem;

// The first shot at a target waits. The wait comes back only after a pause in firing.
struct UpdateWeaponShotDelaySystem final : FireTimerSystem<ShotDelayDataComponent> {
    using FireTimerSystem::FireTimerSystem;

    void UpdateHolstered(ShotDelayDataComponent&) override {}

    void UpdateInHand(GameEntity character, GameEntity weapon, float seconds) override {
        const auto [ownDelay, resetDelay] = weapon.Get<ShotDelayDataComponent>();
        const std::optional<float> targetDelay = FindTargetDelay(character);
        const bool applies = character.Get<CommandInputComponent>().isFiring && (ownDelay > 0 || targetDelay);
        if (!weapon.Has<WeaponShotDelayComponent>()) {
            if (applies) weapon.Add<WeaponShotDelayComponent>(targetDelay.value_or(ownDelay));
            return;
        }
        auto& delay = weapon.Get<WeaponShotDelayComponent>();
        if (applies) {
            delay.resetDelayTimeLeft = resetDelay;
            if (delay.delayTimeLeft > 0) delay.delayTimeLeft -= seconds;
            return;
        }
        delay.resetDelayTimeLeft -= seconds;
        if (delay.resetDelayTimeLeft <= 0) weapon.Remove<WeaponShotDelayComponent>();
    }

    std::optional<float> FindTargetDelay(GameEntity character) const {
        if (!character.Has<PlayerCameraRaycastHitComponent>()) return {};
        const GameEntity target =
            _contexts.game.Find<EntityIdComponent>(character.Get<PlayerCameraRaycastHitComponent>().targetId);
        if (!target.Has<ShotDelayOverrideComponent>()) return {};
        return target.Get<ShotDelayOverrideComponent>().delay;
    }
};
const MatchSystem<UpdateWeaponShotDelaySystem> updateWeaponShotDelaySystem;

} // namespace

} // namespace Gameplay::ECS::Systems
