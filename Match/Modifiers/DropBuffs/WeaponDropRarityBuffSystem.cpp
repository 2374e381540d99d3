#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Events.h"
#include "Core/Components/RoomEvents.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Diagnostics/Log.h"
#include "Records/Armory.h"
#include "Records/Drops.h"

namespace Gameplay::ECS::Systems {

namespace {

// Weapons that drop are of one of the rarities that the buffs name.
class WeaponDropRarityBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_buffs.IsEmpty()) return;
        for (const EventsEntity event : _drops) {
            auto& drop = event.Get<DropItemEventComponent>();
            const auto weapon = drop.dropItem.As<WeaponDropItemRef>();
            if (!weapon || IsAllowed(weapon)) continue;
            if (const auto other = DrawOther(weapon))
                drop.dropItem = other;
            else
                LOG(Error, "Can't find weapon {0} with required rarity", weapon->weaponGroupRef->id);
        }
    }

private:
    bool IsAllowed(Ref<WeaponDropItemRef> weapon) const {
        return _buffs.Any([&](ModifiersEntity buff) {
            return buff.Get<WeaponDropRarityBuffComponent>().rarityRefs.Contains(weapon->rarityRef);
        });
    }
    Ref<WeaponDropItemRef> DrawOther(Ref<WeaponDropItemRef> weapon) const {
        const auto& services = _contexts.singleton.services();
        List<Ref<WeaponDropItemRef>> others;
        for (const auto other : services.reference->GetAll<WeaponDropItemRef>())
            if (other->weaponGroupRef == weapon->weaponGroupRef && IsAllowed(other)) others.Add(other);
        return others.IsEmpty() ? nullptr : others[services.random->GetRange(0, others.Count())];
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<WeaponDropRarityBuffComponent>>();
    const EventsGroup _drops = _contexts.events.GetGroup<AllOf<DropItemEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<WeaponDropRarityBuffSystem> weaponDropRarityBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
