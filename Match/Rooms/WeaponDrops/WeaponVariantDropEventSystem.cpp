#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/DropHudViews.h"
#include "Records/Armory.h"
#include "Records/Drops.h"
#include "Rooms/Drops/DropEntities.h"
#include "Rooms/WeaponDrops/WeaponDrop.h"
#include "Text/Format.h"

// The way from a dropped weapon group to a weapon on the ground, in three steps.
namespace Gameplay::ECS::Systems {
namespace {

// Replaces the item of each request for a weapon group.
class WeaponDropItemStep : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        for (const EventsEntity event : _requests) {
            Ref<DropItemRef>& item = event.Get<DropItemEventComponent>().dropItem;
            if (const auto weapon = item.As<WeaponDropItemRef>())
                item = Replace(weapon, FindSkinOfGroup(_contexts.singleton.runData(), weapon->weaponGroupRef));
        }
    }

protected:
    // `skin` is the one that the player has brought for the item's group, or none.
    virtual Ref<DropItemRef> Replace(Ref<WeaponDropItemRef> item, Ref<WeaponSkinRef> skin) const = 0;

private:
    const EventsGroup _requests = GetActiveDropEvents(_contexts.events);
};

// No weapon drops below the rarity that the player has brought.
struct WeaponDropMinimumRaritySystem final : WeaponDropItemStep {
    using WeaponDropItemStep::WeaponDropItemStep;

    Ref<DropItemRef> Replace(Ref<WeaponDropItemRef> item, Ref<WeaponSkinRef> skin) const override {
        if (!skin) return item;
        const Ref<WeaponRarityRef> floor = _contexts.singleton.runData().weaponGameplayDataSet().Get(skin).rarityRef;
        if (item->rarityRef->rarityStars >= floor->rarityStars) return item;
        const auto other = FindDropOfGroup(_contexts.singleton, item->weaponGroupRef, floor);
        return other ? other : item;
    }
};
const MatchSystem<WeaponDropMinimumRaritySystem> weaponDropMinimumRaritySystem;

// The weapon comes in the player's own skin.
struct ParseWeaponDropEventSystem final : WeaponDropItemStep {
    using WeaponDropItemStep::WeaponDropItemStep;

    Ref<DropItemRef> Replace(Ref<WeaponDropItemRef> item, Ref<WeaponSkinRef> skin) const override {
        if (!skin) throw Exception(Format("can not find skin for weaponDropItemRef {0}", item->id));
        return item->possibleWeaponVariantItems.Get(skin);
    }
};
const MatchSystem<ParseWeaponDropEventSystem> parseWeaponDropEventSystem;

// Throws the weapon into the room, or puts it on its stand. Without a template for that nothing appears.
class WeaponVariantDropEventSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _requests) {
            const auto& request = event.Get<DropItemEventComponent>();
            const auto item = request.dropItem.As<WeaponVariantDropItemRef>();
            if (!item) continue;
            const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
            const String& path =
                request.dropPointTransform ? common.weaponsRoomDropPrefabPath : common.weaponDropPrefabPath;
            if (path.IsNullOrEmpty()) continue;
            const std::shared_ptr<WeaponDropData> data = MakeData(event, item->weaponRef);
            const GameEntity drop = CreateDropEntity(_contexts, path, request);
            const Handle<WeaponDropBase> object = drop.Get<GameObjectComponent>().go->GetComponent<WeaponDropBase>();
            object->Init(data, common);
            object->Place(request);
            drop.Add<WeaponDropComponent>(object);
            drop.Set<GameplayTutorialElementalDropComponent>(event.Has<GameplayTutorialElementalDropEventComponent>());
            AddDropMoveToPlayer(_contexts.game, drop, object->Object());
            if (event.Has<ShowDropNavigationLineComponent>()) ShowNavigationLine(object->Object());
            if (request.takeType == DropItemTakeType::Subscription)
                CreateEvent<UpdateSubscriptionObjectsViewsEventComponent>(_contexts.events);
        }
    }

private:
    std::shared_ptr<WeaponDropData> MakeData(EventsEntity event, Ref<WeaponRef> weapon) const {
        const auto* givenBack =
            event.Has<WeaponDropItemEventComponent>() ? &event.Get<WeaponDropItemEventComponent>() : nullptr;
        const auto data = MakeWeaponDropData(_contexts.singleton,
            givenBack ? givenBack->weaponConfig : CreateWeaponConfiguration(_contexts.singleton, weapon));
        if (givenBack) data->ammoAmount = givenBack->ammoAmount;
        data->isNewWeapon = !givenBack;
        data->takeType = event.Get<DropItemEventComponent>().takeType;
        return data;
    }

    void ShowNavigationLine(SceneObject& target) const {
        const GameEntity hero = GetActiveCharacter(_contexts.game);
        if (!hero || _lines.Count() != 1) return;
        INavigationLineView& line = *_lines.Single().Get<NavigationLineViewComponent>().navigationLineView;
        line.Init(hero.Get<TransformComponent>().transform, &target);
        line.SetVisibility(true);
    }

    const EventsGroup _requests = GetActiveDropEvents(_contexts.events);
    const GameGroup _lines = _contexts.game.GetGroup<AllOf<NavigationLineViewComponent>>();
};
const MatchSystem<WeaponVariantDropEventSystem> weaponVariantDropEventSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
