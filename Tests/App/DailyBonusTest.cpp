#include "Current/GameState.h"
#include "DailyBonus/DailyBonusRules.h"
#include "GameTest.h"
#include "Json/JSONCodec.h"
#include "Records/GameConfig.h"
#include "Rules/Currencies/CurrencyRules.h"

namespace {

// Played with the mouse, or by touch.
struct DailyBonusTest : GameTest, testing::WithParamInterface<int32_t> {
    // The view of this name that was opened last, or a part of it.
    SceneObject& Find(std::string_view view, std::string_view path = "") {
        RunFrame();
        SceneObject* found = nullptr;
        for (const auto& root : application.LastingScene().Roots()) Search(*root, view, found);
        if (found && !path.empty()) found = found->FindChild(path);
        if (!found) throw KeyNotFoundException(Format("There is no {0}/{1}", String(view), String(path)));
        return *found;
    }
    void Click(SceneObject& object) {
        WaitForArrivals();
        const auto corners = object.GetComponent<RectTransform>()->WorldCorners();
        const Vector3 middle = (corners[0] + corners[2]) / 2;
        input.TouchDown(GetParam(), {middle.x, middle.y});
        RunFrame();
        input.TouchUp(GetParam());
        for (int i = 0; i < 6; i++) RunFrame();
    }

    PlayRules& Rules() { return *game->GetMetaScope()->Resolve<PlayRules>(); }
    int64_t GetBrass() { return Rules().Get<CurrencyRules>().GetQuantity(Rules().configRef.currencySc); }
    String Saved() { return game->GetMetaScope()->Resolve<Kvd::JSON::IJSON>()->Encode(GetState().dailyBonusState); }

    static constexpr const char* Landing =
        "LandingScreenContentViewModel BottomBarWindowViewModel TopBarWindowViewModel";
    static constexpr const char* Calendar =
        "LandingScreenContentViewModel BottomBarWindowViewModel TopBarWindowViewModel DailyBonusWindowViewModel";

private:
    static void Search(SceneObject& object, std::string_view name, SceneObject*& found) {
        if (object.name == name) found = &object;
        for (const auto& child : object.Children()) Search(*child, name, found);
    }
};

} // namespace

TEST_P(DailyBonusTest, IsClaimedOnceADay) {
    Start();
    EXPECT_EQ(Shown(), Calendar) << "it opens by itself while there is a day to claim";
    const int64_t before = GetBrass();
    Start();
    EXPECT_EQ(Shown(), Calendar) << "the end of the game claims nothing";
    EXPECT_EQ(GetBrass(), before);
    Click(*Find("DailyBonusWindow", "Card/Body/Week/Days").Children()[0]);
    EXPECT_TRUE(Shown().EndsWith("GenericRewardViewModel"));
    EXPECT_EQ(GetBrass(), before + 200);
    Click(Find("GenericReward", "Claim"));
    EXPECT_EQ(Shown(), Calendar);
    Click(*Find("DailyBonusWindow", "Card/Body/Week/Days").Children()[0]);
    Click(Find("DailyBonusWindow", "Card/Close"));
    EXPECT_EQ(Shown(), Landing);
    EXPECT_FALSE(Find("DailyBonusButton", "Badge").IsActive());
    Click(Find("DailyBonusButton"));
    EXPECT_EQ(Shown(), Calendar);
    EXPECT_EQ(GetBrass(), before + 200);

    // The game goes on where it ended, and the next day opens when the clock gets there.
    const String saved = Saved();
    Start();
    EXPECT_EQ(Shown(), Landing);
    EXPECT_EQ(Saved(), saved);
    EXPECT_EQ(GetBrass(), before + 200);
    Start(1);
    EXPECT_EQ(Shown(), Calendar);
    EXPECT_EQ(Rules().Get<DailyBonusRules>().GetCurrentWeekDay(), DailyBonusDayId{1});
    EXPECT_TRUE(Find("DailyBonusButton", "Badge").IsActive());
}

INSTANTIATE_TEST_SUITE_P(Pointers, DailyBonusTest, testing::Values(Input::Mouse, 1),
    [](const auto& finger) { return finger.param == Input::Mouse ? "Mouse" : "Touch"; });
