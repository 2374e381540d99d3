/*
 * Adds the points of each heal event to the health of its target. It takes the points as they
 * stand, so what ModifyHealSystem does counts only if that runs earlier.
 */
#include "Match/Characters/Characters.h"
#include "Match/Components/Characters.h"
#include "Match/Components/DamageEvents.h"
#include "Match/Components/Entities.h"
#include "Match/MatchSystem.h"
#include "Match/Sfx/PlaySfx.h"

namespace Gameplay::ECS::Systems {

namespace {

struct ApplyHealSystem final : System {
    explicit ApplyHealSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _heals) {
            const auto& heal = event.Get<HealEventComponent>();
            const GameEntity target = _contexts.game.Find<EntityIdComponent>(heal.targetId);
            if (!target.Has<HealthComponent>()) continue;
            // Bound by reference, so the assignment below writes into the component.
            auto& [health, maxHealth, baseMaxHealth] = target.Get<HealthComponent>();
            // Health below zero counts as zero first: -20 healed by 30 gives 30, not 10. The
            // maximum caps the result: 90 of 100 healed by 30 gives 100.
            health = std::min(maxHealth, std::max(health, 0.f) + heal.heal);
            // The sound doesn't depend on how much health was gained.
            if (target.Has<ActiveCharacterComponent>())
                CreatePlaySfx(_contexts.sfx, heal.sfxId.id, GetPosition(target));
        }
    }

private:
    Contexts& _contexts;
    const EventsGroup _heals = _contexts.events.GetGroup<AllOf<HealEventComponent>>();
};
const MatchSystem<ApplyHealSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
