#pragma once
#include "DI/OwnScope.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/MysteryBox/MysteryBoxPhases.h"

namespace Kvd::Features::MysteryBox {

using GenericReward::Presentation::RewardWindowClosedResult;

// Opens a box before the player's eyes. The task finishes as soon as the window is asked to close.
struct ShowMysteryBoxRewardWindow
    : std::function<Async<RewardWindowClosedResult>(const InventoryGiveReport& report, Ref<StorePrefabRef> box)> {
    using function::function;
};

// The window in which a box is opened: first its rewards one at a time, then all of them.
class MysteryBoxRewardViewModel final : public Ibo::UI::RootDialog<> {
public:
    MysteryBoxRewardViewModel(const InventoryGiveReport& report, Ref<StorePrefabRef> box, OwnScope scope);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::rewardsFanfare; }
    void Close() override { Close(RewardWindowClosedResult::ClosedBySystem); }
    void SetClosed() override;
    void OnCloseButton() { Close(RewardWindowClosedResult::ClosedByUser); }
    // The view calls it once, when the window has opened.
    void AnimationCallbackOnStartPresentation() { Present().Detach(); }

    // The first reason counts.
    Async<RewardWindowClosedResult> closedReason() const { return _closedReason.Task(); }
    TaskScope& GetTaskScope() const { return _tasks; }

    const std::shared_ptr<MysteryBoxSingleRewardPresentationViewModel> singleRewardPresentationViewModel;
    const std::shared_ptr<MysteryBoxAllRewardsPresentationViewModel> allRewardsPresentationContainer;
    bool isSingleRewardPresentationMode = true;

private:
    void Close(RewardWindowClosedResult reason);
    Async<> Present();

    const Completion<RewardWindowClosedResult> _closedReason;
    CancellationSource _presentation;
    mutable TaskScope _tasks;
};
DESCRIBED(MysteryBoxRewardViewModel)

} // namespace Kvd::Features::MysteryBox

using Kvd::Features::MysteryBox::ShowMysteryBoxRewardWindow;
