#pragma once
#include "DI/OwnScope.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Ibo::UI::Meta {

// Screens call it before the player pays. It shows him what he lacks, and leads him to more of it:
//
//     if (!_funds->TryShowInsufficientFunds(price)) _heroes->LevelUp(hero);
class FundsRegulator final {
public:
    FundsRegulator(std::shared_ptr<MetaModel> meta, OwnScope scope) : _meta(std::move(meta)), _scope(scope) {}

    // Returns whether nothing is missing.
    bool Check(const InventoryItemsPrice& price) const;
    // Pays only if nothing is missing. It shows nothing otherwise.
    void PreparePayment(const InventoryItemsPrice& price, const std::function<void()>& onPaymentPossible) const {
        if (onPaymentPossible && Check(price)) onPaymentPossible();
    }
    // Opens the first way that helps: the places where an item is found, an exchange, a store, or else a hint.
    void ShowInsufficientFunds(const InventoryItemsPrice& price) const;
    // Returns whether something was missing.
    bool TryShowInsufficientFunds(const InventoryItemsPrice& price) const;

    // Opens the energy store, or the store at the item.
    void ShowStoreFor(Ref<InventoryRef> item) const;
    // Returns whether the store gives some of the item now, for nothing or for an advert.
    bool IsFreeInStore(Ref<InventoryRef> item) const;

private:
    bool TryShowSourceOf(const InventoryItemCountPair& missing, const InventoryItemsPrice& price) const;
    bool IsHordeEventEnergy(Ref<InventoryRef> item) const;
    template<class Show, class... A> bool TryShow(A... arguments) const {
        const auto show = _scope->TryResolve<Show>();
        if (show) (*show)(std::move(arguments)..., {}).Detach();
        return show != nullptr;
    }

    const std::shared_ptr<MetaModel> _meta;
    const OwnScope _scope;
};
using IFundsRegulator = FundsRegulator;

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::IFundsRegulator;
