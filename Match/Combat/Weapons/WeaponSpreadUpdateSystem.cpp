#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Physics/CharacterController.h"
#include "Types/Numbers.h"

namespace Gameplay::ECS::Systems {

namespace {

// Shots spread more while their character moves, and the longer he fires.
class WeaponSpreadUpdateSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float seconds = _contexts.game.Get<TimeComponent>().deltaTime;
        for (const GameEntity character : _armed) {
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
            if (!weapon.Has<WeaponSpreadComponent>() || !weapon.Has<WeaponConfigComponent>()) continue;
            const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
            auto& spread = weapon.Get<WeaponSpreadComponent>();
            UpdateMultiplier(spread, config, character.Get<CommandInputComponent>().isFiring, seconds);
            const float wanted = GetWantedSpread(config, character);
            const float step = seconds * config.GetValue(wanted > spread.currentSpread ? WeaponStats::spreadUpSpd
                                                                                       : WeaponStats::spreadDownSpd);
            spread.currentSpread += std::clamp(wanted - spread.currentSpread, -std::abs(step), std::abs(step));
        }
        // A shot widens it at once.
        for (const EventsEntity event : _shots) {
            const GameEntity shooter =
                _contexts.game.Find<EntityIdComponent>(event.Get<WeaponShotsCountComponent>().shooterId);
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, shooter);
            if (!weapon.Has<WeaponSpreadComponent>() || !shooter.Has<CharacterInputComponent>()) continue;
            const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
            float& spread = weapon.Get<WeaponSpreadComponent>().currentSpread;
            spread = std::max(spread, Between(config, WeaponStats::spreadShotStand, WeaponStats::spreadShotMove,
                                          shooter.Get<CharacterInputComponent>().moveMagnitude));
        }
    }

private:
    static float Between(const WeaponConfiguration& config, WeaponStats from, WeaponStats to, float fraction) {
        return std::lerp(config.GetValue(from), config.GetValue(to), Clamp01(fraction));
    }

    static void UpdateMultiplier(
        WeaponSpreadComponent& spread, const WeaponConfiguration& config, bool isFiring, float seconds) {
        const float coef = config.GetValue(WeaponStats::spreadMultiplierCoef);
        const float duration = config.GetValue(
            isFiring ? WeaponStats::spreadMultiplierProgressTimeSec : WeaponStats::spreadMultiplierRestoreTimeSec);
        if (coef == 0) return;
        const float step = duration > 0 ? seconds / duration : 1;
        spread.timeProgress = Clamp01(spread.timeProgress + (isFiring ? step : -step));
        spread.timeProgressMultiplier = 1 + (coef - 1) * spread.timeProgress;
    }

    float GetWantedSpread(const WeaponConfiguration& config, GameEntity character) const {
        if (character.Has<CharacterControllerComponent>())
            if (const auto& body = character.Get<CharacterControllerComponent>().controller;
                body && !body->isGrounded())
                return config.GetValue(WeaponStats::spreadDropDown);
        const auto& input = character.Get<CharacterInputComponent>();
        const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
        if (input.sprintTime > common.sprintIntervalStart && common.sprintMultiplier > 0)
            return Between(config, WeaponStats::spreadStand, WeaponStats::spreadRun,
                input.moveMagnitude / common.sprintMultiplier);
        return Between(config, WeaponStats::spreadStand, WeaponStats::spreadMove, input.moveMagnitude);
    }

    const GameGroup _armed =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, CommandInputComponent, CharacterInputComponent, WeaponSlotsComponent>,
                NoneOf<DeadComponent>>();
    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponShotsCountComponent>>();
};
const MatchSystem<WeaponSpreadUpdateSystem> weaponSpreadUpdateSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
