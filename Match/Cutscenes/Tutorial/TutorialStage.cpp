#include "Cutscenes/Tutorial/TutorialStage.h"

#include "Bots/Spawning/SpawnBot.h"
#include "Core/Characters.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/DropEvents.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/DropHudViews.h"
#include "Core/Views/IThirdPersonView.h"
#include "Core/Views/ThroughWalls.h"
#include "Diagnostics/Log.h"
#include "Records/Drops.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {
DESCRIBE(MapMarker, BASE(Component))
}

namespace Gameplay::ECS::Systems::Tutorial {

namespace {

SceneObject* InstantiateHidden(const String& path) {
    SceneObject& object = InstantiatePrefab(path);
    object.activeSelf(false);
    return &object;
}

void AttachArrow(SceneObject& arrow, GameEntity target) {
    arrow.SetParent(target.Get<TransformComponent>().transform.Get(), false);
    arrow.transform.localPosition({});
    arrow.transform.localRotation({});
    arrow.transform.localScale({1, 1, 1});
    arrow.activeSelf(true);
}

INavigationLineView* FindNavigationLine(GameEntity player) {
    return player.Has<NavigationLineViewComponent>()
               ? player.Get<NavigationLineViewComponent>().navigationLineView.Get()
               : nullptr;
}

} // namespace

void TutorialStage::Prepare() const {
    const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
    List<Handle<SceneObject>> botArrows;
    const int32_t botCount = _record.enemies2.Count() + !_record.enemy1_1.IsNullOrEmpty() + _record.enemies3.Count();
    for (int32_t i = 0; i < botCount; i++) botArrows.Add(InstantiateHidden(common.tutorialArrowPath));
    _contexts.game.Set<TutorialCacheComponent>(InstantiateHidden(common.tutorialArrowPath),
        InstantiateHidden(common.tutorialArrowPath), InstantiateHidden(common.tutorialMarkerPath),
        std::move(botArrows));

    for (const String& name : _record.enemies2)
        if (const SceneObject* marker = FindMarker(name))
            SpawnStaticBot(
                _contexts, _record.mobRef2, marker->transform.position(), marker->transform.rotation(), true);
}

SceneObject* TutorialStage::FindMarker(const String& name) const {
    if (const auto* marker = _contexts.game.Get<MapMarkersComponent>().mapMarkers.Find(name))
        return &(*marker)->Object();
    LOG(Error, "can't find marker " + name);
    return nullptr;
}

void TutorialStage::PlaceMarker(const String& name) const {
    SceneObject* target = FindMarker(name);
    if (!target) return;
    SceneObject& object = *Cache().markerObject;
    object.transform.position(target->transform.position());
    object.transform.rotation(target->transform.rotation());
    object.activeSelf(true);
    const GameEntity marker = _contexts.game.CreateEntity();
    marker.Add<GameObjectComponent>(&object);
    marker.Add<TransformComponent>(&object);
    Script().Replace<CurrentMarkerComponent>(
        marker.Add<EntityIdComponent>(_contexts.game.entityIdFactory->Create()).id);

    const GameEntity player = GetActiveCharacter(_contexts.game);
    if (INavigationLineView* line = FindNavigationLine(player)) {
        line->SetVisibility(true);
        line->Init(player.Get<TransformComponent>().transform, target);
    }
}

GameEntity TutorialStage::CurrentMarker() const {
    if (!Script().Has<CurrentMarkerComponent>()) return nullptr;
    return _contexts.game.Find<EntityIdComponent>(Script().Get<CurrentMarkerComponent>().markerId);
}

void TutorialStage::RemoveMarker() const {
    if (const GameEntity marker = CurrentMarker()) {
        marker.Get<GameObjectComponent>().go->activeSelf(false);
        marker.Remove<GameObjectComponent>(); // the next marker uses the same object
        marker.Set<ToDeleteComponent>(true);
        Script().Remove<CurrentMarkerComponent>();
    }
    if (INavigationLineView* line = FindNavigationLine(GetActiveCharacter(_contexts.game))) line->SetVisibility(false);
}

bool TutorialStage::IsMarkerReached() const {
    const GameEntity marker = CurrentMarker();
    const float radius = _record.stepMovementMarkerRadius;
    return !marker || GetSqrDistance(GetActiveCharacter(_contexts.game), marker) < radius * radius;
}

void TutorialStage::ReturnPlayerToMarker() const {
    const GameEntity marker = CurrentMarker();
    if (!marker) return;
    const Transform& place = marker.Get<TransformComponent>().transform->transform;
    Transform& player = GetActiveCharacter(_contexts.game).Get<TransformComponent>().transform->transform;
    const bool isPassed = place.WorldToLocal().TransformPoint(player.position()).z < 0; // it faces him as he comes
    if (isPassed) player.position({place.position().x, player.position().y, place.position().z});
}

GameEntity TutorialStage::SpawnMovingBot(const String& markerName, Ref<BotAssemblyRef> bot) const {
    const SceneObject* marker = FindMarker(markerName);
    if (!marker) return nullptr;
    return SpawnBot(
        _contexts, {.botAssemblyRef = bot,
                       .spawnPosition = marker->transform.position(),
                       .spawnScale = _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().botSizeScale,
                       .playFX = true});
}

void TutorialStage::AttachBotArrow(GameEntity bot) const {
    List<Handle<SceneObject>>& arrows = Cache().botArrowObjects;
    if (arrows.IsEmpty()) return;
    AttachArrow(*arrows[0], bot);
    arrows.RemoveAt(0);
    OutlineThroughWalls(bot.Get<CharacterViewComponent>().view->rootGameObject(), OutlineKind::Aim);
}

void TutorialStage::AttachWeaponArrow(GameEntity drop) const {
    if (Cache().arrowObject) AttachArrow(*Cache().arrowObject, drop);
}

// The object of a drop returns to a pool, and must not bring the arrow along when it is used again.
void TutorialStage::RemoveWeaponArrow() const {
    if (!Cache().arrowObject) return;
    Cache().arrowObject->activeSelf(false);
    Cache().arrowObject->Destroy();
}

Vector3 TutorialStage::LastDeathPosition() const {
    const SingletonEntity match = _contexts.singleton.uniqueEntity();
    return match.Has<LastDeathPositionComponent>() ? match.Get<LastDeathPositionComponent>().lastDeathPosition
                                                   : GetPosition(GetActiveCharacter(_contexts.game));
}

EventsEntity TutorialStage::PutOnStand(Ref<DropItemRef> weapon) const {
    const EventsEntity drop = Drop(weapon);
    drop.Get<DropItemEventComponent>().dropPointTransform = FindMarker("WeaponStand");
    return drop;
}

EventsEntity TutorialStage::Drop(Ref<DropItemRef> item) const {
    return CreateEvent<DropItemEventComponent>(_contexts.events,
        DropItemEventComponent{
            .autoPickUpEntityCharacterId = GetActiveCharacter(_contexts.game).Get<EntityIdComponent>().id,
            .dropItem = item,
            .count = 1,
            .position = LastDeathPosition(),
            .velocity = GetRandomVelocity(_contexts.singleton)});
}

void TutorialStage::RaiseDropTrigger() const {
    CreateEvent<DropTriggerComponent>(_contexts.events,
        _contexts.singleton.services().gameplayCommonRef->tutorialMobKillCounter->id, LastDeathPosition(), 0.f,
        GetActiveCharacter(_contexts.game).Get<EntityIdComponent>().id);
}

} // namespace Gameplay::ECS::Systems::Tutorial
