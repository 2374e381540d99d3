#pragma once
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/CallToAction/CallToActionViewModel.h"

namespace Kvd::Features::Store::CallToAction::Presentation {

// A call to action that offers one product for an advert. Its buy button makes the purchase.
class WatchAdActionViewModel final : public ICallToActionViewModel {
public:
    // Throws when the catalogue lacks the product.
    WatchAdActionViewModel(Ref<WatchAdActionRef> action, std::shared_ptr<IStoreViewModelsFactory> store);

    int32_t version() const override { return buttonBuy->version(); }
    bool CanPerform() const override { return buttonBuy->canBuy(); }
    void Perform() override {}
    Ref<CallToActionRef> callToActionRef() const override { return watchAdActionRef; }

    const Ref<WatchAdActionRef> watchAdActionRef;
    std::shared_ptr<StoreBuyButtonViewModel> buttonBuy;
};
DESCRIBED(WatchAdActionViewModel)

} // namespace Kvd::Features::Store::CallToAction::Presentation
