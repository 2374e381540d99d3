#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Buffs that add to the greatest health, then those that multiply it. The health itself moves along.
struct HealthMaxModifyBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity entity : _changes) {
            HealthComponent* const health = OwnersHealth(entity);
            if (!health) continue;
            const auto& [share, points] = entity.Get<HealthMaxChangeBuffComponent>();
            const float change = ((1 + share) * (points + health->baseMaxHealth) - health->baseMaxHealth) *
                                 FactorOf(entity.Get<BuffComponent>().sourceEntityCharacterId);
            if (std::exchange(entity.Get<BuffComponent>().justAdded, false))
                SetMaxHealth(*health, health->maxHealth + change);
            if (entity.Has<ToDeleteComponent>()) SetMaxHealth(*health, health->maxHealth - change);
        }
        for (const ModifiersEntity entity : _factors) {
            HealthComponent* const health = OwnersHealth(entity);
            const float factor = 1 + entity.Get<HealthFactorBuffComponent>().healthBonusCoef;
            if (!health || factor == 0) continue;
            if (std::exchange(entity.Get<BuffComponent>().justAdded, false))
                SetMaxHealth(*health, health->maxHealth * factor);
            if (entity.Has<ToDeleteComponent>()) SetMaxHealth(*health, health->maxHealth / factor);
        }
    }

private:
    HealthComponent* OwnersHealth(ModifiersEntity buff) const {
        const GameEntity owner =
            _contexts.game.Find<EntityIdComponent>(buff.Get<BuffComponent>().sourceEntityCharacterId);
        return FindComponent<HealthComponent>(owner);
    }
    // Of the buffs that have had their effect.
    float FactorOf(EntityId characterId) const {
        float factor = 1;
        for (const ModifiersEntity entity : _factors) {
            const auto& [ownerId, justAdded, record] = entity.Get<BuffComponent>();
            if (ownerId == characterId && !justAdded)
                factor *= 1 + entity.Get<HealthFactorBuffComponent>().healthBonusCoef;
        }
        return factor;
    }
    static void SetMaxHealth(HealthComponent& health, float value) {
        health.health += value - health.maxHealth;
        health.maxHealth = value;
    }

    const ModifiersGroup _changes = _contexts.modifiers.GetGroup<AllOf<HealthMaxChangeBuffComponent, BuffComponent>>();
    const ModifiersGroup _factors = _contexts.modifiers.GetGroup<AllOf<HealthFactorBuffComponent, BuffComponent>>();
};
const MatchSystem<HealthMaxModifyBuffSystem> healthMaxModifyBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
