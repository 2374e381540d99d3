#include "PersistentToken/PersistentTokenRules.h"

#include "PersistentToken/PersistentTokenModel.h"
#include "Records/FeatureConditions.h"
#include "Records/Inventory.h"
#include "Rules/MetaFeature.h"

namespace Kvd::Features::PersistentToken::Rules {

static const MetaFeature<PersistentTokenRules, PersistentTokenModel> persistentTokenFeature;

PersistentTokenRules::PersistentTokenRules(PlayRules& rules) : _rules(rules), _tokens(rules.state) {
    rules.inventory.Add<PersistentTokenItemRef>(
        [this](const auto& item, int64_t count, auto& reporter) { Give(item, count, reporter); });
    ConditionRules& conditions = rules.conditionRules;
    conditions.Add<PersistentTokenActiveConditionRef>(
        [this](const auto& condition) { return IsActive(condition.tokenRef); });
    conditions.Add<PersistentTokenExpireSoonConditionRef>(
        [this](const auto& condition) { return IsExpirationWarning(GetTokenId(condition.tokenRef)); });
    conditions.Add<PersistentTokenInfiniteConditionRef>(
        [this](const auto& condition) { return IsInfinite(GetTokenId(condition.tokenRef)); });
}

PersistentTokenId PersistentTokenRules::GetTokenId(Ref<PersistentTokenItemRef> item) const {
    return GetTokenId(item->tokenRef);
}

bool PersistentTokenRules::IsActive(Ref<PersistentTokenRef> token) const {
    const PersistentTokenState& row = _tokens.GetOrDefault(&PersistentTokenState::tokenRef, token);
    return row.isInfinite || _rules.utcTime() < row.expireTime;
}

bool PersistentTokenRules::IsExpirationWarning(PersistentTokenId id) const {
    return !IsInfinite(id) && IsActive(id) &&
           GetExpireTime(id) - _rules.utcTime() <= GetTokenRef(id)->expirationWarnDuration;
}

void PersistentTokenRules::Start() {
    for (const Ref<PersistentTokenRef> token : _rules.reference->GetAll<PersistentTokenRef>())
        if (!_tokens.Find(&PersistentTokenState::tokenRef, token))
            _tokens.GetOrAdd(&PersistentTokenState::tokenRef, token)
                .Set(&PersistentTokenState::expireTime, DateTime::UnixEpoch);
}

void PersistentTokenRules::Give(const PersistentTokenItemRef& item, int64_t count, InventoryGiveReporter& reporter) {
    Tracked<PersistentTokenState> row = _tokens.Get(GetTokenId(item.tokenRef));
    if (row->isInfinite) return;
    if (item.isInfinite)
        row.Set(&PersistentTokenState::isInfinite, true);
    else
        row.Set(&PersistentTokenState::expireTime, std::max(row->expireTime, _rules.utcTime()) + count * item.duration);
    reporter.WillGive(&item, item.isInfinite ? 1 : count);
}

} // namespace Kvd::Features::PersistentToken::Rules
