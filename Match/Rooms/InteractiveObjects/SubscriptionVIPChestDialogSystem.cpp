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

// Opens the subscription's window for a VIP chest, and pauses the match while it is open. A request that comes while a
// subscription window is open waits for it to close.
class SubscriptionVIPChestDialogSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (!_eventsGroup.IsEmpty() && _dialogGroup.IsEmpty()) Open();
        if (!_dialog || !_dialog.Get<SubscriptionGarageSlotDialogComponent>().dialogTask->IsCompleted()) return;
        std::exchange(_dialog, nullptr).Set<ToDeleteComponent>(true);
        ReleasePause(_contexts.singleton, this);
        CreateEvent<UpdateSubscriptionObjectsViewsEventComponent>(_contexts.events);
    }

private:
    void Open() {
        for (const EventsEntity request : _eventsGroup) request.Set<ToDeleteComponent>(true);
        const Async<> task =
            _contexts.singleton.services().Resolve<ISubscriptionInteractor>()->ShowSubscriptionWindowAsync(_contexts);
        HoldPause(_contexts.singleton, this);
        _dialog = _contexts.hUD.CreateEntity();
        _dialog.Add<SubscriptionGarageSlotDialogComponent>(task, EntityId{});
    }

    const EventsGroup _eventsGroup = _contexts.events.GetGroup<AllOf<ShowVIPChestSubscriptionDialogEventComponent>>();
    const HUDGroup _dialogGroup = _contexts.hUD.GetGroup<AllOf<SubscriptionGarageSlotDialogComponent>>();
    HUDEntity _dialog; // the window that this system has opened
};
const MatchSystem<SubscriptionVIPChestDialogSystem> subscriptionVIPChestDialogSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
