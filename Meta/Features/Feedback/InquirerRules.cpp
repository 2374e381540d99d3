/*
 * Decides which configured links are shown and pays the reward of each one once. CanClaim is the
 * single source of that decision: the banner, the badge, the rewards and Claim all go by its
 * result. Start keeps one row per configured tag, and the row's claimed flag is the only progress
 * stored.
 */
#include "Feedback/InquirerRules.h"

#include "Feedback/InquirerModel.h"
#include "Records/Feedback.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Inquirer::Rules {

DESCRIBE(InquirerRewardsCanClaimError, VALUES(None, ConfigMissing, DisabledByConfig, ConditionNotMet, AlreadyClaimed))

using ClaimError = InquirerRewardsCanClaimError;

static const MetaFeature<InquirerRules, InquirerModel> inquirerFeature;

Ref<InquirerConfigRef> InquirerRules::GetConfigRef(InquirerTags tag) const {
    const Ref<InquirerConfigRef>* config = _rules.configRef.inquirerConfigs.Find(tag);
    return config ? *config : nullptr;
}

ClaimError InquirerRules::CanClaim(InquirerTags tag) const {
    const Ref<InquirerConfigRef> config = GetConfigRef(tag);
    if (!config) return ClaimError::ConfigMissing;
    if (!config->isEnabled) return ClaimError::DisabledByConfig;
    // This comes before the condition, so a claimed link still reports AlreadyClaimed when its
    // condition no longer holds.
    if (_links.GetOrDefault(&InquirerState::tag, tag).claimed) return ClaimError::AlreadyClaimed;
    return _rules.conditionRules.IsMet(config->conditionRef) ? ClaimError::None : ClaimError::ConditionNotMet;
}

bool InquirerRules::IsBannerVisible(InquirerTags tag) const {
    const ClaimError error = CanClaim(tag);
    // Both results mean that CanClaim found a configuration, so GetConfigRef isn't null here.
    return error == ClaimError::None || (error == ClaimError::AlreadyClaimed && !GetConfigRef(tag)->disableAfterClaim);
}

bool InquirerRules::IsNewBadgeVisible(InquirerTags tag) const {
    return CanClaim(tag) == ClaimError::None && GetConfigRef(tag)->newBadgeEnabled;
}

bool InquirerRules::IsAnyBannerVisible() const {
    return std::ranges::any_of(
        _rules.configRef.inquirerConfigs, [this](const auto& link) { return IsBannerVisible(link.key); });
}

bool InquirerRules::IsAnyNewBadgeVisible() const {
    return std::ranges::any_of(
        _rules.configRef.inquirerConfigs, [this](const auto& link) { return IsNewBadgeVisible(link.key); });
}

const InventoryRewards& InquirerRules::GetRewards(InquirerTags tag) const {
    return CanClaim(tag) == ClaimError::AlreadyClaimed ? InventoryRewards::Empty : GetConfigRef(tag)->rewards;
}

InventoryGiveReport InquirerRules::Claim(InquirerTags tag) {
    if (const ClaimError error = CanClaim(tag); error != ClaimError::None)
        throw InvalidOperationException(Format("Claim failed with an error {0}", Any(error)));
    // The flag is set before the reward is given, so CanClaim already refuses a second claim while
    // Give runs.
    _links.Get(&InquirerState::tag, tag).Set(&InquirerState::claimed, true);
    return _rules.inventory.Give(GetConfigRef(tag)->rewards);
}

void InquirerRules::Start() {
    // Rows without a tag, or with one that is no longer configured, are dropped.
    for (const auto& link : _links.All())
        if (!link->tag || !GetConfigRef(*link->tag)) _links.Remove(link.id());
    // Claim reads its row with Get and relies on this one. Existing rows keep their claimed flag.
    for (const auto& [tag, config] : _rules.configRef.inquirerConfigs) _links.GetOrAdd(&InquirerState::tag, tag);
}

} // namespace Kvd::Inquirer::Rules
