#include "Combat/Weapons/Ammo.h"
#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/DropHudViews.h"
#include "Records/Drops.h"
#include "Rooms/Drops/DropEntities.h"
#include "Rooms/Drops/DropItemView.h"

namespace Gameplay::ECS::Systems {
namespace {

// Settled drops near the hero start to fly to him. Ammunition that he has no room for stays, and the HUD says so. In a
// pause only that notice is kept up to date.
class DropItemOnGroundUpdateSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const GameEntity hero = GetActiveCharacter(_contexts.game);
        if (!hero) return;
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        const bool isPaused = match.Has<PausedComponent>();
        Ref<AmmoRef> blocked;
        for (const GameEntity drop : _drops) {
            auto& item = drop.Get<DropItemViewComponent>();
            if (!isPaused) item.physicsMoveTimeLeft -= _contexts.game.Get<TimeComponent>().deltaTime;
            if (item.physicsMoveTimeLeft > 0) continue;
            if (!match.Has<AutoCollectDropComponent>() && !item.view->IsWithinRadius(GetPosition(hero))) continue;
            if (drop.Has<AmmoDropComponent>()) {
                const auto& [ammo, ignore] = drop.Get<AmmoDropComponent>();
                if (ignore) continue;
                const bool isBlocked =
                    !match.Get<MiscParamsComponent>().ammoOvertake && !HasRoomFor(hero, ammo->ammoRef);
                if (isBlocked) blocked = ammo->ammoRef;
                if (isBlocked || !_takenAmmo.IsEmpty()) continue;
            }
            if (!isPaused)
                StartFlyingTo(drop, hero, _contexts.singleton.services().gameplayCommonRef->ammoDropFlyDuration);
        }
        for (const HUDEntity notice : _notices) notice.Get<HUDAmmoFullComponent>().ammoFull->SetAmmoRef(blocked);
    }

private:
    static bool HasRoomFor(GameEntity hero, Ref<AmmoRef> ammo) {
        const AmmoState* stock = GetAmmoState(hero, ammo);
        return stock && stock->amount && *stock->amount < stock->maxAmount;
    }

    const GameGroup _drops = _contexts.game.GetGroup<AllOf<DropItemViewComponent>, NoneOf<FlyToComponent>>();
    const EventsGroup _takenAmmo = _contexts.events.GetGroup<AllOf<AmmoDropTakeEventComponent>>();
    const HUDGroup _notices = _contexts.hUD.GetGroup<AllOf<HUDAmmoFullComponent>>();
};
const MatchSystem<DropItemOnGroundUpdateSystem> dropItemOnGroundUpdateSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
