#pragma once
#include "App/CampaignTest.h"
#include "Shell/Dialogs/SoftRestart.h"

#include <thread>

// The game before its start.
struct StartTest : CampaignTest {
    // An environment in the data folder would override the server's, so the cache lies elsewhere.
    StartTest() {
        Folders folders = Folders::Current();
        folders.cache = folders.data + "/cache";
        Folders::SetCurrent(folders);
    }
    void SetUp() override {}
    // Failures are what is tested.
    void Handle(const Diagnostics::LogRecord& record) override {
        if (record.level >= Diagnostics::LogLevel::Error) errors = errors + record.message + "\n";
    }

    // Downloads take real time, in which the game's clock hardly moves.
    bool RunsUntil(const std::function<bool()>& isDone) {
        const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!isDone() && std::chrono::steady_clock::now() < limit) {
            RunFrame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return isDone();
    }
    // Runs until the first screen or an error window is up.
    bool Loads() {
        for (int i = 0; i < 5; i++) RunFrame();
        RunsUntil([&] { return game->GetMetaScope() || game->HasFailed(); });
        for (int i = 0; i < 5; i++) RunFrame();
        if (!game->GetMetaScope() || game->HasFailed()) return false;
        noOffers = Get<MetaNavigator>()->SetSubscriptionPopupShown();
        return true;
    }
    bool Boots() {
        CreateGame();
        game->Start().Detach();
        return Loads();
    }
    bool Restarts() {
        (*game->GetRootScope().Resolve<DoSoftRestart>())();
        return Loads();
    }
    // Presses the first button of the error window.
    bool Recovers() {
        Play(0.5);
        Choose(Says("Start again") ? "Start again" : "OK");
        return Loads();
    }
    bool Says(const String& text) {
        return std::ranges::any_of(
            application.FindComponents<Label>(), [&](Label* label) { return label->text().Contains(text); });
    }

    // Returns whether the first search for new content finds some. The test's server counts the searches.
    bool FindsNewContent() {
        searches = 0;
        const Ref<SystemConfigRef> config = game->GetMetaScope()->Resolve<IReference>()->GetAll<SystemConfigRef>()[0];
        const_cast<SystemConfigRef&>(*config).metaOfflineContentUpdateSec = 1; // in place of an hour
        // The next one begins when the first one has found nothing.
        EXPECT_TRUE(RunsUntil([&] { return game->HasFailed() || searches > 1; }));
        return game->HasFailed();
    }

    String errors = "";
    std::atomic<int32_t> searches = 0;
};
