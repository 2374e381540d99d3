#include "Engine/Ecs/Zoo.h"

#include <gtest/gtest.h>

using namespace Zoo;

namespace {

struct Farm : EntityContext<Farm> {
    static constexpr std::string_view Name = "Farm";
    using Components = ComponentList<HungryComponent, HealthComponent>;
};

struct EntityTest : testing::Test {
    ZooContext zoo;
    Animal animal = zoo.CreateEntity();
};

String ErrorOf(const std::function<void()>& work) {
    try {
        work();
    } catch (const EntityException& error) {
        return error.Message();
    }
    return nullptr;
}

} // namespace

TEST_F(EntityTest, ComponentsComeChangeAndGo) {
    HealthComponent& health = animal.Add<HealthComponent>(3, 5);
    EXPECT_TRUE(animal.Has<HealthComponent>());
    EXPECT_EQ(&animal.Get<HealthComponent>(), &health);
    // A value may be made of the one that it replaces.
    EXPECT_EQ(&animal.Replace<HealthComponent>(health.maxHealth, health.health), &health);
    EXPECT_EQ(health.health, 5);
    EXPECT_EQ(health.maxHealth, 3);
    animal.Remove<HealthComponent>();
    EXPECT_FALSE(animal.Has<HealthComponent>());
    // What nobody names has its default again.
    EXPECT_EQ(animal.Replace<HealthComponent>(1).maxHealth, 0);

    animal.Set<HungryComponent>(true);
    animal.Set<HungryComponent>(true);
    EXPECT_TRUE(animal.Has<HungryComponent>());
    animal.Set<HungryComponent>(false);
    animal.Set<HungryComponent>(false);
    EXPECT_FALSE(animal.Has<HungryComponent>());
}

TEST_F(EntityTest, MisuseIsAnErrorAndChangesNothing) {
    animal.Add<HealthComponent>(3, 5);
    const Animal gone = zoo.CreateEntity();
    gone.Destroy();
    const std::string missing = "\nAsk first whether the entity has it.";
    const std::string notThere = "The entity is not there, or has been destroyed.\nAsk first whether there is one.";
    EXPECT_EQ(ErrorOf([&] { animal.Add<HealthComponent>(1, 1); }),
        "An entity of Zoo already has Health.\nReplace it, or ask first whether the entity has it.");
    EXPECT_EQ(ErrorOf([&] { animal.Get<LastWill>(); }), "An entity of Zoo has no LastWill." + missing);
    EXPECT_EQ(ErrorOf([&] { animal.Remove<CageComponent>(); }), "An entity of Zoo has no Cage." + missing);
    for (const Animal none : {gone, Animal()}) {
        EXPECT_FALSE(none);
        EXPECT_FALSE(none.Has<HealthComponent>());
        for (const std::function<void()>& use : std::initializer_list<std::function<void()>>{[&] {
            none.Get<HealthComponent>();
        }, [&] { none.Add<HealthComponent>(); }, [&] { none.Replace<HealthComponent>(); }, [&] {
            none.Remove<HealthComponent>();
        }, [&] { none.Set<HungryComponent>(true); }, [&] { none.Destroy(); }, [&] { none.CreationIndex(); }})
            EXPECT_EQ(ErrorOf(use), notThere);
    }
    EXPECT_EQ(animal.Get<HealthComponent>().health, 3);
    EXPECT_EQ(zoo.Entities().Count(), 1);
}

TEST_F(EntityTest, WhoeverHoldsADestroyedEntityNeverMeetsTheNextOne) {
    animal.Add<HealthComponent>(3, 5);
    const Animal held = animal;
    animal.Destroy();
    const Animal next = zoo.CreateEntity();
    next.Add<HealthComponent>(1, 1);
    EXPECT_FALSE(held);
    EXPECT_FALSE(held.Has<HealthComponent>());
    EXPECT_NE(held, next);
    EXPECT_EQ(next.CreationIndex(), 1);

    // Not even in another match.
    Animal last;
    {
        ZooContext other;
        last = other.CreateEntity();
        last.Add<HealthComponent>(1, 1);
    }
    ZooContext another;
    for (int i = 0; i < 100; i++) another.CreateEntity().Add<HealthComponent>(2, 2);
    EXPECT_FALSE(last.Has<HealthComponent>());

    zoo.Reset();
    EXPECT_FALSE(next);
    EXPECT_EQ(zoo.CreateEntity().CreationIndex(), 0);
    EXPECT_FALSE(next);
}

TEST_F(EntityTest, AnyContextsEntityFindsItsComponentsByClass) {
    Farm farm;
    for (const Entity entity : {Entity(animal), Entity(farm.CreateEntity())}) {
        entity.Add<HealthComponent>(7, 7);
        entity.Set<HungryComponent>(true);
        EXPECT_FALSE(entity.Has<CageComponent>());
    }
    EXPECT_EQ(animal.Get<HealthComponent>().health, 7);
    EXPECT_TRUE(animal.Has<HungryComponent>());
    EXPECT_EQ(Entity(animal).As<ZooContext>(), animal);
    EXPECT_FALSE(Entity(animal).As<Farm>());
    EXPECT_EQ(ErrorOf([&] { Entity(farm.CreateEntity()).Add<CageComponent>(1); }),
        "An entity of Farm can't have this component.\nAdd it to the list.");
}

// What a component holds may do anything when it is let go.
TEST_F(EntityTest, AComponentMayMeddleOnItsWayOut) {
    const std::pair<const char*, std::function<void(Animal)>> deeds[] = {
        {"destroys its entity",
            [](Animal self) {
        if (self) self.Destroy();
    }},
        {"comes again",
            [](Animal self) {
        if (self) self.Add<LastWill>();
    }},
        {"destroys all", [this](Animal) { zoo.Reset(); }},
        {"makes others",
            [this](Animal) {
        for (int i = 0; i < 99; i++) zoo.CreateEntity().Add<LastWill>();
    }},
    };
    const std::pair<const char*, std::function<void(Animal)>> ways[] = {
        {"removed", [](Animal self) { self.Remove<LastWill>(); }},
        {"replaced", [](Animal self) { self.Replace<LastWill>(); }},
        {"destroyed", [](Animal self) { self.Destroy(); }},
    };
    auto group = zoo.GetGroup<AllOf<LastWill>>();
    for (const auto& [deedName, deed] : deeds) {
        for (const auto& [wayName, way] : ways) {
            SCOPED_TRACE(std::string(deedName) + " when " + wayName);
            const Animal self = zoo.CreateEntity();
            int calls = 0;
            self.Add<LastWill>(std::shared_ptr<void>(nullptr, [&](void*) {
                calls++;
                // Whoever is still in the group is whole.
                for (const Animal one : group) EXPECT_TRUE(one.Has<LastWill>());
                if (deedName != std::string("comes again") || !self || !self.Has<LastWill>()) deed(self);
            }));
            way(self);
            EXPECT_EQ(calls, 1);
            int32_t count = 0;
            for (const Animal one : zoo.Entities()) count += one.Has<LastWill>();
            EXPECT_EQ(group.Count(), count);
        }
    }
}

TEST_F(EntityTest, TheContextTellsOfDestroyedEntities) {
    std::vector<Entity> told;
    Disposable subscription = zoo.EntityDestroyed().Subscribe([&](Entity entity) {
        EXPECT_FALSE(entity);
        told.push_back(entity);
        if (told.size() < 3) zoo.CreateEntity().Destroy();
    });
    animal.Destroy();
    ASSERT_EQ(told.size(), 3);
    EXPECT_EQ(told[0], Entity(animal));
    EXPECT_EQ(zoo.Entities().Count(), 0);
}

TEST_F(EntityTest, AUniqueComponentHasOneEntity) {
    EXPECT_FALSE(zoo.Has<TimeComponent>());
    EXPECT_FALSE(zoo.GetUniqueEntity<TimeComponent>());
    EXPECT_EQ(ErrorOf([&] { zoo.Get<TimeComponent>(); }),
        "Zoo has no entity with Time.\nAsk first whether the context has it.");
    EXPECT_THROW(zoo.Remove<TimeComponent>(), EntityException);

    zoo.Replace<TimeComponent>(1.f);
    const Animal clock = zoo.GetUniqueEntity<TimeComponent>();
    zoo.Replace<TimeComponent>(2.f);
    EXPECT_EQ(zoo.GetUniqueEntity<TimeComponent>(), clock);
    EXPECT_EQ(zoo.Get<TimeComponent>().time, 2);
    EXPECT_EQ(ErrorOf([&] { zoo.Set<TimeComponent>(3.f); }),
        "Could not set Time!\nZoo already has an entity with Zoo.TimeComponent!\nYou should check if the context "
        "already "
        "has a timeEntity before setting it or use context.ReplaceTime().");
    EXPECT_EQ(zoo.Entities().Count(), 2);
    zoo.Remove<TimeComponent>();
    EXPECT_FALSE(clock);
    EXPECT_EQ(zoo.Set<TimeComponent>(3.f).Get<TimeComponent>().time, 3);

    zoo.Set<NightComponent>(true);
    zoo.Set<NightComponent>(true);
    EXPECT_TRUE(zoo.Has<NightComponent>());
    EXPECT_EQ(zoo.Entities().Count(), 3);
    zoo.Set<NightComponent>(false);
    zoo.Set<NightComponent>(false);
    EXPECT_EQ(zoo.Entities().Count(), 2);

    animal.Add<TimeComponent>(4.f);
    EXPECT_EQ(
        ErrorOf([&] { zoo.Get<TimeComponent>(); }), "Group contains more that one entity\nWalk the group instead.");
}
