#pragma once
#include "Current/Talents.h"
#include "Heroes/HeroesRules.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"
#include "Talents/TalentsRules.h"

namespace Kvd::Features::HeroTalents::Rules {

enum class CanPurchaseHeroTalentErrorCode : int32_t { None, Purchased, InsufficientFunds, LockedByParent, HeroLocked };
DESCRIBED(CanPurchaseHeroTalentErrorCode)

// Talents that belong to one hero and can be bought once that hero is unlocked.
class HeroTalentsRules final : public TalentsRules<HeroTalentState, HeroTalentsState>, public IStartupRules {
public:
    explicit HeroTalentsRules(PlayRules& rules);

    List<HeroTalentId> GetAllHeroTalents(HeroId hero) const {
        return IdsOf(_talents.Where(&HeroTalentState::heroId, hero));
    }
    HeroId GetHeroId(HeroTalentId talent) const { return _talents.Get(talent)->heroId; }
    // Counts the talents of unlocked heroes that are not bought yet.
    int32_t GetUnpurchasedCount() const;
    CanPurchaseHeroTalentErrorCode CanPurchaseTalent(HeroTalentId talent) const;

    void PurchaseTalent(HeroTalentId talent) { Purchase(talent, CanPurchaseTalent(talent)); }

private:
    void Start() override;

    const HeroesRules& _heroes;
};

} // namespace Kvd::Features::HeroTalents::Rules

using Kvd::Features::HeroTalents::Rules::CanPurchaseHeroTalentErrorCode;
using Kvd::Features::HeroTalents::Rules::HeroTalentsRules;
