#pragma once
#include "Current/InventoryReports.h"
#include "DI/OwnScope.h"
#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Features::GenericReward::Presentation {

enum class RewardWindowClosedResult : int32_t { ClosedBySystem, ClosedByUser, ClaimedByUser };

// Shows the player what he has got. Features give first and then show it:
//
//     (*_showGenericReward)(config.lidDayRewardsTitle, _dailyBonus->ClaimDay(dayId)).Detach();
//
// New heroes and weapons get their fanfares first, and a window lists what is left. The task finishes after the last.
struct ShowGenericReward : std::function<Async<RewardWindowClosedResult>(
                               const LocalizedStringId& caption, const InventoryGiveReport& report)> {
    using function::function;
};

class GenericRewardViewModel final : public Ibo::UI::RootDialog<> {
public:
    GenericRewardViewModel(Ibo::UI::DialogsStack stack, const LocalizedStringId& caption, const InventoryRewards& items,
        bool hasSubstitutedReward, OwnScope scope);

    Ibo::UI::DialogsStack dialogsStack() const override { return _stack; }
    // Closes the window, as the back key does.
    void Close() override { Close(RewardWindowClosedResult::ClosedByUser); }
    void OnClaimButton() { Close(RewardWindowClosedResult::ClaimedByUser); }
    RewardWindowClosedResult result() const { return _result; }

    const LocalizedStringId caption;
    const List<std::shared_ptr<InventoryItemCountPairViewModel>> rewards;
    // Something else was given for what the player has already.
    const bool hasSubstitutedReward;
    // Is the reward a few goods that need no celebration? The screen on which they were bought or claimed stays in
    // sight.
    const bool isHandful;
    // Colours of the first reward that has some.
    const Ref<ColorRef> backgroundColor, titleColor;
    // Element of the first weapon that has one, or nullptr.
    const std::shared_ptr<VisualDamageTagRefViewModel> elementalDamageTag;

private:
    void Close(RewardWindowClosedResult result) {
        if (!closeRequested()) _result = result;
        RootDialog::Close();
    }

    const Ibo::UI::DialogsStack _stack;
    RewardWindowClosedResult _result = RewardWindowClosedResult::ClosedBySystem;
};
DESCRIBED(GenericRewardViewModel)

} // namespace Kvd::Features::GenericReward::Presentation

using Kvd::Features::GenericReward::Presentation::ShowGenericReward;
