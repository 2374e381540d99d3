/*
 * Decides what the hero can use and shows it. The first system activates objects, requests the use
 * of automatic ones in reach and marks at most one other object as current. The second passes each
 * object's state and outline to its view. They share InteractiveObjectComponent, and the change to
 * the used state comes from the handler of the request, not from here.
 */
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Core/ServiceLocator.h"
#include "Records/Rooms.h"
#include "Rooms/InteractiveObjects/InteractiveObjectView.h"

namespace Gameplay::ECS::Systems {
namespace {

// Objects become usable at once or after the fight. The hero uses automatic ones by coming near; of the others, one
// within his reach is the current one.
class UpdateInteractiveObjectsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const GameEntity hero = GetActiveCharacter(_contexts.game);
        // Without a hero who can act, objects are still activated and VIP rules updated, but
        // nothing is used and no object is current.
        const bool canUse = hero && !IsHeroDown(_contexts.game);
        GameEntity current;
        for (const GameEntity object : _objects) {
            // Activation and the VIP update come before the reach check: the check reads both the
            // state and autoInteract, so an object can be used in the very call that activates it.
            ActivateIfDue(object);
            UpdateVIP(object.Get<InteractiveObjectComponent>());
            if (!canUse || !IsUsable(object, hero)) continue;
            // Among the others, the first in reach is taken unless a later one is already current,
            // so the choice doesn't jump while the hero stays near. With A and B in reach and B
            // current, A is taken first and then replaced by B.
            if (object.Get<InteractiveObjectComponent>().autoInteract)
                CreateEvent<InteractWithObjectEventComponent>(_contexts.events, object.Get<EntityIdComponent>().id);
            else if (!current || object.Has<CurrentInteractiveObjectComponent>())
                current = object;
        }
        // Runs after the loop, which still needs the marks of the previous call. With nothing in
        // reach, every mark is cleared.
        for (const GameEntity object : _objects) object.Set<CurrentInteractiveObjectComponent>(object == current);
    }

private:
    // Moves an object to interactive once: at its first update if its record says so, otherwise
    // when the scenario is completed. Later states are never turned back here.
    void ActivateIfDue(GameEntity entity) const {
        InteractiveObjectComponent object = entity.Get<InteractiveObjectComponent>();
        if (object.state != InteractiveObjectState::NonInteractive) return;
        if (!object.interactiveObjectRef->isActiveOnSpawn &&
            !_contexts.singleton.uniqueEntity().Has<ScenarioCompletedComponent>())
            return;
        object.state = InteractiveObjectState::Interactive;
        entity.Replace<InteractiveObjectComponent>(std::move(object));
    }

    // The player may subscribe while he stands before the object.
    void UpdateVIP(InteractiveObjectComponent& object) const {
        // Worked out on every call, so automatic use follows the subscription in both directions.
        // Without an active one, the object must be used by hand.
        if (object.isVIP)
            object.autoInteract = object.interactiveObjectRef->autoInteract &&
                                  GetSubscriptionState(_contexts.singleton) == ISubscriptionInteractor::State::Active;
    }

    bool IsUsable(GameEntity entity, GameEntity hero) const {
        const auto& object = entity.Get<InteractiveObjectComponent>();
        const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
        // The two ways of use have their own radius. Squares are compared to spare a root, and the
        // edge counts: with a radius of 3, a squared distance of 9 is within reach.
        const float radius = object.autoInteract ? common.chestAutoPickupRadius : common.chestPickupRadius;
        return object.state == InteractiveObjectState::Interactive && GetSqrDistance(entity, hero) <= radius * radius;
    }

    const GameGroup _objects = _contexts.game.GetGroup<AllOf<InteractiveObjectComponent>>();
};
const MatchSystem<UpdateInteractiveObjectsSystem> updateInteractiveObjectsSystem;

// Shows each change of an object's state. Mandatory and VIP objects are outlined while they can be used, but not in a
// cutscene: the outline would lie over the hero.
struct InteractiveObjectViewSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const bool isCutscene = AreHandsHidden(_contexts.game);
        for (const GameEntity entity : _objects) {
            const auto& object = entity.Get<InteractiveObjectComponent>();
            const bool standsOut = !isCutscene && (object.isVIP || entity.Has<MandatoryInteractiveObjectComponent>());
            // An object without a view component is skipped. Show is called whether or not
            // something changed, and the view itself detects the changes.
            if (object.interactiveObjectView)
                object.interactiveObjectView->Show(
                    object.state, standsOut && object.state == InteractiveObjectState::Interactive);
        }
    }

private:
    const GameGroup _objects = _contexts.game.GetGroup<AllOf<InteractiveObjectComponent>>();
};
const MatchSystem<InteractiveObjectViewSystem> interactiveObjectViewSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
