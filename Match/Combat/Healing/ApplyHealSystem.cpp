#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"

namespace Gameplay::ECS::Systems {

namespace {

struct ApplyHealSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _heals) {
            const auto& heal = event.Get<HealEventComponent>();
            const GameEntity target = _contexts.game.Find<EntityIdComponent>(heal.targetId);
            if (!target.Has<HealthComponent>()) continue;
            auto& [health, maxHealth, baseMaxHealth] = target.Get<HealthComponent>();
            health = std::min(maxHealth, std::max(health, 0.f) + heal.heal);
            if (target.Has<ActiveCharacterComponent>())
                CreatePlaySfx(_contexts.sfx, heal.sfxId.id, GetPosition(target));
        }
    }

private:
    const EventsGroup _heals = _contexts.events.GetGroup<AllOf<HealEventComponent>>();
};
const MatchSystem<ApplyHealSystem> applyHealSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
