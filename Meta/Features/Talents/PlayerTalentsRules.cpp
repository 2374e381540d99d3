#include "Talents/PlayerTalentsRules.h"

#include "PlayerLevel/PlayerLevelRules.h"
#include "Records/CounterTasks.h"
#include "Records/PlayerConditions.h"
#include "Records/Talents.h"
#include "Rules/MetaFeature.h"
#include "Talents/HeroTalentsRules.h"
#include "Talents/PlayerTalentsModel.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Features::PlayerTalents::Rules {

DESCRIBE(CanPurchasePlayerTalentErrorCode, VALUES(None, Purchased, LowPlayerLevel, InsufficientFunds, LockedByParent))

namespace {

const MetaFeature<PlayerTalentsRules, PlayerTalentsModel> playerTalentsFeature;

int64_t CountOfType(TalentsType type, int64_t heroCount, int64_t playerCount) {
    switch (type) {
    case TalentsType::Any: return heroCount + playerCount;
    case TalentsType::Hero: return heroCount;
    case TalentsType::Player: return playerCount;
    }
    throw NotSupportedException(Format("{0} not implemented", Any(type)));
}

} // namespace

PlayerTalentsRules::PlayerTalentsRules(PlayRules& rules) : TalentsRules(rules) {
    const HeroTalentsRules& hero = rules.Get<HeroTalentsRules>();
    rules.taskRules.Add<PurchaseTalentsTaskRef>([this, &hero](const auto& task) {
        return CountOfType(task.talentsType, hero.GetTotalPurchaseCount(), GetTotalPurchaseCount());
    });
    rules.conditionRules.Add<CanPurchaseTalentsConditionRef>([this, &hero](const auto& condition) {
        return CountOfType(condition.talentsType, hero.GetUnpurchasedCount(), GetUnpurchasedCount());
    }, &CanPurchaseTalentsConditionRef::count);
}

bool PlayerTalentsRules::IsLockedByLevel(PlayerTalentId talent) const {
    return _rules.Get<PlayerLevelRules>().GetLevelIndex() < GetRequiredLevelIndex(talent);
}

int32_t PlayerTalentsRules::GetUnpurchasedCount() const {
    return IsFeatureAvailable() ? _talents.Where(&PlayerTalentState::isPurchased, false).Count() : 0;
}

CanPurchasePlayerTalentErrorCode PlayerTalentsRules::CanPurchaseTalent(PlayerTalentId talent) const {
    using enum CanPurchasePlayerTalentErrorCode;
    if (IsTalentPurchased(talent)) return Purchased;
    if (IsLockedByLevel(talent)) return LowPlayerLevel;
    if (IsLockedByParent(talent)) return LockedByParent;
    return _rules.inventory.CanTake(GetPurchasePrice(talent)) ? None : InsufficientFunds;
}

void PlayerTalentsRules::Start() {
    for (const Ref<PlayerTalentRef> talent : _rules.reference->GetAll<PlayerTalentRef>())
        _talents.GetOrAdd(&PlayerTalentState::talentRef, talent);
}

} // namespace Kvd::Features::PlayerTalents::Rules
