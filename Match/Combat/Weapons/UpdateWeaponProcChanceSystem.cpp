#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Types/Numbers.h"

namespace Gameplay::ECS::Systems {

namespace {

// Buffs that a hit may set off become more likely with each shot that didn't, so that they come about as often as their
// record says.
class UpdateWeaponProcChanceSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _shots) {
            const EntityId shooterId = event.Get<WeaponShotsCountComponent>().shooterId;
            const GameEntity weapon =
                GetCurrentWeapon(_contexts.game, _contexts.game.Find<EntityIdComponent>(shooterId));
            if (!weapon.Has<WeaponConfigComponent>()) continue;
            const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
            const float hitsForChance = config.GetValue(WeaponStats::rateForAbility) *
                                        std::max(1.f, std::trunc(config.GetValue(WeaponStats::shotgunPelletsCount)));
            _buffs.ForEach(shooterId, [&](WeaponDependentBuffDataComponent& buff) {
                const float chance = hitsForChance > 0 ? buff.chanceCoef * buff.rateOfFireCoef / hitsForChance : 0;
                Update(buff.weaponData.GetOrAdd(weapon.Get<EntityIdComponent>().id), chance);
            });
        }
    }

private:
    void Update(WeaponDependentBuffDataComponent::WeaponData& weapon, float chance) const {
        constexpr float certain = 0.9999f; // rounding leaves 30% with a rate of 0.3 a little below 1
        if (chance <= 0 || chance >= certain) {
            weapon = {.currentPerkProcChance = chance > 0 ? 1.f : 0.f};
            return;
        }
        const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
        const float shots = std::ceil(1 / chance);
        // From the values for two shots to those for the most shots that the table is for.
        const float progress = common.progressionCalculationShotsCount == 2
                                   ? 0
                                   : (shots - 2) / (common.progressionCalculationShotsCount - 2);
        const auto between = [&](float start, float end) { return start - progress * (start - end); };
        const float dispersion = between(common.startingChancesDispersion, common.finalChancesDispersion);
        const float offset = between(common.startingChancesOffset, common.finalChancesOffset);
        weapon.currentPerkProcChance = std::pow(dispersion, weapon.currentFailShotsCount - shots - offset) * 0.01f;
        weapon.currentFailShotsCount++;
    }

    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponShotsCountComponent>>();
    const CharacterBuffs<WeaponDependentBuffDataComponent> _buffs{_contexts};
};
const MatchSystem<UpdateWeaponProcChanceSystem> updateWeaponProcChanceSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
