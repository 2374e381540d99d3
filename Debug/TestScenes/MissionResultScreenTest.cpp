#include "Records/Campaign.h"
#include "Records/Heroes.h"
#include "ReferenceFactory/IReferenceFactory.h"
#include "Screens/MissionResult/MissionResultViewModel.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "TestScenes/TestScene.h"

namespace Roomfall {

// The values of the result screen that a scene sets. They have the names of MissionResultViewModel's members.
struct MissionResultValues {
    virtual ~MissionResultValues() = default;

    bool win = false, newBest = false;
    int32_t xpReceived = 0, stage = 0, playersBeaten = 0, oldLevel = 1, newLevel = 1;
    float oldFraction = 0, newFraction = 0;
    MissionResultViewModel::Page page{};
    LocalizedStringId caption;
    String regionText = "", stageDescription = "";
    bool isHordeEvent = false, isExtraRewardAvailable = false, isExtraRewardBought = false;
    bool canPurchaseHordeEventPass = false, hordeEventPassPurchased = false;
};
DESCRIBED(MissionResultValues)
DESCRIBE(MissionResultValues,
    FIELDS(win, newBest, xpReceived, stage, playersBeaten, oldLevel, newLevel, oldFraction, newFraction, page, caption)
        FIELDS(regionText, stageDescription, isHordeEvent, isExtraRewardAvailable, isExtraRewardBought,
            canPurchaseHordeEventPass, hordeEventPassPurchased))

struct SampleResultHero {
    Ref<HeroRef> heroRef;
};
DESCRIBED(SampleResultHero)
DESCRIBE(SampleResultHero, PROPERTIES(heroRef))

struct SampleResultSubscription {
    void ShowSubscriptionWindow() const { throw NotSupportedException("A test scene has no store."); }

    bool isActive = false, isPurchaseAvailable = false;
};
DESCRIBED(SampleResultSubscription)
DESCRIBE(SampleResultSubscription, PROPERTIES(isActive, isPurchaseAvailable) ACTIONS(ShowSubscriptionWindow))

// Answers the result screen's view with fixed values. It has no rewards, and nothing can be bought.
struct MissionResultSampleViewModel final : Kvd::Ibo::UI::RootDialog<>, MissionResultValues {
    using Real = MissionResultViewModel;

    explicit MissionResultSampleViewModel(const MissionResultValues& values) : MissionResultValues(values) {}

    Kvd::Ibo::UI::DialogsStack dialogsStack() const override { return Kvd::Ibo::UI::DialogsStack::dialogs; }
    float stageFraction() const { return float(stage) / float(regionRef->rooms.Count()); }
    float levelFraction() const { return page == Real::Page::Rewards ? newFraction : oldFraction; }
    int32_t shownLevel() const { return newLevel; }
    bool hasPlayersBeaten() const { return playersBeaten > 0; }
    bool isLevelUp() const { return newLevel > oldLevel; }
    bool hasItems() const { return false; }
    bool hasRewards() const { return isHordeEvent; }
    bool hasFewItems() const { return false; }
    bool needsTwoRows() const { return false; }
    bool hasConditionalRewards() const { return !conditionalRewards.IsEmpty(); }
    bool hasConditions() const { return !conditions.IsEmpty(); }

    void TapToContinue() { page = Real::Page::Rewards; }
    void ShowEventPassPurchase() const { throw NotSupportedException("A test scene has no store."); }
    void PurchaseExtraMissionReward() const { throw NotSupportedException("A test scene has no store."); }

    const std::shared_ptr<IReference> reference = Kvd::Features::ReferenceFactory::GetOfflineReference();
    Ref<RegionRef> regionRef = reference->Get<RegionRef>(EntityRefId("region_01"));
    SampleResultHero hero{reference->GetAll<HeroRef>()[0]};
    LocalizedStringId newBestText{"LID_TEST"}, levelCaption{"LID_TEST"}, takeRewardsButtonText{"LID_TEST"},
        tapToContinueButtonText{"LID_TEST"}, advice{"LID_TEST"};
    decltype(Real::conditions) conditions;
    Real::Items rewards, extraRewards;
    decltype(Real::conditionalRewards) conditionalRewards;
    SampleResultSubscription subscription;
    decltype(Real::extraRewardPriceViewModel) extraRewardPriceViewModel;
    decltype(Real::hordeEventPointsViewModel) hordeEventPointsViewModel;
    decltype(Real::hordeEventPointsWithBattlePassViewModel) hordeEventPointsWithBattlePassViewModel;
};
DESCRIBED(MissionResultSampleViewModel)
DESCRIBE(MissionResultSampleViewModel,
    INTERFACES(Kvd::Ibo::UI::IRootDialogNoRxViewModel, MissionResultValues) PROPERTIES(stageFraction, levelFraction,
        hasPlayersBeaten, isLevelUp, hasItems, hasRewards, hasFewItems, needsTwoRows, hasConditionalRewards,
        hasConditions, regionRef, hero, newBestText, levelCaption) PROPERTIES(takeRewardsButtonText,
        tapToContinueButtonText, conditions, rewards, extraRewards, conditionalRewards, advice, subscription,
        extraRewardPriceViewModel, hordeEventPointsViewModel, hordeEventPointsWithBattlePassViewModel, shownLevel)
        ACTIONS(TapToContinue, ShowEventPassPurchase, PurchaseExtraMissionReward))

// Shows the result screen once, without a run or a player's state.
struct MissionResultScreenTest final : TestScene {
    void Begin() override {
        const auto screen = std::make_shared<MissionResultSampleViewModel>(values);
        root().Resolve<Kvd::Ibo::UI::Root::IRootViewModel>()->ShowDialog(screen, true).Detach();
    }

    MissionResultValues values;
};
DESCRIBE(MissionResultScreenTest, BASE(TestScene) FIELDS(values))

} // namespace Roomfall
