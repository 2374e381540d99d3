#include "Screens/Store/StorePages.h"

namespace Kvd::Store::View {

DESCRIBE(StorePageCurrencyViewModel, BASE(AbstractStorePageViewModel) PROPERTIES(interstitial))
DESCRIBE(StorePageOffersViewModel, BASE(AbstractStorePageViewModel) PROPERTIES(interstitial))
DESCRIBE(StorePageDailyDealsViewModel, BASE(AbstractStorePageViewModel) PROPERTIES(updateTimer))
DESCRIBE(StorePageEnergyViewModel, BASE(AbstractStorePageViewModel))
DESCRIBE(StorePageTrialsViewModel, BASE(AbstractStorePageViewModel))
DESCRIBE(StorePageExchangeEventViewModel, BASE(AbstractStorePageViewModel))
DESCRIBE(StorePageHordeEventViewModel, BASE(AbstractStorePageViewModel))
DESCRIBE(StorePageMysteryBoxesViewModel, BASE(AbstractStorePageViewModel))
DESCRIBE(StorePagePersistentTokenViewModel, BASE(AbstractStorePageViewModel))
DESCRIBE(StorePageQueueBoxesViewModel, BASE(AbstractStorePageViewModel))

std::shared_ptr<TaskViewModel> StorePageDailyDealsViewModel::FindUpdateTimer() const {
    const List<StoreProductId> ids = GetCategoryProducts();
    return ids.IsEmpty() ? nullptr
                         : store->GetTimer(ids[0], store->catalog().GetProductRef(ids[0])->visualRef->timerTask);
}

} // namespace Kvd::Store::View
