#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/DropEvents.h"
#include "Core/GameplayGeometry.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Records/Drops.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// A weapon takes time to be drawn; one that was replaced falls once it has been put away.
class UpdateWeaponTimersSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity weapon : _switching)
            if (IsOver<WeaponSwitchingTimerComponent>(weapon)) weapon.Set<TakingDropDisabledComponent>(false);
        for (const GameEntity weapon : _falling)
            if (IsOver<WeaponDropTimerComponent>(weapon)) Drop(weapon);
    }

private:
    template<class Timer> bool IsOver(GameEntity weapon) const {
        float& time = weapon.Get<Timer>().time;
        time -= _contexts.game.Get<TimeComponent>().deltaTime;
        if (time > 0) return false;
        weapon.Remove<Timer>();
        return true;
    }

    // It lives on as a drop with what is left in its clip: where it was taken from, or thrown ahead.
    void Drop(GameEntity weapon) {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (!player) return;
        weapon.Set<ToDeleteComponent>(true);
        const Ref<WeaponRef> record = weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef;
        const Ref<WeaponVariantDropItemRef> item = FindItem(record);
        if (!item) return;

        Handle<SceneObject> point;
        if (player.Has<WeaponWasTakenFromPoint>()) {
            point = player.Get<WeaponWasTakenFromPoint>().point;
            player.Remove<WeaponWasTakenFromPoint>();
        }
        const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
        Vector3 position = GetPosition(player) + Vector3{0, common.weaponDropFromPlayerPositionY, 0};
        Vector3 velocity = ForwardOf(player.Get<TransformComponent>().transform->transform) *
                               common.weaponDropFromPlayerVelocityForward +
                           Vector3{0, common.weaponDropFromPlayerVelocityUp, 0};
        if (point) {
            position = point->transform.position();
            velocity = {};
        }
        const EventsEntity drop = CreateEvent<DropItemEventComponent>(
            _contexts.events, DropItemEventComponent{.autoPickUpEntityCharacterId = player.Get<EntityIdComponent>().id,
                                  .dropItem = item,
                                  .count = 1,
                                  .position = position,
                                  .velocity = velocity,
                                  .dropPointTransform = point});
        WeaponAmmoComponent ammo;
        if (weapon.Has<WeaponAmmoComponent>()) ammo = weapon.Get<WeaponAmmoComponent>();
        AddWeaponDropItemEvent(_contexts.singleton, drop, record, ammo.ammo, ammo.clipSize);
    }

    Ref<WeaponVariantDropItemRef> FindItem(Ref<WeaponRef> weapon) const {
        for (const Ref<WeaponVariantDropItemRef> item :
            _contexts.singleton.services().reference->GetAll<WeaponVariantDropItemRef>())
            if (item->weaponRef == weapon) return item;
        return nullptr;
    }

    const GameGroup _switching = _contexts.game.GetGroup<AllOf<WeaponSwitchingTimerComponent>>();
    const GameGroup _falling = _contexts.game.GetGroup<AllOf<WeaponDropTimerComponent, WeaponConfigComponent>>();
};
const MatchSystem<UpdateWeaponTimersSystem> updateWeaponTimersSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
