#include "Combat/WeaponDrops/WeaponDropUtils.h"

#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Weapons.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ISubscriptionInteractor.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/DropHudViews.h"
#include "Records/Armory.h"
#include "Records/Drops.h"

namespace Gameplay {

namespace {

Ref<WeaponRef> FindWeaponRef(GameContext& game, EntityId weaponId) {
    const GameEntity weapon = game.Find<EntityIdComponent>(weaponId);
    return weapon ? weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef : nullptr;
}

void TryRemoveNavigationLine(GameContext& game, GameEntity drop) {
    for (const GameEntity owner : game.GetGroup<AllOf<NavigationLineViewComponent>>()) {
        INavigationLineView& line = *owner.Get<NavigationLineViewComponent>().navigationLineView;
        if (line.GetTarget() == drop.Get<GameObjectComponent>().go) line.SetVisibility(false);
    }
}

} // namespace

GameEntity GetHighlightedWeaponDrop(GameContext& game) {
    const GameEntity hero = GetActiveCharacter(game);
    if (!hero.Has<HighlightedWeaponDropComponent>()) return nullptr;
    return game.Find<EntityIdComponent>(hero.Get<HighlightedWeaponDropComponent>().weaponDropEntityId);
}

const WeaponDropData& GetDroppedWeaponData(GameEntity drop) {
    return *drop.Get<WeaponDropComponent>().weaponDrop->weaponDropData();
}

std::shared_ptr<WeaponDropData> MakeWeaponDropData(
    SingletonContext& singleton, std::shared_ptr<WeaponConfiguration> config) {
    return std::make_shared<WeaponDropData>(std::move(config),
        singleton.options().equipmentData.outfitSummary.damageMultiplier(),
        *singleton.services().reference->GetAll<WeaponsConfigRef>()[0]);
}

std::shared_ptr<WeaponDropData> GetCurrentWeaponDropData(Contexts& contexts) {
    const GameEntity weapon = GetCurrentWeapon(contexts.game, GetActiveCharacter(contexts.game));
    const auto data = MakeWeaponDropData(contexts.singleton, weapon.Get<WeaponConfigComponent>().weaponConfig);
    data->ammoAmount = 0;
    data->clipSize = weapon.Get<WeaponAmmoComponent>().clipSize;
    data->isNewWeapon = false;
    return data;
}

bool NeedsSubscription(SingletonContext& singleton, const WeaponDropData& data) {
    return data.takeType == DropItemTakeType::Subscription &&
           GetSubscriptionState(singleton) == ISubscriptionInteractor::State::NotActive;
}

void TryToTakeWeaponDrop(Contexts& contexts, GameEntity drop) {
    GameContext& game = contexts.game;
    if (!drop || drop.Has<ToDeleteComponent>() || !game.GetGroup<AllOf<TakingDropDisabledComponent>>().IsEmpty())
        return;
    if (!GetActiveCharacter(game) || !CanSwitchWeapon(game)) return;
    const std::shared_ptr<WeaponDropData>& data = drop.Get<WeaponDropComponent>().weaponDrop->weaponDropData();
    if (NeedsSubscription(contexts.singleton, *data)) {
        CreateEvent<ShowSubscriptionGarageSlotDialogEventComponent>(contexts.events, drop.Get<EntityIdComponent>().id);
        return;
    }
    CreateEvent<WeaponDropTakeEventComponent>(contexts.events, data)
        .Set<GameplayTutorialElementalDropEventComponent>(drop.Has<GameplayTutorialElementalDropComponent>());
    TryRemoveNavigationLine(game, drop);
    drop.Set<ToDeleteComponent>(true);
}

std::vector<Ref<WeaponRef>> GetEquippedWeaponRefs(GameContext& game, GameEntity character) {
    std::vector<Ref<WeaponRef>> weapons;
    if (!character.Has<WeaponSlotsComponent>()) return weapons;
    for (const EntityId id : character.Get<WeaponSlotsComponent>().weaponSlots)
        if (const Ref<WeaponRef> weapon = FindWeaponRef(game, id)) weapons.push_back(weapon);
    return weapons;
}

WeaponSlot DetermineSlotToEquipWeapon(GameEntity character) {
    const auto& [current, slots] = character.Get<WeaponSlotsComponent>();
    switch (std::ranges::count_if(slots, &EntityId::IsValid)) {
    case 1: return WeaponSlot::Slot2;
    case 2: return WeaponSlot::Slot3;
    case 3: return current == WeaponSlot::Slot1 ? WeaponSlot::Slot2 : current;
    default: throw ArgumentOutOfRangeException("weaponSlots");
    }
}

Ref<WeaponRef> GetWeaponRefInEquipTargetWeaponSlot(GameContext& game) {
    const GameEntity hero = GetActiveCharacter(game);
    return FindWeaponRef(
        game, hero.Get<WeaponSlotsComponent>().weaponSlots[static_cast<size_t>(DetermineSlotToEquipWeapon(hero))]);
}

Ref<WeaponSkinRef> FindSkinOfGroup(const RunDataManager& run, Ref<WeaponGroupRef> group) {
    for (const auto& [skin, data] : run.weaponGameplayDataSet())
        if (skin->groupRef == group) return skin;
    return nullptr;
}

Ref<WeaponDropItemRef> FindDropOfGroup(
    SingletonContext& singleton, Ref<WeaponGroupRef> group, Ref<WeaponRarityRef> rarity) {
    for (const Ref<WeaponDropItemRef> item : singleton.services().reference->GetAll<WeaponDropItemRef>())
        if (item->weaponGroupRef == group && item->rarityRef == rarity) return item;
    return nullptr;
}

} // namespace Gameplay
