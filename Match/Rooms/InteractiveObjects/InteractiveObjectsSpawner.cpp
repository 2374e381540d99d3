/*
 * Loads the templates of the room's interactive objects, places them on tagged spawn points and
 * gives each an entity. Loading and placing are separate steps, so one loaded list can serve
 * several attempts to build a level. When an attempt's scene objects are destroyed, their entities
 * remain, and RemoveInteractiveObjectsWithoutView clears them afterwards.
 */
#include "Rooms/InteractiveObjects/InteractiveObjectsSpawner.h"

#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Events/IDropItemInfo.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Physics/Collider.h"
#include "Records/Rooms.h"
#include "Rooms/InteractiveObjects/InteractiveObjectView.h"
#include "Rooms/SpawnPoints/SpawnPoint.h"
#include "Rules/Numbers/SystemRandomGenerator.h"
#include "Scene/Instantiate.h"

namespace Kvd::Features::Gameplay::InteractiveObjects {

namespace {

// The object starts as not interactive, whatever its record says; the update system activates it
// when it is due. A VIP object also starts without automatic use, since that depends on the
// subscription, which is checked during the match.
void CreateInteractiveObject(Contexts& contexts, Ref<InteractiveObjectRef> record, SceneObject& object) {
    const GameEntity entity = contexts.game.CreateEntity();
    entity.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
    entity.Add<GameObjectComponent>(&object);
    entity.Add<TransformComponent>(&object);
    entity.Add<InteractiveObjectComponent>(InteractiveObjectComponent{.interactiveObjectRef = record,
        .interactiveObjectView = object.GetComponent<IInteractiveObjectView>(),
        .state = InteractiveObjectState::NonInteractive,
        .autoInteract = record->autoInteract && !record->isVIP,
        .isVIP = record->isVIP});
    entity.Add<DropItemInfoComponent>(object.GetComponent<IDropItemInfo>());
    // Only the first collider found is recorded, and an object without one gets no
    // ColliderComponent.
    if (const auto colliders = object.GetComponentsInChildren<Collider>(); !colliders.empty())
        entity.Add<ColliderComponent>(colliders.front());
    entity.Set<MandatoryInteractiveObjectComponent>(record->isMandatoryInteraction);
}

} // namespace

Async<std::vector<InteractiveObject>> LoadInteractiveObjects(
    Contexts* contexts, LevelGenerator::ILoader* loader, CancellationToken token) {
    const Ref<RoomRef> room = contexts->singleton.runData().room();
    const bool canSubscribe = GetSubscriptionState(contexts->singleton) != ISubscriptionInteractor::State::Unavailable;
    std::vector<InteractiveObject> objects;
    for (const Ref<InteractiveObjectRef> record :
        contexts->singleton.services().reference->GetAll<InteractiveObjectRef>())
        if (room && room->interactiveObjects.Contains(record) && (canSubscribe || !record->isVIP))
            objects.push_back({record, co_await loader->LoadAsync<SceneObject>(record->prefabPath, token)});
    co_return objects;
}

Async<> SpawnInteractiveObjects(Contexts* contexts, std::vector<InteractiveObject> objects, Handle<SceneObject> parent,
    int64_t seed, CancellationToken token) {
    // The generator takes 32 bits, so seeds that differ only in their upper half give the same
    // draws.
    SystemRandomGenerator rnd(static_cast<int32_t>(seed));
    for (const InteractiveObject& placed : objects) {
        // Searched anew for each object, because frames pass between the placements and the
        // scene's points may differ by then.
        std::vector<SpawnPoint*> points = Application::Get().FindComponents<SpawnPoint>();
        std::erase_if(points,
            [&](const SpawnPoint* point) { return !point->ContainsTag(placed.interactiveObjectRef->spawnPointsTag); });
        // Skipped before the draw, so an object that is left out doesn't use up a random number.
        if (points.empty()) continue;
        const Transform& point = points[rnd.Next(static_cast<int32_t>(points.size()))]->Object().transform;
        SceneObject& object = Instantiate(*placed.prefab, parent.Get());
        object.transform.position(point.position());
        // Half a turn about the vertical axis makes the object face against its point: a point
        // turned by 90 degrees gives 270.
        object.transform.rotation(point.rotation() * Quaternion::Euler({0, 180, 0}));
        CreateInteractiveObject(*contexts, placed.interactiveObjectRef, object);
        // Spreads the work over frames, one placed object in each, and lets a cancelled load stop
        // between two objects.
        co_await Application::Get().NextFrame(token);
    }
}

void RemoveInteractiveObjectsWithoutView(GameContext& game) {
    // The handle reads as empty once its scene object is destroyed, while the entity lives on
    // until this call.
    for (const GameEntity entity : game.GetGroup<AllOf<InteractiveObjectComponent, GameObjectComponent>>())
        if (!entity.Get<GameObjectComponent>().go) entity.Destroy();
}

} // namespace Kvd::Features::Gameplay::InteractiveObjects
