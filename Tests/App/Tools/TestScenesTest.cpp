#include "Animation/Animator.h"
#include "App/RoomTest.h"
#include "Models/Figure.h"
#include "TestScenes/TestScene.h"

namespace {

struct TestScenesTest : RoomTest {
    void Open(const String& name) {
        scene.emplace(Roomfall::TestScene::Run(game->GetRootScope(), name));
        Play(0.2);
    }
    void Close() {
        Tap(Key::Escape);
        Play(0.5);
        ASSERT_TRUE(scene->IsCompleted());
        scene->Result();
        EXPECT_EQ(Shown(), "");
    }

    std::optional<Async<>> scene;
};

} // namespace

TEST_F(TestScenesTest, EachSceneOpensTakesKeysAndCloses) {
    for (const String& name : Roomfall::TestScene::FindNames()) {
        if (name.StartsWith("Views/") && !name.EndsWith("PauseWindow")) continue;
        SCOPED_TRACE(name.View());
        Open(name);
        for (int i = 0; i < 2; i++) Tap(Key::Space);
        Close();
    }
}

TEST_F(TestScenesTest, AKeyOpensTheDialogOnlyWhileNoneIsOpen) {
    Open("StageCleared");
    for (int i = 0; i < 2; i++) {
        EXPECT_EQ(Shown(), "");
        Tap(Key::Space);
        Tap(Key::Space);
        EXPECT_EQ(Root().GetDialogsCount(), 1);
        Play(3);
    }
    Close();
}

TEST_F(TestScenesTest, ADialogs3DObjectFollowsItsViewModel) {
    Open("RenderTexture");
    Tap(Key::Space);
    Play(1);
    const auto does = [&](const char* state) {
        return std::ranges::any_of(application.FindComponents<Animator>(), [&](const Animator* animator) {
            return animator->Object().name == "AdaWren" && animator->CurrentState().name == AnimatorName(state).hash;
        });
    };
    for (const char* button : {"Cheer", "Rest"}) {
        ClickOn(button);
        Play(1);
        EXPECT_TRUE(does(button)) << button;
    }
    Close();
}

TEST_F(TestScenesTest, TheResultScreenGoesOnToItsRewardsAndCloses) {
    Open("MissionResult");
    Play(1);
    ClickOn("Continue");
    ClickOn("TakeRewards");
    Play(1);
    EXPECT_EQ(Root().GetDialogsCount(), 0);
    Close();
}

TEST_F(TestScenesTest, OneKeyDissolvesTheBotsAndTheNextRestoresThem) {
    Open("DeathDissolve");
    const auto dissolved = [&] {
        return std::ranges::count(application.FindComponents<Figure>(), 1.f, &Figure::dissolve);
    };
    Tap(Key::Space);
    Play(3.2);
    EXPECT_GE(dissolved(), 3);
    Tap(Key::Space);
    EXPECT_EQ(dissolved(), 0);
    Close();
}
