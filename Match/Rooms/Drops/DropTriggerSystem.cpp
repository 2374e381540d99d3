#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/DropEvents.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/RunDataManager.h"
#include "Diagnostics/Log.h"
#include "Records/Armory.h"
#include "Records/Campaign.h"
#include "Records/Weapons.h"
#include "Rules/Drops/GameplayDrop.h"

namespace Gameplay::ECS::Systems {
namespace {

// Asks the run's drop counters what each kill or opened chest yields, and requests those drops.
class DropTriggerSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _triggers) {
            event.Set<ToDeleteComponent>(true);
            const auto& trigger = event.Get<DropTriggerComponent>();
            const GameEntity receiver = GetActiveCharacter(_contexts.game);
            const List<DroppedItem>& results = _contexts.singleton.runData().gameplayDrop->TriggerCounters(
                trigger.triggerId, std::bind_front(&DropTriggerSystem::GetItemWeight, this, receiver),
                std::bind_front(&DropTriggerSystem::GetTriggerWeight, this));
            // The last drop of a mandatory object releases the room; without any, that must happen here.
            const GameEntity source = _contexts.game.Find<EntityIdComponent>(trigger.triggerEntityId);
            if (source && (results.IsEmpty() || !receiver)) source.Set<MandatoryInteractiveObjectComponent>(false);
            if (!receiver) {
                LOG(Warn, "Receiver of the drop not found");
                return;
            }
            int32_t index = 0;
            for (const auto& [item, count] : results)
                CreateDropItemEvent(_contexts, receiver, AsBrought(item), count, trigger, ++index, results.Count());
        }
    }

private:
    // A weapon whose group the player has brought drops as his own: in his skin, and in no lower rarity.
    Ref<DropItemRef> AsBrought(Ref<DropItemRef> item) const {
        const auto variant = item.As<WeaponVariantDropItemRef>();
        const Ref<WeaponGroupRef> group = variant ? variant->weaponRef->weaponSkinRef->groupRef : nullptr;
        if (!group || !FindSkinOfGroup(_contexts.singleton.runData(), group)) return item;
        const auto found = FindDropOfGroup(_contexts.singleton, group, variant->weaponRef->rarityRef);
        return found ? found : item;
    }

    Decimal GetItemWeight(GameEntity receiver, Ref<DropItemRef> item, const Decimal& weight) const {
        if (const auto variant = item.As<WeaponVariantDropItemRef>()) {
            const WeaponRef& weapon = *variant->weaponRef;
            return CanDrop(receiver, weapon.weaponSkinRef->groupRef, weapon.rarityRef) ? weight : 0;
        }
        const auto weapon = item.As<WeaponDropItemRef>();
        if (!weapon) return weight;
        // It comes in the player's skin, so he must have brought the group.
        const Ref<WeaponSkinRef> skin = FindSkinOfGroup(_contexts.singleton.runData(), weapon->weaponGroupRef);
        return skin && CanDrop(receiver, weapon->weaponGroupRef, weapon->rarityRef) ? weight * skin->dropMultiplier : 0;
    }

    // In some regions only what the receiver doesn't hold with as many stars.
    bool CanDrop(GameEntity receiver, Ref<WeaponGroupRef> group, Ref<WeaponRarityRef> rarity) const {
        return !_contexts.singleton.runData().regionRef->rollOnlyNewOrBetterWeapons ||
               std::ranges::none_of(GetEquippedWeaponRefs(_contexts.game, receiver), [&](Ref<WeaponRef> held) {
            return held->weaponSkinRef->groupRef == group && held->rarityRef->rarityStars >= rarity->rarityStars;
        });
    }

    Decimal GetTriggerWeight(Ref<DropCounterRef> counter, const Decimal& weight) const {
        if (counter->tag.IsNullOrEmpty()) return weight;
        const Decimal* share =
            _contexts.singleton.uniqueEntity().Get<DropTriggerWeightChangersComponent>().changers.Find(counter->tag);
        return share ? std::max<Decimal>(weight + weight * *share, 0) : weight;
    }

    const EventsGroup _triggers = _contexts.events.GetGroup<AllOf<DropTriggerComponent>>();
};
const MatchSystem<DropTriggerSystem> dropTriggerSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
