#pragma once
#include "Current/InventoryReports.h"
#include "Records/GameConfig.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

// The two phases of opening a box. They know no durations: each step waits for a button, or for a callback of the
// view's animations. Each can be started once.
namespace Kvd::Features::MysteryBox {

// The box lands and hands out its rewards one at a time.
class MysteryBoxSingleRewardPresentationViewModel final {
public:
    MysteryBoxSingleRewardPresentationViewModel(const InventoryGiveReport& report, Ref<StorePrefabRef> box,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem, Ref<GameConfigRef> config);

    Async<> StartPresentation(CancellationToken token);
    void OnNextButton() { Raise(Signal::Next); }
    void OnSkipButton();
    // Called by the item's animation: 0 when the item is shown, 1 when it is hidden. Throws for any other value.
    void AnimationCallbackItem(int32_t value);
    // Called by the box's animation: 0 when the box is visible, 1 when its jump has begun, 2 when it touches the
    // ground, 3 when the next item is out, 4 when it has left the ground. Throws for any other value.
    void AnimationCallbackBox(int32_t value);

    TaskScope& GetTaskScope() const { return _tasks; }

    const String mysteryBoxPrefab;
    Ref<ColorRef> mysteryBoxBackgroundMainColor, mysteryBoxBackgroundEffectColor;
    int32_t currentItemRarityStars = 0;
    std::shared_ptr<InventoryItemCountPairViewModel> itemViewModel;
    bool isPresentationActive = false, isItemsPresentationStarted = false, isItemVisible = false, isLastItem = false;
    bool isBoxVisible = false, isBoxJump = false, isBoxTochedTheGround = false;

private:
    enum class Signal { BoxVisible, ItemShown, Next, ItemHidden, NextItemOut };

    // Ends when the signal is raised, the player skips, or the phase is cancelled.
    Async<> Wait(Signal signal);
    void Raise(Signal signal);
    void TakeColorsOf(Ref<InventoryRef> item);

    List<InventoryItemCountPair> _items;
    const std::shared_ptr<InventoryItemCountPairViewModelFactory> _makeItem;
    const MysteryBoxRewardWindowConfigRef& _config;
    std::array<std::optional<Completion<>>, 5> _signals;
    bool _isSkipped = false;
    mutable TaskScope _tasks;
};
DESCRIBED(MysteryBoxSingleRewardPresentationViewModel)

// All rewards at once, the rarest first.
class MysteryBoxAllRewardsPresentationViewModel final : public Mvvm::IVersioned {
public:
    using Rewards = List<std::shared_ptr<InventoryItemCountPairViewModel>>;

    MysteryBoxAllRewardsPresentationViewModel(const InventoryGiveReport& report,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem, Ref<GameConfigRef> config);

    int32_t version() const override { return isPresentationActive; }
    // Absent until the phase starts.
    const Rewards& rewards() const { return isPresentationActive ? _rewards : _none; }

    Async<> StartPresentation(CancellationToken token);
    void OnClaimButton() const {
        if (isPresentationActive) _claim.SetResult();
    }

    TaskScope& GetTaskScope() const { return _tasks; }

    bool isPresentationActive = false;
    Ref<ColorRef> allRewardsBackgroundColor;

private:
    const Rewards _rewards, _none = nullptr;
    const Completion<> _claim;
    mutable TaskScope _tasks;
};
DESCRIBED(MysteryBoxAllRewardsPresentationViewModel)

} // namespace Kvd::Features::MysteryBox
