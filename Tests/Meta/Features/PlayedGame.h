#pragma once
#include "Files/Files.h"
#include "Rules/Runs/GameResult.h"
#include "TestGame/OfflineGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

// Returns the game's own static data.
std::shared_ptr<IReference> BuiltInReference();

// A player on the built-in content: the client's rules and models, connected to an offline server that saves.
class PlayedGame : public testing::Test {
protected:
    PlayedGame() { Restart(); }

    // Starts the program again. `whileAway` changes the saved state before the session starts.
    void Restart(OfflineServer::Hook whileAway = [](PlayRules&) {});
    // Until the next restart the client's commands go nowhere, which is much faster.
    void GoWithoutServer();
    // Moves both clocks; with Wait the game runs meanwhile, with ComeBackAfter it is closed.
    void Wait(TimeSpan span);
    void ComeBackAfter(TimeSpan span);

    // Changes the client's state and the server's, as what comes from outside does: a gift, or a payment.
    void ChangeBoth(OfflineServer::Hook change);

    template<class T> T& Get() { return meta->Get<T>(); }
    template<class T> Ref<T> Record(const char* id) const { return reference->Get<T>(EntityRefId(id)); }
    int64_t Balance(Ref<CurrencyRef> currency) const;
    int64_t Balance(const char* currency) const { return Balance(Record<CurrencyRef>(currency)); }
    // Both take a restart.
    void Grant(const char* item, int64_t count);
    void CompleteRegions(int32_t count);

    // Returns the result of a won run with a new id.
    GameResultForPlayerPayload Victory(Ref<RegionRef> region);
    void Finish(GameResultForPlayerPayload result);

    // Checks that the client's state, the server's and the saved file are equal.
    testing::AssertionResult IsInSync() const;

    const Tests::TempFolder folder;
    const std::shared_ptr<IReference> reference = BuiltInReference();
    DateTime now = DateTime(2026, 1, 1);
    const Subject<> ticks;
    std::optional<OfflineGame> game;
    std::optional<PlayRules> rules;
    std::shared_ptr<MetaModel> meta;

private:
    std::shared_ptr<IServerProtocolTransport> _transport;
    OfflineServer::Hook _change;
    int32_t _runs = 0;
};

} // namespace Kvd::Test
