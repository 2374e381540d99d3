#pragma once
#include "Current/Advertising.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::Advertising::Rules {

// When adverts that the player did not ask for are due. After any of them every placement rests and then re-arms its
// trigger.
class InterstitialAdRules final : public IStartupRules, public IUpdateRules {
public:
    explicit InterstitialAdRules(PlayRules& rules) : _rules(rules), _placements(rules.state), _shows(rules.state) {}

    bool IsFeatureAvailable() const;
    List<InterstitialAdId> GetAllActiveInterstitials() const { return IdsOf(_placements.All()); }
    // Returns the first placement that is due.
    std::optional<InterstitialAdId> GetTriggered() const;
    Ref<InterstitialPlacementRef> GetPlacementRef(InterstitialAdId id) const {
        return _placements.Get(id)->placementRef;
    }
    DateTime GetLastShowTime() const { return _shows->lastShowTime; }
    bool IsOnCooldown(InterstitialAdId id) const;
    bool IsTriggered(InterstitialAdId id) const;

    // Changes nothing; it only tells the server.
    void OnShowStarted(InterstitialAdId) {}
    void OnShowEnded(InterstitialAdId id, std::optional<int64_t> revenueMicros);
    // Starts the placement's cooldown, after which its trigger starts anew.
    void Reset(InterstitialAdId id);

private:
    void Start() override;
    void Update() override;

    PlayRules& _rules;
    TrackedTable<InterstitialPlacementState> _placements;
    Tracked<InterstitialAdShowState> _shows;
};

} // namespace Kvd::Advertising::Rules

using Kvd::Advertising::Rules::InterstitialAdRules;
