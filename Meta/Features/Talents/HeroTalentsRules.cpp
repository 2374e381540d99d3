#include "Talents/HeroTalentsRules.h"

#include "Records/FeatureConditions.h"
#include "Records/Talents.h"
#include "Rules/MetaFeature.h"
#include "Talents/HeroTalentsModel.h"

namespace Kvd::Features::HeroTalents::Rules {

DESCRIBE(CanPurchaseHeroTalentErrorCode, VALUES(None, Purchased, InsufficientFunds, LockedByParent, HeroLocked))

static const MetaFeature<HeroTalentsRules, HeroTalentsModel> heroTalentsFeature;

HeroTalentsRules::HeroTalentsRules(PlayRules& rules) : TalentsRules(rules), _heroes(rules.Get<HeroesRules>()) {
    rules.conditionRules.Add<TalentFeatureUnlockedConditionRef>([this](const auto&) { return IsFeatureAvailable(); });
}

int32_t HeroTalentsRules::GetUnpurchasedCount() const {
    const auto isOpen = [this](const HeroTalentState& talent) {
        return !talent.isPurchased && _heroes.IsHeroUnlocked(talent.heroId);
    };
    return _talents.Where(isOpen).Count();
}

CanPurchaseHeroTalentErrorCode HeroTalentsRules::CanPurchaseTalent(HeroTalentId talent) const {
    using enum CanPurchaseHeroTalentErrorCode;
    if (IsTalentPurchased(talent)) return Purchased;
    if (!_heroes.IsHeroUnlocked(GetHeroId(talent))) return HeroLocked;
    if (IsLockedByParent(talent)) return LockedByParent;
    return _rules.inventory.CanTake(GetPurchasePrice(talent)) ? None : InsufficientFunds;
}

void HeroTalentsRules::Start() {
    for (const Ref<HeroTalentRef> talent : _rules.reference->GetAll<HeroTalentRef>())
        _talents.GetOrAdd(&HeroTalentState::talentRef, talent)
            .Set(&HeroTalentState::heroId, _heroes.GetHeroByRef(talent->heroRef));
}

} // namespace Kvd::Features::HeroTalents::Rules
