#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// The player begins to throw, and stops reloading for it.
struct Handle_StartGrenadeThrowEventSystem final : ReactiveSystem<EventsContext> {
    explicit Handle_StartGrenadeThrowEventSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<StartGrenadeThrowEventComponent>>().Added()}),
          _contexts(contexts) {}

    void React(const std::vector<EventsEntity>& events) override {
        for (const EventsEntity event : events) {
            event.Set<ToDeleteComponent>(true);
            const GameEntity thrower =
                _contexts.game.Find<EntityIdComponent>(event.Get<StartGrenadeThrowEventComponent>().entityCharacterId);
            if (!thrower.Has<ActiveCharacterComponent>() || !thrower.Has<ProjectileConfigComponent>() ||
                thrower.Has<DeadComponent>() || thrower.Has<StunnedComponent>() ||
                thrower.Has<ProjectileClient1PThrowingComponent>())
                continue;
            thrower.Add<ProjectileClient1PThrowingComponent>(
                false, false, -1.f, thrower.Get<ProjectileConfigComponent>().projectileConfig);
            TryCancelReload(_contexts.game, thrower);
        }
    }

private:
    Contexts& _contexts;
};
const MatchSystem<Handle_StartGrenadeThrowEventSystem> handle_StartGrenadeThrowEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
