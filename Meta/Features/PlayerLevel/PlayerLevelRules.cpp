#include "PlayerLevel/PlayerLevelRules.h"

#include "PlayerLevel/PlayerLevelModel.h"
#include "Records/CounterTasks.h"
#include "Records/PlayerConditions.h"
#include "Rules/Inventory/InventoryUtils.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::PlayerLevel::Rules {

using State::PlayerLevelState;

namespace {

const MetaFeature<PlayerLevelRules, PlayerLevelModel> playerLevelFeature;

} // namespace

PlayerLevelRules::PlayerLevelRules(PlayRules& rules)
    : _rules(rules), _levels(rules.reference->GetAll<PlayerLevelRef>().Clone()), _state(rules.state) {
    _levels.Sort([](const auto& a, const auto& b) { return a->orderN < b->orderN; });
    rules.inventory.Add<PlayerExpRef>(
        [this](const auto& item, int64_t count, auto& reporter) { Give(item, count, reporter); });
    rules.conditionRules.Add<PlayerLevelConditionRef>(
        [this](const auto&) { return GetLevelIndex(); }, &PlayerLevelConditionRef::levelIndex);
    rules.taskRules.Add<PlayerLevelUpTaskRef>([this](const auto&) { return GetLevelUps(); });
    rules.taskRules.Add<PlayerClaimedLevelTaskRef>(
        [this](const auto& task) { return GetClaimedLevelIndex() >= task.count ? task.count : 0; });
}

int32_t PlayerLevelRules::GetLevelIndex() const {
    // There may have been more levels once.
    return std::max(std::min(_state->levelIndex, GetMaxLevelIndex()), 0);
}

int32_t PlayerLevelRules::GetExp() const { return GetCurrentLevelRequiredExp() + _state->levelExp; }

int32_t PlayerLevelRules::GetCurrentLevelRequiredExp() const { return GetRequiredExp(GetLevelIndex()); }

int32_t PlayerLevelRules::GetNextLevelRequiredExp() const {
    return GetLevelIndex() < GetMaxLevelIndex() ? GetRequiredExp(GetLevelIndex() + 1) : 0;
}

int32_t PlayerLevelRules::CalculateLevelIndex(int32_t playerExp) const {
    int32_t index = GetMaxLevelIndex();
    while (index > 0 && GetRequiredExp(index) > playerExp) index--;
    return std::max(index, 0);
}

float PlayerLevelRules::GetLevelProgressByExp(int32_t playerExp) const {
    const int32_t index = CalculateLevelIndex(playerExp);
    if (index >= GetMaxLevelIndex()) return 1;
    const int32_t begin = GetRequiredExp(index), end = GetRequiredExp(index + 1);
    return begin == end ? 1 : float(playerExp - begin) / float(end - begin);
}

InventoryRewards PlayerLevelRules::GetUnclaimedLevelsReward() const {
    InventoryRewards all;
    for (int32_t index = GetClaimedLevelIndex() + 1; index <= GetLevelIndex(); index++)
        InventoryUtils::MergeInto(_levels[index]->rewards.AsDictionary(), all._items);
    return all;
}

void PlayerLevelRules::ClaimLevel() { _state.Set(&PlayerLevelState::claimedLevelIndex, GetLevelIndex()); }

void PlayerLevelRules::Give(const PlayerExpRef& item, int64_t count, InventoryGiveReporter& reporter) {
    reporter.WillGive(&item, count);
    const auto transaction = _rules.analytics->StartEcoTransaction(EcoSource::LevelUp);
    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    const auto exp = std::min(GetExp() + std::min(count, most), most);
    _state.Set(&PlayerLevelState::levelExp, exp - GetCurrentLevelRequiredExp());
    // Rewards may bring further experience.
    while (GetLevelIndex() < GetMaxLevelIndex() && GetExp() >= GetNextLevelRequiredExp()) {
        _state.Set(&PlayerLevelState::levelExp, GetExp() - GetNextLevelRequiredExp());
        _state.Set(&PlayerLevelState::levelIndex, GetLevelIndex() + 1);
        _state.Set(&PlayerLevelState::levelUpCount, GetLevelUps() + 1);
        const InventoryRewards& rewards = _levels[GetLevelIndex()]->rewards;
        if (rewards.Count() == 0) continue;
        _rules.inventory.Give(rewards);
        transaction->LogPlayerLevelUp(rewards._items);
    }
}

} // namespace Kvd::Features::PlayerLevel::Rules
