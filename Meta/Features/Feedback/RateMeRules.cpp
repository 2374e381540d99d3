/*
 * Prompts for a rating when a trigger task completes. Update runs the triggers and sets
 * isAnyTriggerComplete, which opens CanShow if the platform, condition and show limit agree.
 * OnShowComplete then books the reward, starts the cooldown and resets the triggers, and Update
 * takes over again when the cooldown ends. OnRated stops this cycle, but a pending reward can
 * still be collected.
 */
#include "Feedback/RateMeRules.h"

#include "Current/GameState.h"
#include "Feedback/RateMeModel.h"
#include "Records/Feedback.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"
#include "Rules/Rows.h"

namespace Kvd::Features::RateMe::Rules {

static const MetaFeature<RateMeRules, RateMeModel> rateMeFeature;

RateMeRules::RateMeRules(PlayRules& rules)
    : _rules(rules), _config(rules.configRef.rateMeConfigRef), _state(rules.state), _triggers(rules.state) {}

// The first entry for the current platform wins.
Ref<RateMePlatformConfigRef> RateMeRules::GetPlatformConfigRef() const {
    for (const Ref<RateMePlatformConfigRef> config : _config->platformConfigRefs)
        if (config->platform == _rules.gameState->currentPlatform) return config;
    return nullptr;
}

bool RateMeRules::IsPlatformAvailable() const { return GetPlatformConfigRef() && GetPlatformConfigRef()->isAvailable; }
bool RateMeRules::HasReward() const { return IsPlatformAvailable() && GetPlatformConfigRef()->isRewardAvailable; }

bool RateMeRules::CanShow() const {
    return IsPlatformAvailable() && !_state->isRateComplete &&
           _rules.conditionRules.IsMet(_config->availableConditionRef) &&
           _state->showCounter < _config->showCountLimit && !_state->isOnCooldown && _state->isAnyTriggerComplete;
}

const InventoryRewards& RateMeRules::GetRewards() const {
    return HasReward() ? GetPlatformConfigRef()->rewards : InventoryRewards::Empty;
}

void RateMeRules::OnShowComplete() {
    if (!CanShow()) throw InvalidOperationException("Cannot call OnShowComplete show when CanShow() is false");
    if (CanGiveReward()) {
        _state.Set(&RateMeState::isRewardPending, true);
        // The reward counts as granted now, although GivePendingReward pays it later. A second
        // showing before the payment thus can't book it again.
        _state.Set(&RateMeState::isRateRewarded, true);
    }
    _state.Set(&RateMeState::cooldownTask, _rules.taskRules.Start(_config->cooldownTaskRef));
    _state.Set(&RateMeState::isOnCooldown, true);
    _state.Set(&RateMeState::isAnyTriggerComplete, false);
    Increase(_state, &RateMeState::showCounter);
    // Unfinished triggers are reset as well, so after the cooldown each one starts a new task
    // instead of going on with the old one.
    for (Tracked<RateMeTriggerState> trigger : _triggers.All()) trigger.Set(&RateMeTriggerState::isStarted, false);
}

InventoryGiveReport RateMeRules::GivePendingReward() {
    if (!IsRewardPending()) throw InvalidOperationException("Cannot GivePendingReward, reward is not pending");
    _state.Set(&RateMeState::isRewardPending, false);
    // The rewards are looked up at payment, so they are those of the platform the player is on
    // now.
    return _rules.inventory.Give(GetRewards());
}

void RateMeRules::OnRated() {
    if (_state->isRateComplete) throw InvalidOperationException("Cannot complete rate. Already rated");
    _state.Set(&RateMeState::isRateComplete, true);
}

void RateMeRules::Start() {
    if (!_config) return;
    // Rows that exist already keep their completeCount.
    for (const Ref<TaskRef> task : _config->triggerTaskRefs) _triggers.GetOrAdd(&RateMeTriggerState::taskRef, task);
}

void RateMeRules::Update() {
    if (!_config || _state->isRateComplete) return;
    // The pass goes on after this, so triggers can start as soon as the cooldown ends.
    if (_state->isOnCooldown && _rules.taskRules.IsCompleted(_state->cooldownTask))
        _state.Set(&RateMeState::isOnCooldown, false);
    if (_state->isOnCooldown || _state->isAnyTriggerComplete) return;
    for (Tracked<RateMeTriggerState> trigger : _triggers.All()) {
        const int32_t* limit = _config->limitsByTriggers.Find(trigger->taskRef);
        if (!limit) continue; // the static data no longer lists this trigger
        // With a limit of 2, a trigger starts at counts 0 and 1 but not at 2.
        if (!trigger->isStarted && trigger->completeCount < *limit) {
            trigger.Set(&RateMeTriggerState::task, _rules.taskRules.Start(trigger->taskRef));
            trigger.Set(&RateMeTriggerState::isStarted, true);
        }
        if (trigger->isStarted && _rules.taskRules.IsCompleted(trigger->task)) {
            _state.Set(&RateMeState::isAnyTriggerComplete, true);
            Increase(trigger, &RateMeTriggerState::completeCount);
            // One trigger is enough for a prompt. The others stay uncounted, and this one keeps
            // isStarted until OnShowComplete, so it isn't counted twice.
            return;
        }
    }
}

} // namespace Kvd::Features::RateMe::Rules
