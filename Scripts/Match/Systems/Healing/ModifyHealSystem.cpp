/*
 * Rewrites the points of modifiable heal events in place, using flat points and a share summed
 * from the target's buffs. It must run before ApplyHealSystem reads the events, and once per
 * event, since a second run would apply the buffs again.
 */
#include "Match/Components/CharacterBuffs.h"
#include "Match/Components/Characters.h"
#include "Match/Components/DamageEvents.h"
#include "Match/Components/Entities.h"
#include "Match/Damage/CalculateDamage.h"
#include "Match/MatchSystem.h"
#include "Match/Modifiers/CharacterBuffs.h"
#include "Match/ServiceLocator.h"
#include "Mathematics/MathUtil.h"

namespace Gameplay::ECS::Systems {

namespace {

// The buffs of whoever is healed.
struct ModifyHealSystem final : System {
    explicit ModifyHealSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _heals) {
            auto& heal = event.Get<HealEventComponent>();
            const GameEntity target = _contexts.game.Find<EntityIdComponent>(heal.targetId);
            if (!heal.modifiable || !target.Has<HealthComponent>()) continue;
            const float share = _buffs.Sum(heal.targetId, &HealChangeBuffComponent::healEfficiencyCoef);
            float points = _buffs.Sum(heal.targetId, &HealChangeBuffComponent::healEfficiency);
            // Only a gain is limited; a negative sum goes through unchanged. The limit is a
            // percentage of maximum health: at 10 percent and a maxHealth of 200, 35 points become
            // 20.
            if (points > 0 && DoesCurrentGameplayTypeLimitValues(_contexts.singleton))
                points = std::min(points, _contexts.singleton.services().gameplayCommonRef->healEfficiencyMaxPercent *
                                              Utils::MathUtil::PercentToCoef * target.Get<HealthComponent>().maxHealth);
            // The flat points are added first, so the share applies to them too: a heal of 50 with
            // 20 points and a share of 0.5 gives 105.
            heal.heal = (heal.heal + points) * (1 + share);
        }
    }

private:
    Contexts& _contexts;
    const EventsGroup _heals = _contexts.events.GetGroup<AllOf<HealEventComponent>>();
    const CharacterBuffs<HealChangeBuffComponent> _buffs{_contexts};
};
const MatchSystem<ModifyHealSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
