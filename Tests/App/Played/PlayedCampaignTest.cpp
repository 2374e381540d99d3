#include "App/CampaignTest.h"
#include "App/Played/PlayedRun.h"
#include "Equipment/EquipmentModel.h"
#include "Heroes/HeroesModel.h"
#include "MetaCheats/CheatsModel.h"
#include "Records/Campaign.h"
#include "Records/Currencies.h"
#include "Regions/RegionsRules.h"
#include "Screens/Runs/GameplayStarters.h"
#include "ScriptedPlayer/ScriptedMetaPlayer.h"
#include "Types/Random.h"

namespace {

// Plays the game as a player of middling aim does: the tutorial by its hints, the rooms by the scripted player, and the
// time between the runs by the scripted meta player. The clock goes with the frames, so that energy is honest.
struct PlayedCampaign : CampaignTest {
    void SetUp() override {
        seed = 1 + GTEST_FLAG_GET(random_seed);
        Random::Seed(seed);
        _clock = application.Frames(Phase::End).Subscribe([this] {
            now = now + TimeSpan(std::llround(application.GetTime().unscaledDelta * 1e7));
        });
    }
    // Starts from an empty save.
    void Begin(bool withTutorial = true) {
        skipsTutorial = !withTutorial;
        Start();
        player = &AddScriptedPlayer();
        player->aimError = 5;
        player->turnSpeed = 180;
        if (getenv("ROOMFALL_CASUAL")) {
            player->aimError = 8;
            player->turnSpeed = 140;
            player->dashes = false;
            player->keptDistance = 5;
        }
    }

    bool IsInRun() { return Get<MetaNavigator>()->isGameplayStarted(); }
    int32_t WonRegions() { return Rules<RegionsRules>().GetCompletedCampaignRegionsCount(); }
    int64_t SecondWinds() {
        return Rules<CurrencyRules>().GetQuantity(Get<IReference>()->Get<CurrencyRef>(EntityRefId("rt")));
    }

    // Follows the hints and closes windows. Then claims, buys and wears until nothing is left to do, unless the player
    // does not improve. Returns how many things he did.
    int32_t PlayBetweenRuns() {
        constexpr double timeForAStep = 1.5;
        Roomfall::ScriptedMetaPlayer meta(*game->GetMetaScope());
        player->enabled(false);
        for (int32_t i = 0, steps = 0; i < 400 && !IsInRun(); i++) {
            if (Shown().Contains("StoreBuyConfirm")) ClickOn("ConfirmBuy");
            if (FollowHint(); Pointer() || !IsIdle()) continue;
            if (!improves || meta.TakeStep() == nullptr) return steps;
            steps++;
            Play(timeForAStep);
        }
        EXPECT_TRUE(IsInRun()) << "he is never done; shown: " << Shown().View();
        return 0;
    }

    // Plays the next region, or the run that has begun. Who is too weak for the region and improves takes the lift
    // instead, until he has lost two floors.
    PlayedRun PlayRun(int32_t improvements = 0) {
        constexpr double longestRun = 25 * 60;
        constexpr int32_t mostLostFloors = 2;
        const Roomfall::ScriptedMetaPlayer meta(*game->GetMetaScope());
        std::optional<TrialsSectorId> floor;
        PlayedRun run;
        run.power = Rules<EquipmentRules>().GetOutfitSummary().gearScore();
        run.improvements = improvements;
        run.energy = Energy();
        run.brass = -Brass();
        if (!IsInRun()) {
            const int64_t runSeed = seed * 1000 + _runs;
            if (improves && _lostFloors < mostLostFloors) floor = meta.ChooseFloor();
            if (floor)
                Get<ITrialsGameplayStarter>()->Start(*floor, runSeed).Detach();
            else
                Get<ICommonGameplayStarter>()
                    ->Start(
                        improves ? meta.ChooseRegion() : Rules<RegionsRules>().GetCurrentCampaignRegionRef(), runSeed)
                    .Detach();
        }
        _runs++;
        player->enabled(true);
        const auto isOver = [&] {
            if (IsInRoom() && Hero()) run.Watch(Room().singleton.runData(), Hero().Get<HealthComponent>());
            player->answers = SecondWinds() > run.revives ? List<String>{} : List<String>{"End the run"};
            if (Shown().Contains("MissionResult")) PressBack();
            return !IsInRun();
        };
        EXPECT_TRUE(PlayUntil(isOver, longestRun)) << run.Row().View() << Shown().View() << WhereHeIs().View();
        run.brass += Brass();
        _lostFloors = floor ? _lostFloors + !run.isWon : 0;
        return run;
    }

    // Describes where a run that never ends has got stuck.
    static String WhereHeIs() {
        if (!IsInRoom() || !Hero()) return "";
        const auto at = [](GameEntity who) {
            const Vector3 position = Gameplay::GetPosition(who);
            return Format(" at {0:F1} {1:F1} {2:F1}", position.x, position.y, position.z);
        };
        String text =
            Format("\nLevel {0}, hero", Room().singleton.runData().generatedLevelSeed.value_or(0)) + at(Hero());
        for (const GameEntity enemy : Room().game.GetGroup<AllOf<EnemyComponent, TransformComponent>>())
            text = text + ", enemy" + at(enemy);
        return text;
    }

    // Plays until so many regions are won, or so many runs are over.
    void PlayRegions(int32_t count, int32_t mostRuns) {
        const DateTime begun = now;
        std::cout << PlayedRun::Header().View() << std::endl;
        for (int32_t i = 0; i < mostRuns && WonRegions() < count && !HasFailure(); i++) {
            const int32_t improvements = PlayBetweenRuns();
            const int64_t price = Get<PlayRules>()->configRef.gameplayStartPrice.GetItems()[0].count;
            if (!IsInRun() && Energy() < price) {
                EXPECT_TRUE(!improves || now - begun > TimeSpan::Hour) << "he has to wait for energy";
                for (now = now + TimeSpan::Hour; Energy() < price; now = now + TimeSpan::Hour) Play(2);
            }
            std::cout << PlayRun(improvements).Row().View() << std::endl;
        }
    }

    // Plays for a while, as far as the energy reaches, and prints what is left in the purse.
    void PlayDay(double minutes) {
        const int64_t price = Get<PlayRules>()->configRef.gameplayStartPrice.GetItems()[0].count;
        std::cout << PlayedRun::Header().View() << std::endl;
        while (!HasFailure()) {
            const int32_t improvements = PlayBetweenRuns();
            if (minutes <= 0 || (!IsInRun() && Energy() < price)) break;
            const PlayedRun run = PlayRun(improvements);
            minutes -= run.minutes;
            std::cout << run.Row().View() << std::endl;
        }
        std::cout << "\nPower " << Rules<EquipmentRules>().GetOutfitSummary().gearScore() << ", and left are";
        for (const Ref<CurrencyRef> currency : Get<IReference>()->GetAll<CurrencyRef>())
            if (const int64_t count = Rules<CurrencyRules>().GetQuantity(currency))
                std::cout << " " << count << " " << currency->id.id.View();
        std::cout << "\n" << std::endl;
    }

    // Returns whether the hero or something that he wears has a level to come.
    bool HasLevelsToCome() {
        const HeroesRules& heroes = Get<HeroesModel>()->rules;
        const EquipmentRules& equipment = Get<EquipmentModel>()->rules;
        return !heroes.GetLevelUpPrice(heroes.GetEquippedHero()).GetItems().IsEmpty() ||
               std::ranges::any_of(equipment.GetEquippedItems(),
                   [&](EquipmentId id) { return !equipment.GetUpgradeLevelPrice(id).GetItems().IsEmpty(); });
    }

    const int32_t regionCount = getenv("ROOMFALL_REGIONS") ? std::atoi(getenv("ROOMFALL_REGIONS")) : 1;
    uint32_t seed = 0;
    bool improves = true;
    Roomfall::ScriptedPlayer* player = nullptr;

private:
    Disposable _clock;
    int32_t _runs = 0, _lostFloors = 0;
};

} // namespace

// ROOMFALL_REGIONS=11 plays the whole campaign, and --gtest_random_seed another one. Prints a table of the runs.
TEST_F(PlayedCampaign, IsWonFromAnEmptySave) {
    Begin();
    EXPECT_TRUE(PlayRun().isWon) << "the tutorial";
    PlayRegions(regionCount, 10 * regionCount);
    EXPECT_EQ(WonRegions(), regionCount);
    EXPECT_GT(PlayBetweenRuns(), 0) << "a won region lets him improve";
}

// He is given the first act: without improving, its last region alone takes from ten runs to more than twenty.
TEST_F(PlayedCampaign, IsLostInTheSecondActWithoutImproving) {
    constexpr int32_t firstAct = 3;
    improves = false;
    Begin(false);
    for (int32_t i = 0; i < firstAct; i++) Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_CompleteRegion();
    EXPECT_EQ(WonRegions(), firstAct);
    PlayRegions(firstAct + 1, 3);
    EXPECT_EQ(WonRegions(), firstAct);
}

// ROOMFALL_DAYS=30 plays 40 minutes on each of so many days.
TEST_F(PlayedCampaign, LeavesSomethingToImproveForAMonth) {
    const char* const days = getenv("ROOMFALL_DAYS");
    if (!days) GTEST_SKIP() << "It takes long.";
    Begin();
    EXPECT_TRUE(PlayRun().isWon) << "the tutorial";
    const DateTime begun = now;
    for (int32_t day = 1; day <= std::atoi(days) && !HasFailure(); day++) {
        std::cout << "Day " << day << "\n\n";
        PlayDay(40);
        EXPECT_TRUE(HasLevelsToCome()) << "on day " << day;
        now = std::max(now, begun + day * TimeSpan::Day);
        Get<MetaModel>()->UpdateWithServer().Detach();
        Play(2);
    }
}

TEST_F(PlayedCampaign, IsLostByAPlayerWhoStandsStill) {
    Begin(false);
    player->standsStill = true;
    PlayBetweenRuns();
    const PlayedRun run = PlayRun();
    EXPECT_FALSE(run.isWon) << run.Row().View();
}
