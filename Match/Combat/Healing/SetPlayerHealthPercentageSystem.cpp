#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Records/Modifiers.h"

namespace Gameplay::ECS::Systems {

namespace {

// Heals the player after a revive. The revive goes on in the next pass, when that has taken effect.
class SetPlayerHealthPercentageSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (std::exchange(_wasHealed, false) && player.Has<PlayerDeathReviveProcessComponent>())
            player.Get<PlayerDeathReviveProcessComponent>().playerHealthWasUpdated = true;
        for (const EventsEntity request : _requests) {
            request.Set<ToDeleteComponent>(true);
            if (!player.Has<HealthComponent>() || _wasHealed) continue; // once is enough
            const auto& [health, maxHealth, baseMaxHealth] = player.Get<HealthComponent>();
            const float fraction = request.Get<SetPlayerHealthPercentageEventComponent>().healthPercentage / 100;
            CreateHealEvent(_contexts.events, player.Get<EntityIdComponent>().id,
                maxHealth * fraction - std::max(health, 0.f), HUDVFXType::Revive, {}, false);
            _wasHealed = true;
        }
    }

private:
    const EventsGroup _requests = _contexts.events.GetGroup<AllOf<SetPlayerHealthPercentageEventComponent>>();
    bool _wasHealed = false; // in the last pass
};
const MatchSystem<SetPlayerHealthPercentageSystem> setPlayerHealthPercentageSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
