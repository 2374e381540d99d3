#include "Screens/MissionResult/MissionResultViewModel.h"

#include "GameFlow/GameFlowRules.h"
#include "Heroes/HeroesRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "Localization/Localization.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/GameConfig.h"
#include "Records/GameplayConfig.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/Inventory/InventoryUtils.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Screens/Campaign/AdviseImprovement.h"
#include "Screens/Heroes/HeroItemViewModels.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Store/StoreUIModel.h"

namespace Kvd::Features::Gameplay::MissionResult::Presentation {

DESCRIBE(MissionResultRewardWrapper, BASE(Mvvm::IVersioned) PROPERTIES(reward, isLocked))
DESCRIBE(MissionResultViewModel::Page, VALUES(RegionProgress, Rewards))
DESCRIBE(MissionResultViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(page, win, newBest, regionRef, region,
        stage, stageCount, stageFraction, playersBeaten, hasPlayersBeaten, hero, conditions, hasConditions, caption,
        stageTitleLid, newBestText, levelCaption) PROPERTIES(takeRewardsButtonText, tapToContinueButtonText, regionText,
        stageDescription, xpReceived, oldLevel, newLevel, oldFraction, newFraction, isLevelUp, shownLevel,
        levelFraction) PROPERTIES(rewards, conditionalRewards, hasItems, hasRewards, hasFewItems, needsTwoRows,
        hasConditionalRewards, advice, subscription, isExtraRewardAvailable, extraRewardPriceViewModel, extraRewards,
        isHordeEvent, hordeEventPointsViewModel, hordeEventPointsWithBattlePassViewModel, hordeEventPassPurchased,
        canPurchaseHordeEventPass, isExtraRewardBought) ACTIONS(TapToContinue, PurchaseExtraMissionReward,
        ShowEventPassPurchase, Close) VOLATILE(isLevelUp, shownLevel, levelFraction, isExtraRewardAvailable))

static const MetaScopeEntry missionResultRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowMissionResultScreen, MissionResultViewModel>(
        scope, Ibo::UI::Root::Background::Blurred, Ibo::UI::Root::Finish::WhenClosing);
});

static int32_t EvaluatePlayersBeaten(const String& expression, int32_t stage) {
    FormulaWrapper formula([] { return 0; });
    formula.AddParameter("stage", [stage] { return Decimal(stage); });
    return std::clamp(formula.Evaluate(StringExpression(expression)).ToInteger<int32_t>(), 0, 100);
}

MissionResultViewModel::MissionResultViewModel(const GameResultForPlayerPayload* result, bool newBest,
    int64_t startingXP, std::shared_ptr<MetaModel> meta, std::shared_ptr<IStoreModel> store, OwnScope scope)
    : win(result->status == GameResultStatus::Win), newBest(newBest), regionRef(result->playedRegionRef),
      stage(result->lastPassedRoomIndex), _meta(std::move(meta)), _store(std::move(store)), _scope(scope) {
    hero = (*scope->Resolve<HeroViewModelFactory>())(_meta->rules.Get<HeroesRules>().GetEquippedHero());
    subscription = (*scope->Resolve<LandingSubscriptionViewModelFactory>())();
    if (result->gameplayType == GameplayType::Campaign) {
        const auto regions = scope->Resolve<RegionsModel>();
        if (regions->rules.IsConditionsEnabled(regionRef->actRef))
            conditions = Feature::Regions::Presentation::CreateRegionConditions(regionRef, regions);
        playersBeaten = EvaluatePlayersBeaten(regionRef->playersBeatenExpression, stage);
    }
    InitTexts(*result);
    InitLevel(startingXP, result->xpReceived);
    InitRewards(*result);
    InitHordeEvent(*result);
    if (!hasRewards()) takeRewardsButtonText = tapToContinueButtonText; // there is nothing to take
}

void MissionResultViewModel::InitTexts(const GameResultForPlayerPayload& result) {
    const GameplayCommonRef& texts = *_meta->rules.configRef.gameplayCommonRef;
    const auto localization = _scope->Resolve<ILocalization>();
    const bool isSaved = result.status == GameResultStatus::Saved;
    caption = win       ? texts.missionResultCaptionWin
              : isSaved ? texts.missionResultCaptionSaved
                        : texts.missionResultCaptionLoose;
    switch (result.gameplayType) {
    case GameplayType::Challenge: stageTitleLid = texts.missionResultChallengeTitle; break;
    case GameplayType::Trials: stageTitleLid = texts.missionResultTrialsTitle; break;
    case GameplayType::HordeEvent: stageTitleLid = texts.missionResultHordeEventTitle; break;
    default: stageTitleLid = texts.missionResultRegion;
    }
    regionText = localization->GetStringSafe(stageTitleLid);
    if (result.gameplayType == GameplayType::Campaign) regionText = Format("{0} {1}", regionText, region());
    stageDescription =
        stage >= stageCount()
            ? localization->GetStringSafe(texts.missionResultMax)
            : Format("{0} {1} / {2}", localization->GetStringSafe(texts.missionResultStage), stage, stageCount());
    newBestText = texts.missionResultNewBest;
    levelCaption = texts.missionResultLevelCaption;
    takeRewardsButtonText = texts.missionResultTakeRewards;
    tapToContinueButtonText = texts.missionResultTapToContinue;
}

void MissionResultViewModel::InitLevel(int64_t startingXP, int64_t received) {
    const auto& levels = _meta->rules.Get<PlayerLevelRules>();
    const auto before = static_cast<int32_t>(startingXP);
    xpReceived = static_cast<int32_t>(std::min<int64_t>(received, levels.GetExp() - before));
    oldLevel = levels.CalculateLevelIndex(before) + 1;
    oldFraction = levels.GetLevelProgressByExp(before);
    newLevel = levels.GetLevelIndex() + 1;
    newFraction = levels.GetLevelProgressByExp(levels.GetExp());
}

double MissionResultViewModel::GetShownProgress() const {
    constexpr double FillSeconds = 1.2;
    const double seconds = page == Page::Rewards ? Application::Get().GetTime().unscaled - _rewardsShownAt : 0;
    return std::lerp(
        oldLevel + double{oldFraction}, newLevel + double{newFraction}, std::min(seconds / FillSeconds, 1.0));
}

// The first row has to show the best, as others may lie below it.
MissionResultViewModel::Items MissionResultViewModel::MakeItems(const InventoryRewards& given) const {
    const auto makeItem = _scope->Resolve<InventoryItemCountPairViewModelFactory>();
    Items items;
    for (const InventoryItemCountPair& pair : given.GetItems())
        if (pair.item && pair.count > 0) items.Add((*makeItem)(pair));
    std::ranges::stable_sort(items, std::greater(),
        [](const auto& item) { return InventoryUtils::EvaluateRarityStars(item->inventoryItemCountPair.item); });
    return items;
}

void MissionResultViewModel::InitRewards(const GameResultForPlayerPayload& result) {
    const auto& gameFlow = _meta->rules.Get<GameFlowRules>();
    const auto last = gameFlow.GetLastMissionReward();
    InventoryRewards given = last ? last->Clone() : InventoryRewards();
    given._items.Remove(Ref<InventoryRef>(_meta->rules.configRef.playerExpRef)); // the level's bar shows it
    _rewards = MakeItems(given);

    if (const auto config = gameFlow.gameFlowConfigRef()->conditionExtraReward;
        config && gameFlow.IsExtraRewardAvailable(config, result.status))
        for (const auto& item : MakeItems(gameFlow.CalculateExtraReward(config)))
            conditionalRewards.Add(std::make_shared<MissionResultRewardWrapper>(
                item, [&gameFlow, config] { return gameFlow.IsExtraRewardReady(config); }));

    const auto advert = gameFlow.gameFlowConfigRef()->adsExtraReward;
    if (!advert || !gameFlow.IsExtraRewardAvailable(advert, result.status)) return;
    const InventoryRewards extra = gameFlow.CalculateExtraReward(advert);
    extraRewards = MakeItems(extra);
    if (extraRewards.IsEmpty()) return;
    for (const auto& [item, count] : extra.GetItems()) given._items.GetOrAdd(item) += count;
    _doubledRewards = MakeItems(given);
    _extraRewardProduct = advert->storeProduct;
    _extraRewardsBought = _store->GetTotalBoughtCount(_extraRewardProduct);
    extraRewardPriceViewModel = (*_scope->Resolve<StorePriceViewModelFactory>())(_extraRewardProduct->price);
}

bool MissionResultViewModel::hasConditionalRewards() const {
    return !conditionalRewards.IsEmpty() && (!conditionalRewards[0]->isLocked() || subscription->isAvailable());
}

LocalizedStringId MissionResultViewModel::advice() const {
    return Feature::Regions::Presentation::AdviseImprovement(_scope, !win, "LID_EMPTY_STRING").text;
}

void MissionResultViewModel::TapToContinue() {
    if (std::exchange(page, Page::Rewards) == Page::Rewards) return;
    _rewardsShownAt = Application::Get().GetTime().unscaled;
    if (isExtraRewardAvailable()) _scope->Resolve<IClientGameAnalytics>()->LogAdOffer(_extraRewardProduct->price);
}

bool MissionResultViewModel::isExtraRewardBought() const {
    return _extraRewardProduct && _store->GetTotalBoughtCount(_extraRewardProduct) > _extraRewardsBought;
}

bool MissionResultViewModel::isExtraRewardAvailable() const {
    if (!_extraRewardProduct || isExtraRewardBought()) return false;
    const auto product = _store->GetStoreProductIdByRef(_extraRewardProduct);
    return product && _store->CanBuy(*product) == CanBuyErrorCode::None;
}

void MissionResultViewModel::PurchaseExtraMissionReward() {
    if (isExtraRewardAvailable()) _store->Buy(*_store->GetStoreProductIdByRef(_extraRewardProduct));
}

// A run that ends after its event has earned no points.
void MissionResultViewModel::InitHordeEvent(const GameResultForPlayerPayload& result) {
    if (!result.hordeEventDifficultyId) return;
    const HordeEventDifficultyId difficulty = *result.hordeEventDifficultyId;
    const auto& rules = _meta->rules.Get<HordeEventRules>();
    _hordeEventId = difficulty.eventId;
    if (!IsEventRunning()) return;
    const PointsCalculationReport points = rules.CalculatePoints(result, difficulty, result.hordeEventWinStreak);
    const auto pointsRef = rules.GetEventPointsRef(*_hordeEventId);
    hordeEventPointsViewModel =
        std::make_shared<HordeEventPointsRewardViewModel>(pointsRef, points.totalPoints - points.pointsForBattlePass);
    hordeEventPointsWithBattlePassViewModel = std::make_shared<HordeEventBonusPointsRewardsViewModel>(pointsRef,
        points.pointsForBattlePass + points.pendingPointsForBattlePass, rules.GetPremiumRef(*_hordeEventId),
        static_cast<float>(rules.GetPremiumBonusPointsPercent(*_hordeEventId)));
}

bool MissionResultViewModel::IsEventRunning() const {
    const auto& rules = _meta->rules.Get<HordeEventRules>();
    return _hordeEventId && rules.GetActiveEvents().Contains(*_hordeEventId) &&
           !rules.IsInLastCallState(*_hordeEventId);
}

bool MissionResultViewModel::hordeEventPassPurchased() const {
    return IsEventRunning() && _meta->rules.Get<HordeEventRules>().IsPremiumPurchased(*_hordeEventId);
}

std::optional<StoreProductId> MissionResultViewModel::GetEventPassProduct() const {
    if (!IsEventRunning() || hordeEventPassPurchased()) return std::nullopt;
    const auto product = _store->catalogRules().GetAvailableProductId(
        _meta->rules.Get<HordeEventRules>().GetGameplayPremiumProductRef(*_hordeEventId));
    return product && _store->IsGamePlayPurchaseEnabledForProduct(*product) ? product : std::nullopt;
}

void MissionResultViewModel::ShowEventPassPurchase() const {
    const auto product = GetEventPassProduct();
    if (!product) return;
    _scope->Resolve<IStoreUIModel>()->OnEventPassPurchaseShown();
    (*_scope->Resolve<Ibo::UI::Meta::ShowStoreSingleProductWindow>())(*product, {}).Detach();
}

} // namespace Kvd::Features::Gameplay::MissionResult::Presentation
