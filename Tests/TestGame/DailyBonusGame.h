#pragma once
#include "Current/Subscriptions.h"
#include "DailyBonus/DailyBonusRules.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Records/Prices.h"
#include "Records/Rewards.h"
#include "Records/Store.h"
#include "Records/Subscriptions.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

// Two weeks of three days: day i gives 10 * i + 11 gold, and a gem to those who have the subscription.
struct DailyBonusGame : testing::Test {
    DailyBonusGame() {
        DailyBonusRef& bonus = records.dailyBonus;
        bonus.days.Clear();
        bonus.milestones.Clear();
        bonus.daysInWeek = 3;
        bonus.milestoneStartOffset = bonus.milestoneDaysGap = bonus.visibleMilestonesCount = 2;
        for (const char* id : {"day0", "day1", "day2", "day3", "day4", "day5"}) {
            auto& day = records.Add<DailyBonusDayRef>(id);
            day.regularRewards = {&gold, 10 * bonus.days.Count() + 11};
            day.bonusRewards = {&gems, 1};
            bonus.days.Add(&day);
        }
        for (const char* id : {"first", "second"}) {
            auto& milestone = records.Add<DailyBonusMilestoneRef>(id);
            milestone.rewards = {&keys, bonus.milestones.Count() + 1};
            bonus.milestones.Add(&milestone);
        }
        auto& isSubscribed = records.Add<Features::Subscriptions::Reference::SubscriptionActiveConditionRef>("active");
        isSubscribed.subscriptionRef = &subscription;
        bonus.bonusConditionRef = &isSubscribed;
        auto& subscriptions = records.Add<SubscriptionsConfigRef>("subscriptions");
        subscriptions.landingSubscriptionRef = &subscription;
        records.config.subscriptionsConfigRef = &subscriptions;
        bonus.adsStoreProductRef = &advert;
        advert.price = &records.Add<AdsPriceRef>("advert_price");
        advert.visualRef = &records.Add<StoreProductVisualRef>("advert_visual");
        records.config.storeSettings = &records.Add<StoreSettingsRef>("store");
        auto& config = records.Add<ExtraDailyBonusRewardConfigRef>("extra_config");
        config.coef = 1.5;
        config.itemsToGive.Add(&gold);
        extra.rewardConfigRef = &config;
        records.config.genericRewardConfigRef = &records.Add<GenericRewardConfigRef>("rewards");
        game.emplace(std::make_shared<IReference>(std::move(records.records), ""));
        game->rules.StartSession();
    }

    void NextDay() {
        game->clock->now = game->clock->now + TimeSpan::Day;
        game->rules.Update();
    }
    void Subscribe() {
        using Features::Subscriptions::Rules::SubscriptionStatus;
        TrackedTable<SubscriptionState> subscriptions(game->rules.state);
        subscriptions.GetOrAdd(&SubscriptionState::subscriptionRef, &subscription)
            .Set(&SubscriptionState::status, SubscriptionStatus::ActivePaid);
    }
    int64_t Count(Ref<CurrencyRef> currency) { return game->rules.Get<CurrencyRules>().GetQuantity(currency); }

    TestRecords records;
    CurrencyRef &gold = records.Add<CurrencyRef>("gold"), &gems = records.Add<CurrencyRef>("gems"),
                &keys = records.Add<CurrencyRef>("keys");
    SubscriptionRef& subscription = records.Add<SubscriptionRef>("subscription");
    StoreProductRef& advert = records.AddProduct("advert");
    ExtraDailyBonusRewardRef& extra = records.Add<ExtraDailyBonusRewardRef>("extra");
    std::optional<TestGame> game;
    DailyBonusRules& rules() { return game->rules.Get<DailyBonusRules>(); }
};

} // namespace Kvd::Test
