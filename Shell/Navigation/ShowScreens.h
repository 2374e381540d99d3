#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Store.h"
#include "Shell/Dialogs/DialogsStack.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Tasks/Cancellation.h"

// Functions that open the screens of features, for other features that lead the player there. A feature registers its
// own, as a rule with BindWindow. Callers use TryResolve, so that the game runs without any of them.
namespace Kvd::Ibo::UI::Meta {

#define SHOW(Name, ...)                                                                                                \
    struct Name : std::function<Async<>(__VA_ARGS__ __VA_OPT__(, ) CancellationToken token)> {                         \
        using function::function;                                                                                      \
    };

// The main pages.
SHOW(ShowLandingScreenContent)
SHOW(ShowStore, Ref<InventoryRef> rewardItemRef, StoreCategory category, bool separateDialog)
SHOW(ShowStoreProduct, StoreProductId productId, bool separateDialog)
SHOW(ShowEquipmentScreen)
SHOW(ShowTalentsScreen, std::optional<HeroId> hero)
SHOW(ShowHeroesScreen)
SHOW(ShowArmoryScreen)
SHOW(ShowTrialsWindow, std::optional<TrialsSectorId> sectorId)
SHOW(ShowLocalPlayerProfileWindow)
SHOW(ShowPlayerProfileWindow, String playerId)

// Ways to what the player lacks.
SHOW(ShowEnergyStore, Ref<InventoryRef> energy, LocalizedStringId title)
SHOW(ShowHordeEventEnergyStore, Ref<InventoryRef> energy)
SHOW(ShowMissingItems, InventoryItemsPrice price)
SHOW(ShowStoreInsufficientCurrencyWindow, Ref<InventoryRef> item, int64_t amountNeeded)

// Offers of the store.
SHOW(ShowStoreSingleProductWindow, StoreProductId productId)
SHOW(ShowOffer, Root::DialogsStack stack, StoreProductId productId)
SHOW(ShowOfferCloseConfirm, Root::DialogsStack stack, StoreProductId productId)
SHOW(ShowCVAOfferScreen, StoreProductId productId)
SHOW(ShowQueueBoxPopup, StoreProductId productId)
SHOW(ShowOfferwallPopup, StoreProductId productId)
SHOW(ShowStorePersistentTokenPopup, StoreProductId productId)
SHOW(ShowChainOfferPopup, Ref<StoreChainCatalogRef> chain)
SHOW(ShowChainOfferWindow, Ref<StoreChainCatalogRef> chain)

// Subscriptions.
SHOW(ShowSubscriptionsWindow, SubscriptionId subscription)
SHOW(ShowSubscriptionExpiredWindow, SubscriptionId subscription)
SHOW(ShowSubscriptionBenefitReward, SubscriptionId subscription)

// What the player has got, or may get.
SHOW(ShowNewHeroFanfare, HeroId hero)
SHOW(ShowNewWeaponFanfare, WeaponSkinId skin)
SHOW(ShowWeaponSkinRarityUpgradeFanfare, Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity)
SHOW(ShowMoreReward, InventoryRewards rewards, Root::DialogsStack stack)
SHOW(ShowRandomDropInfo, Ref<RandomDropCollectionRef> box)
SHOW(ShowRandomDropQueueInfo, Ref<RandomDropQueueRef> box)

// The settings, and what they lead to.
SHOW(ShowSettingsWindow)
SHOW(ShowHudCustomizationDialog)
SHOW(ShowBankSubscriptionManager)

#undef SHOW

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::ShowMoreReward;
using Kvd::Ibo::UI::Meta::ShowSettingsWindow;
using Kvd::Ibo::UI::Meta::ShowSubscriptionsWindow;
