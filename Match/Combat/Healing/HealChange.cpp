#include "Combat/Healing/HealChange.h"

#include "Combat/Damage/CalculateDamage.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/ServiceLocator.h"
#include "Mathematics/MathUtil.h"

namespace Gameplay {

float HealChange::Apply(GameEntity target, float heal) const {
    const EntityId id = target.Get<EntityIdComponent>().id;
    const float increase = _buffs.Sum(id, &HealChangeBuffComponent::healEfficiencyCoef);
    float points = _buffs.Sum(id, &HealChangeBuffComponent::healEfficiency);
    if (points > 0 && DoesCurrentGameplayTypeLimitValues(_contexts.singleton))
        points = std::min(points, _contexts.singleton.services().gameplayCommonRef->healEfficiencyMaxPercent *
                                      Utils::MathUtil::PercentToCoef * target.Get<HealthComponent>().maxHealth);
    return (heal + points) * (1 + increase);
}

} // namespace Gameplay
