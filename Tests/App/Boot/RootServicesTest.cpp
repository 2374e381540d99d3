#include "App/CampaignTest.h"
#include "Clocks/Chronograph.h"
#include "Composition/ProjectGameObjectPool.h"
#include "Json/Node.h"
#include "Mvvm/LazyVersionedCache.h"
#include "Rules/Protocol/CompressedData.h"
#include "Rules/Protocol/ServerProtocolActivityTracker.h"
#include "Screens/Errors/ExceptionMessageHandlers.h"
#include "Shell/Common/RootCameras.h"
#include "Startup/StartOption.h"

using RootServicesTest = CampaignTest;

TEST_F(RootServicesTest, ARunTakesTheListenerFromTheRootAndGivesItBack) {
    const auto cameras = Get<Ibo::UI::Root::RootCamerasViewModel>();
    EXPECT_FALSE(cameras->isGameplayMode());
    EnterRun();
    EXPECT_TRUE(cameras->isGameplayMode());
    ASSERT_TRUE(AudioListener::Current());
    EXPECT_NE(AudioListener::Current()->Object().name, "RootListener");
    EndRoom(RoomEndReasonTypes::Lose);
    CloseResult();
    EXPECT_FALSE(cameras->isGameplayMode());
    EXPECT_TRUE(cameras->isUICamerasEnabled());
}

TEST_F(RootServicesTest, ALowPresetDestroysWhatAnotherKeeps) {
    const SceneObject& prefab = application.GetTemplates().Get("Controls/Glow");
    for (const bool isLow : {false, true}) {
        Ibo::ProjectGameObjectPool pool(isLow);
        const Engine::Handle<SceneObject> instance = &pool.GetInstance(&prefab, nullptr);
        pool.Release(instance.Get());
        RunFrame();
        EXPECT_EQ(bool(instance), !isLow);
    }
}

TEST_F(RootServicesTest, AQualityToTryCountsFromTheStartAndIsNotSaved) {
    const Disposable reset([] { StartOption::ReadAll({}); });
    const SceneObject& prefab = application.GetTemplates().Get("Controls/Glow");
    for (const bool isLow : {false, true}) {
        StartOption::ReadAll(std::array{"--quality", isLow ? "Low" : "High"});
        Start();
        const auto pool = game->GetRootScope().Resolve<Kvd::Pooling::IGameObjectPool>();
        const Engine::Handle<SceneObject> instance = &pool->GetInstance(&prefab, nullptr);
        pool->Release(instance.Get());
        RunFrame();
        EXPECT_EQ(bool(instance), !isLow);
        EXPECT_FALSE(Get<Preferences>()->HasKey("qualitySettings"));
    }
}

TEST_F(RootServicesTest, TheCommandLogIsOneJsonArray) {
    const String path = Folders::Current().data + "/commands.json";
    Get<Meta::Protocol::ServerProtocolActivityTracker>()->logger =
        std::make_shared<Meta::Protocol::ServerProtocolCommandFileLogger>(Get<Kvd::JSON::IJSON>(), path);
    EnterRun();
    EXPECT_NO_THROW((void)Kvd::JSON::Node::Parse(Files::Read(path)));
    EXPECT_TRUE(String(Files::Read(path)).Contains(R"("commandId":")"));
}

TEST_F(RootServicesTest, AnErrorsTextIsShownUntilClickedOrSaved) {
    Ibo::UI::Root::ExceptionMessageHandlers errors;
    for (const auto& handler : errors.GetHandlers()) handler.Execute("It broke.");
    const auto shown = errors.exceptionInfo.value();
    EXPECT_EQ(shown->text, "It broke.");
    shown->onClick();
    EXPECT_FALSE(errors.exceptionInfo.value());
    const List<String> files = Files::Below(Folders::Current().data);
    const auto saved =
        std::ranges::find_if(files, [](const String& path) { return path.Contains("ExceptionMessage_["); });
    ASSERT_NE(saved, files.end());
    EXPECT_EQ(Files::Read(*saved), "It broke.\n");
}

TEST_F(RootServicesTest, ACacheIsRefilledOncePerVersion) {
    struct Source : Kvd::Mvvm::IVersioned {
        int32_t version() const override { return number; }
        int32_t number = 0;
    } source;
    bool fails = false;
    Kvd::Fyr::Meta::LazyVersionedCache<int> refills(
        [&](int previous) { return fails ? throw IOException("empty") : previous + 1; }, source);
    EXPECT_EQ(refills.Value(), 1);
    EXPECT_EQ(refills.Value(), 1);
    source.number++;
    EXPECT_EQ(refills.Value(), 2);
    EXPECT_EQ(refills.forcedUpdated(), 3);
    fails = true;
    EXPECT_THROW((void)refills.forcedUpdated(), IOException);
    fails = false;
    EXPECT_EQ(refills.Value(), 4) << "a refill that failed is tried again";
}

TEST_F(RootServicesTest, AChronographCountsFromItsRestart) {
    Meta::Chronograph watch;
    watch.Restart();
    Play(0.5);
    EXPECT_NEAR(watch.elapsed().TotalSeconds(), 0.5, 0.1);
    watch.Reset();
    EXPECT_FALSE(watch.isRunning());
    EXPECT_EQ(watch.elapsed(), TimeSpan());
}
