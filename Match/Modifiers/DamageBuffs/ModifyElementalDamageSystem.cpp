#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Sums up what the buffs of the attacker do to the elemental part of a damage.
struct ModifyElementalDamageSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _damages) {
            const auto& damage = event.Get<DamageEventComponent>();
            if (!damage.targetId.IsValid()) continue;
            const EntityId invokerId = damage.invokerData.entityId;
            auto& change = event.Replace<ModifyElementalDamageEventComponent>();
            const GameEntity invoker = _contexts.game.Find<EntityIdComponent>(invokerId);
            if (!invoker || invoker.Has<DeadComponent>()) continue;
            change.reductionMultiplierDeltaCoef = _reductions.Sum(
                invokerId, &ElementalReductionMultiplierChangeBuffComponent::reductionMultiplierDeltaCoef);
            change.elementalDamageDealtDeltaCoef =
                _increases.Sum(invokerId, &ElementalDamageDealtChangeBuffComponent::damageChangeDeltaCoef);
        }
    }

private:
    const EventsGroup _damages = _contexts.events.GetGroup<AllOf<DamageEventComponent>, NoneOf<InactiveComponent>>();
    const CharacterBuffs<ElementalReductionMultiplierChangeBuffComponent> _reductions{_contexts};
    const CharacterBuffs<ElementalDamageDealtChangeBuffComponent> _increases{_contexts};
};
const MatchSystem<ModifyElementalDamageSystem> modifyElementalDamageSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
