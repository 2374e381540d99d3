#pragma once
#include "Current/Talents.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Talents/TalentsRules.h"

namespace Kvd::Features::PlayerTalents::Rules {

enum class CanPurchasePlayerTalentErrorCode : int32_t {
    None,
    Purchased,
    LowPlayerLevel,
    InsufficientFunds,
    LockedByParent
};
DESCRIBED(CanPurchasePlayerTalentErrorCode)

// Talents that act for every hero. Each requires a player level.
class PlayerTalentsRules final : public TalentsRules<PlayerTalentState, PlayerTalentsState>, public IStartupRules {
public:
    explicit PlayerTalentsRules(PlayRules& rules);

    List<PlayerTalentId> GetAllPlayerTalents() const { return IdsOf(_talents.All()); }
    int32_t GetRequiredLevelIndex(PlayerTalentId talent) const { return GetTalentRef(talent)->requiredLevelIndex; }
    bool IsLockedByLevel(PlayerTalentId talent) const;
    // Returns 0 while the feature is locked.
    int32_t GetUnpurchasedCount() const;
    CanPurchasePlayerTalentErrorCode CanPurchaseTalent(PlayerTalentId talent) const;

    void PurchaseTalent(PlayerTalentId talent) { Purchase(talent, CanPurchaseTalent(talent)); }

private:
    void Start() override;
};

} // namespace Kvd::Features::PlayerTalents::Rules

using Kvd::Features::PlayerTalents::Rules::CanPurchasePlayerTalentErrorCode;
using Kvd::Features::PlayerTalents::Rules::PlayerTalentsRules;
