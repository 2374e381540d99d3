/*
 * Spawns a missile for each spawn event that isn't marked inactive, and hands the event's shot
 * data on to the new entity.
 */
#include "Match/Components/Events.h"
#include "Match/Components/Weapons.h"
#include "Match/MatchSystem.h"
#include "Match/Projectiles/Missiles.h"

namespace Gameplay::ECS::Systems {

namespace {

struct Handle_SpawnMissileEventSystem final : System {
    explicit Handle_SpawnMissileEventSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _events) {
            const GameEntity missile = SpawnMissileEntity(_contexts, event.Get<SpawnMissileEventComponent>());
            // The spawn can yield no entity, and an event may come without shot data; the missile
            // then simply goes without.
            if (missile && event.Has<WeaponShotDataComponent>())
                missile.Add<WeaponShotDataComponent>(event.Get<WeaponShotDataComponent>());
        }
    }

private:
    Contexts& _contexts;
    const EventsGroup _events =
        _contexts.events.GetGroup<AllOf<SpawnMissileEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<Handle_SpawnMissileEventSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
