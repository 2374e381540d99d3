#include "App/Boot/OnlineTest.h"

#include "Audio/AudioMixer.h"
#include "Environment/EnvironmentStateFactory.h"
#include "Files/Digest.h"
#include "Files/Zip.h"
#include "GameFlow/GameFlowRules.h"
#include "Launcher/Launcher.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Rules/Protocol/IServerProtocol.h"
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Screens/Settings/PublisherPages.h"
#include "Server/ServerNotifications/ServerNotifications.h"

#include <sys/resource.h>

#include <csignal>

namespace {

// Returns the archive with one more file, "../escaped".
Bytes WithEscapingName(const Bytes& archive) {
    Map<String, Bytes> files = ReadZip(archive, 64 << 20);
    files.Add("@@/escaped", "");
    Bytes bytes = WriteZip(files);
    for (size_t at; (at = bytes.find("@@/escaped")) != Bytes::npos;) bytes.replace(at, 2, "..");
    return bytes;
}

// While it lasts, no file of this process grows beyond a size.
Disposable FillDisk(size_t largestFile) {
    rlimit before;
    getrlimit(RLIMIT_FSIZE, &before);
    const auto handler = signal(SIGXFSZ, SIG_IGN);
    const rlimit limit{largestFile, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
    return Disposable([=] {
        setrlimit(RLIMIT_FSIZE, &before);
        signal(SIGXFSZ, handler);
    });
}

} // namespace

TEST_F(OnlineTest, ThePlayerLogsInAndPlaysARunThatTheServerPays) {
    backend->PublishTexts({{"LID_CAMPAIGN_TITLE", "From the server"}});
    ASSERT_TRUE(Boots()) << errors.View();
    EXPECT_EQ(*Get<String>("playerId"), "guest_0001");
    EXPECT_EQ(Text("LID_CAMPAIGN_TITLE"), "From the server");
    ClosePopups();

    DownloadAndEnterRun();
    Room().singleton.runData().GiveBonusCurrency(100);
    Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Lose);
    ASSERT_TRUE(RunsUntil([&] { return Shown().Contains("MissionResult"); })) << errors.View();
    const int64_t brass = Brass();

    ForgetDownloads();
    ASSERT_TRUE(Boots());
    EXPECT_EQ(Brass(), brass);
    EXPECT_EQ(Rules<GameFlowRules>().GetTotalRunCount(), 1);
    EXPECT_EQ(errors, "");
}

TEST_F(OnlineTest, APlayerWhoIsMovedToThisDeviceGoesOnHere) {
    ASSERT_TRUE(Boots()) << errors.View();
    PressBack(); // closing the wake-up call claims the day
    WaitForAnswers();
    const int64_t brass = Brass();
    const String player = *Get<String>("playerId"), path = Get<OfflineSaveStorage>()->path();
    Files::Write(path, "an earlier game");
    const String environment = backend->files.Get("/Environment.config");
    backend->files.Set("/Environment.config",
        Bytes(environment.Replace("{\"bksId\"", "{\"onlineToOfflineMigrationEnabled\":true,\"bksId\"").View()));
    ASSERT_TRUE(Boots()) << errors.View();
    EXPECT_EQ(backend->commands.Last(), "offline-mode");
    ASSERT_TRUE(Boots()) << errors.View();
    EXPECT_EQ(*Get<String>("playerId"), player) << "the device remembers by it what he has seen";
    EXPECT_EQ(Files::Read(path + ".former"), "an earlier game");
    EndGame();
    Files::Remove(Folders::Current().config + "/preferences");
    for (int i = 0; i < 2; i++) {
        ASSERT_TRUE(Boots()) << errors.View();
        EXPECT_EQ(*Get<ServerProtocolType>(), ServerProtocolType::Offline);
        EXPECT_EQ(Brass(), brass);
    }
    EXPECT_EQ(errors, "");
}

TEST_F(OnlineTest, OnlyAGameThatNeedsItsServerRestartsAfterALongAbsence) {
    for (const char* mode : {"Cached", "Online"}) {
        backend->PointGameHere(mode);
        ASSERT_TRUE(Boots()) << errors.View();
        const std::weak_ptr<Jub::DI::IScope> before = game->GetMetaScope();
        WaitForAnswers(); // the server refuses what was sent hours ago
        application.paused.value(true);
        now = clock->now = now + 2 * TimeSpan::Hour;
        Play(0.2);
        application.paused.value(false);
        ASSERT_TRUE(Loads()) << errors.View();
        EXPECT_EQ(before.expired(), String(mode) == "Online") << mode;
    }
}

TEST_F(OnlineTest, TheEnvironmentOfTheServerIsComparedWithTheOneThatTheGameLoadedWith) {
    backend->interfere = [&](const String& path, const HttpRequest& request) {
        searches += path == "/Environment.config" && request.method == "HEAD";
        return std::nullopt;
    };
    const auto publish = [&](const char* id) {
        backend->files.Set("/Environment.config",
            R"({"platforms":[{"platform":"android","protocolType":"Offline"}],"bksId":")" + Bytes(id) + "\"}");
    };
    for (const char* mode : {"Cached", "Online"}) {
        SCOPED_TRACE(mode);
        backend->PointGameHere(mode);
        publish("first");
        ASSERT_TRUE(Boots()) << errors.View();
        EXPECT_FALSE(FindsNewContent());
        publish("second");
        const auto checkForMaintenance = game->GetRootScope().Resolve<IEnvironmentStateFactory>()->Create();
        ASSERT_TRUE(RunsUntil([&] { return checkForMaintenance.IsCompleted(); }));
        EXPECT_TRUE(FindsNewContent());
    }
}

TEST_F(OnlineTest, AWindowThatIsHiddenWhileTheGameLogsInIsNoCrash) {
    backend->interfere = [&](const String& asked, const HttpRequest&) {
        for (const bool isHidden : {true, false})
            if (asked == "/startSession") application.paused.value(isHidden);
        return std::nullopt;
    };
    ASSERT_TRUE(Boots()) << errors.View();
    const String events = Files::Read(Folders::Current().data + "/Analytics.jsonl");
    EXPECT_TRUE(events.Contains("session_start"));
    EXPECT_FALSE(events.Contains("app_crash"));
}

TEST_F(OnlineTest, TheResultOfARunDoesNotWaitForTheServer) {
    ASSERT_TRUE(Boots()) << errors.View();
    ClosePopups();
    DownloadAndEnterRun();
    serving.Dispose();
    Gameplay::RequestMatchEnd(Room().singleton, RoomEndReasonTypes::Lose);
    EXPECT_TRUE(Shows("MissionResult")) << Shown().View();
    ClickOn("Continue");
    ClickOn("TakeRewards");
    Play(3);
    EXPECT_TRUE(Shown().Contains("Loading")) << Shown().View();
    serving = application.Frames().Subscribe([this] { backend->Serve(); });
    EXPECT_TRUE(RunsUntil([&] { return Shown().Contains("LandingScreen") && !Shown().Contains("Loading"); }));
    EXPECT_EQ(errors, "");
}

// The player has its reward already, so the server only closes the transaction.
TEST_F(OnlineTest, APaymentThatIsReportedAgainGivesNothingAndIsConsumedOnce) {
    ASSERT_TRUE(Boots()) << errors.View();
    ClosePopups();
    int32_t consumed = 0;
    backend->interfere = [&](const String& path, const HttpRequest&) -> std::optional<HttpResponse> {
        if (path == "/consumeIdNotification") return consumed++, HttpResponse{.body = "{}"};
        if (path != "/checkIdNotifications" || consumed > 0) return std::nullopt;
        return HttpResponse{.body = R"({"idNotifications":[{"@type":"IapNotification","notificationId":"again",
            "productId":"roomfall.amber.1","developerPayload":"{\"pendingRewardId\":7}","iapTransactionId":"paid",
            "purchaseTime":1767225600000}]})"};
    };
    const auto notifications = Get<Kvd::ServerNotifications::Model::ServerNotifications>();
    for (int i = 0; i < 2; i++) notifications->Poll().Detach();
    ASSERT_TRUE(RunsUntil([&] { return consumed > 0; }));
    Play(1);
    EXPECT_EQ(consumed, 1);
    EXPECT_FALSE(Shown().Contains("GenericReward")) << Shown().View();
    EXPECT_FALSE(game->HasFailed()) << errors.View();
}

TEST_F(OnlineTest, ADeletedAccountEndsTheGameWhateverIsOpenMeanwhile) {
    ASSERT_TRUE(Boots()) << errors.View();
    ClosePopups();
    const std::weak_ptr<Jub::DI::IScope> before = game->GetMetaScope();
    auto page = std::make_optional<Kvd::Settings::Presentation::SettingsWindowAccountPageViewModel>(
        Jub::DI::OwnScope(*game->GetMetaScope()));
    page->ShowRemoveAccount();
    Play(0.5);
    serving.Dispose();
    Choose("Delete all");
    Play(0.5);
    page.reset();
    AnswerOnce("/gdpr-accept", {.status = 200});
    serving = application.Frames().Subscribe([this] { backend->Serve(); });
    EXPECT_TRUE(RunsUntil([&] { return before.expired(); }));
}

TEST_F(OnlineTest, AnAnswerThatComesAfterTheGameHasEndedFindsNobody) {
    for (const char* path : {"/auth", "/ABTestingResolve", "/startSession"}) {
        bool isAsked = false;
        backend->interfere = [&](const String& asked, const HttpRequest&) {
            isAsked |= asked == path;
            return std::nullopt;
        };
        CreateGame();
        game->Start().Detach();
        ASSERT_TRUE(RunsUntil([&] { return isAsked; })) << path; // it is answered in this frame
        game.reset();
        MainThread::WaitAndRunPosted(std::chrono::milliseconds(500));
    }
    backend->interfere = nullptr;
}

TEST_F(OnlineTest, AGateShowsItsSizeAndProgress) {
    const String lobby = backend->BundlePath("lobby");
    backend->http.Hold(lobby, backend->files.Get(lobby).size() / 2);
    CreateGame();
    game->Start().Detach();
    EXPECT_TRUE(RunsUntil([&] { return backend->downloads.Contains(lobby) && Says("KB of") && !Says("100%"); }));
    backend->http.Release(lobby);
    EXPECT_TRUE(Loads());
}

TEST_F(OnlineTest, ANewPlayerWaitsForTheContentOfTheTutorial) {
    skipsTutorial = false;
    CreateGame();
    game->Start().Detach();
    EXPECT_TRUE(RunsUntil([&] {
        if (FindButton("Newbie")) {
            ClickOn("Newbie");
            ClickOn("Confirm");
        }
        return IsInRoom();
    })) << errors.View();
    EXPECT_EQ(backend->downloads.Get(backend->BundlePath("rooms")), 1);
}

TEST_F(OnlineTest, ALineThatBreaksWhileARegionIsDownloadedIsAHintAndNoWindow) {
    ASSERT_TRUE(Boots()) << errors.View();
    ClosePopups();
    ClickOn("ShowCampaigns");
    Play(0.5);
    AnswerOnce(backend->BundlePath("rooms"), {.status = 0}, "GET");
    // Other requests would fail, too, and open a window of their own.
    const Disposable mending = application.Frames().Subscribe([this] { backend->isLineDown = false; });
    ClickOn("PrepareGate");
    EXPECT_TRUE(RunsUntil([&] { return Says(Text("LID_DLC_HINT_NO_INTERNET")); })) << errors.View();
    Play(0.5);
    EXPECT_FALSE(game->HasFailed());
    ClickOn("PrepareGate");
    EXPECT_TRUE(RunsUntil([&] { return !Says("needs a download of"); }));
}

TEST_F(OnlineTest, ARegionsDownloadEndsWithTheGame) {
    const String rooms = backend->BundlePath("rooms");
    ASSERT_TRUE(Boots()) << errors.View();
    for (const bool isRestart : {true, false}) {
        ClosePopups();
        ClickOn("ShowCampaigns");
        Play(0.5);
        backend->http.Hold(rooms, 1);
        ClickOn("PrepareGate");
        EXPECT_TRUE(RunsUntil([&] { return backend->downloads.Contains(rooms); }));
        ASSERT_TRUE(isRestart ? Restarts() : Boots()) << errors.View();
        backend->http.Release(rooms);
        backend->downloads.Remove(rooms);
    }
    EXPECT_EQ(errors, "");
}

TEST_F(OnlineTest, AnInterruptedRunWaitsForAnAnswerAboutItsDownload) {
    ASSERT_TRUE(Boots()) << errors.View();
    ClosePopups();
    DownloadAndEnterRun();
    EndRoom(RoomEndReasonTypes::Passed);
    ForgetDownloads();
    ASSERT_TRUE(Boots()) << errors.View();
    for (int i = 0; i < 2; i++) {
        Play(0.5);
        ASSERT_TRUE(Shown().EndsWith("DlcConfirmationDialogViewModel")) << Shown().View();
        PressBack();
    }
    Play(0.5);
    ClickOn("Yes");
    EXPECT_TRUE(RunsUntil([&] { return Says("Go on"); })) << Shown().View();
}

TEST_F(OnlineTest, AfterALostLineTheButtonRestartsWithoutFetchingFinishedBundlesAgain) {
    AnswerOnce(backend->BundlePath("lobby"), {.status = 0}, "GET");
    EXPECT_FALSE(Boots());
    // The check for maintenance may notice the lost line before the download gives up.
    EXPECT_TRUE(Says(Text("LID_NETWORK_ERROR_TEXT")) || Says(Text("LID_ERROR_CODE_0102"))) << errors.View();
    backend->isLineDown = false;
    ASSERT_TRUE(Recovers()) << errors.View();
    EXPECT_EQ(backend->downloads.Get(backend->BundlePath("first")), 1);
    EXPECT_EQ(backend->downloads.Get(backend->BundlePath("lobby")), 1);
}

TEST_F(OnlineTest, AFailureAtAnyStepLeavesNoGameAndARestartWorks) {
    for (const String& path : PathsOfALoad()) {
        SCOPED_TRACE(path.View());
        ForgetDownloads();
        AnswerOnce(path, {.status = 0});
        EXPECT_FALSE(Boots());
        EXPECT_TRUE(game->HasFailed());
        EXPECT_FALSE(game->GetMetaScope());
        backend->isLineDown = false;
        ASSERT_TRUE(Recovers()) << errors.View();
    }
}

TEST_F(OnlineTest, ARestartAtAnyStepLeavesOneGame) {
    for (const String& path : PathsOfALoad()) {
        SCOPED_TRACE(path.View());
        ForgetDownloads();
        bool isRestarted = false;
        backend->interfere = [&](const String& asked, const HttpRequest&) {
            if (asked == path && !std::exchange(isRestarted, true)) (*game->GetRootScope().Resolve<DoSoftRestart>())();
            return std::nullopt;
        };
        ASSERT_TRUE(Boots()) << errors.View();
        backend->interfere = nullptr;
        EXPECT_TRUE(isRestarted);
        EXPECT_EQ(Shown().Split("LandingScreenContent").Count(), 2) << Shown().View();
    }
}

TEST_F(OnlineTest, DamagedDownloadsAreRefusedAndARestartFetchesThemAgain) {
    backend->files.Remove(backend->resourceMapPath + "_info.txt"); // no checksum tells that they are damaged
    for (const String& path :
        {String("/StaticData.dfl"), String("/Texts.zip"), backend->resourceMapPath, backend->BundlePath("first")}) {
        SCOPED_TRACE(path.View());
        ForgetDownloads();
        const Bytes good = backend->files.Get(path);
        backend->files.Set(path, Bytes(good.size(), 'x'));
        EXPECT_FALSE(Boots());
        EXPECT_TRUE(Says(Text("LID_ERROR_CODE"))) << errors.View();
        backend->files.Set(path, good);
        ASSERT_TRUE(Recovers()) << errors.View();
    }
}

TEST_F(OnlineTest, TheLastGoodCopiesSurviveDamagedAndBrokenUpdates) {
    backend->PointGameHere("Cached");
    backend->PublishTexts({{"LID_CAMPAIGN_TITLE", "Good"}});
    ASSERT_TRUE(Boots()) << errors.View();

    const Bytes environment = backend->files.Get("/Environment.config");
    backend->files.Set("/Environment.config", "{ damaged");
    backend->files.Set("/StaticData.dfl", "damaged");
    backend->files.Set("/Texts.zip", WithEscapingName(backend->files.Get("/Texts.zip")));
    ASSERT_TRUE(Boots()) << errors.View();
    EXPECT_EQ(Text("LID_CAMPAIGN_TITLE"), "Good");
    EXPECT_FALSE(Files::Exists(Folders::Current().data + "/escaped"));

    backend->PublishTexts({{"LID_CAMPAIGN_TITLE", "Better"}});
    AnswerOnce("/Texts.zip", {.status = 0}, "GET");
    EXPECT_FALSE(Boots());
    backend->isLineDown = false;
    AnswerOnce("/Texts.zip", {.status = 404});
    ASSERT_TRUE(Recovers()) << errors.View();
    EXPECT_EQ(Text("LID_CAMPAIGN_TITLE"), "Good");
    // The check for maintenance may still be fetching the damaged one, and a file can't be fetched twice at once.
    backend->files.Set("/Environment.config", environment);
    ASSERT_TRUE(Restarts()) << errors.View();
    EXPECT_EQ(Text("LID_CAMPAIGN_TITLE"), "Better");
}

TEST_F(OnlineTest, TextsWhoseArchiveIsWholeButWhoseContentIsDamagedKeepTheLastGoodOnes) {
    backend->PointGameHere("Cached");
    backend->PublishTexts({{"LID_CAMPAIGN_TITLE", "Good"}});
    ASSERT_TRUE(Boots()) << errors.View();
    using namespace Kvd::Localization;
    const Bytes map = BinarySerializer::Save(LocaleMap{{{{"en"}, "English"}}});
    const Bytes oneText = BinarySerializer::Save(LocalizationData{{{"LID_CAMPAIGN_TITLE", "Bad"}}});
    for (const Bytes& archive : {WriteZip({{"LocaleMap.bytes", "damaged"}}),
             WriteZip({{"LocaleMap.bytes", map}, {"English.bytes", oneText}})}) {
        backend->files.Set("/Texts.zip", archive);
        ASSERT_TRUE(Boots()) << errors.View();
        EXPECT_EQ(Text("LID_CAMPAIGN_TITLE"), "Good");
    }
}

TEST_F(OnlineTest, DamagedCopiesOfTheTextsAreFetchedAndUnpackedAgain) {
    const String archive = "/" + Md5::Of(backend->abTesting.Get("localization_binary")) + "_Texts.zip";
    for (const String& copy :
        {Folders::Current().cache + archive, Folders::Current().data + "/binary_localization/English.bytes"}) {
        ASSERT_TRUE(Boots()) << errors.View();
        EndGame();
        ASSERT_TRUE(Files::Exists(copy));
        Files::Write(copy, "damaged");
        EXPECT_FALSE(Boots());
        ASSERT_TRUE(Recovers()) << copy.View();
    }
}

TEST_F(OnlineTest, AnErrorOpensAWindowWhateverTheDownloadedTextsSay) {
    backend->PublishTexts({{"LID_SAVE_DAMAGED", "{1} is damaged."}});
    ASSERT_TRUE(Boots());
    ReportUnhandled(std::make_exception_ptr(OfflineSaveException(OfflineSaveException::Kind::Damaged, "", "path")));
    EXPECT_FALSE(Loads());
    EXPECT_TRUE(Recovers());
}

TEST_F(OnlineTest, TheLastGoodCopySurvivesAFullDisk) {
    backend->PointGameHere("Cached");
    backend->PublishTexts({{"LID_CAMPAIGN_TITLE", "Good"}});
    ASSERT_TRUE(Boots()) << errors.View();
    backend->PublishTexts({{"LID_CAMPAIGN_TITLE", "Better"}});
    Disposable fullDisk;
    backend->interfere = [&](const String& path, const HttpRequest& request) {
        fullDisk.Dispose();
        if (path == "/Texts.zip" && request.method == "GET") fullDisk = FillDisk(backend->files.Get(path).size() / 2);
        return std::nullopt;
    };
    ASSERT_TRUE(Restarts()) << errors.View();
    backend->interfere = nullptr;
    EXPECT_EQ(Text("LID_CAMPAIGN_TITLE"), "Good");
}

TEST_F(OnlineTest, MissingQualitySettingsKeepTheGameFromNoOtherFile) {
    backend->PointGameHere("Online");
    backend->abTesting.Set("quality_settings", backend->http.Url("/none.json"));
    EXPECT_TRUE(Boots()) << errors.View();
}

TEST_F(OnlineTest, ACheckOfBundlesThatFailedIsMadeUpForAtTheNextStart) {
    ASSERT_TRUE(Boots()) << errors.View();
    const String first = backend->resourceMapPath, second = "/bundles/second.bundle";
    backend->files.Set(second, backend->files.Get(first));
    backend->abTesting.Set("resourceMap_android", backend->http.Url(second));
    ASSERT_TRUE(Boots()) << errors.View(); // without the checksums of the second
    backend->files.Set(second + "_info.txt", backend->files.Get(first + "_info.txt"));
    backend->files.Remove(first + "_info.txt");
    ASSERT_TRUE(Boots()) << errors.View();
    EXPECT_TRUE(Get<Preferences>()->GetText("DlcBundlesCheckerStateResources").Contains("second"));
}

TEST_F(OnlineTest, ABundleThatHasGrownSinceItsMapWasWrittenBringsMixersAndFonts) {
    Bytes& bundle = backend->files.GetOrAdd(backend->BundlePath("first"));
    Map<String, Bytes> files = ReadZip(bundle, 64 << 20);
    files.Add("Sounds/Downloaded.json", R"({ "parameters": { "Volume": 0 } })");
    files.Set("BuildAssets/AudioMixer/AudioMixersConfigurationBundles.json", R"({
        "SoundVolumeMixerParams": [["Sounds/Downloaded", "Volume"]],
        "_dependenceVolumeOfSettings": { "keys": [[0, -80, 80, 80], [1, 0, 80, 80]] } })");
    files.Add("Fonts/LocalizedFontMapping.json",
        R"({ "associations": [{ "localeAsset": "English", "font": "Fonts/LeagueSpartan" }] })");
    bundle = WriteZip(files);
    ASSERT_TRUE(Boots()) << errors.View();
    Get<Kvd::Ibo::UI::Root::ICorePersistentSettings>()->sound().value(0.5f);
    EXPECT_EQ(application.GetAssets().Get<AudioMixer>("Sounds/Downloaded").Get("Volume"), -40);
    ASSERT_FALSE(Font::fallbacks.value().empty());
    EXPECT_EQ(Font::fallbacks.value()[0].Get(), &application.GetAssets().Get<Font>("Fonts/LeagueSpartan"));
}

TEST_F(OnlineTest, ABundleWithoutAnEndIsNotTakenIn) {
    const String path = backend->BundlePath("first");
    backend->files.GetOrAdd(path).append(65 << 20, 'x');
    backend->http.Hold(path, 1);
    EXPECT_FALSE(Boots());
    EXPECT_TRUE(Says(Text("LID_ERROR_CODE"))) << "it didn't wait for the end";
    backend->http.Release(path);
}

TEST_F(OnlineTest, NoNameInABundleLeavesItsFolder) {
    Bytes& bundle = backend->files.GetOrAdd(backend->resourceMapPath);
    bundle = WithEscapingName(bundle);
    EXPECT_FALSE(Boots());
    for (const String& path : Files::Below(Folders::Current().data)) EXPECT_FALSE(path.EndsWith("escaped"));
}

TEST_F(OnlineTest, TheLauncherDownloadsAllBundlesBeforeARunAndOutlastsAFailure) {
    CreateGame();
    auto& launcher =
        Roomfall::Launcher::Open(game->GetRootScope(), Kvd::Features::ReferenceFactory::GetOfflineReference());
    Set<String> asked;
    for (const bool isBroken : {true, false}) {
        backend->interfere = [&](const String& path, const HttpRequest&) {
            asked.Add(path);
            return isBroken && path == backend->resourceMapPath ? std::optional<HttpResponse>({.status = 404})
                                                                : std::nullopt;
        };
        launcher.Play();
        RunsUntil([&] { return !launcher.IsPlaying() || Gameplay::EcsGameplay::Current(); });
        EXPECT_EQ(launcher.IsPlaying(), !isBroken) << launcher.status->text().View();
    }
    EXPECT_TRUE(asked.Contains(backend->BundlePath("first")) && asked.Contains(backend->BundlePath("rooms")));
    backend->interfere = nullptr;
}
