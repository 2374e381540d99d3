#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"
#include "Types/Curve.h"

// How buffs change the weapon in hand.
namespace Gameplay::ECS::Systems {

namespace {

// The buffs of any character make all characters shoot faster.
struct UpdateShotIntervalSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        float speed = 1;
        for (const ModifiersEntity buff : _buffs) speed += buff.Get<WeaponSpeedBuffComponent>().speed;
        for (const GameEntity character : _armed) {
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
            if (!weapon.Has<WeaponConfigComponent>()) continue;
            const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
            float interval = config.ShotIntervalSeconds();
            if (config.rateOfFireCurve && weapon.Has<WeaponRateOfFireChangeComponent>())
                interval *= config.rateOfFireCurve->Evaluate(weapon.Get<WeaponRateOfFireChangeComponent>().progress);
            // Slowed down as far as that, it doesn't shoot at all.
            weapon.Replace<WeaponShotIntervalComponent>(
                speed > 0 ? interval / speed : std::numeric_limits<float>::infinity());
        }
    }

private:
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<WeaponSpeedBuffComponent>>();
    const GameGroup _armed =
        _contexts.game.GetGroup<AllOf<CharacterComponent, CommandInputComponent, WeaponSlotsComponent>,
            NoneOf<DeadComponent, StunnedComponent>>();
};
const MatchSystem<UpdateShotIntervalSystem> updateShotIntervalSystem;

struct UpdateWeaponSpreadBuffMultiplierSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _armed) {
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
            if (!weapon.Has<WeaponSpreadComponent>()) continue;
            const float decrease =
                _buffs.Sum(character.Get<EntityIdComponent>().id, &WeaponSpreadBuffComponent::spreadDecreaseCoef);
            weapon.Get<WeaponSpreadComponent>().buffMultiplier = std::max(0.f, 1 - decrease);
        }
    }

private:
    const CharacterBuffs<WeaponSpreadBuffComponent> _buffs{_contexts};
    const GameGroup _armed =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, CommandInputComponent, WeaponSlotsComponent, EntityIdComponent>,
                NoneOf<DeadComponent>>();
};
const MatchSystem<UpdateWeaponSpreadBuffMultiplierSystem> updateWeaponSpreadBuffMultiplierSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
