#include "Combat/Projectiles/Missiles.h"
#include "Core/Components/Events.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct Handle_SpawnMissileEventSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _events) {
            const GameEntity missile = SpawnMissileEntity(_contexts, event.Get<SpawnMissileEventComponent>());
            if (missile && event.Has<WeaponShotDataComponent>())
                missile.Add<WeaponShotDataComponent>(event.Get<WeaponShotDataComponent>());
        }
    }

private:
    const EventsGroup _events =
        _contexts.events.GetGroup<AllOf<SpawnMissileEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<Handle_SpawnMissileEventSystem> handle_SpawnMissileEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
