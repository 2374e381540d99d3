#include "Benchmarks/Support/Compare.h"
#include "Ecs/EntityContext.h"
#include "Ecs/System.h"
#include "Types/Vector.h"

namespace {

struct Place {
    Vector3 position;
};
struct Motion {
    Vector3 speed;
};
struct Health {
    float health = 0, maxHealth = 0;
};
struct Marked {};
template<int N> struct Other {
    float value = 0;
};

template<class Numbers> struct Kinds;
template<int... N> struct Kinds<std::integer_sequence<int, N...>> {
    using List = ComponentList<Place, Motion, Marked, Other<N>..., Health>;
};

// As many entities, groups and listeners as the largest match could have, in a context with Count + 4 components.
template<int Count> struct Crowd : EntityContext<Crowd<Count>> {
    static constexpr std::string_view Name = "Crowd";
    using Components = Kinds<std::make_integer_sequence<int, Count>>::List;
    using Entity = EntityOf<Crowd>;
    static constexpr int Entities = 50'000;

    struct Reaction final : ReactiveSystem<Crowd> {
        using ReactiveSystem<Crowd>::ReactiveSystem;
        void React(const std::vector<Entity>& entities) override { Bench::Keep(entities); }
    };

    Crowd() {
        [this]<int... N>(std::integer_sequence<int, N...>) {
            (this->template Listen<AllOf<Place, Other<N>>>(), ...);
            (this->template Listen<AllOf<Health, Other<N>>, NoneOf<Marked>>(), ...);
            (this->template Listen<AnyOf<Marked, Other<N>>, NoneOf<Other<N + 1>>>(), ...);
        }(std::make_integer_sequence<int, 20>());
        for (int i = 0; i < Entities; i++) Make();
        systems.Execute();
    }

    template<class... Conditions> void Listen() {
        systems.Add(std::make_shared<Reaction>(std::vector{this->template GetGroup<Conditions...>().AddedOrRemoved()}));
    }

    Entity Make() {
        const Entity entity = this->CreateEntity();
        entity.template Add<Place>(Vector3{1, 2, 3});
        entity.template Add<Motion>(Vector3{3, 2, 1});
        entity.template Add<Health>(100, 100);
        [&]<int... N>(std::integer_sequence<int, N...>) { (entity.template Add<Other<N>>(N), ...); }(
            std::make_integer_sequence<int, 5>());
        return entity;
    }

    void Walk() {
        float sum = 0;
        for (const Entity entity : group)
            sum += Dot(entity.template Get<Place>().position, entity.template Get<Motion>().speed) *
                   entity.template Get<Health>().health;
        Bench::Keep(sum);
    }
    void Mark() {
        for (int i = 0; i < 1000; i++) {
            marked.template Set<Marked>(true);
            marked.template Set<Marked>(false);
        }
        systems.Execute();
    }
    void RaiseEvents() {
        for (int i = 0; i < 1000; i++) Make().Destroy();
        systems.Execute();
    }

    EntityGroup<Crowd> group = this->template GetGroup<AllOf<Place, Motion, Health>>();
    SystemGroup systems;
    Entity marked = this->CreateEntity();
};

void CountAllocations(const char* name, const std::function<void()>& work) {
    work();
    const int64_t before = Bench::Allocations();
    work();
    Bench::Count(name, Bench::Allocations() - before, 0);
}

} // namespace

BENCH(match_data, Entities) {
    const auto many = std::make_unique<Crowd<280>>();
    const auto few = std::make_unique<Crowd<21>>();
    std::vector<std::tuple<Place*, Motion*, Health*>> pointers;
    for (const auto entity : many->group)
        pointers.emplace_back(&entity.Get<Place>(), &entity.Get<Motion>(), &entity.Get<Health>());

    Bench::Compare("Walk a group, read 3 components of each", 2, many->Entities, [&] { many->Walk(); }, [&] {
        float sum = 0;
        for (const auto& [place, motion, health] : pointers)
            sum += Dot(place->position, motion->speed) * health->health;
        Bench::Keep(sum);
    });
    CountAllocations("Memory taken to set and clear a flag 1,000 times", [&] { many->Mark(); });
    CountAllocations("Memory taken for 1,000 entities that come and go", [&] { many->RaiseEvents(); });

    // Beside a context with few kinds of components.
    Bench::Compare("280 kinds: walk", 1.3, many->Entities, [&] { many->Walk(); }, [&] { few->Walk(); });
    Bench::Compare("280 kinds: set and clear a flag", 1.3, 1000, [&] { many->Mark(); }, [&] { few->Mark(); });
    Bench::Compare(
        "280 kinds: make and destroy an entity", 1.3, 1000, [&] { many->RaiseEvents(); }, [&] { few->RaiseEvents(); });
}
