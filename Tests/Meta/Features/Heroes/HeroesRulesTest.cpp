#include "Heroes/HeroesRules.h"

#include "Records/Heroes.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

TEST(Heroes, AreUnlockedWithTheirPartsAndThenWorn) {
    TestRecords records;
    auto& hero = records.Add<HeroRef>("hero");
    auto& skin = records.Add<HeroSkinRef>("skin");
    auto& part = records.Add<HeroPartRef>("part");
    auto& evolution = records.Add<HeroEvolutionRef>("evolution");
    skin.heroRef = part.heroRef = evolution.heroRef = &hero;
    hero.defaultSkinRef = &skin;
    hero.partRef = &part;
    hero.evolutionRefs = {&evolution, &evolution};
    hero.unlockPrice = InventoryItemsPrice::Create(&part, 10);
    hero.substitutionReward = {&part, 3};
    TestGame game(std::make_shared<IReference>(std::move(records.records), ""));
    game.rules.StartSession();
    auto& heroes = game.rules.Get<HeroesRules>();
    const HeroId id = heroes.GetHeroByRef(&hero);

    game.rules.inventory.Give({&part, 9});
    EXPECT_THROW(heroes.EvoluteHero(id), InvalidOperationException);
    EXPECT_THROW(heroes.EquipHero(id), InvalidOperationException);
    game.rules.inventory.Give({&part, 2});
    heroes.EvoluteHero(id);
    EXPECT_TRUE(heroes.IsHeroUnlocked(id));
    EXPECT_TRUE(heroes.IsHeroEquipped(id));
    EXPECT_EQ(heroes.GetEvolutionIndex(id), 0);

    game.rules.inventory.Give({&hero, 2}); // two duplicates
    EXPECT_EQ(heroes.GetPartsAmount(&part), 1 + 2 * 3);
}

} // namespace Kvd::Test
