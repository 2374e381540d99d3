#pragma once
#include "Core/Components/Cutscenes.h"
#include "Core/Contexts.h"
#include "Records/Tutorials.h"
#include "Scene/Component.h"

namespace Gameplay {

// A named place of a level that is built by hand.
struct MapMarker final : Component {};
DESCRIBED(MapMarker)

} // namespace Gameplay

namespace Gameplay::ECS::Systems::Tutorial {

// Puts the things of the tutorial match into its level: markers, arrows, bots and drops. A map marker that the level
// lacks is logged as an error, and nothing is put there.
class TutorialStage {
public:
    TutorialStage(Contexts& contexts, const GameplayTutorialRef& record) : _contexts(contexts), _record(record) {}

    // Instantiates every marker and arrow that the steps need, and spawns the static bots.
    void Prepare() const;

    // Shows where the player has to go, with a line to it.
    void PlaceMarker(const String& name) const;
    void RemoveMarker() const;
    // Has the player reached the marker? Also true without a marker, so that a faulty level blocks no step.
    bool IsMarkerReached() const;
    // Puts the player back to the marker when he has run past it.
    void ReturnPlayerToMarker() const;

    // Returns none when it fails.
    GameEntity SpawnMovingBot(const String& markerName, Ref<BotAssemblyRef> bot) const;
    void AttachBotArrow(GameEntity bot) const;
    void AttachWeaponArrow(GameEntity drop) const;
    void RemoveWeaponArrow() const;

    // Puts the weapon on a stand, where the view ahead meets it: a new player doesn't look for it on the floor.
    EventsEntity PutOnStand(Ref<DropItemRef> weapon) const;
    // Drops an item, or raises the drop trigger, where the last character has died.
    EventsEntity Drop(Ref<DropItemRef> item) const;
    void RaiseDropTrigger() const;

private:
    SceneObject* FindMarker(const String& name) const;
    GameEntity CurrentMarker() const;
    GameEntity Script() const { return _contexts.game.GetUniqueEntity<TutorialComponent>(); }
    TutorialCacheComponent& Cache() const { return _contexts.game.Get<TutorialCacheComponent>(); }
    Vector3 LastDeathPosition() const;

    Contexts& _contexts;
    const GameplayTutorialRef& _record;
};

} // namespace Gameplay::ECS::Systems::Tutorial
