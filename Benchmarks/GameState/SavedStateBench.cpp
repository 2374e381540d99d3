#include "Benchmarks/Support/Compare.h"
#include "Current/GameState.h"
#include "Current/Tracked.h"
#include "Json/Converters.h"
#include "Records/Equipment.h"
#include "Reference/EntityRefConverter.h"
#include "Saves/StateCodec.h"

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

BENCH(saved_state, Loading) {
    Kvd::Reference::RecordMap records;
    for (int32_t i = 0; i < 500; i++) {
        const EntityRefId id("equipment_item_" + std::to_string(i));
        records.Add(id, std::make_unique<EquipmentItemRef>())->id = id;
    }
    const auto reference = std::make_shared<IReference>(std::move(records), "");
    const auto& items = reference->GetAll<EquipmentItemRef>();
    GameState state;
    for (int32_t i = 0; i < 12'000; i++) {
        const auto row = std::make_shared<EquipmentItemState>();
        row->itemRef = items[i % items.Count()];
        state.equipmentItemStateTable.items.Add(EquipmentId(i), row);
    }
    StateCodec codec(reference);
    const std::string json = codec.Encode(state); // 1 MB
    Kvd::JSON::JSONCodec plain(
        {.converters = {std::make_shared<Kvd::JSON::DateTimeUtcAsUnixTimeMillisecondsConverter>(),
             std::make_shared<Kvd::JSON::DecimalConverter>(),
             std::make_shared<Kvd::JSON::EntityRefConverter>(reference)}});
    Bench::Compare("Load a save of 1 MB, byte by byte; decode it plainly", 5, json.size(),
        [&] { Bench::Keep(codec.Decode(json)); }, [&] { Bench::Keep(plain.Decode<GameState>(json)); });
}

BENCH(saved_state, Converting) {
    const auto reference = std::make_shared<IReference>(Kvd::Reference::RecordMap(), "");
    std::string json = R"({"version":"0.7.0","equipment":{"equipmentInstances":{)";
    for (int32_t i = 0; json.size() < 1'000'000; i++)
        json.append(i == 0 ? "" : ",")
            .append(std::to_string(i))
            .append(R"(:{"equipmentItemRef":"equipment_item","upgradeLevel":3,"fusionLevel":1})");
    json += "}}}";
    StateCodec codec(reference);
    Bench::Compare("Load a save of 1 MB of the oldest version, byte by byte; read it as a tree", 10, json.size(),
        [&] { Bench::Keep(codec.Decode(json)); }, [&] { Bench::Keep(Kvd::JSON::Node::Parse(json)); });
}
