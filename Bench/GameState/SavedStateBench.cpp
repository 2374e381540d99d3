#include "Bench/Support/Compare.h"
#include "Current/GameState.h"
#include "Current/Tracked.h"

namespace {

struct Counter : IStateChangeEventCollector {
    void OnStateChange(const Kvd::Metagame::StateChange&) override { version++; }

    int32_t version = 0;
};

} // namespace

BENCH(saved_state, TrackedWrites) {
    constexpr int32_t Count = 1000;
    Counter counter;
    const auto state = std::make_shared<GameState>();
    const TrackedState tracked(state, counter);
    std::vector<Tracked<HeroState>> heroes;
    std::vector<HeroState*> plain;
    for (int32_t i = 0; i < Count; i++) {
        heroes.push_back(TrackedTable<HeroState>(tracked).Add());
        plain.push_back(state->heroStateTable.items.Get(heroes.back().id()).get());
    }
    int32_t level = 0;
    const auto compare = [&] {
        for (HeroState* hero : plain) {
            Bench::Keep(level);
            if (hero->levelIndex != level) hero->levelIndex = level;
        }
    };
    Bench::Compare("Write what is there; a plain comparison", 3, Count, [&] {
        for (Tracked<HeroState>& hero : heroes) {
            Bench::Keep(level);
            hero.Set(&HeroState::levelIndex, level);
        }
    }, compare);
}
