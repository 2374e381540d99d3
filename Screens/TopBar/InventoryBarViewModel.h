#pragma once
#include "DI/OwnScope.h"
#include "Mvvm/ViewModelCollection.h"
#include "Screens/TopBar/TopBarConfigurationService.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::TopBar::View {

using Ibo::UI::Root::AdditionalInventoryBarItem;

// A currency on the top bar, and the way to more of it.
class InventoryBarItemViewModel final : public Mvvm::IVersioned {
public:
    InventoryBarItemViewModel(AdditionalInventoryBarItem item, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<InventoryItemViewModelFactory> makeItem)
        : inventoryItem((*makeItem)(item.currency)), _item(std::move(item)), _meta(std::move(meta)) {}

    int32_t version() const override { return _meta->version(); }
    bool isRedirectButtonVisible() const {
        return _item.redirectAvailableCheck ? (*_item.redirectAvailableCheck)(_item.currency)
                                            : _item.redirectDelegate != nullptr;
    }
    void OnRedirectButton() {
        if (_item.redirectDelegate) (*_item.redirectDelegate)(_item.currency);
    }

    const std::shared_ptr<IInventoryItemViewModel> inventoryItem;

private:
    AdditionalInventoryBarItem _item;
    std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(InventoryBarItemViewModel)

struct InventoryBarItemViewModelFactory
    : std::function<std::shared_ptr<InventoryBarItemViewModel>(AdditionalInventoryBarItem)> {
    using function::function;
};

// The currencies that matter for the window below: first those that it adds, then those of its configuration.
class InventoryBarViewModel final {
public:
    InventoryBarViewModel(const DialogsStack& stack, std::shared_ptr<TopBarConfigurationService> configurations,
        std::shared_ptr<InventoryBarItemViewModelFactory> makeItem, OwnScope scope);

    const std::shared_ptr<Mvvm::ViewModelCollection<std::shared_ptr<InventoryBarItemViewModel>>> items;
};
DESCRIBED(InventoryBarViewModel)

} // namespace Kvd::TopBar::View
