#include "Bots/Flying/NodePathfinder.h"
#include "Bots/Flying/PathAgent.h"
#include "Bots/Mind/BotHelpers.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"
#include "Physics/CharacterController.h"

namespace Gameplay::ECS::Systems {

namespace {

// Marks the air that flying bots are in, and moves them along their paths.
class UpdateFlyPathAgentSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!_contexts.game.Has<NodesPathfinderComponent>() || AreBotMindsOff(_contexts.singleton)) return;
        PathGrid& grid = _contexts.game.Get<NodesPathfinderComponent>().pathfinder->grid;
        for (const Vector3 position : std::exchange(_occupied, {}))
            if (PathNode* node = grid.GetNode(position)) node->IsOccupied = false;
        for (const GameEntity bot : _flyers) {
            Transform& transform = GetTransform(bot);
            if (!bot.Has<StunnedComponent>()) {
                const auto [position, rotation] =
                    bot.Get<PathAgentComponent>().pathAgent->UpdateAgent(_contexts.game.Get<TimeComponent>().deltaTime);
                bot.Get<CharacterControllerComponent>().controller->Move(position - transform.position());
                transform.rotation(rotation);
            }
            if (PathNode* node = grid.GetNode(_occupied.emplace_back(transform.position()))) node->IsOccupied = true;
        }
    }

private:
    const GameGroup _flyers =
        _contexts.game.GetGroup<AllOf<CharacterComponent, PathAgentComponent>, NoneOf<DeadComponent>>();
    std::vector<Vector3> _occupied;
};
const MatchSystem<UpdateFlyPathAgentSystem> updateFlyPathAgentSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
