#include "Screens/MysteryBox/MysteryBoxPhases.h"

#include "Records/Currencies.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Records/Player.h"
#include "Records/Rewards.h"
#include "Records/Store.h"
#include "Rules/Inventory/InventoryUtils.h"

namespace Kvd::Features::MysteryBox {

DESCRIBE(MysteryBoxSingleRewardPresentationViewModel,
    PROPERTIES(mysteryBoxPrefab, mysteryBoxBackgroundMainColor, mysteryBoxBackgroundEffectColor, currentItemRarityStars,
        itemViewModel, isLastItem, isItemVisible, isItemsPresentationStarted, isBoxVisible, isBoxJump,
        isBoxTochedTheGround) ACTIONS(OnNextButton, OnSkipButton, AnimationCallbackItem, AnimationCallbackBox)
        IMMUTABLE(mysteryBoxPrefab))
DESCRIBE(MysteryBoxAllRewardsPresentationViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(rewards, allRewardsBackgroundColor) ACTIONS(OnClaimButton)
        IMMUTABLE(allRewardsBackgroundColor))

using SinglePhase = MysteryBoxSingleRewardPresentationViewModel;
using AllPhase = MysteryBoxAllRewardsPresentationViewModel;

static void Begin(bool& isActive) {
    if (std::exchange(isActive, true)) throw InvalidOperationException("Presentation already started");
}

SinglePhase::MysteryBoxSingleRewardPresentationViewModel(const InventoryGiveReport& report, Ref<StorePrefabRef> box,
    std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem, Ref<GameConfigRef> config)
    : mysteryBoxPrefab(box->prefabPath), _makeItem(std::move(makeItem)),
      _config(*config->mysteryBoxRewardWindowConfigRef) {
    mysteryBoxBackgroundMainColor = _config.defaultMysteryBoxBackgroundMainColor;
    mysteryBoxBackgroundEffectColor = _config.defaultMysteryBoxBackgroundEffectColor;
    for (const InventoryGiveInfo& info : report.infos)
        for (const auto& [record, count] : info.appliedItems)
            if (const auto item = record.As<InventoryRef>(); item && count > 0) _items.Add({item, count});
}

Async<> SinglePhase::StartPresentation(CancellationToken token) {
    Begin(isPresentationActive);
    const CancellationRegistration cancellation = token.Register([this] { OnSkipButton(); });
    for (const InventoryItemCountPair& pair : _items) {
        isLastItem = &pair == &_items.Last();
        TakeColorsOf(pair.item);
        if (!std::exchange(isBoxVisible, true)) co_await Wait(Signal::BoxVisible);
        token.ThrowIfCancellationRequested();

        isItemsPresentationStarted = isItemVisible = true;
        itemViewModel = (*_makeItem)(pair);
        co_await Wait(Signal::ItemShown);
        co_await Wait(Signal::Next);
        if (_isSkipped || isLastItem) break;

        isItemVisible = false;
        isBoxJump = true;
        const Async<> hidden = Wait(Signal::ItemHidden), out = Wait(Signal::NextItemOut);
        co_await hidden;
        co_await out;
    }
    token.ThrowIfCancellationRequested();
}

void SinglePhase::TakeColorsOf(Ref<InventoryRef> item) {
    const Ref<ColorRef> main = InventoryPresentationUtils::EvaluateMysteryBoxBackgroundMainColor(item);
    const Ref<ColorRef> effect = InventoryPresentationUtils::EvaluateMysteryBoxBackgroundEffectColor(item);
    currentItemRarityStars = InventoryUtils::EvaluateRarityStars(item);
    mysteryBoxBackgroundMainColor = main ? main : _config.defaultMysteryBoxBackgroundMainColor;
    mysteryBoxBackgroundEffectColor = effect ? effect : _config.defaultMysteryBoxBackgroundEffectColor;
}

Async<> SinglePhase::Wait(Signal signal) {
    if (!_isSkipped) co_await _signals[static_cast<size_t>(signal)].emplace().Task();
}

void SinglePhase::Raise(Signal signal) {
    if (const auto waiting = std::exchange(_signals[static_cast<size_t>(signal)], std::nullopt)) waiting->SetResult();
}

void SinglePhase::OnSkipButton() {
    if (!isPresentationActive) return;
    _isSkipped = true;
    for (size_t i = 0; i < _signals.size(); i++) Raise(static_cast<Signal>(i));
}

void SinglePhase::AnimationCallbackItem(int32_t value) {
    if (value != 0 && value != 1) throw NotSupportedException("Unknown callback of the item's animation.");
    Raise(value == 0 ? Signal::ItemShown : Signal::ItemHidden);
}

void SinglePhase::AnimationCallbackBox(int32_t value) {
    switch (value) {
    case 0: return Raise(Signal::BoxVisible);
    case 1: isBoxJump = false; return;
    case 2: isBoxTochedTheGround = true; return;
    case 3: return Raise(Signal::NextItemOut);
    case 4: isBoxTochedTheGround = false; return;
    default: throw NotSupportedException("Unknown callback of the box's animation.");
    }
}

static List<InventoryItemCountPair> ArrangeRewards(const InventoryGiveReport& report) {
    const auto rankOf = [](const InventoryItemCountPair& pair) {
        const auto grade = InventoryPresentationUtils::EvaluateEquipmentItemGradeRef(pair.item);
        return std::pair(InventoryUtils::EvaluateRarityStars(pair.item), grade && grade->isSuperiorGrade);
    };
    List<InventoryItemCountPair> items = report.ToInventoryRewards().GetItems();
    items.Sort([&](const auto& a, const auto& b) { return rankOf(a) > rankOf(b); });
    return InventoryPresentationUtils::SplitRewards(items, [](const InventoryItemCountPair& pair) {
        return !pair.item.As<CurrencyRef>() && !pair.item.As<PlayerExpRef>() && !pair.item.As<HeroPartRef>();
    });
}

AllPhase::MysteryBoxAllRewardsPresentationViewModel(const InventoryGiveReport& report,
    std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem, Ref<GameConfigRef> config)
    : _rewards(makeItem->CreateAll(ArrangeRewards(report))) {
    const Ref<ColorRef> color = InventoryPresentationUtils::EvaluateRewardBackgroundColor(_rewards);
    allRewardsBackgroundColor = color ? color : config->genericRewardConfigRef->defaultBackgroundColor;
}

Async<> AllPhase::StartPresentation(CancellationToken token) {
    Begin(isPresentationActive);
    const CancellationRegistration cancellation = token.Register([this] { _claim.SetCanceled(); });
    co_await _claim.Task();
}

} // namespace Kvd::Features::MysteryBox
