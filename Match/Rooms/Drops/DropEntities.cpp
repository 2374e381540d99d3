#include "Rooms/Drops/DropEntities.h"

#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Rooms/Drops/DropItemView.h"
#include "Scene/Application.h"

namespace Gameplay {

GameEntity CreateDropEntity(Contexts& contexts, const String& prefabPath, const DropItemEventComponent& request) {
    Application::Get().GetTemplates().Get(prefabPath); // throws before an entity exists
    const GameEntity drop = contexts.game.CreateEntity();
    SceneObject& object = GetPooledObject(contexts, drop, prefabPath);
    drop.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    drop.Add<GameObjectComponent>(&object);
    drop.Add<TransformComponent>(&object);
    if (request.lifeTime) drop.Add<DropTimerComponent>(*request.lifeTime);
    return drop;
}

void AddDropMoveToPlayer(GameContext& game, GameEntity drop, const SceneObject& settings) {
    const GameEntity hero = GetActiveCharacter(game);
    const auto* data = settings.GetComponent<MoveToPlayerData>();
    if (!data || !hero.Has<TransformComponent>()) return;
    const Handle<SceneObject> object = drop.Get<GameObjectComponent>().go;
    drop.Add<DropMoveToPlayerComponent>(DropMoveToPlayerComponent{.transform = object,
        .rigidBody = object->GetComponent<Rigidbody>(),
        .playerTransform = hero.Get<TransformComponent>().transform,
        .toPlayerVelocity = data->_toPlayerVelocity,
        .minHeightDifferenceWithPlayer = data->_minHeightDifferenceWithPlayer,
        .stopDistanceFromPlayerSqr = data->_stopDistanceFromPlayer * data->_stopDistanceFromPlayer});
}

void StartFlyingTo(GameEntity drop, GameEntity character, float duration) {
    const Handle<SceneObject> object = drop.Get<GameObjectComponent>().go;
    object->GetComponent<DropItemView>()->DisablePhysics();
    RemoveIfPresent<DropMoveToPlayerComponent>(drop);
    drop.Add<FlyToComponent>(FlyToComponent{.flyingObject = object,
        .from = object->transform.position(),
        .to = character.Get<TransformComponent>().transform,
        .startTime = static_cast<float>(Application::Get().GetTime().scaled),
        .duration = duration});
}

} // namespace Gameplay
