/*
 * Derives the badge from the first active challenge and the one visited id kept in the local
 * preferences.
 */
#include "Screens/Challenge/ChallengeUIModel.h"

#include "Screens/LiveEvents/FirstOf.h"

namespace Kvd::Challenge::Presentation {

bool ChallengeUIModel::isBadgeVisible() const {
    const auto& rules = _meta->rules.Get<ChallengeRules>();
    const std::optional<ChallengeId> id = FirstOf(rules.GetActiveChallenges());
    // With 7 stored and 8 active the badge shows; after Visit(8) it stays only while a reward
    // waits.
    return id && (!IsVisited(*id) || rules.CanClaimAnyReward(*id));
}

void ChallengeUIModel::Visit(ChallengeId id) const {
    if (IsVisited(id)) return;
    _prefs->SetInt(KeyVisited, id.id);
    _meta->NotifyChanged();
}

} // namespace Kvd::Challenge::Presentation
