#include "Match/Components/Characters.h"
#include "Match/Components/DamageBuffs.h"
#include "Match/Components/DamageEvents.h"
#include "Match/Components/Entities.h"
#include "Match/Components/Events.h"
#include "Match/Components/Modifiers.h"
#include "Match/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Sums up what the buffs of the attacker do to the elemental part of a damage.
struct ModifyElementalDamageSystem final : System {
    explicit ModifyElementalDamageSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _damages) {
            const auto& damage = event.Get<DamageEventComponent>();
            if (!damage.targetId.IsValid()) continue;
            const EntityId invokerId = damage.invokerData.entityId;
            auto& change = event.Replace<ModifyElementalDamageEventComponent>();
            const GameEntity invoker = _contexts.game.Find<EntityIdComponent>(invokerId);
            if (!invoker || invoker.Has<DeadComponent>()) continue;
            change.reductionMultiplierDeltaCoef = Sum(
                _reductions, invokerId, &ElementalReductionMultiplierChangeBuffComponent::reductionMultiplierDeltaCoef);
            change.elementalDamageDealtDeltaCoef =
                Sum(_increases, invokerId, &ElementalDamageDealtChangeBuffComponent::damageChangeDeltaCoef);
        }
    }

private:
    template<class Buff> static float Sum(const ModifiersGroup& buffs, EntityId ownerId, float Buff::* value) {
        float sum = 0;
        for (const ModifiersEntity buff : buffs)
            if (buff.Get<BuffComponent>().sourceEntityCharacterId == ownerId) sum += buff.Get<Buff>().*value;
        return sum;
    }

    Contexts& _contexts;
    const EventsGroup _damages = _contexts.events.GetGroup<AllOf<DamageEventComponent>, NoneOf<InactiveComponent>>();
    const ModifiersGroup _reductions =
        _contexts.modifiers.GetGroup<AllOf<ElementalReductionMultiplierChangeBuffComponent, BuffComponent>>();
    const ModifiersGroup _increases =
        _contexts.modifiers.GetGroup<AllOf<ElementalDamageDealtChangeBuffComponent, BuffComponent>>();
};
const MatchSystem<ModifyElementalDamageSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
