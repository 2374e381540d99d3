/*
 * Alternates between a show task and a cooldown task. The question may be shown once the show task
 * is complete; SetPromoterShowed then starts the cooldown, and Update ends it and starts a new
 * show task. The waitingCooldown flag tells which of the two counts.
 */
#include "Feedback/NetPromoterScoreRules.h"

#include "Feedback/NetPromoterScoreModel.h"
#include "Records/Feedback.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::NetPromoterScore::Rules {

DESCRIBE(ShowPromoterErrorCode, VALUES(None, IsOnCooldown, ConditionIsNotMet))

static const MetaFeature<NetPromoterScoreRules, NetPromoterScoreModel> netPromoterScoreFeature;

NetPromoterScoreRules::NetPromoterScoreRules(PlayRules& rules)
    : _tasks(rules.taskRules), _config(rules.configRef.npsConfigRef), _state(rules.state) {}

ShowPromoterErrorCode NetPromoterScoreRules::CanShowPromoter() const {
    using enum ShowPromoterErrorCode;
    // This is tested first because the completed show task stays in the state throughout the
    // cooldown.
    if (_state->waitingCooldown) return IsOnCooldown;
    return _tasks.IsCompleted(_state->showTask) ? None : ConditionIsNotMet;
}

void NetPromoterScoreRules::SetPromoterShowed() {
    if (const auto error = CanShowPromoter(); error != ShowPromoterErrorCode::None)
        throw InvalidOperationException(Format("Failed to show promoter score with error {0}", Any(error)));
    _state.Set(&NetPromoterScoreState::cooldownTask, _tasks.Start(_config->cooldownTask));
    _state.Set(&NetPromoterScoreState::waitingCooldown, true);
}

void NetPromoterScoreRules::Start() {
    // A stored task is kept, so its progress isn't lost at the next startup.
    if (_config && !_state->showTask) _state.Set(&NetPromoterScoreState::showTask, _tasks.Start(_config->showTask));
}

void NetPromoterScoreRules::Update() {
    if (!_state->waitingCooldown || !_tasks.IsCompleted(_state->cooldownTask)) return;
    _state.Set(&NetPromoterScoreState::waitingCooldown, false);
    // Without a new task the old one, still complete, would allow the question right after the
    // cooldown.
    _state.Set(&NetPromoterScoreState::showTask, _tasks.Start(_config->showTask));
}

} // namespace Kvd::NetPromoterScore::Rules
