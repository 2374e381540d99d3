#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Buffs/Filters.h"
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Sums up what the buffs of the attacker and of the victim do to a damage.
class ModifyDamageSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _damages) {
            const auto& damage = event.Get<DamageEventComponent>();
            const GameEntity target = Character(damage.targetId), invoker = Character(damage.invokerData.entityId);
            if (!target.Has<HealthComponent>() || target.Has<DeadComponent>()) continue;
            auto& change = event.Replace<ModifyDamageEventComponent>();
            change.damageByDistance_damageCoef = 1;
            if (invoker && !invoker.Has<DeadComponent>()) {
                if (event.Has<HitDescriptorComponent>())
                    HandleDamageDealtByEnemyAmount(
                        change, damage, event.Get<HitDescriptorComponent>().hitDescriptor.hitPosition);
                HandleDamageDealtChange(change, damage, target);
                HandleDamageDealtChangeByDistance(change, damage, target, std::sqrt(GetSqrDistance(target, invoker)));
                HandleDamageDealtUnderEotChange(change, damage, target);
            }
            HandleDamageReceivedChange(change, damage);
        }
    }

private:
    GameEntity Character(EntityId id) const { return _contexts.game.Find<EntityIdComponent>(id); }

    // Those of the owner that are for such a damage.
    template<class Buff, class Use>
    static void ForEach(
        const CharacterBuffs<Buff>& buffs, EntityId ownerId, const DamageEventComponent& damage, Use use) {
        buffs.ForEach(ownerId, [&](const Buff& buff) {
            if (!IsDamageSourceTypeFit(buff.damageTags, damage.damageTags)) return;
            if constexpr (requires { buff.damageSourceRefs; })
                if (!IsEntityFit(buff.damageSourceRefs, damage.damageSourceRef)) return;
            use(buff);
        });
    }

    void HandleDamageDealtByEnemyAmount(
        ModifyDamageEventComponent& change, const DamageEventComponent& damage, Vector3 hit) const {
        ForEach(_byEnemyAmount, damage.invokerData.entityId, damage, [&](const auto& buff) {
            const int32_t others = GetEnemyCountInRadius(hit, buff.radius) - 1; // without the one that was hit
            change.damageDealtDependOnEnemiesInRadius_deltaCoef +=
                buff.damageDeltaForEachEnemyCoef * std::max(others, 0);
        });
    }
    int32_t GetEnemyCountInRadius(Vector3 position, float radius) const {
        int32_t count = 0;
        for (const GameEntity enemy : _enemies) {
            const Vector3 offset = GetPosition(enemy) - position;
            count += Dot(offset, offset) <= radius * radius;
        }
        return count;
    }

    void HandleDamageDealtChange(
        ModifyDamageEventComponent& change, const DamageEventComponent& damage, GameEntity target) const {
        ForEach(_dealt, damage.invokerData.entityId, damage, [&](const auto& buff) {
            if (!IsBotCategoriesFit(target, buff.botCategoryRefs) ||
                !IsTargetHealthFit(target, buff.minHealthLeftFilter))
                return;
            change.damageIncrease_damageIncreaseCoef += buff.damageIncreaseCoef;
            change.damageIncrease_damageIncrease += buff.damageIncrease;
        });
    }
    static bool IsTargetHealthFit(GameEntity target, float minShare) {
        if (minShare <= 0) return true;
        const auto& health = target.Get<HealthComponent>();
        return health.health >= minShare * health.maxHealth;
    }

    void HandleDamageDealtChangeByDistance(ModifyDamageEventComponent& change, const DamageEventComponent& damage,
        GameEntity target, float distance) const {
        ForEach(_byDistance, damage.invokerData.entityId, damage, [&](const auto& buff) {
            if (!IsBotCategoriesFit(target, buff.botCategoryRefs)) return;
            const float fraction = Clamp01((distance - buff.minDistance) / (buff.maxDistance - buff.minDistance));
            change.damageByDistance_damageCoef +=
                std::lerp(buff.minDistanceDamageCoef, buff.maxDistanceDamageCoef, fraction);
        });
    }

    void HandleDamageDealtUnderEotChange(
        ModifyDamageEventComponent& change, const DamageEventComponent& damage, GameEntity target) const {
        ForEach(_underEot, damage.invokerData.entityId, damage, [&](const auto& buff) {
            if (!IsEotAppliedToCharacter(target, buff.effectOverTimeRefs)) return;
            change.damageDealtUnderEotChangeBuff_damageIncreaseCoef += buff.damageIncreaseCoef;
            change.damageDealtUnderEotChangeBuff_damageIncrease += buff.damageIncrease;
        });
    }

    void HandleDamageReceivedChange(ModifyDamageEventComponent& change, const DamageEventComponent& damage) const {
        ForEach(_received, damage.targetId, damage, [&](const auto& buff) {
            change.damageDecrease_damageDecreaseCoef += buff.damageDecreaseCoef;
            change.damageDecrease_damageDecrease += buff.damageDecrease;
        });
    }

    const EventsGroup _damages = _contexts.events.GetGroup<AllOf<DamageEventComponent>, NoneOf<InactiveComponent>>();
    const GameGroup _enemies =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, TransformComponent>, NoneOf<ActiveCharacterComponent, DeadComponent>>();
    const CharacterBuffs<DamageDealtByEnemyAmountBuffComponent> _byEnemyAmount{_contexts};
    const CharacterBuffs<DamageDealtChangeBuffComponent> _dealt{_contexts};
    const CharacterBuffs<DamageDealtChangeByDistanceBuffComponent> _byDistance{_contexts};
    const CharacterBuffs<DamageDealtUnderEotChangeBuffComponent> _underEot{_contexts};
    const CharacterBuffs<DamageReceivedChangeBuffComponent> _received{_contexts};
};
const MatchSystem<ModifyDamageSystem> modifyDamageSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
