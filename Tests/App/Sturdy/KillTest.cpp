#include "App/Sturdy/RandomPlay.h"
#include "Crashlytics/ICrashlytics.h"
#include "Files/Files.h"
#include "Regions/RegionsRules.h"
#include "Rules/Protocol/CompressedData.h"
#include "Saves/SavedStateFile.h"
#include "Saves/StateSynchronizationChecker.h"
#include "Server/OfflineServer/OfflinePlayerIdStorage.h"
#include "Text/Parse.h"
#include "TimeMetrics/HeartBeatService.h"

#include <csignal>
#include <thread>

namespace {

// A player's program is killed at any moment of random play, and started again: what he was shown must be saved. Each
// --gtest_repeat is another kill of the same player, who gets further each time.
struct KillTest : RandomPlay {
    void SetUp() override {
        GTEST_FLAG_SET(death_test_style, "threadsafe"); // the killed process is a new one
        frameTime = 0.1;
        ownFolder = Folders::Current().data;
        Folders::SetCurrent({KeptFolder(), KeptFolder(), KeptFolder(), Folders::FindContent()});
        ReadClock();
        random.seed(std::random_device()());
    }

    // The killed process takes the folder over from this one.
    static String KeptFolder() {
        constexpr const char* Variable = "ROOMFALL_KILLED_PLAYER";
        static std::optional<Tests::TempFolder> folder;
        if (!std::getenv(Variable)) setenv(Variable, folder.emplace().Path().CString(), true);
        return std::getenv(Variable);
    }

    [[noreturn]] void PlayUntilKilled() {
        EndGame();                // it writes there
        Files::Remove(ownFolder); // nobody will do it later
        setenv("PATH", "/nonexistent", true);
        if (Below(8) == 0) KillSoon(); // while it starts
        // What becomes due with a heartbeat is not saved with it: it becomes due again at the next start. One can
        // follow each return to the window.
        const Disposable silence = application.Frames(Phase::Input).Subscribe([this] {
            if (const auto meta = game ? game->GetMetaScope() : nullptr) meta->Resolve<HeartBeatService>()->Stop();
        });
        const Disposable noting = application.Frames(Phase::End).Subscribe([this] {
            NoteWhatIsShown();
            now = now + 100 * TimeSpan::Millisecond; // each frame has a time of its own
        });
        Start();
        noOffers.Dispose();
        KillSoon();
        while (true) {
            TakeAStep();
            now = now + TimeSpan::Second;
            Play(0.1 * Below(4));
        }
    }

    // Every other time only when a reward is shown, if one comes.
    void KillSoon() {
        const auto lifetime = std::chrono::milliseconds(Below(6000));
        std::thread([this, lifetime, triesLeft = Below(2) * 100]() mutable {
            std::this_thread::sleep_for(lifetime);
            for (; triesLeft > 0 && !isRewardShown; triesLeft--)
                std::this_thread::sleep_for(std::chrono::milliseconds(100));
            kill(getpid(), SIGKILL);
        }).detach();
    }

    void NoteWhatIsShown() {
        if (!game) return; // between two games
        const auto meta = game->GetMetaScope();
        const auto rules = meta ? meta->TryResolve<PlayRules>() : nullptr;
        if (!rules) return;
        if (rules != shownRules || rules->version() != shownVersion) File(shownPath).Save(*rules->gameState);
        shownRules = rules;
        shownVersion = rules->version();
        const String dialogs = Shown();
        isRewardShown = dialogs.Contains("Reward") || dialogs.Contains("MissionResult");
        Files::Write(clockPath, Format("{0} {1}", now.Ticks(), dialogs).View());
    }
    // Returns what the player saw last.
    String ReadClock() {
        if (!Files::Exists(clockPath)) return "nothing";
        const String text(Files::Read(clockPath));
        const int32_t blank = text.IndexOf(" ");
        now = DateTime(Parse<int64_t>(text.Substring(0, blank)), DateTimeKind::Utc);
        return text.Substring(blank + 1);
    }

    SavedStateFile File(const String& path) { return {path, codec, Cryptographer::OfInstallation()}; }
    String SavePath() {
        const auto preferences = game->GetRootScope().Resolve<Preferences>();
        return OfflinePlayerIdStorage::SavePath(OfflinePlayerIdStorage(preferences).GetPlayerId());
    }

    void CheckSaved(const GameState& shown, const GameState& saved) {
        using namespace Kvd::StateSynchronizationChecker;
        const auto fail = [](const StatesOutOfSyncException& error) { ADD_FAILURE() << error.what(); };
        StateSynchronizationChecker(
            Kvd::ServerProtocol::MakeProtocolJson(reference), KeptFolder() + "/differences", fail)
            .CheckStates("kill", shown, saved);
    }

    String ownFolder;
    const std::shared_ptr<StateCodec> codec = std::make_shared<StateCodec>(reference);
    const String shownPath = KeptFolder() + "/shown", clockPath = KeptFolder() + "/clock";
    std::shared_ptr<PlayRules> shownRules;
    int32_t shownVersion = 0;
    std::atomic<bool> isRewardShown = false;
};

} // namespace

TEST_F(KillTest, WhatWasShownIsSaved) {
    EXPECT_EXIT(PlayUntilKilled(), testing::KilledBySignal(SIGKILL), "");
    const String dialogs = ReadClock();
    CreateGame();
    const auto saved = File(SavePath()).Load(), shown = File(shownPath).Load();
    ASSERT_TRUE(saved || !shown);
    // A command of the frame that was cut off, or one before it, is saved and was not shown yet.
    const bool isWholeFrame = shown && saved->lastRequestTime < now;
    std::cout << (isWholeFrame ? "Killed at " : "Killed in a command or at the start, after ") << dialogs.View()
              << '\n';
    if (isWholeFrame) CheckSaved(*shown, *saved);
    Start();
    EXPECT_TRUE(ReturnsToTheLobby()) << Shown().View();
    if (Rules<RegionsRules>().GetCompletedCampaignRegionsCount() == 0) MakeRich(1 + Below(5));
    NoteWhatIsShown();
    Files::Remove(shownPath); // the next process begins a session, which changes the state
}
