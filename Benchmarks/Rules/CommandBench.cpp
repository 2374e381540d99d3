#include "Benchmarks/Support/Compare.h"
#include "Benchmarks/Support/Yardstick.h"
#include "Equipment/EquipmentModel.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Records/Campaign.h"
#include "Records/Heroes.h"
#include "Regions/RegionsRules.h"
#include "Rules/Protocol/IServerProtocol.h"
#include "Server/OfflineServer/OfflineServerTransport.h"
#include "Support/TempFolder.h"

#include <chrono>

namespace {

using namespace Kvd;

// Moves on with each frame, so that no cached answer about the time can be reused.
struct FrameClock final : ITimeContext {
    DateTime utcTime() const override { return now; }
    void ResetValidTime() override {}

    DateTime now = DateTime(2026, 1, 1);
};

double MeasureMedian(Bench::Yardstick& yardstick, const std::function<void()>& operation) {
    std::array<double, 51> times;
    for (double& time : times) {
        if ((&time - &times[0]) % 10 == 0) yardstick.Measure();
        const auto start = std::chrono::steady_clock::now();
        operation();
        time = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }
    std::ranges::sort(times);
    return times[times.size() / 2];
}

// Completes the campaign, which opens all events, and gives all heroes and 500 items of equipment.
void MakeLateState(PlayRules& rules) {
    auto& regions = rules.Get<RegionsRules>();
    for (const Ref<CampaignActRef> act : regions.GetOrderedCampaignActs())
        for (const Ref<RegionRef> region : act->regions)
            regions.RecordProgress(region, region->rooms.Count(), GameResultStatus::Win);
    InventoryRewards rewards;
    for (const Ref<HeroRef> hero : rules.reference->GetAll<HeroRef>()) rewards._items.Add(hero, 1);
    const auto& items = rules.reference->GetAll<EquipmentInventoryRef>();
    for (int32_t i = 0; i < 500; i++) rewards._items.GetOrAdd(items[i % items.Count()])++;
    rules.inventory.Give(rewards);
}

} // namespace

BENCH(rules, Commands) {
    const std::shared_ptr<IReference> reference = IReference::CreateFromCompressedStream(
        std::make_unique<FileSource>(Folders::FindContent() + "/StaticData.dfl"));
    const Tests::TempFolder folder;
    const auto codec = std::make_shared<StateCodec>(reference);
    Folders::SetCurrent({.data = folder.Path()});
    const auto saves = std::make_shared<OfflineSaveStorage>(
        std::make_shared<OfflinePlayerIdStorage>(std::make_shared<Preferences>(folder / "preferences")), codec,
        nullptr);
    const auto clock = std::make_shared<FrameClock>();
    const auto json = ServerProtocol::MakeProtocolJson(reference);
    const auto server = std::make_shared<OfflineServer>(reference, json, saves, clock, false);
    const auto transport =
        std::make_shared<ServerProtocol::Offline::OfflineServerTransport>(server, json, clock, [] { return false; });
    IServerProtocol protocol(transport);
    protocol.StartSession({}).Result();
    server->AddBeforeSession(MakeLateState);
    PlayRules rules(protocol.StartSession({}).Result().data, reference, clock, std::make_shared<IGameAnalytics>());
    const Subject<> frames;
    MetaModel meta(rules, transport, frames);

    auto& equipment = meta.Get<EquipmentModel>();
    const EquipmentId item = equipment.rules.GetAll().Last();
    Bench::MemoryWalk walk;
    const double command = MeasureMedian(
        walk, [&] { equipment.rules.IsEquipped(item) ? equipment.UnEquip(item) : equipment.Equip(item); });
    const SavedStateFile file(folder / "alone", codec, std::make_shared<Cryptographer>(folder / "key"));
    const double writing = MeasureMedian(walk, [&] { file.Save(*rules.gameState); });
    const double update = MeasureMedian(walk, [&] {
        clock->now = clock->now + 20 * TimeSpan::Millisecond;
        frames.OnNext();
    });
    Bench::Count("A command, beyond writing its file", walk.Judge(command - writing), 0.6);
    Bench::Count("An update that changes nothing", walk.Judge(update), 0.2);
}
