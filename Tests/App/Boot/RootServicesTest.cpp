#include "App/CampaignTest.h"
#include "Composition/ProjectGameObjectPool.h"
#include "Rules/Protocol/CompressedData.h"
#include "Rules/Protocol/ServerProtocolActivityTracker.h"
#include "Shell/Common/RootCameras.h"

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

TEST_F(RootServicesTest, TheCommandLogIsOneJsonArray) {
    const String path = Folders::Current().data + "/commands.json";
    Get<Meta::Protocol::ServerProtocolActivityTracker>()->logger =
        std::make_shared<Meta::Protocol::ServerProtocolCommandFileLogger>(Get<Kvd::JSON::IJSON>(), path);
    EnterRun();
    EXPECT_NO_THROW((void)Kvd::JSON::Node::Parse(Files::Read(path)));
    EXPECT_TRUE(String(Files::Read(path)).Contains(R"("commandId":")"));
}
