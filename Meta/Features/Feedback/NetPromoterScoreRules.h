#pragma once
#include "Current/Feedback.h"
#include "Rules/PlayRules.h"

namespace Kvd::NetPromoterScore::Rules {

enum class ShowPromoterErrorCode : int32_t { None, IsOnCooldown, ConditionIsNotMet };
DESCRIBED(ShowPromoterErrorCode)

// When the player is asked whether they would recommend the game: once the show task completes, and again after a
// cooldown.
class NetPromoterScoreRules final : public IStartupRules, public IUpdateRules {
public:
    explicit NetPromoterScoreRules(PlayRules& rules);

    ShowPromoterErrorCode CanShowPromoter() const;
    // Throws unless `CanShowPromoter` is None.
    void SetPromoterShowed();

private:
    void Start() override;
    void Update() override;

    const TaskRules& _tasks;
    Ref<NetPromoterScoreConfigRef> _config;
    Tracked<NetPromoterScoreState> _state;
};

} // namespace Kvd::NetPromoterScore::Rules

using Kvd::NetPromoterScore::Rules::NetPromoterScoreRules;
using Kvd::NetPromoterScore::Rules::ShowPromoterErrorCode;
