#include "Combat/Healing/HealChange.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Applies the buffs of the character that is healed.
struct ModifyHealSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _heals) {
            auto& heal = event.Get<HealEventComponent>();
            const GameEntity target = _contexts.game.Find<EntityIdComponent>(heal.targetId);
            if (heal.modifiable && target.Has<HealthComponent>()) heal.heal = _change.Apply(target, heal.heal);
        }
    }

private:
    const EventsGroup _heals = _contexts.events.GetGroup<AllOf<HealEventComponent>>();
    const HealChange _change{_contexts};
};
const MatchSystem<ModifyHealSystem> modifyHealSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
