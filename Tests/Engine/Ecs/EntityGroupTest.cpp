#include "Ecs/System.h"
#include "Engine/Ecs/Zoo.h"

#include <gtest/gtest.h>

#include <random>

using namespace Zoo;

namespace {

using Group = EntityGroup<ZooContext>;

std::vector<Animal> ListOf(const Group& group) {
    std::vector<Animal> list;
    for (const Animal animal : group) list.push_back(animal);
    return list;
}

} // namespace

// Random changes, compared with the plainest way to keep the same groups.
TEST(EntityGroup, HoldsWhoMatchesInOrderOfEntry) {
    struct Model {
        Group group;
        std::function<bool(Animal)> matches;
        std::vector<Animal> entities = {};
    };
    ZooContext zoo;
    Model models[] = {
        {zoo.Entities(), [](Animal) { return true; }},
        {zoo.GetGroup<AllOf<HealthComponent, HungryComponent>>(),
            [](Animal one) { return one.Has<HealthComponent>() && one.Has<HungryComponent>(); }},
        {zoo.GetGroup<AnyOf<HealthComponent, CageComponent>, NoneOf<HungryComponent>>(),
            [](Animal one) {
        return (one.Has<HealthComponent>() || one.Has<CageComponent>()) && !one.Has<HungryComponent>();
    }},
        {zoo.GetGroup<AllOf<HungryComponent>, AnyOf<HealthComponent, CageComponent>, NoneOf<ToDeleteComponent>>(),
            [](Animal one) {
        return one.Has<HungryComponent>() && (one.Has<HealthComponent>() || one.Has<CageComponent>()) &&
               !one.Has<ToDeleteComponent>();
    }},
    };
    std::mt19937 random(1);
    std::vector<Animal> animals;
    for (int step = 0; step < 20'000; step++) {
        const int deed = random() % (animals.size() > 100 ? 7 : 6);
        if (deed == 0 || animals.empty()) animals.push_back(zoo.CreateEntity());
        const size_t chosen = random() % animals.size();
        const Animal one = animals[chosen];
        switch (deed) {
        case 1: one.Replace<HealthComponent>(1, 1); break;
        case 2: one.Set<HungryComponent>(!one.Has<HungryComponent>()); break;
        case 3: one.Set<ToDeleteComponent>(!one.Has<ToDeleteComponent>()); break;
        case 4:
            if (one.Has<CageComponent>())
                one.Remove<CageComponent>();
            else
                one.Add<CageComponent>(step);
            break;
        case 5:
            if (one.Has<HealthComponent>()) one.Remove<HealthComponent>();
            break;
        case 6:
            one.Destroy();
            animals.erase(animals.begin() + chosen);
            break;
        }
        for (Model& model : models) {
            for (const Animal each : {one, animals.back()}) {
                const auto found = std::ranges::find(model.entities, each);
                const bool matches = each && model.matches(each);
                if (matches && found == model.entities.end()) model.entities.push_back(each);
                if (!matches && found != model.entities.end()) model.entities.erase(found);
            }
            ASSERT_EQ(model.group.Count(), static_cast<int32_t>(model.entities.size()));
            if (step % 16 == 0) ASSERT_EQ(ListOf(model.group), model.entities) << step;
        }
    }
    // A group that is asked for late is as complete.
    EXPECT_EQ(zoo.GetGroup<AllOf<CageComponent>>().Count(),
        std::ranges::count_if(animals, [](Animal one) { return one.Has<CageComponent>(); }));
}

TEST(EntityGroup, EntitiesMayComeAndGoWhileItIsWalked) {
    ZooContext zoo;
    const Group hungry = zoo.GetGroup<AllOf<HungryComponent>>();
    std::vector<Animal> animals;
    const auto add = [&] {
        animals.push_back(zoo.CreateEntity());
        animals.back().Set<HungryComponent>(true);
    };
    for (int i = 0; i < 10; i++) add();
    std::vector<int32_t> visited;
    for (const Animal animal : hungry) {
        const int32_t index = animal.CreationIndex();
        visited.push_back(index);
        if (index == 1) animals[0].Destroy();
        if (index == 2) animal.Destroy();
        if (index == 3) animals[4].Set<HungryComponent>(false);
        if (index == 5) {
            animals[6].Destroy();
            for (int i = 0; i < 200; i++) add();
        }
        // An inner loop meets those who are there now.
        int32_t count = 0;
        for (const Animal other : hungry) count += other.Has<HungryComponent>();
        EXPECT_EQ(count, hungry.Count());
        if (index == 7) zoo.Reset();
    }
    EXPECT_EQ(visited, (std::vector{0, 1, 2, 3, 5, 7}));
    EXPECT_TRUE(hungry.IsEmpty());
}

namespace {

struct Feeder final : ReactiveSystem<ZooContext> {
    using ReactiveSystem::ReactiveSystem;

    bool Filter(Animal animal) override { return !animal.Has<ToDeleteComponent>(); }
    void React(const std::vector<Animal>& animals) override {
        fed.push_back(animals);
        if (onReact) onReact();
    }

    std::vector<std::vector<Animal>> fed;
    std::function<void()> onReact;
};

} // namespace

TEST(ReactiveSystem, TakesEachEntityOnceWithItsPresentState) {
    ZooContext zoo;
    std::vector<Animal> animals;
    for (int i = 0; i < 5; i++) animals.push_back(zoo.CreateEntity());
    const Group hungry = zoo.GetGroup<AllOf<HungryComponent>>(), healthy = zoo.GetGroup<AllOf<HealthComponent>>();
    animals[4].Set<HungryComponent>(true); // before anyone listens
    Feeder feeder({hungry.Added(), healthy.AddedOrRemoved()});

    feeder.Execute();
    EXPECT_TRUE(feeder.fed.empty());

    animals[1].Add<HealthComponent>(1, 1);
    animals[0].Set<HungryComponent>(true);
    animals[1].Set<HungryComponent>(true);
    animals[2].Set<HungryComponent>(true);
    animals[2].Set<ToDeleteComponent>(true); // filtered out
    animals[3].Set<HungryComponent>(true);
    animals[3].Destroy(); // still told
    const Animal next = zoo.CreateEntity();
    next.Set<HungryComponent>(true);                                 // where the destroyed one lived
    feeder.onReact = [&] { animals[4].Add<HealthComponent>(1, 1); }; // waits for the next run
    feeder.Execute();
    ASSERT_EQ(feeder.fed, (std::vector<std::vector<Animal>>{{animals[1], animals[0], animals[3], next}}));
    feeder.onReact = nullptr;
    feeder.fed.clear();

    animals[2].Set<ToDeleteComponent>(false); // forgotten all the same
    animals[1].Replace<HealthComponent>(2, 2);
    animals[0].Set<HungryComponent>(false); // nobody waits for that
    feeder.Execute();
    feeder.Execute();
    EXPECT_EQ(feeder.fed, (std::vector<std::vector<Animal>>{{animals[4], animals[1]}}));

    animals[1].Remove<HealthComponent>();
    feeder.Deactivate();
    animals[4].Remove<HealthComponent>();
    feeder.Execute();
    EXPECT_EQ(feeder.fed.size(), 1);
}
