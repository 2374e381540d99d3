#pragma once
#include "App/RoomTest.h"
#include "Hud/Elements/HUDMain.h"
#include "Rules/Currencies/CurrencyRules.h"

// The first room of the campaign, entered from the landing screen.
struct CampaignHudTest : RoomTest {
    void SetUp() override { StartGame(); }

    void StartGame() {
        Start();
        for (int i = 0; i < 5 && !Shown().EndsWith("TopBarWindowViewModel"); i++) PressBack();
    }
    void EnterRun() {
        Choose("Go up");
        ASSERT_TRUE(PlayUntil([&] { return IsInRoom() && !Shown().Contains("Loading"); }, 30)) << Shown().View();
        Play(0.2);
    }
    template<class T> std::shared_ptr<T> Get() { return game->GetMetaScope()->Resolve<T>(); }
    static Vector2 CentreOf(const SceneObject& object) {
        const auto corners = object.GetComponent<RectTransform>()->WorldCorners();
        return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
    }
    void Choose(const char* caption) {
        const auto labels = application.FindComponents<Label>();
        const auto label = std::ranges::find(labels, caption, [](const Label* each) { return each->text(); });
        ASSERT_NE(label, labels.end()) << caption;
        Click(CentreOf((*label)->Object()));
    }
};
