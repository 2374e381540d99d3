#include "TestGame/TestGame.h"

#include "Current/GameState.h"
#include "Records/GameConfig.h"

namespace Kvd::Test {

TestRecords::TestRecords() : config(Add<GameConfigRef>("config")) {
    config.dailyBonusRef = &dailyBonus;
    dailyBonus.unlockConditionRef = dailyBonus.bonusConditionRef = &always;
    auto& nextDay = Add<WaitNextPeriodTaskRef>("bonus_next_day");
    nextDay.periodTimeSpan = TimeSpan::Day;
    dailyBonus.updateTask = &nextDay;
    dailyBonus.days.Add(&Add<DailyBonusDayRef>("bonus_day"));
    dailyBonus.daysInWeek = 1;
    dailyBonus.milestones.Add(&Add<DailyBonusMilestoneRef>("bonus_milestone"));
    dailyBonus.milestoneDaysGap = dailyBonus.visibleMilestonesCount = 1;
}

StoreProductRef& TestRecords::AddProduct(const char* id) {
    auto& product = Add<StoreProductRef>(id);
    product.enableCondition = product.unlockCondition = &always;
    product.disableTask = product.removeTask = &endless;
    product.cooldownTask = &done;
    product.price = &free;
    return product;
}

std::shared_ptr<GameState> NewState(DateTime utcTime) {
    return std::make_shared<GameState>(GameState::Create(utcTime));
}

} // namespace Kvd::Test
