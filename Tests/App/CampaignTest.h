#pragma once
#include "App/RoomTest.h"
#include "Core/MatchState.h"
#include "Records/GameConfig.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Common/TutorialPointer.h"
#include "Ui/Label.h"

#include <malloc.h>
#include <sanitizer/allocator_interface.h>

inline size_t MemoryInUse() {
#if __has_feature(address_sanitizer) // has its own heap
    return __sanitizer_get_current_allocated_bytes();
#else
    return mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
}

// The whole game from the landing screen on, with real runs.
struct CampaignTest : RoomTest {
    void SetUp() override { StartGame(); }

    void StartGame(int32_t daysLater = 0) {
        Start(daysLater);
        ClosePopups();
    }
    void ClosePopups() {
        for (int i = 0; i < 20 && !Shown().EndsWith("TopBarWindowViewModel"); i++) {
            PressBack();
            Play(0.5);
        }
    }
    bool Shows(const char* dialog) {
        return PlayUntil([&] { return Shown().Contains(dialog) && !Shown().Contains("Loading"); }, 30) &&
               (Play(0.5), true);
    }
    bool Enters() {
        return PlayUntil([&] { return IsInRoom() && !Shown().Contains("Loading"); }, 30);
    }

    // Starts the selected region from the map, without a reminder.
    void PressPlay() {
        if (!Shown().Contains("CampaignsScreen")) ClickOn("ShowCampaigns");
        if (Shown().Contains("CampaignActUnlockFanfare")) PressBack();
        Get<MetaNavigator>()->redirectsBeforeGameplay = 1;
        ClickOn("PlayRegion");
    }
    void EnterRun() {
        PressPlay();
        ASSERT_TRUE(Enters()) << Shown().View();
        Play(0.2);
    }
    // Ends the room at once. After a passed room that is not the last, returns in the next.
    void EndRoom(RoomEndReasonTypes reason) {
        Gameplay::RequestMatchEnd(Room().singleton, reason);
        PlayUntil([&] { return Shown().Contains("Loading") || Shown().Contains("MissionResult"); }, 10);
        PlayUntil([&] { return !Shown().Contains("Loading"); }, 30);
    }
    void CloseResult() {
        ASSERT_TRUE(Shows("MissionResult")) << Shown().View();
        ClickOn("Continue");
        ClickOn("TakeRewards");
        ASSERT_TRUE(Shows("LandingScreen")) << Shown().View();
        ClosePopups();
    }
    void WinRun() {
        EnterRun();
        for (int i = 0; i < 20 && !Shown().Contains("MissionResult"); i++) EndRoom(RoomEndReasonTypes::Passed);
    }

    const Kvd::Ibo::UI::Meta::TutorialPointer* Pointer() const {
        for (const auto* pointer : application.FindComponents<Kvd::Ibo::UI::Meta::TutorialPointer>())
            if (pointer->IsPointing()) return pointer;
        return nullptr;
    }
    // Expects that no edge of the screen cuts off the tutorial's hand.
    void ExpectWholeHand(const Kvd::Ibo::UI::Meta::TutorialPointer& pointer) const {
        const auto& glove = *pointer.Object().FindChild("Hand/Bob/Glove")->GetComponent<RectTransform>();
        const Rect pixels = Rect::Around(glove.WorldCorners());
        EXPECT_TRUE(std::min(pixels.x, pixels.y) >= 0 && pixels.XMax() <= float(input.screen.width) &&
                    pixels.YMax() <= float(input.screen.height))
            << pointer.Object().Path().View() << " in " << input.screen.width << " by " << input.screen.height;
    }
    // Returns whether the player looks at a main page, with nothing open over it.
    bool IsIdle() {
        using Ibo::UI::DialogsStack;
        return !Get<MetaNavigator>()->isGameplayStarted() && Root().GetDialogsCount(DialogsStack::common) > 0 &&
               !Ibo::UI::Root::RootViewModelExtensions::IsAnyDialogExistsExcept(
                   Root(), {DialogsStack::common, DialogsStack::topbar, DialogsStack::bottomBar});
    }
    // Presses what the tutorial's hand points at. Without a hand it closes whatever has opened over the page.
    void FollowHint() {
        for (int i = 0; i < 6; i++) {
            Workers::Finish();
            RunFrame();
        }
        if (const auto* pointer = Pointer()) {
            ExpectWholeHand(*pointer);
            Click(pointer->Center());
        } else if (Shown().Contains("BattlePassIntro")) { // the back key leaves it open
            if (FindButton("Close")) ClickOn("Close");
        } else if (!IsIdle())
            PressBack();
    }

    template<class T> std::shared_ptr<T> Get(auto... key) { return game->GetMetaScope()->Resolve<T>(key...); }
    template<class T> const T& Rules() { return Get<PlayRules>()->Get<T>(); }
    int64_t Energy() { return Rules<CurrencyRules>().GetQuantity(Get<PlayRules>()->configRef.currencyEnergy); }
    int64_t Brass() { return Rules<CurrencyRules>().GetQuantity(Get<PlayRules>()->configRef.currencySc); }

    static Vector2 CentreOf(const SceneObject& object) {
        const auto corners = object.GetComponent<RectTransform>()->WorldCorners();
        return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
    }
    void Choose(const char* caption) {
        auto labels = application.FindComponents<Label>();
        std::ranges::reverse(labels); // what opened last lies on top
        const auto label = std::ranges::find(labels, caption, [](const Label* each) { return each->text(); });
        ASSERT_NE(label, labels.end()) << caption;
        Click(CentreOf((*label)->Object()));
    }
};
