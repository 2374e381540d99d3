#include "Screens/TopBar/InventoryBarViewModel.h"

namespace Kvd::TopBar::View {

DESCRIBE(InventoryBarItemViewModel, BASE(Mvvm::IVersioned) PROPERTIES(inventoryItem, isRedirectButtonVisible)
                                        ACTIONS(OnRedirectButton) IMMUTABLE(inventoryItem))
DESCRIBE(InventoryBarViewModel, PROPERTIES(items) IMMUTABLE(items))

static List<AdditionalInventoryBarItem> FindItems(const TopBarConfiguration& configuration, OwnScope scope) {
    List<AdditionalInventoryBarItem> items;
    if (configuration.inventoryBarItemsSource)
        items.AddRange(configuration.inventoryBarItemsSource->additionalInventoryBarItems()->additionalTopBarItems());
    const Ref<TopBarConfigurationRef> record = configuration.topBarConfigurationRef;
    if (!record) return items;
    for (const Ref<InventoryRef> currency : record->currencyRefsList) {
        if (record->currencyRedirectEnabled.Contains(currency))
            items.Add({currency, scope->Resolve<Ibo::UI::Root::InventoryBarRedirectAvailable>("default"),
                scope->Resolve<Ibo::UI::Root::InventoryBarRedirectDelegate>("default")});
        else
            items.Add({currency});
    }
    return items;
}

InventoryBarViewModel::InventoryBarViewModel(const DialogsStack& stack,
    std::shared_ptr<TopBarConfigurationService> configurations,
    std::shared_ptr<InventoryBarItemViewModelFactory> makeItem, OwnScope scope)
    : items(decltype(items)::element_type::Create(
          [=] { return FindItems(configurations->GetCurrentConfiguration(stack), scope); },
          [=](const AdditionalInventoryBarItem& item) { return (*makeItem)(item); },
          Mvvm::Versioned::Combine(
              [=]() -> auto& { return configurations->GetCurrentConfiguration(stack).versions; }))) {}

} // namespace Kvd::TopBar::View
