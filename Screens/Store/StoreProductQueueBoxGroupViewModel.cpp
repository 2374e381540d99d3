#include "Screens/Store/StoreProductQueueBoxGroupViewModel.h"

#include "Armory/ArmoryRules.h"
#include "Records/Armory.h"
#include "Scene/Application.h"
#include "Shell/Blockers/MetaScreenLocker.h"

namespace Kvd::Store::View {

DESCRIBE(StoreProductQueueBoxRewardViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(item, itemInfoButton, isAvailable, isJustDropped))
DESCRIBE(StoreProductQueueBoxGroupViewModel,
    INTERFACES(IStoreProductViewModel, IScreenLockerViewModel)
        PROPERTIES(currentProduct, queueBoxRewards, exoticWeapon, singleElementalWeapon, randomDropQueueRef,
            outItemsCount, existsItemsCount, totalItemsCount, onBuyPressed, onDropped))

StoreProductQueueBoxRewardViewModel::StoreProductQueueBoxRewardViewModel(
    const StoreViewModelsFactory& store, const RandomDropQueueRewardId& reward)
    : _meta(store.meta), _rules(_meta->rules.Get<RandomDropQueueRules>()), _rewardId(reward),
      item(store.GetInventoryItemCountPair(_rules.GetReward(reward).item, _rules.GetReward(reward).count)),
      itemInfoButton(store.GetRewardInfoButton(_rules.GetReward(reward).item, false)) {}

StoreProductQueueBoxGroupViewModel::StoreProductQueueBoxGroupViewModel(
    StoreFactory factory, Ref<StoreProductGroupRef> group, StoreViewModelsFactory::OnBuyProduct onBuy)
    : AbstractProductGroupViewModel(std::move(factory), group, std::move(onBuy)),
      randomDropQueueRef(store->GetQueueOf(*Shown()->productRef())),
      queueBoxRewards(Collection<StoreProductQueueBoxRewardViewModel>::element_type::Create(
          [this] { return _queues.GetRewards(_queueId); },
          [this](const RandomDropQueueRewardId& reward) { return store->GetQueueBoxReward(reward); }, store->meta)),
      _queues(store->meta->rules.Get<RandomDropQueueRules>()),
      _queueId(_queues.GetRandomDropQueueId(randomDropQueueRef)) {
    FindAdvertisedWeapon();
}

void StoreProductQueueBoxGroupViewModel::FindAdvertisedWeapon() {
    const auto makeItem = store->scope->Resolve<InventoryItemViewModelFactory>();
    if (randomDropQueueRef->exoticChaseItemRef.As<WeaponSkinRef>()) {
        exoticWeapon = (*makeItem)(randomDropQueueRef->exoticChaseItemRef);
        return;
    }
    List<Ref<InventoryRef>> elemental = randomDropQueueRef->dropItems.Clone();
    elemental.RemoveIf([](Ref<InventoryRef> item) {
        return !item.As<WeaponSkinRef>() || !ArmoryRules::IsElemental(item.As<WeaponSkinRef>());
    });
    if (elemental.Count() == 1) singleElementalWeapon = (*makeItem)(elemental[0]);
}

StoreProductId StoreProductQueueBoxGroupViewModel::Pick(List<StoreProductId> products) const {
    const StoreCatalogRules& catalog = store->catalog();
    const auto positionOf = [&](StoreProductId id) {
        const Ref<StoreProductRef> product = catalog.GetProductRef(id);
        const auto list = product->catalogRef.As<StoreProductCatalogRef>();
        return list ? list->products.IndexOf(product) : -1;
    };
    products.Sort([&](StoreProductId a, StoreProductId b) { return positionOf(a) < positionOf(b); });
    const auto open = std::ranges::find_if(products, [&](StoreProductId id) { return !catalog.IsDisabled(id); });
    return open == products.end() ? products.Last() : *open;
}

void StoreProductQueueBoxGroupViewModel::OnBuy(StoreProductId productId) const {
    onBuyPressed->Invoke();
    store->openedBox = weak_from_this();
    AbstractProductGroupViewModel::OnBuy(productId);
}

void StoreProductQueueBoxGroupViewModel::ActivateScreenLocker() {
    if (!_locker) _locker = store->scope->Resolve<MetaScreenLockerProvider>()->ShowMetaScreenLocker(false, false);
    _isScreenLocked.value(true);
}

void StoreProductQueueBoxGroupViewModel::DeactivateScreenLocker() {
    _locker.reset();
    _isScreenLocked.value(false);
}

Async<> StoreProductQueueBoxGroupViewModel::PresentDrop() const {
    // Drawing the last prize fills the box again at once, and the highlight would find nothing to stop at.
    if (std::ranges::none_of(*queueBoxRewards, [](const auto& reward) { return reward->isJustDropped(); })) co_return;
    onDropped->Invoke();
    while (isScreenLocked()) co_await Application::Get().NextFrame();
}

} // namespace Kvd::Store::View
