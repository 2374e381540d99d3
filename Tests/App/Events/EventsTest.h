#pragma once
#include "App/CampaignTest.h"
#include "BattlePass/BattlePassRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "MetaCheats/CheatsModel.h"
#include "Records/Currencies.h"

// A player who has every event unlocked, on his third day, which is the first of the Lost & Found and the second of a
// season. The Late Shift has three more days.
struct EventsTest : CampaignTest {
    using CheatsModel = Kvd::Features::Meta::Cheats::CheatsModel;

    void SetUp() override {
        BeginThirdDay();
        AnswerPopups();
    }

    void BeginThirdDay() {
        frameTime = 0.1;
        now = now - TimeSpan::Day;
        StartGame();
        now = now + 2 * TimeSpan::Day;
        Get<Meta::TimeManager>()->ResetValidTime();
        for (int i = 0; i < 4; i++) Get<CheatsModel>()->Cheat_CompleteRegion();
        Skip(TimeSpan::Second);
    }
    void Skip(TimeSpan span) {
        const auto time = game->GetRootScope().Resolve<Meta::TimeManager>();
        time->SetTrustDeviceTime(true);
        time->SetTimeOffset(time->GetTimeOffset() + span);
        Get<MetaModel>()->UpdateWithServer().Detach();
        Play(0.5);
    }
    // Lets the events announce themselves, and closes all that comes until the lobby stays quiet.
    void AnswerPopups() {
        noOffers.Dispose();
        for (int i = 0; i < 40; i++) {
            if (!PlayUntil([&] { return !IsInLobby(); }, 1.2)) {
                noOffers = Get<MetaNavigator>()->SetSubscriptionPopupShown();
                return;
            }
            Play(0.3);
            const String top = TopDialog();
            popups[std::string(top.View())]++;
            if (top.StartsWith("BattlePassIntro"))
                ClickOn("Close");
            else if (top.StartsWith("GenericWindow"))
                ClickOn("GenericWindowTextButton");
            else
                PressBack();
            PlayUntil([&] { return TopDialog() != top; }, 0.5);
        }
        FAIL() << "The lobby is not reached: " << Shown().View();
    }
    String TopDialog() { return Shown().Replace(" TopBarWindowViewModel", "").Split(" ").Last(); }
    bool IsInLobby() {
        return Shown() == "LandingScreenContentViewModel BottomBarWindowViewModel TopBarWindowViewModel";
    }
    testing::AssertionResult Opens(const char* button, const char* dialog) {
        ClickOn(button);
        Play(0.5);
        if (Shown().Contains("ChallengeInfoWindow")) PressBack(); // the rules, at the first visit
        return testing::AssertionResult(Shows(dialog)) << button << " led to " << Shown().View();
    }
    void BuyFor(const char* price) {
        for (const Label* label : application.FindComponents<Label>())
            if (const auto* button = label->Object().GetComponentInParents<Button>();
                button && button->Object().name == "StoreBuyButton" && label->text() == price) {
                Click(CentreOf(button->Object()));
                return Play(2);
            }
        ADD_FAILURE() << "Nothing costs " << price;
    }
    bool Reads(std::string_view text) {
        return std::ranges::any_of(
            application.FindComponents<Label>(), [&](const Label* label) { return label->text().Contains(text); });
    }

    // Passes the rooms of the run that has been entered, and takes its rewards.
    void FinishRun() {
        for (int i = 0; i < 10 && !Shown().Contains("MissionResult"); i++) EndRoom(RoomEndReasonTypes::Passed);
        TakeResult();
    }
    void TakeResult() {
        ASSERT_TRUE(Shows("MissionResult")) << Shown().View();
        ClickOn("Continue");
        ClickOn("TakeRewards");
        ASSERT_TRUE(PlayUntil([&] { return !Shown().Contains("MissionResult") && !Shown().Contains("Loading"); }, 30));
        Play(1);
    }
    Gameplay::RunDataManager& Run() { return Room().singleton.runData(); }

    template<class T> Ref<T> Record(const char* id) { return Get<IReference>()->Get<T>(EntityRefId(id)); }
    int64_t Balance(const char* currency) { return Rules<CurrencyRules>().GetQuantity(Record<CurrencyRef>(currency)); }
    void Give(const char* item, int64_t count) {
        Get<CheatsModel>()->Cheat_GiveItem(Record<InventoryRef>(item), count);
    }
    HordeEventId Horde() { return Rules<HordeEventRules>().GetActiveEvents()[0]; }

    static constexpr const char* Reviews = "id_first_battle_pass_xp_currency";
    std::map<std::string, int32_t> popups; // how often each was answered
};
