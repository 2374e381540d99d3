#pragma once
#include "Records/Prices.h"
#include "Rules/MetaModel.h"

namespace Kvd::Features::Store::Presentation {

// A product's price. Each kind has a class and a view of its own, which is the label of a buy button.
class IStorePriceViewModel : public Mvvm::IVersioned {
public:
    int32_t version() const override { return _meta->version(); }

    const Ref<PriceBaseRef> priceBaseRef;

protected:
    IStorePriceViewModel(Ref<PriceBaseRef> price, std::shared_ptr<MetaModel> meta)
        : priceBaseRef(price), _meta(std::move(meta)) {}

private:
    const std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(IStorePriceViewModel)

// Throws an ArgumentException for a price of an unknown kind.
struct StorePriceViewModelFactory : std::function<std::shared_ptr<IStorePriceViewModel>(Ref<PriceBaseRef>)> {
    using function::function;
};

} // namespace Kvd::Features::Store::Presentation

using Kvd::Features::Store::Presentation::IStorePriceViewModel;
using Kvd::Features::Store::Presentation::StorePriceViewModelFactory;
