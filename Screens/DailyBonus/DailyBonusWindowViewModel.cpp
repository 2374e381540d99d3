#include "Screens/DailyBonus/DailyBonusWindowViewModel.h"

namespace Kvd::Features::DailyBonus::Presentation {

DESCRIBE(DailyBonusWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned)
        PROPERTIES(commonDays, lastDay, currentDay, daysClaimed, timeToUpdate, milestones, milestonesProgress,
            canPurchaseExtraRewards, extraRewardProductViewModel, purchaseExtraRewards) ACTIONS(Close)
            IMMUTABLE(commonDays, milestones, purchaseExtraRewards) VOLATILE(timeToUpdate))

DailyBonusWindowViewModel::DailyBonusWindowViewModel(std::shared_ptr<DailyBonusModel> dailyBonus,
    std::shared_ptr<DailyBonusDayViewModelFactory> makeDay,
    std::shared_ptr<DailyBonusMilestoneViewModelFactory> makeMilestone, std::shared_ptr<IStoreModel> store,
    std::shared_ptr<IStoreViewModelsFactory> products, std::shared_ptr<IClientGameAnalytics> analytics,
    std::shared_ptr<ShowGenericReward> showReward)
    : commonDays(Mvvm::ViewModelCollection<DayViewModel>::Create(
          [this] {
              List<DailyBonusDayId> days = _dailyBonus->rules.GetCurrentDays();
              days.RemoveAt(days.Count() - 1);
              return days;
          }, *makeDay, dailyBonus)),
      milestones(Mvvm::ViewModelCollection<MilestoneViewModel>::Create(
          [this] {
              List<DailyBonusMilestoneId> page;
              for (int32_t i = 0; i < _dailyBonus->rules.GetDailyBonusRef().visibleMilestonesCount; i++)
                  page.Add({GetFirstMilestoneIndex() + i});
              return page;
          }, *makeMilestone, dailyBonus)),
      purchaseExtraRewards(std::make_shared<Mvvm::Command>(
          [this] {
              const auto product = FindExtraReward();
              if (!product) throw InvalidOperationException("Trying to purchase unavailable extra daily reward");
              _store->Buy(*product);
          }, [this] { return canPurchaseExtraRewards(); })),
      _dailyBonus(std::move(dailyBonus)), _store(std::move(store)), _showReward(std::move(showReward)),
      _boughtCount(_store->GetTotalBoughtCount(GetExtraRewardRef())),
      _lastDay([this] { return _dailyBonus->rules.GetCurrentDays().Last(); }, *makeDay, _dailyBonus),
      _currentDay([this] { return _dailyBonus->rules.GetCurrentWeekDay(); }, *makeDay, _dailyBonus),
      _extraReward([this] { return FindExtraReward(); },
          [this, products = std::move(products), analytics = std::move(analytics)](
              std::optional<StoreProductId> product) -> std::shared_ptr<IStoreProductViewModel> {
              if (!product) return nullptr;
              analytics->LogAdOffer(GetExtraRewardRef()->price);
              return products->GetProduct(*product);
          },
          _dailyBonus) {}

float DailyBonusWindowViewModel::milestonesProgress() const {
    const DailyBonusRules& rules = _dailyBonus->rules;
    const int32_t start = rules.GetMilestoneClaimDay({GetFirstMilestoneIndex()}) - 1;
    const int32_t length = rules.GetDailyBonusRef().visibleMilestonesCount * rules.GetDailyBonusRef().milestoneDaysGap;
    return Clamp01(float(rules.GetTotalClaimedDaysCount() - start) / length);
}

int32_t DailyBonusWindowViewModel::GetFirstMilestoneIndex() const {
    const int32_t next = _dailyBonus->rules.GetFirstUnclaimedOrCurrentMilestoneIndex();
    return next - next % _dailyBonus->rules.GetDailyBonusRef().visibleMilestonesCount;
}

std::optional<StoreProductId> DailyBonusWindowViewModel::FindExtraReward() const {
    const auto product = _store->GetStoreProductIdByRef(GetExtraRewardRef());
    return product && _store->CanBuy(*product) == CanBuyErrorCode::None ? product : std::nullopt;
}

void DailyBonusWindowViewModel::Close() {
    RootDialog::Close();
    const DailyBonusRules& rules = _dailyBonus->rules;
    if (rules.CanClaimAnyDay() || rules.CanClaimAnyDayBonus())
        (*_showReward)(rules.GetDailyBonusRef().lidDayRewardsTitle, _dailyBonus->ClaimAllDays()).Detach();
}

bool DailyBonusWindowViewModel::closeRequested() const {
    return RootDialog::closeRequested() || _store->GetTotalBoughtCount(GetExtraRewardRef()) > _boughtCount;
}

} // namespace Kvd::Features::DailyBonus::Presentation
