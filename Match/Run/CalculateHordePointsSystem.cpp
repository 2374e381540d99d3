#include "Core/Components/Bots.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Rules/Runs/IHordeEventPointsCalculator.h"

namespace Gameplay::ECS::Systems {

namespace {

// Counts the points of the player's kills, for the HUD. A run whose scope has no calculator scores nothing.
class CalculateHordePointsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const auto event : _kills) {
            const auto& kill = event.Get<KillEventComponent>();
            const GameEntity killer = _contexts.game.Find<EntityIdComponent>(kill.invokerId);
            const GameEntity bot = _contexts.game.Find<EntityIdComponent>(kill.targetId);
            if (!killer.Has<HordePointsComponent>() || !bot.Has<BotComponent>()) continue;
            const auto calculator = _contexts.singleton.services().TryResolve<IHordeEventPointsCalculator>();
            const auto& difficulty = _contexts.singleton.options().hordeEventDifficultyId;
            if (!calculator || !difficulty) continue;
            killer.Replace<HordePointsComponent>(
                killer.Get<HordePointsComponent>().points +
                calculator->GetPointsForKilledBots(*difficulty, bot.Get<BotComponent>().config->botAssemblyRef));
        }
    }

private:
    const EventsGroup _kills = _contexts.events.GetGroup<AllOf<KillEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<CalculateHordePointsSystem> calculateHordePointsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
