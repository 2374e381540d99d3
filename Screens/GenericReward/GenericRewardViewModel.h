#pragma once
#include "Current/InventoryReports.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Features::GenericReward::Presentation {

enum class RewardWindowClosedResult : int32_t { ClosedBySystem, ClosedByUser, ClaimedByUser };

// Shows the player what he has got. Features give first and then show it:
//
//     (*_showGenericReward)(config.lidDayRewardsTitle, _dailyBonus->ClaimDay(dayId)).Detach();
//
// The task finishes when the window is closed; without anything to show there is none.
struct ShowGenericReward : std::function<Async<RewardWindowClosedResult>(
                               const LocalizedStringId& caption, const InventoryGiveReport& report)> {
    using function::function;
};

class GenericRewardViewModel final : public Ibo::UI::RootDialog<> {
public:
    GenericRewardViewModel(const LocalizedStringId& caption, const InventoryGiveReport& report,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem, std::shared_ptr<MetaModel> meta);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::rewardsFanfare; }
    // By the back key.
    void Close() override { Close(RewardWindowClosedResult::ClosedByUser); }
    void OnClaimButton() { Close(RewardWindowClosedResult::ClaimedByUser); }
    RewardWindowClosedResult result() const { return _result; }

    const LocalizedStringId caption;
    const List<std::shared_ptr<InventoryItemCountPairViewModel>> rewards;
    // Something else was given for what the player has already.
    const bool hasSubstitutedReward;
    // Those of the first reward that has some.
    const Ref<ColorRef> backgroundColor, titleColor;

private:
    void Close(RewardWindowClosedResult result) {
        if (!closeRequested()) _result = result;
        RootDialog::Close();
    }

    RewardWindowClosedResult _result = RewardWindowClosedResult::ClosedBySystem;
};
DESCRIBED(GenericRewardViewModel)

} // namespace Kvd::Features::GenericReward::Presentation

using Kvd::Features::GenericReward::Presentation::ShowGenericReward;
