#pragma once
#include "Mvvm/ValueQuery.h"
#include "Mvvm/ViewModelCollection.h"
#include "Rules/ClientGameAnalytics.h"
#include "Screens/DailyBonus/DailyBonusDayViewModel.h"
#include "Screens/DailyBonus/DailyBonusMilestoneViewModel.h"
#include "Screens/Store/StoreProductViewModel.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::DailyBonus::Presentation {

// The calendar: the week that the player is in, and the milestones that come next. Closing it claims what is left.
class DailyBonusWindowViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    using DayViewModel = std::shared_ptr<DailyBonusDayViewModel>;
    using MilestoneViewModel = std::shared_ptr<DailyBonusMilestoneViewModel>;

    DailyBonusWindowViewModel(std::shared_ptr<DailyBonusModel> dailyBonus,
        std::shared_ptr<DailyBonusDayViewModelFactory> makeDay,
        std::shared_ptr<DailyBonusMilestoneViewModelFactory> makeMilestone, std::shared_ptr<IStoreModel> store,
        std::shared_ptr<StoreProductViewModelFactory> makeProduct, std::shared_ptr<IClientGameAnalytics> analytics,
        std::shared_ptr<ShowGenericReward> showReward);

    int32_t version() const override { return _dailyBonus->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    // All days of the week but the last, which is shown by itself.
    const std::shared_ptr<Mvvm::ViewModelCollection<DayViewModel>> commonDays;
    DayViewModel lastDay() const { return _lastDay.value(); }
    DayViewModel currentDay() const { return _currentDay.value(); }
    // The number of today, from 1.
    int32_t daysClaimed() const { return _dailyBonus->rules.GetTotalClaimedDaysCount() + 1; }
    std::optional<TimeSpan> timeToUpdate() const { return _dailyBonus->rules.GetTimeLeftUntilUpdate(); }

    // They are shown by the page.
    const std::shared_ptr<Mvvm::ViewModelCollection<MilestoneViewModel>> milestones;
    // How much of the page is done, from 0 to 1.
    float milestonesProgress() const;

    // Today's reward once more, for an advert.
    bool canPurchaseExtraRewards() const;
    std::shared_ptr<StoreProductViewModel> extraRewardProductViewModel() const { return _extraReward.value(); }
    const std::shared_ptr<Mvvm::ICommand> purchaseExtraRewards;

    void Close() override;
    // Also once the extra reward was bought.
    bool closeRequested() const override;

private:
    int32_t GetFirstMilestoneIndex() const;
    int32_t GetBoughtCount() const { return _extraRewardId ? _store->GetTotalBoughtCount(*_extraRewardId) : 0; }

    std::shared_ptr<DailyBonusModel> _dailyBonus;
    std::shared_ptr<IStoreModel> _store;
    std::shared_ptr<ShowGenericReward> _showReward;
    const std::optional<StoreProductId> _extraRewardId;
    const int32_t _boughtCount; // when the window was opened
    const Mvvm::ValueQuery<DayViewModel> _lastDay, _currentDay;
    const Mvvm::ValueQuery<std::shared_ptr<StoreProductViewModel>> _extraReward;
};
DESCRIBED(DailyBonusWindowViewModel)

// Finishes when the window is closed.
struct ShowDailyBonusWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Features::DailyBonus::Presentation
