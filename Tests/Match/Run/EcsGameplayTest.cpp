#include "Run/EcsGameplay.h"

#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Sfx.h"
#include "Core/Components/Singleton.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/ViewServiceLocator.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace {

struct EcsGameplayTest : testing::Test {
    EcsGameplayTest() {
        Folders::SetCurrent({"", "", "", folder.Path()});
        Files::Write(folder / "Hud.json", R"({"name": "Hud", "components": [{"@type": "Camera"}]})");
        common.gameplayHUDPrefabPath = "Hud";
        services->gameplayCommonRef = &common;
    }

    const Tests::TempFolder folder;
    Application application;
    GameplayCommonRef common;
    std::shared_ptr<Gameplay::ECS::Components::ServiceLocatorComponent> services =
        std::make_shared<Gameplay::ECS::Components::ServiceLocatorComponent>();
};

} // namespace

TEST_F(EcsGameplayTest, RunsFromItsStartToItsEndAndLeavesNothing) {
    Gameplay::EcsGameplay match(services, nullptr, nullptr, nullptr, nullptr, nullptr);
    match.LoadGameplay();
    ASSERT_EQ(application.ActiveScene().Roots().size(), 1);
    EXPECT_EQ(match.contexts.view.serviceLocator->hudCamera.Get(),
        application.ActiveScene().Roots()[0]->GetComponent<Camera>());

    const auto frame = [&] {
        application.RunFrame(0.01);
        const GameEntity time = match.contexts.game.GetUniqueEntity<TimeComponent>();
        return time ? time.Get<TimeComponent>().frame : 0;
    };
    EXPECT_EQ(frame(), 0);
    match.StartGameplay();
    EXPECT_EQ(frame(), 2);
    match.FinishGameplay();
    EXPECT_EQ(frame(), 2);

    match.UnloadGameplay();
    application.RunFrame(0.01);
    EXPECT_TRUE(application.ActiveScene().Roots().empty());
    EXPECT_EQ(match.contexts.hUD.Entities().Count() + match.contexts.singleton.Entities().Count(), 0);
    match.UnloadGameplay();
}
