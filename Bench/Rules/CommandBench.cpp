#include "Bench/Support/Compare.h"
#include "Current/Tracked.h"
#include "Files/Folders.h"
#include "Server/OfflineServer/OfflineServerTransport.h"
#include "Support/TempFolder.h"

namespace {

using namespace Kvd;

struct Clock final : ITimeContext {
    DateTime utcTime() const override { return DateTime(2026, 1, 1); }
    void ResetValidTime() override {}
};

std::shared_ptr<IReference> ConfigAlone() {
    Reference::RecordMap records;
    records.Add(EntityRefId("config"), std::make_unique<GameConfigRef>());
    return std::make_shared<IReference>(std::move(records), "");
}

} // namespace

BENCH(rules, Commands) {
    const Tests::TempFolder folder;
    const auto reference = ConfigAlone();
    const auto codec = std::make_shared<StateCodec>(reference);
    Folders::SetCurrent({.data = folder.Path()});
    const auto saves = std::make_shared<OfflineSaveStorage>(
        std::make_shared<OfflinePlayerIdStorage>(std::make_shared<Preferences>(folder / "preferences")), codec,
        nullptr);
    const auto clock = std::make_shared<Clock>();
    const auto json = ServerProtocol::MakeProtocolJson(reference);
    const auto server = std::make_shared<OfflineServer>(reference, json, saves, clock, false);
    ServerProtocol::Offline::OfflineServerTransport transport(server, json, clock, [] { return false; });

    const auto state = std::make_shared<GameState>(GameState::Create(clock->utcTime()));
    for (int32_t i = 0; i < 300; i++) {
        const auto item = std::make_shared<EquipmentItemState>();
        item->upgradeLevelIndex = i;
        state->equipmentItemStateTable.items.Add(EquipmentId(i), item);
    }
    saves->Save(state);

    const SavedStateFile file(folder / "alone", codec, std::make_shared<Cryptographer>(folder / "key"));
    Bench::Compare("A command from call to saved file; the file alone", 1.5, 1, [&] {
        transport
            .Send<ServerProtocol::DefaultCustomMessageResponsePayload>("update", ServerProtocol::UpdateParameters())
            .Result();
    }, [&] { file.Save(*state); });
}
