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
    drop.Add<DropMoveToPlayerComponent>(object, object->GetComponent<Rigidbody>(),
        hero.Get<TransformComponent>().transform, data->_toPlayerVelocity, data->_minHeightDifferenceWithPlayer,
        data->_stopDistanceFromPlayer * data->_stopDistanceFromPlayer);
}

void StartFlyingTo(GameEntity drop, GameEntity character, float duration) {
    const Handle<SceneObject> object = drop.Get<GameObjectComponent>().go;
    object->GetComponent<DropItemView>()->DisablePhysics();
    if (drop.Has<DropMoveToPlayerComponent>()) drop.Remove<DropMoveToPlayerComponent>();
    drop.Add<FlyToComponent>(object, object->transform.position(), character.Get<TransformComponent>().transform,
        static_cast<float>(Application::Get().GetTime().scaled), duration);
}

} // namespace Gameplay
