#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/IFirstPersonView.h"
#include "Records/Armory.h"

// The player takes another weapon in hand, from his slots or from the ground.
namespace Gameplay::ECS::Systems {

namespace {

template<class Request> class WeaponSlotSystem : public ReactiveSystem<EventsContext> {
public:
    explicit WeaponSlotSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<Request>>().Added()}), _contexts(contexts) {}

protected:
    // False when nothing has changed.
    virtual bool Change(const Request& request, GameEntity owner) = 0;

    Contexts& _contexts;

private:
    void React(const std::vector<EventsEntity>& events) final {
        for (const EventsEntity event : events) {
            event.Set<ToDeleteComponent>(true);
            const Request& request = event.Get<Request>();
            const GameEntity owner = _contexts.game.Find<EntityIdComponent>(request.weaponOwnerId);
            if (!owner.Has<WeaponSlotsComponent>() || owner.Has<DeadComponent>() ||
                owner.Has<PlayerDeathReviveProcessComponent>())
                continue;
            const GameEntity last = GetCurrentWeapon(_contexts.game, owner);
            const EntityId lastId = last ? last.Get<EntityIdComponent>().id : EntityId::None;
            if (Change(request, owner)) Announce(request, owner, lastId);
        }
    }

    void Announce(const Request& request, GameEntity owner, EntityId lastId) {
        constexpr bool isPickup = std::is_same_v<Request, ChangeWeaponInSlotEventComponent>;
        owner.Get<WeaponSlotsComponent>().currentSlot = request.weaponSlot;
        const GameEntity weapon = GetWeaponInSlot(_contexts.game, owner, request.weaponSlot);
        const WeaponRef& record = *weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef;
        EventsContext& events = _contexts.events;
        CreateEvent<WeaponChangedEventComponent>(
            events, WeaponChangedEventComponent{.weaponOwnerId = request.weaponOwnerId,
                        .weaponSlot = request.weaponSlot,
                        .weaponId = weapon.Get<EntityIdComponent>().id,
                        .prevWeaponId = lastId,
                        .isPickup = isPickup});
        if (owner.Has<FirstPersonViewComponent>()) {
            IFirstPersonView& view = *owner.Get<FirstPersonViewComponent>().firstPersonView;
            view.CreateWeaponView(weapon.Get<WeaponConfigComponent>().weaponConfig);
            view.SwitchToWeapon(record.id, (isPickup && owner.Has<WeaponWasTakenFromPoint>()) ||
                                               GetCheats(_contexts.singleton).enableWeaponFirstDraw);
        }
        if (isPickup) CreateEvent<UpdateWeaponButtonsEventComponent>(events);
        CreateEvent<UpdateWeaponButtonsSelectionEventComponent>(events, request.weaponSlot);
        if (record.ammoRef) CreateEvent<UpdateWeaponAmmoSelectionComponent>(events, record.ammoRef->ammoType);
        CreateEvent<UpdateReloadButtonAmmoEventComponent>(events, record.ammoRef);
    }
};

class Handle_SwitchWeaponSlotEventSystem final : public WeaponSlotSystem<SwitchWeaponSlotEventComponent> {
public:
    using WeaponSlotSystem::WeaponSlotSystem;

private:
    bool Change(const SwitchWeaponSlotEventComponent& request, GameEntity owner) override {
        const GameEntity weapon = GetWeaponInSlot(_contexts.game, owner, request.weaponSlot);
        if (!weapon || !CanSwitchWeapon(_contexts.game)) return false;
        const GameEntity last = GetCurrentWeapon(_contexts.game, owner);
        if (last) DetachWeapon(_contexts, last, true, false);
        StartSwitchWeapon(_contexts, last, weapon, owner);
        return true;
    }
};
const MatchSystem<Handle_SwitchWeaponSlotEventSystem> handle_SwitchWeaponSlotEventSystem;

class Handle_ChangeWeaponInSlotEventSystem final : public WeaponSlotSystem<ChangeWeaponInSlotEventComponent> {
public:
    using WeaponSlotSystem::WeaponSlotSystem;

private:
    bool Change(const ChangeWeaponInSlotEventComponent& request, GameEntity owner) override {
        const GameEntity weapon = _contexts.game.Find<EntityIdComponent>(request.nextWeaponId);
        if (!weapon) return false;
        const GameEntity last = GetCurrentWeapon(_contexts.game, owner);
        const GameEntity replaced = GetWeaponInSlot(_contexts.game, owner, request.weaponSlot);
        if (last && last != replaced) DetachWeapon(_contexts, last, true, true);
        if (replaced) DetachWeapon(_contexts, replaced, false, true);
        weapon.Replace<WeaponOwnerComponent>(request.weaponOwnerId);
        owner.Get<WeaponSlotsComponent>().weaponSlots.at(static_cast<size_t>(request.weaponSlot)) =
            request.nextWeaponId;
        StartSwitchWeapon(_contexts, replaced, weapon, owner);
        if (replaced) { // it falls once it has been put away
            RemoveIfPresent<WeaponOwnerComponent>(replaced);
            replaced.Replace<WeaponDropTimerComponent>(
                replaced.Get<WeaponConfigComponent>().weaponConfig->switchingHideAnimationDuration);
            // While the new one is drawn, a hurried second press would take this one back.
            weapon.Set<TakingDropDisabledComponent>(true);
        }
        const Ref<WeaponsConfigRef> rules = _contexts.singleton.services().config.weaponsConfigRef;
        if (rules && rules->dynamicGameplaySidearmRarity) ReissueSidearm(owner);
        return true;
    }

    // The sidearm becomes as rare as the less rare of the main weapons.
    void ReissueSidearm(GameEntity owner) {
        const auto starsIn = [&](WeaponSlot slot) -> std::optional<int32_t> {
            const GameEntity weapon = GetWeaponInSlot(_contexts.game, owner, slot);
            if (!weapon) return {};
            return weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef->rarityRef->rarityStars;
        };
        const GameEntity sidearm = GetWeaponInSlot(_contexts.game, owner, WeaponSlot::Slot1);
        const std::optional<int32_t> second = starsIn(WeaponSlot::Slot2);
        if (!sidearm || !second) return;
        const int32_t stars = std::min(*second, starsIn(WeaponSlot::Slot3).value_or(*second));
        const auto config = CreateWeaponConfiguration(
            _contexts.singleton, _contexts.singleton.runData().GetDefaultWeaponWithRarity(stars));
        sidearm.Get<WeaponConfigComponent>().weaponConfig = config;
        if (owner.Has<FirstPersonViewComponent>())
            owner.Get<FirstPersonViewComponent>().firstPersonView->CreateWeaponView(config);
    }
};
const MatchSystem<Handle_ChangeWeaponInSlotEventSystem> handle_ChangeWeaponInSlotEventSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
