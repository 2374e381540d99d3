#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Damage/CalculateDamage.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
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
            if (points > 0 && DoesCurrentGameplayTypeLimitValues(_contexts.singleton))
                points = std::min(points, _contexts.singleton.services().gameplayCommonRef->healEfficiencyMaxPercent *
                                              Utils::MathUtil::PercentToCoef * target.Get<HealthComponent>().maxHealth);
            heal.heal = (heal.heal + points) * (1 + share);
        }
    }

private:
    Contexts& _contexts;
    const EventsGroup _heals = _contexts.events.GetGroup<AllOf<HealEventComponent>>();
    const CharacterBuffs<HealChangeBuffComponent> _buffs{_contexts};
};
const MatchSystem<ModifyHealSystem> modifyHealSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
