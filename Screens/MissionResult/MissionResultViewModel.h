#pragma once
#include "Rules/Runs/GameResult.h"
#include "Screens/Campaign/RegionConditionViewModels.h"
#include "Screens/Heroes/HeroViewModel.h"
#include "Screens/HordeEvent/HordeEventPointsRewardViewModel.h"
#include "Screens/Store/IStorePriceViewModel.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Store/IStoreModel.h"

namespace Kvd::Features::Gameplay::MissionResult::Presentation {

// Call it once the result is applied: it shows the goals as they then stand, and what was really given. The result is
// read only during the call. The task finishes when the screen begins to close.
struct ShowMissionResultScreen : std::function<Async<>(const GameResultForPlayerPayload* result, bool newBest,
                                     int64_t startingXP, CancellationToken token)> {
    using function::function;
};

// An item that a subscriber gets on top of a run's rewards.
struct MissionResultRewardWrapper final : Mvvm::IVersioned {
    MissionResultRewardWrapper(std::shared_ptr<InventoryItemCountPairViewModel> reward, std::function<bool()> isReady)
        : reward(std::move(reward)), isReady(std::move(isReady)) {}

    int32_t version() const override { return reward->version(); }
    bool isLocked() const { return !isReady(); }

    const std::shared_ptr<InventoryItemCountPairViewModel> reward;
    const std::function<bool()> isReady;
};
DESCRIBED(MissionResultRewardWrapper)

// How a run ended: first how far the player came, then what he got.
class MissionResultViewModel final : public Ibo::UI::RootDialog<>,
                                     public Ibo::UI::ICustomBackButtonHandler,
                                     public Mvvm::IVersioned {
public:
    enum class Page : int32_t { RegionProgress, Rewards };

    MissionResultViewModel(const GameResultForPlayerPayload* result, bool newBest, int64_t startingXP,
        std::shared_ptr<MetaModel> meta, std::shared_ptr<IStoreModel> store, OwnScope scope);

    int32_t version() const override { return _meta->version() + static_cast<int32_t>(page); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool OnBackButtonPressed() override {
        page == Page::Rewards ? Close() : TapToContinue();
        return true;
    }

    Page page = Page::RegionProgress;
    void TapToContinue();

    // How far he came.
    const bool win, newBest;
    const Ref<RegionRef> regionRef;
    const int32_t stage; // the number of passed rooms
    // As the map numbers it.
    int32_t region() const { return regionRef->indexInAct + 1; }
    int32_t stageCount() const { return regionRef->rooms.Count(); }
    float stageFraction() const { return float(stage) / float(stageCount()); }
    int32_t playersBeaten = 0; // in percent; 0 outside the campaign
    bool hasPlayersBeaten() const { return playersBeaten > 0; }
    std::shared_ptr<HeroViewModel> hero;
    List<std::shared_ptr<IRegionConditionViewModel>> conditions;
    bool hasConditions() const { return !conditions.IsEmpty(); }

    LocalizedStringId caption, stageTitleLid, newBestText, levelCaption, takeRewardsButtonText, tapToContinueButtonText;
    String regionText, stageDescription;

    // His level, from 1, and the way to the next, from 0 to 1.
    int32_t xpReceived = 0, oldLevel = 0, newLevel = 0;
    float oldFraction = 0, newFraction = 0;
    // What the level's bar shows. It fills once the rewards are on the screen, anew for each level.
    int32_t shownLevel() const { return std::min(static_cast<int32_t>(GetShownProgress()), newLevel); }
    float levelFraction() const { return static_cast<float>(GetShownProgress() - shownLevel()); }
    bool isLevelUp() const { return shownLevel() > oldLevel; }

    // What he got, together with what an advert has added since.
    using Items = List<std::shared_ptr<InventoryItemCountPairViewModel>>;
    const Items& rewards() const { return isExtraRewardBought() ? _doubledRewards : _rewards; }
    List<std::shared_ptr<MissionResultRewardWrapper>> conditionalRewards;
    bool hasItems() const { return !rewards().IsEmpty(); }
    bool hasRewards() const { return hasItems() || isHordeEvent(); }
    bool hasFewItems() const { return rewards().Count() < 8; }
    bool needsTwoRows() const { return rewards().Count() > 11; }
    bool hasConditionalRewards() const;
    std::shared_ptr<SubscriptionViewModel> subscription;

    // What the player can do next with all that he has; an empty text when that is nothing.
    LocalizedStringId advice() const;

    // A part of the rewards once more, for an advert.
    bool isExtraRewardAvailable() const;
    bool isExtraRewardBought() const;
    std::shared_ptr<IStorePriceViewModel> extraRewardPriceViewModel;
    Items extraRewards;
    void PurchaseExtraMissionReward();

    // Horde events.
    bool isHordeEvent() const { return hordeEventPointsViewModel != nullptr; }
    std::shared_ptr<HordeEventPointsRewardViewModel> hordeEventPointsViewModel;
    std::shared_ptr<HordeEventBonusPointsRewardsViewModel> hordeEventPointsWithBattlePassViewModel;
    bool hordeEventPassPurchased() const;
    bool canPurchaseHordeEventPass() const { return GetEventPassProduct().has_value(); }
    void ShowEventPassPurchase() const;

private:
    void InitTexts(const GameResultForPlayerPayload& result);
    void InitLevel(int64_t startingXP, int64_t received);
    double GetShownProgress() const; // the level and the part of the next one
    void InitRewards(const GameResultForPlayerPayload& result);
    Items MakeItems(const InventoryRewards& given) const;
    void InitHordeEvent(const GameResultForPlayerPayload& result);
    bool IsEventRunning() const;
    std::optional<StoreProductId> GetEventPassProduct() const;

    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<IStoreModel> _store;
    const OwnScope _scope;
    Items _rewards, _doubledRewards;
    std::optional<HordeEventId> _hordeEventId;
    Ref<StoreProductRef> _extraRewardProduct;
    int32_t _extraRewardsBought = 0; // when the screen opened
    double _rewardsShownAt = 0;      // in seconds of real time
};
DESCRIBED(MissionResultViewModel)
DESCRIBED(MissionResultViewModel::Page)

} // namespace Kvd::Features::Gameplay::MissionResult::Presentation

using Kvd::Features::Gameplay::MissionResult::Presentation::MissionResultViewModel;
using Kvd::Features::Gameplay::MissionResult::Presentation::ShowMissionResultScreen;
