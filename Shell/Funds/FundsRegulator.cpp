#include "Shell/Funds/FundsRegulator.h"

#include "Exchange/ExchangeRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "Records/GameConfig.h"
#include "Rules/MetaScopeEntry.h"
#include "Shell/Common/Hints.h"
#include "Shell/Funds/InsufficientFundsDialogViewModel.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Store/IStoreModel.h"
#include "Store/StoreUIModel.h"
#include "Text/Format.h"

namespace Kvd::Ibo::UI::Meta {

static const MetaScopeEntry fundsRegulatorRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<IFundsRegulator>(); });

bool FundsRegulator::Check(const InventoryItemsPrice& price) const {
    InventoryTakeReport report;
    _meta->rules.inventory.FillDetailedTakeReport(price, report);
    return report.missingItems().IsEmpty();
}

bool FundsRegulator::TryShowInsufficientFunds(const InventoryItemsPrice& price) const {
    if (Check(price)) return false;
    ShowInsufficientFunds(price);
    return true;
}

void FundsRegulator::ShowInsufficientFunds(const InventoryItemsPrice& price) const {
    List<InventoryItemCountPair> missing;
    InventoryItemsPrice located;
    for (const InventoryItemCountPair& pair : price.GetItems()) {
        if (_meta->rules.inventory.CanTake(pair.item, pair.count)) continue;
        missing.Add(pair);
        if (!pair.item->retrievePlaces.IsEmpty()) located.items.Add(pair.item, pair.count);
    }
    if (located.Count() > 0 && TryShow<ShowMissingItems>(std::move(located))) return;

    const auto texts = _scope->Resolve<ILocalization>();
    String names = "";
    for (const InventoryItemCountPair& pair : missing) {
        if (TryShowSourceOf(pair, price)) return;
        const String name = texts->GetStringSafe(UIEntityUtils::GetLidName(pair.item));
        if (!name.IsNullOrEmpty()) names = names.IsNullOrEmpty() ? name : names + ", " + name;
    }
    (*_scope->Resolve<ShowTextHint>())(names.IsNullOrEmpty()
                                           ? texts->GetStringSafe("LID_INSUFFICIENT_FUNDS")
                                           : Format(texts->GetStringSafe("LID_INSUFFICIENT_ITEMS"), names));
}

bool FundsRegulator::TryShowSourceOf(const InventoryItemCountPair& missing, const InventoryItemsPrice& price) const {
    const GameConfigRef& config = _meta->rules.configRef;
    InventoryItemsPrice single = InventoryItemsPrice::Create(missing.item, missing.count);
    if (_meta->rules.Get<ExchangeRules>().CanExchange(single))
        return TryShow<Meta::ShowInsufficientFunds>(price.Clone());
    if (IsHordeEventEnergy(missing.item)) {
        _scope->Resolve<IStoreUIModel>()->OnInsufficientEnergyHordeEvent();
        return TryShow<ShowHordeEventEnergyStore>(missing.item);
    }
    if (missing.item == config.currencyEnergy)
        return TryShow<ShowEnergyStore>(missing.item, LocalizedStringId("LID_ENERGY_STORE_TITLE_RUN_OUT"));
    return config.insufficientFundsCurrencies.Contains(missing.item) &&
           TryShow<Meta::ShowInsufficientFunds>(std::move(single));
}

bool FundsRegulator::IsHordeEventEnergy(Ref<InventoryRef> item) const {
    const auto& events = _meta->rules.Get<HordeEventRules>();
    const List<HordeEventId> active = events.GetActiveEvents();
    return !active.IsEmpty() && item == events.GetEnergyCurrencyRef(active[0]);
}

void FundsRegulator::ShowStoreFor(Ref<InventoryRef> item) const {
    if (item == _meta->rules.configRef.currencyEnergy)
        TryShow<ShowEnergyStore>(item, LocalizedStringId("LID_ENERGY_STORE_TITLE_RUN_OUT"));
    else
        _scope->Resolve<INavigationInteractor>()->NavigateTo(
            {.page = MainPages::Store, .rewardItemRef = item, .separateDialog = true});
}

bool FundsRegulator::IsFreeInStore(Ref<InventoryRef> item) const {
    const auto store = _scope->Resolve<IStoreModel>();
    const bool isEnergy = item == _meta->rules.configRef.currencyEnergy;
    const auto product = store->GetProductByReward(item, isEnergy ? StoreCategory::Energy : StoreCategory::None);
    if (!product || store->CanBuy(*product) != CanBuyErrorCode::None) return false;
    const Ref<PriceBaseRef> price = store->catalogRules().GetPrice(*product);
    return price.As<FreePriceRef>() || price.As<AdsPriceRef>();
}

} // namespace Kvd::Ibo::UI::Meta
