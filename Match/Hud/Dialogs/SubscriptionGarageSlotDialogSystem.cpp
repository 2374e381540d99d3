#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"

namespace Gameplay::ECS::Systems {

namespace {

// Offers the subscription when the player reaches for a subscribers' weapon, and hands it over if he subscribes.
class SubscriptionGarageSlotDialogSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!_requests.IsEmpty() && _dialogs.IsEmpty()) Open();
        if (!_dialog || !_dialog.Get<SubscriptionGarageSlotDialogComponent>().dialogTask->IsCompleted()) return;
        const GameEntity drop = _contexts.game.Find<EntityIdComponent>(
            _dialog.Get<SubscriptionGarageSlotDialogComponent>().weaponDropEntityId);
        std::exchange(_dialog, nullptr).Set<ToDeleteComponent>(true);
        ReleasePause(_contexts.singleton, this);
        CreateEvent<UpdateSubscriptionObjectsViewsEventComponent>(_contexts.events);
        if (drop && GetSubscriptionState(_contexts.singleton) == ISubscriptionInteractor::State::Active)
            TryToTakeWeaponDrop(_contexts, drop);
    }

private:
    void Open() {
        EntityId dropId;
        for (const EventsEntity request : _requests) {
            if (!dropId.IsValid())
                dropId = request.Get<ShowSubscriptionGarageSlotDialogEventComponent>().weaponDropEntityId;
            request.Set<ToDeleteComponent>(true);
        }
        const auto subscription = _contexts.singleton.services().Resolve<ISubscriptionInteractor>();
        const Async<> task = subscription->ShowSubscriptionWindowAsync(_contexts);
        _dialog = _contexts.hUD.CreateEntity();
        _dialog.Add<SubscriptionGarageSlotDialogComponent>(task, dropId);
        HoldPause(_contexts.singleton, this);
    }

    const EventsGroup _requests = _contexts.events.GetGroup<AllOf<ShowSubscriptionGarageSlotDialogEventComponent>>();
    const HUDGroup _dialogs = _contexts.hUD.GetGroup<AllOf<SubscriptionGarageSlotDialogComponent>>();
    HUDEntity _dialog; // the window that this system has opened
};
const MatchSystem<SubscriptionGarageSlotDialogSystem> subscriptionGarageSlotDialogSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
