#include "Screens/FindItem/FindItemPlaceViewModel.h"

#include "Advertising/AdShowRules.h"
#include "Bindings/ContextualExtensions.h"
#include "Inventory/InventoryModel.h"

namespace Kvd::FindItem::Presentation {

DESCRIBE(FindItemPlaceViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isLocked, isOutOfStock, isAvailable, description, nameLid, descriptionLid,
        gotoButtonLid, outOfStockButtonLid, icon, buttonIcon, hasButtonIcon, isAdSkipEnabled) ACTIONS(GoToPlace))
DESCRIBE(IFindItemPlaceEventReceiver)

FindItemPlaceViewModel::FindItemPlaceViewModel(const Request& request)
    : itemRetrievePlaceRef(request.place), item(request.item), scope(request.scope), meta(scope->Resolve<MetaModel>()) {
}

bool FindItemPlaceViewModel::isAdSkipEnabled() const { return RulesOf<AdShowRules>().IsSkipEnabled(); }

bool FindItemPlaceViewModel::CanDropFrom(const InventoryRewards& rewards) const {
    return scope->Resolve<InventoryModel>()->CanDropFrom(rewards, item);
}

bool FindItemPlaceViewModel::CanDropFrom(Ref<InventoryRef> reward) const {
    return scope->Resolve<InventoryModel>()->CanDropFrom(reward, item);
}

// Goes to the place, and notifies the view model around its view.
class FindItemPlaceViewModelExtension final {
public:
    FindItemPlaceViewModelExtension(std::shared_ptr<FindItemPlaceViewModel> place, const Mvvm::BindingContext& context)
        : _place(std::move(place)), _receiver(context.GetParent<IFindItemPlaceEventReceiver>()) {}

    void HandleGoToPlace() const {
        _place->GoToPlace();
        if (_receiver) _receiver->HandleGotoPlace(*_place);
    }

private:
    std::shared_ptr<FindItemPlaceViewModel> _place;
    std::shared_ptr<IFindItemPlaceEventReceiver> _receiver;
};
DESCRIBE(FindItemPlaceViewModelExtension, ACTIONS(HandleGoToPlace))

static const Mvvm::Extends<FindItemPlaceViewModel, FindItemPlaceViewModelExtension> findItemPlaceExtension;

} // namespace Kvd::FindItem::Presentation
