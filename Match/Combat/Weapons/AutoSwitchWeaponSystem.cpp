#include "Combat/Weapons/Ammo.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// A character who tries to fire a weapon that has run dry draws another one: his other main weapon, or the sidearm.
struct AutoSwitchWeaponSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _armed) {
            const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
            if (!character.Get<CommandInputComponent>().isFiring || !IsEmptyTotalAmmo(character, weapon) ||
                IsInReloading(weapon) || weapon.Has<WeaponSwitchingTimerComponent>())
                continue;
            const WeaponSlot current = character.Get<WeaponSlotsComponent>().currentSlot;
            const WeaponSlot next = current == WeaponSlot::Slot2 ? WeaponSlot::Slot3 : WeaponSlot::Slot2;
            const GameEntity other = GetWeaponInSlot(_contexts.game, character, next);
            const WeaponSlot slot = other && !IsEmptyTotalAmmo(character, other) ? next : WeaponSlot::Slot1;
            if (slot != current)
                CreateEvent<SwitchWeaponSlotEventComponent>(
                    _contexts.events, character.Get<EntityIdComponent>().id, slot);
        }
    }

private:
    const GameGroup _armed =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, CommandInputComponent, WeaponSlotsComponent, EntityIdComponent>,
                NoneOf<DeadComponent, StunnedComponent>>();
};
const MatchSystem<AutoSwitchWeaponSystem> autoSwitchWeaponSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
