#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Enraged bots regain a share of their health again and again.
struct UpdateRegenHealthSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float now = _contexts.game.Get<TimeComponent>().time;
        for (const GameEntity character : _characters) {
            auto& regen = character.Get<RegenHealthComponent>();
            if (regen.nextRegenTime > now || regen.rageHPRegenInterval <= 0) continue;
            const float count = std::floor((now - regen.nextRegenTime) / regen.rageHPRegenInterval) + 1;
            regen.nextRegenTime += count * regen.rageHPRegenInterval;
            auto& [health, maxHealth, baseMaxHealth] = character.Get<HealthComponent>();
            // A bot that is killed as it emerges dies when it has emerged.
            if (health <= 0 || health >= maxHealth) continue;
            health = std::min(maxHealth, health + count * regen.rageHPRegenStrength * maxHealth);
            CreateEvent<HealthRegenEventComponent>(_contexts.events, character.Get<EntityIdComponent>().id);
        }
    }

private:
    const GameGroup _characters =
        _contexts.game
            .GetGroup<AllOf<RegenHealthComponent, HealthComponent, EntityIdComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<UpdateRegenHealthSystem> updateRegenHealthSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
