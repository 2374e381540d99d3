#include "Bots/Flying/FlyingBots.h"

#include "Bots/Flying/NodePathfinder.h"
#include "Bots/Flying/PathAgent.h"
#include "Bots/Mind/AIConsts.h"
#include "Combat/Characters/CharacterEntityController.h"
#include "Core/Characters.h"
#include "Core/Components/Room.h"
#include "Physics/CharacterController.h"
#include "Physics/Contacts.h"
#include "Records/Bots.h"
#include "Scene/Application.h"

namespace Gameplay::AI {

static Handle<::NodePathfinder> GetOrCreatePathfinder(GameContext& game, Vector3 fallbackStart) {
    if (!game.Has<NodesPathfinderComponent>()) {
        const GameEntity player = GetActiveCharacter(game);
        SceneObject& object = Application::Get().ActiveScene().Add("NodePathfinder");
        auto& pathfinder = object.AddComponent<::NodePathfinder>(player ? GetPosition(player) : fallbackStart);
        game.Set<NodesPathfinderComponent>(&pathfinder).Add<GameObjectComponent>(&object);
    }
    return game.Get<NodesPathfinderComponent>().pathfinder;
}

bool IsFlyingBotType(BotType type) { return type == BotType::FlyerRanged || type == BotType::FlyingMenace; }

void AddFlying(Contexts& contexts, GameEntity bot) {
    SceneObject& body = *bot.Get<GameObjectComponent>().go;
    auto* agent = body.GetComponent<PathAgent>();
    auto* controller = body.GetComponent<CharacterController>();
    if (!agent || !controller) throw InvalidDataException("Its object needs a PathAgent and a CharacterController.");
    body.transform.position(body.transform.position() + AIConsts::FLY_SPAWN_OFFSET);
    agent->pathfinder = GetOrCreatePathfinder(contexts.game, body.transform.position());
    for (const GameEntity other :
        contexts.game.GetGroup<AllOf<FlyingCharacterComponent, CharacterControllerComponent>>())
        if (const auto& otherBody = other.Get<CharacterControllerComponent>().controller)
            Physics::IgnoreCollision(*controller, *otherBody);
    bot.Set<FlyingCharacterComponent>(true);
    bot.Add<PathAgentComponent>(agent);
    bot.Add<CharacterControllerComponent>(
        CharacterControllerComponent{.controller = controller, .isReadyToMove = true});
    if (const auto* config = body.GetComponent<FlyingCharacterConfig>()) {
        if (config->spawnPoint) bot.Add<SpawnPointComponent>(config->spawnPoint);
        if (config->grenadeTarget) bot.Add<GrenadeTargetComponent>(config->grenadeTarget);
    }
}

} // namespace Gameplay::AI
