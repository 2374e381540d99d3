#include "Combat/Weapons/FireConditions.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// A character who holds the trigger shoots as often as his weapon can. All times are on the clock of the match; in a
// long frame several shots may be due.
class FireIfWeaponReadySystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_contexts.game.Get<TimeComponent>().deltaTime == 0) return;
        for (const GameEntity character : _armed) {
            const EntityId id = character.Get<EntityIdComponent>().id;
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
            const int32_t count = weapon ? CountShots(weapon, character.Get<CommandInputComponent>().isFiring) : 0;
            if (count > 0) {
                const EntityId weaponId = weapon.Get<EntityIdComponent>().id;
                CreateEvent<WeaponPrepareShotEventComponent>(_contexts.events, id, weaponId, count);
                _contexts.game.CreateEntity().Add<WeaponPrepareShotComponent>(
                    id, weaponId, count, ConfigOf(weapon).GetValue(WeaponStats::shotPreparationDuration));
            } else if (character.Has<WeaponRecoilComponent>() &&
                       character.Get<WeaponRecoilComponent>().state != RecoilState::NONE) {
                CreateEvent<UpdateWeaponRecoilEventComponent>(_contexts.events, id);
            }
        }
    }

private:
    static const WeaponConfiguration& ConfigOf(GameEntity weapon) {
        return *weapon.Get<WeaponConfigComponent>().weaponConfig;
    }

    int32_t CountShots(GameEntity weapon, bool isFiring) const {
        if (!weapon.Has<WeaponConfigComponent>() || !weapon.Has<WeaponAmmoComponent>() ||
            !weapon.Has<WeaponShotIntervalComponent>() || !weapon.Has<LastShotTimeComponent>() ||
            weapon.Get<WeaponAmmoComponent>().ammo < 1 || IsInReloading(weapon) ||
            weapon.Has<WeaponSwitchingTimerComponent>() || IsFireDisabled(_contexts.game))
            return 0;
        const int32_t burstCount = ConfigOf(weapon).GetValue(WeaponStats::burstCount);
        if (!isFiring && !IsInBurst(weapon, burstCount)) return 0;
        if (weapon.Has<ShootDelayProgressComponent>()) return TakeCharge(weapon);
        if (weapon.Has<WeaponShotDelayComponent>() && weapon.Get<WeaponShotDelayComponent>().delayTimeLeft > 0)
            return 0;
        return burstCount < 1 ? TakeShots(weapon) : TakeBurstShots(weapon, burstCount);
    }

    // A burst that has begun comes to its end without the trigger.
    static bool IsInBurst(GameEntity weapon, int32_t burstCount) {
        if (!weapon.Has<LastBurstShotTimeComponent>()) return false;
        const int32_t fired = weapon.Get<LastBurstShotTimeComponent>().burstFiredCount;
        return fired > 0 && fired < burstCount;
    }

    int32_t TakeCharge(GameEntity weapon) const {
        auto& charge = weapon.Get<ShootDelayProgressComponent>();
        if (charge.delayProgress < 1) return 0;
        charge = {};
        weapon.Get<LastShotTimeComponent>().time = _contexts.game.Get<TimeComponent>().time;
        return 1;
    }

    // After a rest the next shot counts from the last frame.
    int32_t TakeShots(GameEntity weapon) const {
        const auto& clock = _contexts.game.Get<TimeComponent>();
        const float interval = weapon.Get<WeaponShotIntervalComponent>().value;
        const int32_t ammo = weapon.Get<WeaponAmmoComponent>().ammo;
        float& last = weapon.Get<LastShotTimeComponent>().time;
        int32_t count = 0;
        for (; count < ammo && last + interval <= clock.time; count++)
            last = std::max(last + interval, clock.time - clock.deltaTime);
        return count;
    }

    // Each shot of a burst takes an interval, too, so that bursts come no faster than single shots would.
    int32_t TakeBurstShots(GameEntity weapon, int32_t burstCount) const {
        const auto& clock = _contexts.game.Get<TimeComponent>();
        const float now = clock.time, lastFrame = now - clock.deltaTime;
        const float interval = weapon.Get<WeaponShotIntervalComponent>().value;
        const float burstInterval = ConfigOf(weapon).GetValue(WeaponStats::burstIntervalSeconds);
        if (!std::isfinite(interval)) return 0;
        const int32_t ammo = weapon.Get<WeaponAmmoComponent>().ammo;
        if (!weapon.Has<LastBurstShotTimeComponent>())
            weapon.Add<LastBurstShotTimeComponent>(std::numeric_limits<float>::lowest());
        auto& [burstTime, fired] = weapon.Get<LastBurstShotTimeComponent>();
        float& last = weapon.Get<LastShotTimeComponent>().time;
        int32_t count = 0;
        for (; count < ammo && (last + interval <= now || burstTime + burstInterval <= now); count++) {
            if (fired >= burstCount) {
                if (last + interval >= now) break;
                fired = 0;
            }
            last = std::max(last + interval, lastFrame);
            burstTime = std::max(burstTime + burstInterval, lastFrame);
            fired++;
        }
        return count;
    }

    const GameGroup _armed =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, CommandInputComponent, WeaponSlotsComponent, EntityIdComponent>,
                NoneOf<DeadComponent, StunnedComponent>>();
};
const MatchSystem<FireIfWeaponReadySystem> fireIfWeaponReadySystem;

} // namespace

} // namespace Gameplay::ECS::Systems
