#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Fires the shots whose time has come, unless the weapon was put away meanwhile.
struct WeaponPrepareShootSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity entity : _prepared) {
            auto& shot = entity.Get<WeaponPrepareShotComponent>();
            shot.timeLeft -= _contexts.game.Get<TimeComponent>().deltaTime;
            if (shot.timeLeft >= 0) continue;
            const GameEntity shooter = _contexts.game.Find<EntityIdComponent>(shot.shooterId);
            if (GetCurrentWeapon(_contexts.game, shooter) == _contexts.game.Find<EntityIdComponent>(shot.weaponId))
                CreateEvent<WeaponShotsCountComponent>(_contexts.events, shot.shooterId, shot.weaponId, shot.count);
            entity.Set<ToDeleteComponent>(true);
        }
    }

private:
    const GameGroup _prepared = _contexts.game.GetGroup<AllOf<WeaponPrepareShotComponent>>();
};
const MatchSystem<WeaponPrepareShootSystem> weaponPrepareShootSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
