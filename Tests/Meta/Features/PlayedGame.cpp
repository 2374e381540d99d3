#include "Features/PlayedGame.h"

#include "GameFlow/GameFlowModel.h"
#include "Records/Campaign.h"
#include "Records/Heroes.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/Protocol/ServerHandlers.h"
#include "Saves/StateDiff.h"
#include "Server/ServerNotifications/ServerOperationMiddleware.h"

namespace Kvd::Test {

using namespace ServerProtocol;

std::shared_ptr<IReference> BuiltInReference() {
    return IReference::CreateFromCompressedStream(
        std::make_unique<FileSource>(Folders::FindContent() + "/StaticData.dfl"));
}

void PlayedGame::Restart(OfflineServer::Hook whileAway) {
    meta = nullptr;
    game.emplace(folder.Path(), reference);
    game->clientClock->now = game->serverClock->now = now;
    game->server->RegisterServerNotificationMiddleware(
        std::make_shared<Features::ServerOperations::ServerOperationMiddleware>());
    game->server->AddBeforeSession(std::move(whileAway));
    game->server->handlers.Add<UpdateParameters>("change", [this](PlayRules& server, const auto&) {
        _change(server);
        return DefaultCustomMessageResponsePayload();
    });
    rules.emplace(game->Start(), reference, game->clientClock, std::make_shared<IGameAnalytics>());
    _transport = game->transport;
    meta = std::make_shared<MetaModel>(*rules, _transport, ticks);
}

void PlayedGame::GoWithoutServer() {
    struct NoServer : IServerProtocolTransport {
        Async<OwnedValue> SendMessage(String, Any, TypeFunction response) override { co_return response().Create(); }
    };
    _transport = std::make_shared<NoServer>();
    meta = std::make_shared<MetaModel>(*rules, _transport, ticks);
}

void PlayedGame::Wait(TimeSpan span) {
    game->clientClock->now = game->serverClock->now = now = now + span;
    ticks.OnNext();
}

void PlayedGame::ComeBackAfter(TimeSpan span) {
    now = now + span;
    Restart();
}

void PlayedGame::ChangeBoth(OfflineServer::Hook change) {
    _change = std::move(change);
    meta->RunRule([&] {
        _change(*rules);
        rules->Update();
    });
    _transport->SendMessage("change", UpdateParameters(), &TypeOf<DefaultCustomMessageResponsePayload>).Result();
    meta->NotifyChanged();
}

int64_t PlayedGame::Balance(Ref<CurrencyRef> currency) const {
    return meta->rules.Get<CurrencyRules>().GetQuantity(currency);
}

void PlayedGame::Grant(const char* item, int64_t count) {
    InventoryRewards rewards;
    rewards._items.Add(Record<InventoryRef>(item), count);
    Restart([&rewards](PlayRules& server) { server.inventory.Give(rewards); });
}

void PlayedGame::CompleteRegions(int32_t count) {
    Restart([count](PlayRules& server) {
        auto& regions = server.Get<RegionsRules>();
        while (regions.GetCompletedCampaignRegionsCount() < count) {
            const Ref<RegionRef> region = regions.GetCurrentCampaignRegionRef();
            regions.RecordProgress(region, region->rooms.Count(), GameResultStatus::Win);
        }
    });
}

GameResultForPlayerPayload PlayedGame::Victory(Ref<RegionRef> region) {
    return {.gameplayType = region->gameplayType,
        .status = GameResultStatus::Win,
        .playedRegionRef = region,
        .heroRef = reference->GetAll<HeroRef>()[0],
        .runId = "run " + std::to_string(++_runs),
        .lastPassedRoomIndex = region->rooms.Count(),
        .timeInGameplaySeconds = 60};
}

void PlayedGame::Finish(GameResultForPlayerPayload result) {
    const String runId = result.runId;
    Get<GameFlowModel>().ApplyGameplayResults(runId, std::move(result)).Result();
}

testing::AssertionResult PlayedGame::IsInSync() const {
    const auto encode = [&](const GameState& state) { return JSON::Node::Parse(game->json->Encode(state)); };
    const JSON::Node client = encode(*rules->gameState);
    OfflineSaveStorage file(std::make_shared<OfflinePlayerIdStorage>(OfflineGame::preferences(folder.Path())),
        std::make_shared<StateCodec>(reference), game->crashes);
    for (const auto& [name, state] : {std::pair("server", game->saves->Load()), std::pair("file", file.Load())})
        for (const auto& difference : StateSynchronizationChecker::GetStateDiff(client, encode(*state))) {
            const auto isHere = [&](const char* field) { return difference.fieldPath.Contains(field); };
            // Only the server keeps these.
            if (std::ranges::any_of(
                    std::array{"lastRequestTime", "serverGameState", "totalTimeInGame", "lastHeartbeatTime"}, isHere))
                continue;
            return testing::AssertionFailure() << "client and " << name << ": " << ToText(difference).CString();
        }
    return testing::AssertionSuccess();
}

} // namespace Kvd::Test
