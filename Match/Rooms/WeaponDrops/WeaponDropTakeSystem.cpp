#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Combat/Weapons/CreateWeapon.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"

namespace Gameplay::ECS::Systems {
namespace {

// Puts a weapon that the hero has taken into his slots. The slot change drops the weapon that it replaces.
class WeaponDropTakeSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const GameEntity hero = GetActiveCharacter(_contexts.game);
        // The drop is gone already, so a request waits until the hero can take the weapon.
        if (!hero || IsHeroDown(_contexts.game) || !CanSwitchWeapon(_contexts.game)) return;
        for (const EventsEntity event : _requests) {
            event.Set<ToDeleteComponent>(true);
            Equip(hero, *event.Get<WeaponDropTakeEventComponent>().weaponDropData);
            const auto& onStep = _contexts.singleton.services().events.onGameplayTutorialElementalStepStarted;
            if (onStep && event.Has<GameplayTutorialElementalDropEventComponent>())
                onStep(GameplayTutorialElementalStep::EDGameplayPick);
            return; // the slot of the next weapon depends on this change
        }
    }

private:
    void Equip(GameEntity hero, const WeaponDropData& data) {
        const GameEntity weapon =
            CreateWeaponEntity(_contexts, data.weaponConfig, hero, data.ammoAmount, data.clipSize, data.isNewWeapon);
        CreateEvent<ChangeWeaponInSlotEventComponent>(_contexts.events, hero.Get<EntityIdComponent>().id,
            DetermineSlotToEquipWeapon(hero), weapon.Get<EntityIdComponent>().id);
        // A stand whose weapon filled an empty slot may still wait for one in exchange.
        if (data.dropPointTransform)
            hero.Replace<WeaponWasTakenFromPoint>(data.dropPointTransform);
        else if (hero.Has<WeaponWasTakenFromPoint>())
            hero.Remove<WeaponWasTakenFromPoint>();
        if (hero.Has<FirstPersonViewComponent>())
            hero.Get<FirstPersonViewComponent>().firstPersonView->CreateWeaponView(data.weaponConfig);
    }

    const EventsGroup _requests = _contexts.events.GetGroup<AllOf<WeaponDropTakeEventComponent>>();
};
const MatchSystem<WeaponDropTakeSystem> weaponDropTakeSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
