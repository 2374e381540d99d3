#include "Engine/Ecs/Zoo.h"

#include <gtest/gtest.h>

using namespace Zoo;

TEST(EntityIndex, FindsTheOneEntityOfAKey) {
    ZooContext zoo;
    EXPECT_FALSE(zoo.Find<NameComponent>("Ada"));
    const Animal ada = zoo.CreateEntity(), bob = zoo.CreateEntity();
    ada.Add<NameComponent>("Ada");
    bob.Add<NameComponent>("Bob");
    EXPECT_EQ(zoo.Find<NameComponent>("Ada"), ada);

    // A key that is taken is refused, and nothing has changed.
    EXPECT_THROW(zoo.CreateEntity().Add<NameComponent>("Ada"), EntityException);
    EXPECT_THROW(bob.Replace<NameComponent>("Ada"), EntityException);
    EXPECT_EQ(bob.Get<NameComponent>().name, "Bob");
    EXPECT_EQ(zoo.Find<NameComponent>("Ada"), ada);
    EXPECT_EQ(zoo.Find<NameComponent>("Bob"), bob);
    EXPECT_EQ(zoo.GetGroup<AllOf<NameComponent>>().Count(), 2);

    ada.Replace<NameComponent>("Ada");
    ada.Replace<NameComponent>("Eve");
    EXPECT_FALSE(zoo.Find<NameComponent>("Ada"));
    EXPECT_EQ(zoo.Find<NameComponent>("Eve"), ada);
    ada.Remove<NameComponent>();
    EXPECT_FALSE(zoo.Find<NameComponent>("Eve"));
    bob.Destroy();
    EXPECT_FALSE(zoo.Find<NameComponent>("Bob"));
    ada.Add<NameComponent>("Bob");
    zoo.Reset();
    EXPECT_FALSE(zoo.Find<NameComponent>("Bob"));
}

TEST(EntityIndex, FindsAllEntitiesOfAKey) {
    ZooContext zoo;
    EXPECT_TRUE(zoo.Find<CageComponent>(1).empty());
    std::vector<Animal> animals;
    for (int i = 0; i < 6; i++) {
        animals.push_back(zoo.CreateEntity());
        animals.back().Add<CageComponent>(i % 2);
    }
    animals[0].Replace<CageComponent>(1);
    animals[3].Remove<CageComponent>();
    EXPECT_EQ(zoo.Find<CageComponent>(1), (std::vector{animals[1], animals[5], animals[0]}));
    // They may go while one walks them.
    for (const Animal animal : zoo.Find<CageComponent>(1)) animal.Destroy();
    EXPECT_TRUE(zoo.Find<CageComponent>(1).empty());
    EXPECT_EQ(zoo.Find<CageComponent>(0).size(), 2);
}
