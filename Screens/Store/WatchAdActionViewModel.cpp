#include "Screens/Store/WatchAdActionViewModel.h"

namespace Kvd::Features::Store::CallToAction::Presentation {

DESCRIBE(WatchAdActionViewModel, BASE(ICallToActionViewModel) PROPERTIES(buttonBuy, watchAdActionRef))

static const PerformsAction<WatchAdActionRef, WatchAdActionViewModel> watchAdAction;

WatchAdActionViewModel::WatchAdActionViewModel(
    Ref<WatchAdActionRef> action, std::shared_ptr<IStoreViewModelsFactory> store)
    : watchAdActionRef(action) {
    const std::optional<StoreProductId> id = store->catalog().GetStoreProductIdByRef(action->adProduct);
    if (!id) throw InvalidOperationException("Store product not found");
    buttonBuy = store->GetBuyButton(*id);
}

} // namespace Kvd::Features::Store::CallToAction::Presentation
