/*
 * Attaches the attacker's elemental buff totals to each active damage event that has a valid
 * target. The damage itself is not changed here; the totals wait in
 * ModifyElementalDamageEventComponent for whoever reads them.
 */
#include "Match/Components/Characters.h"
#include "Match/Components/DamageBuffs.h"
#include "Match/Components/DamageEvents.h"
#include "Match/Components/Entities.h"
#include "Match/Components/Events.h"
#include "Match/MatchSystem.h"
#include "Match/Modifiers/CharacterBuffs.h"

namespace Gameplay::ECS::Systems {

namespace {

// Sums up what the buffs of the attacker do to the elemental part of a damage.
struct ModifyElementalDamageSystem final : System {
    explicit ModifyElementalDamageSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _damages) {
            const auto& damage = event.Get<DamageEventComponent>();
            // Such an event gets no component, unlike one whose attacker is missing or dead.
            if (!damage.targetId.IsValid()) continue;
            const EntityId invokerId = damage.invokerData.entityId;
            // Put in place before the attacker is looked at, so that the component exists even
            // when there is nothing to sum.
            auto& change = event.Replace<ModifyElementalDamageEventComponent>();
            const GameEntity invoker = _contexts.game.Find<EntityIdComponent>(invokerId);
            // The buffs of a dead attacker don't count: both coefficients keep their initial
            // values.
            if (!invoker || invoker.Has<DeadComponent>()) continue;
            // The two kinds of buffs are summed into separate fields and not combined here.
            change.reductionMultiplierDeltaCoef = _reductions.Sum(
                invokerId, &ElementalReductionMultiplierChangeBuffComponent::reductionMultiplierDeltaCoef);
            change.elementalDamageDealtDeltaCoef =
                _increases.Sum(invokerId, &ElementalDamageDealtChangeBuffComponent::damageChangeDeltaCoef);
        }
    }

private:
    Contexts& _contexts;
    const EventsGroup _damages = _contexts.events.GetGroup<AllOf<DamageEventComponent>, NoneOf<InactiveComponent>>();
    const CharacterBuffs<ElementalReductionMultiplierChangeBuffComponent> _reductions{_contexts};
    const CharacterBuffs<ElementalDamageDealtChangeBuffComponent> _increases{_contexts};
};
const MatchSystem<ModifyElementalDamageSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
