#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Records/Armory.h"
#include "Records/Drops.h"
#include "Rooms/WeaponDrops/WeaponDrop.h"
#include "Rooms/WeaponDrops/WeightedDropSelection.h"
#include "Scene/Application.h"
#include "Text/Format.h"

namespace Gameplay::ECS::Systems {
namespace {

// Puts weapons on the stands of a weapons room in its first frame. Modifiers may replace the room's table before.
class InitWeaponsRoomSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        if (!_contexts.singleton.uniqueEntity().Has<LevelDataComponent>()) return;
        const RunDataManager& run = _contexts.singleton.runData();
        const Ref<RoomItemsDropRef>* items = run.roomItemsDrops.Find(run.roomIndex);
        const bool isTutorial = _contexts.singleton.options().part == GameplayState::Part::Tutorial;
        _contexts.singleton.uniqueEntity().Replace<RoomItemsDropComponent>(items && !isTutorial ? *items : nullptr);
    }

    void Execute() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<ZeroFrameComponent>() || !match.Has<RoomItemsDropComponent>()) return;
        if (const Ref<RoomItemsDropRef> items = match.Get<RoomItemsDropComponent>().roomItemsDropRef)
            PlaceWeapons(*items);
    }

private:
    void PlaceWeapons(const RoomItemsDropRef& items) {
        std::vector<WeaponSpawnPoint*> points = Application::Get().FindComponents<WeaponSpawnPoint>();
        std::ranges::stable_sort(points, {}, &WeaponSpawnPoint::_order);
        if (std::ssize(points) < items.count)
            throw Exception(Format("Weapon spawns count = {0} is less than required {1}",
                static_cast<int32_t>(points.size()), items.count));

        // A player who has brought few weapons finds few: the room must start all the same.
        std::vector<WeightedWeaponDrop> table = GetTable(items);
        const bool isLent = table.empty();
        if (isLent)
            for (const auto& [item, weight] : items.dropItems->dropItemToWeight)
                table.push_back({item.As<WeaponDropItemRef>(), weight});
        Set<Ref<WeaponGroupRef>> groups;
        for (const auto& [item, weight] : table)
            if (weight > 0) groups.Add(item->weaponGroupRef);
        const auto seed = static_cast<int32_t>(_contexts.singleton.options().gameplaySeed);
        const auto drawn = GetUniqueRandomWeaponDropItems(table, std::min(items.count, groups.Count()), seed);
        for (size_t i = 0; i < drawn.size(); i++)
            Place(isLent ? Ref<DropItemRef>(FindPlainest(drawn[i]->weaponGroupRef)) : drawn[i], *points[i]);

        // Subscribers find their weapon even then: one of these groups in another rarity.
        std::erase_if(table, [&](const WeightedWeaponDrop& other) {
            return other.weight == 0 || std::ranges::count(drawn, other.item) > 0;
        });
        for (int32_t i = groups.Count(); i < items.count && !table.empty(); i++)
            if (points[i]->_type == DropItemTakeType::Subscription)
                Place(GetUniqueRandomWeaponDropItems(table, 1, seed)[0], *points[i]);
    }

    // The house lends plain weapons to those who have brought none that could stand here.
    Ref<WeaponVariantDropItemRef> FindPlainest(Ref<WeaponGroupRef> group) const {
        Ref<WeaponVariantDropItemRef> plainest;
        for (const auto item : _contexts.singleton.services().reference->GetAll<WeaponVariantDropItemRef>())
            if (const WeaponRef& weapon = *item->weaponRef;
                weapon.weaponSkinRef->groupRef == group &&
                (!plainest || weapon.rarityRef->rarityStars < plainest->weaponRef->rarityRef->rarityStars))
                plainest = item;
        return plainest;
    }

    void Place(Ref<DropItemRef> item, const WeaponSpawnPoint& point) const {
        SceneObject& stand = point.Object();
        CreateEvent<DropItemEventComponent>(_contexts.events,
            DropItemEventComponent{
                .autoPickUpEntityCharacterId = GetActiveCharacter(_contexts.game).Get<EntityIdComponent>().id,
                .dropItem = item,
                .count = 1,
                .position = stand.transform.position(),
                .velocity = Vector3{},
                .dropPointTransform = &stand,
                .takeType = point._type})
            .Set<RoomDropItemComponent>(true);
    }

    // Returns the items of the groups that the player has brought, weighted by his skins.
    std::vector<WeightedWeaponDrop> GetTable(const RoomItemsDropRef& items) const {
        std::vector<WeightedWeaponDrop> table;
        for (const auto& [item, weight] : items.dropItems->dropItemToWeight) {
            const auto weapon = item.As<WeaponDropItemRef>();
            if (const Ref<WeaponSkinRef> skin = FindSkinOfGroup(_contexts.singleton.runData(), weapon->weaponGroupRef))
                table.push_back({weapon, (skin->dropMultiplier * weight).Round().ToInteger<int32_t>()});
        }
        return table;
    }
};
const MatchSystem<InitWeaponsRoomSystem> initWeaponsRoomSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
