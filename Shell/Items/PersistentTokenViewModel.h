#pragma once
#include "PersistentToken/PersistentTokenRules.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Features::PersistentToken::Presentation {

// The player's state of a time-limited token.
class PersistentTokenViewModel final : public Mvvm::IVersioned {
public:
    PersistentTokenViewModel(PersistentTokenId id, std::shared_ptr<MetaModel> meta)
        : persistentTokenId(id), _meta(std::move(meta)), _rules(_meta->rules.Get<PersistentTokenRules>()) {}

    int32_t version() const override { return _meta->version(); }

    // Returns zero for an infinite or inactive token.
    TimeSpan timeToExpire() const;
    bool isActive() const { return _rules.IsActive(persistentTokenId); }
    bool isInfinite() const { return _rules.IsInfinite(persistentTokenId); }
    bool isExpirationWarning() const { return _rules.IsExpirationWarning(persistentTokenId); }
    DateTime expireTime() const { return _rules.GetExpireTime(persistentTokenId); }
    Ref<PersistentTokenRef> tokenRef() const { return _rules.GetTokenRef(persistentTokenId); }

    const PersistentTokenId persistentTokenId;

private:
    std::shared_ptr<MetaModel> _meta;
    const PersistentTokenRules& _rules;
};
DESCRIBED(PersistentTokenViewModel)

// An item that extends a token, with the state of that token.
class PersistentTokenItemRefViewModel final : public IInventoryItemViewModel {
public:
    PersistentTokenItemRefViewModel(Ref<PersistentTokenItemRef> item, std::shared_ptr<MetaModel> meta);

    int32_t version() const override { return tokenId->version(); }
    Ref<InventoryRef> inventoryRef() const override;

    const Ref<PersistentTokenItemRef> persistentTokenItemRef;
    const std::shared_ptr<PersistentTokenViewModel> tokenId;
};
DESCRIBED(PersistentTokenItemRefViewModel)

} // namespace Kvd::Features::PersistentToken::Presentation

using Kvd::Features::PersistentToken::Presentation::PersistentTokenItemRefViewModel;
using Kvd::Features::PersistentToken::Presentation::PersistentTokenViewModel;
