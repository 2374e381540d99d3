#pragma once
#include "DI/OwnScope.h"
#include "Records/FindItem.h"
#include "Rules/MetaModel.h"

namespace Kvd::FindItem::Presentation {

// One place of the game where a wanted item can be obtained. FindItemPlaces.cpp has a class for each kind of record.
class FindItemPlaceViewModel : public Mvvm::IVersioned {
public:
    int32_t version() const override { return meta->version(); }

    // Locked: its feature is not open, or has nothing running. Out of stock: it can't give the item now.
    virtual bool isLocked() const { return false; }
    virtual bool isOutOfStock() const { return false; }
    bool isAvailable() const { return !isLocked() && !isOutOfStock(); }
    virtual void GoToPlace() const = 0;

    // Returns why the place is not available.
    LocalizedStringId description() const {
        return isLocked() ? itemRetrievePlaceRef->lockedHintLid : itemRetrievePlaceRef->outOfStockHintLid;
    }
    LocalizedStringId nameLid() const { return itemRetrievePlaceRef->nameLid; }
    LocalizedStringId descriptionLid() const { return itemRetrievePlaceRef->descriptionLid; }
    LocalizedStringId gotoButtonLid() const { return itemRetrievePlaceRef->gotoButtonLid; }
    LocalizedStringId outOfStockButtonLid() const { return itemRetrievePlaceRef->outOfStockButtonLid; }
    String icon() const { return itemRetrievePlaceRef->icon; }
    String buttonIcon() const { return itemRetrievePlaceRef->buttonIcon; }
    bool hasButtonIcon() const { return !buttonIcon().IsNullOrEmpty(); }
    bool isAdSkipEnabled() const;

    const Ref<ItemRetrievePlaceRef> itemRetrievePlaceRef;

    // What each place is made of.
    struct Request {
        Ref<ItemRetrievePlaceRef> place;
        Ref<InventoryRef> item;
        int64_t count;
        OwnScope scope;
    };
    explicit FindItemPlaceViewModel(const Request& request);

protected:
    template<class Rules> const Rules& RulesOf() const { return meta->rules.Get<Rules>(); }
    // Calls a delegate that opens a window, without waiting for it.
    template<class Show, class... A> void Open(A... arguments) const {
        (*scope->Resolve<Show>())(arguments...).Detach();
    }
    // Return whether the reward can yield the item, directly or through boxes.
    bool CanDropFrom(const InventoryRewards& rewards) const;
    bool CanDropFrom(Ref<InventoryRef> reward) const;

    const Ref<InventoryRef> item;
    const OwnScope scope;
    const std::shared_ptr<MetaModel> meta;
};
DESCRIBED(FindItemPlaceViewModel)

// Returns none for a place that is not to be listed. Throws for a kind of record that has no view model.
struct FindItemPlaceViewModelFactory : std::function<std::shared_ptr<FindItemPlaceViewModel>(
                                           Ref<ItemRetrievePlaceRef> place, Ref<InventoryRef> item, int64_t count)> {
    using function::function;
};

// A view model that lists places, and is notified when the player goes to one. The views of the places bind
// "Kvd.FindItem.Presentation.FindItemPlaceViewModelExtension:HandleGoToPlace".
struct IFindItemPlaceEventReceiver {
    virtual ~IFindItemPlaceEventReceiver() = default;
    virtual void HandleGotoPlace(const FindItemPlaceViewModel& place) = 0;
};
DESCRIBED(IFindItemPlaceEventReceiver)

} // namespace Kvd::FindItem::Presentation

using Kvd::FindItem::Presentation::FindItemPlaceViewModel;
using Kvd::FindItem::Presentation::FindItemPlaceViewModelFactory;
using Kvd::FindItem::Presentation::IFindItemPlaceEventReceiver;
