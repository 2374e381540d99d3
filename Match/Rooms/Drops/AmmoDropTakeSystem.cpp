#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Records/Drops.h"
#include "Records/Weapons.h"

namespace Gameplay::ECS::Systems {

namespace {

// Ammunition that the player has got fills his stock; buffs may make something of the rest.
struct AmmoDropTakeSystem final : System {
    explicit AmmoDropTakeSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (!player.Has<AmmoStatesComponent>()) return;
        auto& stocks = player.Get<AmmoStatesComponent>().ammoStates;
        for (const EventsEntity event : _drops) {
            const AmmoDropItemRef& drop = *event.Get<AmmoDropTakeEventComponent>().dropItemRef;
            const auto stock = std::ranges::find(stocks, drop.ammoRef, &AmmoState::ammoRef);
            if (stock == stocks.end() || !stock->amount) continue;
            const int32_t amount = std::nearbyint(drop.amountPercent * drop.ammoRef->maxAmount * 0.01f);
            const int32_t taken = std::clamp(stock->maxAmount - *stock->amount, 0, std::max(amount, 0));
            *stock->amount += taken;
            if (amount > taken) CreateEvent<GetExtraAmmoEventComponent>(_contexts.events, amount - taken, drop.ammoRef);
            if (taken > 0)
                CreateEvent<AmmoPickupEventComponent>(
                    _contexts.events, player.Get<EntityIdComponent>().id, drop.ammoRef, taken);
        }
    }

private:
    Contexts& _contexts;
    const EventsGroup _drops = _contexts.events.GetGroup<AllOf<AmmoDropTakeEventComponent>>();
};
const MatchSystem<AmmoDropTakeSystem> ammoDropTakeSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
