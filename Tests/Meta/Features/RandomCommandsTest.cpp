#include "Features/PlayedGame.h"
#include "Features/RandomValues.h"
#include "GameFlow/GameFlowRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "Records/Campaign.h"
#include "Rules/Protocol/ServerCommand.h"

namespace Kvd::Test {

using Kvd::ServerProtocol::ServerCommand;

namespace {

// Sends the commands of all features with random parameters. The parameter is the seed.
class RandomCommands : public PlayedGame, public testing::WithParamInterface<int32_t> {
protected:
    // Returns whether the rules accepted the command.
    bool Send(const ServerCommand& command) {
        const OwnedValue parameters = command.parameters().Create();
        random.Fill(command.parameters(), parameters.get(), *rules->gameState);
        for (const Member& member : command.parameters().members) MakePlausible(member, parameters.get());
        const std::string text = game->json->Encode(command.parameters(), parameters.get());
        SCOPED_TRACE(std::string(command.name.CString()) + " " + text);
        if (!Run(command, parameters.get())) return false;
        rules->Update();
        EXPECT_NO_THROW(game->server->HandleServerCommand(command.name, text, now, true));
        // With the same ids, a second claim has nothing to pay.
        if (text != "{}" && (command.name.Contains("Claim") || command.name.Contains("Consume"))) {
            const int32_t version = rules->version();
            Run(command, parameters.get());
            EXPECT_EQ(rules->version(), version) << "claimed twice";
        }
        EXPECT_TRUE(IsInSync());
        for (const Ref<CurrencyRef> currency : reference->GetAll<CurrencyRef>()) EXPECT_GE(Balance(currency), 0);
        const int32_t version = rules->version();
        rules->Update();
        EXPECT_EQ(rules->version(), version) << "the update has not settled";
        return true;
    }

    bool Run(const ServerCommand& command, const void* parameters) {
        const int32_t version = rules->version();
        try {
            command.run(*rules, parameters);
            return true;
        } catch (const Exception& error) {
            EXPECT_EQ(rules->version(), version) << "refused after a change: " << error.what();
            return false;
        }
    }

    // The server trusts the results of runs, so they get rewards that a run can have, and their hash.
    void MakePlausible(const Member& member, void* parameters) {
        GameResultForPlayerPayload* result = nullptr;
        if (member.type() == TypeOf<GameFlowRules::CompressedResult>())
            result = &static_cast<GameFlowRules::CompressedResult*>(member.Find(parameters))->data;
        else if (member.type() == TypeOf<GameResultForPlayerPayload>())
            result = static_cast<GameResultForPlayerPayload*>(member.Find(parameters));
        if (!result) return;
        result->rewardsReceived = {{Record<InventoryRef>("sc"), 2000}, {Record<InventoryRef>("hc"), 100},
            {Record<InventoryRef>("id_suitcase"), 1}};
        result->hash = CalculateGameplayResultHash(*result);
    }

    RandomValues random{*reference, uint32_t(GetParam())};
};

} // namespace

TEST_P(RandomCommands, AreAppliedOnBothSidesOrChangeNothing) {
    CompleteRegions(GetParam() / 2);
    if (GetParam() % 2)
        for (const char* item : {"sc", "hc", "tc", "hero_exp"}) Grant(item, 100'000);
    List<const ServerCommand*> commands;
    for (const ServerCommand* command : ServerCommand::All()) commands.Add(command);
    int32_t accepted = 0;
    for (int32_t step = 0; step < 300 && !HasFailure(); step++) {
        const TimeSpan jump = std::array{1, 3600, 30 * 3600, 300 * 3600}[random.Below(4)] * TimeSpan::Second;
        if (const int32_t choice = random.Below(100); choice == 0)
            ComeBackAfter(jump);
        else if (choice < 4)
            Wait(jump);
        else
            accepted += Send(*commands[random.Below(commands.Count())]);
    }
    EXPECT_GT(accepted, 40);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomCommands, testing::Range(0, 12));

} // namespace Kvd::Test
