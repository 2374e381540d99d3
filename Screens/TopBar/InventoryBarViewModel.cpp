#include "Screens/TopBar/InventoryBarViewModel.h"

#include "Records/Currencies.h"
#include "Records/GameConfig.h"
#include "Records/Heroes.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Store/IStoreModel.h"

namespace Kvd::TopBar::View {

DESCRIBE(InventoryBarItemViewModel, BASE(Mvvm::IVersioned) PROPERTIES(inventoryItem, isRedirectButtonVisible)
                                        ACTIONS(OnRedirectButton) IMMUTABLE(inventoryItem))
DESCRIBE(InventoryBarViewModel, PROPERTIES(items) IMMUTABLE(items))

using Ibo::UI::Root::InventoryBarRedirectAvailable, Ibo::UI::Root::InventoryBarRedirectDelegate;

static bool IsEnergyOrForSale(OwnScope scope, Ref<InventoryRef> item, StoreCategory category) {
    return item == scope->Resolve<MetaModel>()->rules.configRef.currencyEnergy ||
           scope->Resolve<IStoreModel>()->GetProductByReward(item, category);
}

static bool CanLeadToMoreOf(OwnScope scope, Ref<InventoryRef> item) {
    if (item.As<HeroPartRef>()) return !item->retrievePlaces.IsEmpty() && scope->TryResolve<ShowFindIn>();
    return IsEnergyOrForSale(scope, item, StoreCategory::None);
}

// The check for the currencies that the configuration of a window lists.
static bool IsSoldForTopBar(OwnScope scope, Ref<InventoryRef> item) {
    return IsEnergyOrForSale(scope, item, StoreCategory::Currency) ||
           IsEnergyOrForSale(scope, item, StoreCategory::HordeEvent);
}

// Parts of heroes, and what the till doesn't sell, are found in other places.
static void LeadToMoreOf(OwnScope scope, Ref<InventoryRef> item) {
    if (item == scope->Resolve<MetaModel>()->rules.configRef.currencyEnergy)
        (*scope->Resolve<Ibo::UI::Meta::ShowEnergyStore>())(item, "LID_ENERGY_STORE_TITLE_COMMON", {}).Detach();
    else if (!item->retrievePlaces.IsEmpty() &&
             (item.As<HeroPartRef>() ||
                 !scope->Resolve<IStoreModel>()->GetProductByReward(item, StoreCategory::Currency)))
        (*scope->Resolve<ShowFindIn>())(item, false).Detach();
    else
        scope->Resolve<INavigationInteractor>()->NavigateTo(
            {.page = MainPages::Store, .rewardItemRef = item, .category = StoreCategory::Currency});
}

static const MetaScopeEntry inventoryBarRedirectRegistration([](Jub::DI::IScopeConfiguration& scope) {
    const auto makeCheck = [](auto check) {
        return [check](Jub::DI::IScope& services) {
            return InventoryBarRedirectAvailable(std::bind_front(check, OwnScope(services)));
        };
    };
    const auto makeRedirect = [](Jub::DI::IScope& services) {
        return InventoryBarRedirectDelegate(std::bind_front(LeadToMoreOf, OwnScope(services)));
    };
    scope.Share<InventoryBarRedirectAvailable>("default", makeCheck(CanLeadToMoreOf));
    scope.Share<InventoryBarRedirectAvailable>("sold", makeCheck(IsSoldForTopBar));
    scope.Share<InventoryBarRedirectDelegate>("default", makeRedirect);
});

static List<AdditionalInventoryBarItem> FindItems(const TopBarConfiguration& configuration, OwnScope scope) {
    List<AdditionalInventoryBarItem> items;
    if (configuration.inventoryBarItemsSource)
        items.AddRange(configuration.inventoryBarItemsSource->additionalInventoryBarItems()->additionalTopBarItems());
    const Ref<TopBarConfigurationRef> record = configuration.topBarConfigurationRef;
    if (!record) return items;
    for (const Ref<InventoryRef> currency : record->currencyRefsList)
        if (record->currencyRedirectEnabled.Contains(currency))
            items.Add({currency, scope->Resolve<InventoryBarRedirectAvailable>("sold"),
                scope->Resolve<InventoryBarRedirectDelegate>("default")});
        else
            items.Add({currency});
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
