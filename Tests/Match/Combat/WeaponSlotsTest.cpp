#include "Core/Components/ActionEvents.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Player.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Match/MatchTest.h"
#include "Records/Drops.h"

namespace {

// Each weapon has a modifier.
struct WeaponSlotsTest : MatchTest {
    WeaponSlotsTest() {
        record.triggerEffectType = TriggerEffectType::Permanent;
        hero.Add<WeaponSlotsComponent>();
        hero.Add<FirstPersonViewComponent>(&hands);
    }

    GameEntity Weapon(const char* name) {
        WeaponRef& weapon = *records.emplace_back(std::make_unique<WeaponRef>());
        weapon.id = EntityRefId(name);
        weapon.ammoRef = &ammo;
        auto config = std::make_shared<WeaponConfiguration>(&weapon);
        config->weaponModifiers.Emplace(&record, false);
        config->switchingShowAnimationDuration = 1;
        config->switchingHideAnimationDuration = 2;
        const GameEntity entity = contexts.game.CreateEntity();
        entity.Add<EntityIdComponent>(contexts.game.entityIdFactory->Create());
        entity.Add<WeaponConfigComponent>(std::move(config));
        return entity;
    }
    void PutIn(GameEntity weapon, WeaponSlot slot) {
        CreateEvent<ChangeWeaponInSlotEventComponent>(contexts.events, Id(hero), slot, Id(weapon));
        for (int32_t i = 0; i < 3; i++) Pass(); // until the modifiers of the last one have ended
    }
    std::vector<EntityId> Masters() {
        std::vector<EntityId> masters;
        for (const ModifiersEntity modifier : contexts.modifiers.GetGroup<AllOf<ModifierComponent>>())
            masters.push_back(modifier.Get<MasterEntityDataComponent>().masterEntityId);
        return masters;
    }

    AmmoRef ammo;
    TestHands hands;
    std::vector<std::unique_ptr<WeaponRef>> records;
};

} // namespace

TEST_F(WeaponSlotsTest, OnlyTheWeaponInHandHasItsModifiers) {
    const GameEntity rifle = Weapon("rifle"), pistol = Weapon("pistol");
    PutIn(rifle, WeaponSlot::Slot2);
    EXPECT_EQ(Masters(), std::vector{Id(rifle)});
    PutIn(pistol, WeaponSlot::Slot1);
    EXPECT_EQ(Masters(), std::vector{Id(pistol)});
    EXPECT_EQ(hands.weapon, "pistol");

    CreateEvent<SwitchWeaponSlotEventComponent>(contexts.events, Id(hero), WeaponSlot::Slot2);
    CreateEvent<SwitchWeaponSlotEventComponent>(contexts.events, Id(hero), WeaponSlot::Slot3); // empty
    Pass();
    EXPECT_EQ(rifle.Get<WeaponSwitchingTimerComponent>().time, 2); // of 3
    Pass();
    EXPECT_EQ(Masters(), std::vector{Id(rifle)});
    EXPECT_EQ(hero.Get<WeaponSlotsComponent>().currentSlot, WeaponSlot::Slot2);
}

TEST_F(WeaponSlotsTest, AReplacedWeaponFalls) {
    const GameEntity rifle = Weapon("rifle"), shotgun = Weapon("shotgun");
    rifle.Add<WeaponAmmoComponent>(7, 30, 30);
    auto item = std::make_unique<WeaponVariantDropItemRef>();
    item->weaponRef = records[0].get();
    Kvd::Reference::RecordMap items;
    items.Add(EntityRefId("item"), std::move(item));
    contexts.singleton.services().reference = std::make_shared<IReference>(std::move(items), "test");
    Collector<EventsContext> drops({contexts.events.GetGroup<AllOf<WeaponDropItemEventComponent>>().Added()});

    PutIn(rifle, WeaponSlot::Slot2);
    CreateEvent<ChangeWeaponInSlotEventComponent>(contexts.events, Id(hero), WeaponSlot::Slot2, Id(shotgun));
    Pass();
    EXPECT_FALSE(rifle.Has<WeaponOwnerComponent>());
    EXPECT_EQ(shotgun.Get<WeaponOwnerComponent>().entityCharacterId, Id(hero));
    Pass();
    EXPECT_TRUE(rifle);
    Pass();
    EXPECT_FALSE(rifle);
    std::vector<EventsEntity> events;
    drops.Take(events);
    EXPECT_EQ(events.size(), 1);
}

TEST_F(WeaponSlotsTest, TheDeadChangeNothing) {
    const GameEntity rifle = Weapon("rifle");
    PutIn(rifle, WeaponSlot::Slot2);
    hero.Set<DeadComponent>(true);
    PutIn(Weapon("shotgun"), WeaponSlot::Slot2);
    EXPECT_EQ(hero.Get<WeaponSlotsComponent>().weaponSlots[1], Id(rifle));
}
