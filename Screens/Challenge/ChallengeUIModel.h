#pragma once
#include "Challenge/ChallengeRules.h"
#include "Rules/ILocalClientPrefs.h"
#include "Rules/MetaModel.h"

namespace Kvd::Challenge::Presentation {

// Remembers on this device which challenge the player has looked at last.
class ChallengeUIModel final {
public:
    ChallengeUIModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<ILocalClientPrefs> prefs)
        : _meta(std::move(meta)), _prefs(std::move(prefs)) {}

    // Returns whether the active challenge is new to the player or has a reward to claim.
    bool isBadgeVisible() const;
    bool IsVisited(ChallengeId id) const { return _prefs->GetInt(KeyVisited, -1) == id.id; }
    void Visit(ChallengeId id) const;

private:
    static constexpr const char* KeyVisited = "last_visited_challenge_";

    std::shared_ptr<MetaModel> _meta;
    std::shared_ptr<ILocalClientPrefs> _prefs;
};

} // namespace Kvd::Challenge::Presentation
