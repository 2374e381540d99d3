#include "Screens/TopBar/InventoryBarViewModel.h"

namespace Kvd::TopBar::View {

DESCRIBE(InventoryBarItemViewModel, BASE(Mvvm::IVersioned) PROPERTIES(inventoryItem, isRedirectButtonVisible)
                                        ACTIONS(OnRedirectButton) IMMUTABLE(inventoryItem))
DESCRIBE(InventoryBarViewModel, PROPERTIES(items) IMMUTABLE(items))

static List<AdditionalInventoryBarItem> FindItems(const TopBarConfiguration& configuration) {
    List<AdditionalInventoryBarItem> items;
    if (configuration.inventoryBarItemsSource)
        items.AddRange(configuration.inventoryBarItemsSource->additionalInventoryBarItems()->additionalTopBarItems());
    if (configuration.topBarConfigurationRef)
        for (const Ref<InventoryRef> currency : configuration.topBarConfigurationRef->currencyRefsList)
            items.Add({currency});
    return items;
}

InventoryBarViewModel::InventoryBarViewModel(const DialogsStack& stack,
    std::shared_ptr<TopBarConfigurationService> configurations,
    std::shared_ptr<InventoryBarItemViewModelFactory> makeItem)
    : items(decltype(items)::element_type::Create(
          [=] { return FindItems(configurations->GetCurrentConfiguration(stack)); },
          [=](const AdditionalInventoryBarItem& item) { return (*makeItem)(item); },
          Mvvm::Versioned::Combine(
              [=]() -> auto& { return configurations->GetCurrentConfiguration(stack).versions; }))) {}

} // namespace Kvd::TopBar::View
