#pragma once
#include "Mvvm/ValueQuery.h"
#include "Mvvm/ViewModelCollection.h"
#include "Rules/ClientGameAnalytics.h"
#include "Screens/DailyBonus/DailyBonusDayViewModel.h"
#include "Screens/DailyBonus/DailyBonusMilestoneViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::DailyBonus::Presentation {

// The calendar window: the current week and the next milestones. Closing it claims the remaining rewards.
class DailyBonusWindowViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    using DayViewModel = std::shared_ptr<DailyBonusDayViewModel>;
    using MilestoneViewModel = std::shared_ptr<DailyBonusMilestoneViewModel>;

    DailyBonusWindowViewModel(std::shared_ptr<DailyBonusModel> dailyBonus,
        std::shared_ptr<DailyBonusDayViewModelFactory> makeDay,
        std::shared_ptr<DailyBonusMilestoneViewModelFactory> makeMilestone, std::shared_ptr<IStoreModel> store,
        std::shared_ptr<IStoreViewModelsFactory> products, std::shared_ptr<IClientGameAnalytics> analytics,
        std::shared_ptr<ShowGenericReward> showReward);

    int32_t version() const override { return _dailyBonus->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    // The days of the week except the last, which has its own view.
    const std::shared_ptr<Mvvm::ViewModelCollection<DayViewModel>> commonDays;
    DayViewModel lastDay() const { return _lastDay.value(); }
    DayViewModel currentDay() const { return _currentDay.value(); }
    // Returns today's day number, counted from 1.
    int32_t daysClaimed() const { return _dailyBonus->rules.GetTotalClaimedDaysCount() + 1; }
    std::optional<TimeSpan> timeToUpdate() const { return _dailyBonus->rules.GetTimeLeftUntilUpdate(); }

    // The milestones of the current page.
    const std::shared_ptr<Mvvm::ViewModelCollection<MilestoneViewModel>> milestones;
    // Returns the progress through the current page of milestones, from 0 to 1.
    float milestonesProgress() const;

    // Returns whether today's reward can be received again by watching an advert.
    bool canPurchaseExtraRewards() const { return FindExtraReward().has_value(); }
    std::shared_ptr<IStoreProductViewModel> extraRewardProductViewModel() const { return _extraReward.value(); }
    const std::shared_ptr<Mvvm::ICommand> purchaseExtraRewards;

    void Close() override;
    // Returns true also after the extra reward was bought.
    bool closeRequested() const override;

private:
    int32_t GetFirstMilestoneIndex() const;
    Ref<StoreProductRef> GetExtraRewardRef() const { return _dailyBonus->rules.GetDailyBonusRef().adsStoreProductRef; }
    // Returns none while it can't be bought. The next day offers it anew, with another id.
    std::optional<StoreProductId> FindExtraReward() const;

    std::shared_ptr<DailyBonusModel> _dailyBonus;
    std::shared_ptr<IStoreModel> _store;
    std::shared_ptr<ShowGenericReward> _showReward;
    const int32_t _boughtCount; // purchases of the extra reward when the window was opened
    const Mvvm::ValueQuery<DayViewModel> _lastDay, _currentDay;
    const Mvvm::ValueQuery<std::shared_ptr<IStoreProductViewModel>> _extraReward;
};
DESCRIBED(DailyBonusWindowViewModel)

// Opens the calendar window. The task completes when the window is closed.
struct ShowDailyBonusWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Features::DailyBonus::Presentation
