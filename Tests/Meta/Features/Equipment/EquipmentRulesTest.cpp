#include "Equipment/EquipmentModel.h"
#include "Features/PlayedGame.h"
#include "Rules/Currencies/CurrencyRules.h"

namespace Kvd::Test {

namespace {

class OwnedEquipment : public PlayedGame {
protected:
    OwnedEquipment() {
        Grant("id_equipmentInventory_item_bellhop_pack_rarity_common_0", 7);
        Grant("sc", 10'000);
        Grant("part_backpack", 100);
    }
    void TearDown() override { EXPECT_TRUE(IsInSync()); }
};

} // namespace

TEST_F(OwnedEquipment, IsFusedWithEachComponentOnceAndRefundsItsUpgrades) {
    auto& equipment = Get<EquipmentModel>();
    const EquipmentId target = equipment.rules.GetAll()[0];
    List<EquipmentId> components;
    ASSERT_TRUE(equipment.rules.TryGetFusionComponentsFor(target, components));
    ASSERT_EQ(components.Count(), 1);
    EXPECT_ANY_THROW(equipment.CommitFusion(target, {components[0], components[0]}));
    EXPECT_ANY_THROW(equipment.CommitFusion(target, {target}));

    const int64_t parts = Balance("part_backpack");
    equipment.Equip(components[0]);
    equipment.UpgradeLevel(components[0]);
    equipment.CommitFusion(target, std::move(components));
    EXPECT_EQ(equipment.rules.GetAll().Count(), 6);
    EXPECT_EQ(equipment.rules.GetFusionLevelIndex(target), 1);
    EXPECT_TRUE(equipment.rules.IsEquipped(target));
    EXPECT_EQ(Balance("part_backpack"), parts);
}

TEST_F(OwnedEquipment, KeepsWhatIsBestInAnAutomaticFusion) {
    const EquipmentId best = Get<EquipmentModel>().rules.GetAll().Last();
    Get<EquipmentModel>().UpgradeLevel(best);
    Grant("id_equipmentInventory_item_steam_tank_rarity_rare_0", 2); // would fit into a polished pack
    auto& equipment = Get<EquipmentModel>();
    equipment.RunAutoFusion();
    EXPECT_EQ(equipment.rules.GetAll().Count(), 4 + 2);
    EXPECT_EQ(equipment.rules.GetFusionLevelIndex(best), 1);
    EXPECT_EQ(equipment.rules.GetUpgradeLevelIndex(best), 1);
    EXPECT_FALSE(equipment.rules.CanRunAutoFusion());
}

TEST_F(OwnedEquipment, IsBetterOnlyWhenItMakesThePlayerStronger) {
    Grant("id_equipmentInventory_item_bellhop_pack_rarity_rare_0", 1);
    auto& equipment = Get<EquipmentModel>();
    const EquipmentId common = equipment.rules.GetAll()[0], rare = equipment.rules.GetAll().Last();
    const EquipmentSlotId slot =
        equipment.rules.GetEquipmentSlotIdForEquipmentItemRef(equipment.rules.GetItemRef(rare));
    const auto wear = [&](EquipmentId id) {
        equipment.Equip(id);
        return equipment.rules.GetOutfitSummary().gearScore();
    };
    const int32_t before = wear(common);
    EXPECT_EQ(equipment.CanReceiveUpgrade(slot), rare);
    const int32_t withRare = wear(rare);
    EXPECT_GT(withRare, before);

    equipment.UpgradeLevelWhilePossible(common);
    EXPECT_GT(wear(common), withRare);
    EXPECT_FALSE(equipment.CanReceiveUpgrade(slot));
    EXPECT_FALSE(equipment.IsRecommended(rare, slot));
}

TEST_F(OwnedEquipment, SaysWhatUpgradingAsFarAsPossibleCosts) {
    Grant("id_equipmentInventory_item_bellhop_pack_rarity_rare_0", 3);
    auto& equipment = Get<EquipmentModel>();
    List<int32_t> levels;
    for (int32_t i = 7; i < 10; i++) {
        const EquipmentId id = equipment.rules.GetAll()[i];
        levels.Add(equipment.GetAffordableLevelIndex(id));
        const InventoryItemsPrice price = equipment.GetPriceUpToLevel(id, levels.Last());
        const int64_t brass = Balance("sc"), parts = Balance("part_backpack");
        equipment.UpgradeLevelWhilePossible(id);
        EXPECT_EQ(equipment.rules.GetUpgradeLevelIndex(id), levels.Last());
        EXPECT_EQ(price.items.Get(Ref<InventoryRef>(Record<CurrencyRef>("sc"))), brass - Balance("sc"));
        EXPECT_EQ(
            price.items.Get(Ref<InventoryRef>(Record<CurrencyRef>("part_backpack"))), parts - Balance("part_backpack"));
    }
    EXPECT_LT(levels[2], levels[0]); // the parts have run out
}

TEST_F(OwnedEquipment, CountsEachUpgradeAlsoAfterAFusionThatGaveSomeBack) {
    auto& equipment = Get<EquipmentModel>();
    const EquipmentId target = equipment.rules.GetAll()[0], component = equipment.rules.GetAll()[1];
    for (int32_t i = 0; i < 2; i++) equipment.UpgradeLevel(component);
    equipment.CommitFusion(target, {component});
    const auto spent = [&] { return meta->rules.Get<CurrencyRules>().GetSpentCount(Record<CurrencyRef>("sc")); };
    const int64_t spentBefore = spent();
    equipment.UpgradeLevel(target);
    EXPECT_EQ(equipment.rules.GetTotalUpgradeCount(), 3);
    EXPECT_GT(spent(), spentBefore);
}

} // namespace Kvd::Test
