#pragma once
#include "Current/Subscriptions.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::Features::PersistentToken::Rules {

// Entitlements that the player holds for a time or for good. Token items extend them.
class PersistentTokenRules final : public IStartupRules {
public:
    explicit PersistentTokenRules(PlayRules& rules);

    List<PersistentTokenId> GetAllTokenIds() const { return IdsOf(_tokens.All()); }
    PersistentTokenId GetTokenId(Ref<PersistentTokenRef> token) const {
        return _tokens.Get(&PersistentTokenState::tokenRef, token).id();
    }
    PersistentTokenId GetTokenId(Ref<PersistentTokenItemRef> item) const;
    Ref<PersistentTokenRef> GetTokenRef(PersistentTokenId id) const { return _tokens.Get(id)->tokenRef; }
    DateTime GetExpireTime(PersistentTokenId id) const { return _tokens.Get(id)->expireTime; }
    bool IsInfinite(PersistentTokenId id) const { return _tokens.Get(id)->isInfinite; }
    bool IsActive(PersistentTokenId id) const { return IsActive(GetTokenRef(id)); }
    // Returns false for none.
    bool IsActive(Ref<PersistentTokenRef> token) const;
    // Returns whether the token is active and within its warning time before the end.
    bool IsExpirationWarning(PersistentTokenId id) const;

private:
    void Start() override;

    void Give(const PersistentTokenItemRef& item, int64_t count, InventoryGiveReporter& reporter);

    const PlayRules& _rules;
    TrackedTable<PersistentTokenState> _tokens;
};

} // namespace Kvd::Features::PersistentToken::Rules

using Kvd::Features::PersistentToken::Rules::PersistentTokenRules;
