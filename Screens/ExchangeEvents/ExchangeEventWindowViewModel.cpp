/*
 * Keeps the state of the event's window: the shown tab, the selected chest and the event's
 * currency in the inventory bar. Tab and chest are corrected when they are read, because the event
 * can change under an open window. Changes by the player go through the tab setter and
 * SelectChest, which raise _version. SetClosed undoes what the constructor set up.
 */
#include "Screens/ExchangeEvents/ExchangeEventWindowViewModel.h"

#include "Records/Currencies.h"

namespace Kvd::ExchangeEvents::Presentation {

DESCRIBE(ExchangeEventWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(isTabQuests, isTabExchange, isTabChests,
        isTabOffers, isTabExchangeHighlighted, exchangeStorePage, offersStorePage, chestsQuestPool, selectedChestNumber,
        selectedChest, canSelectNextChest, canSelectPreviousChest, exchangeEvent, interstitial) ACTIONS(ShowRules,
        ShowTabQuests, ShowTabExchange, ShowTabChests, ShowTabOffers, SelectNextChest, SelectPreviousChest)
        VOLATILE(isTabExchangeHighlighted))

ExchangeEventWindowViewModel::ExchangeEventWindowViewModel(ExchangeEventId id, std::shared_ptr<MetaNavigator> navigator,
    const ExchangeEventViewModelFactory& makeEvent, ShowExchangeEventRules showRules,
    const Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider& makeBarItems, std::shared_ptr<MetaModel> meta)
    : exchangeEvent(makeEvent(id)), interstitial(std::make_shared<InterstitialViewModel>(std::move(meta))),
      _navigator(std::move(navigator)), _showRules(std::move(showRules)), _barItems(makeBarItems()) {
    AddCurrencyToBar();
    MarkTabVisible();
}

// The redirect refers to this window, so SetClosed removes the item again.
void ExchangeEventWindowViewModel::AddCurrencyToBar() {
    using namespace Ibo::UI::Root;
    // The bar offers a way to more currency only while there are offers or something to claim.
    const auto canGetMore = [event = exchangeEvent](Ref<InventoryRef>) {
        return event->isOffersTabVisible() || event->canClaimAnyTaskOrChest();
    };
    // Offers go first; without them the player is sent to the quests.
    const auto leadToMore = [this](Ref<InventoryRef>) {
        tab(exchangeEvent->isOffersTabVisible() ? Tab::Offers : Tab::Quests);
    };
    _barItems->Add(exchangeEvent->exchangeEventRef->exchangeCurrencyRef,
        std::make_shared<InventoryBarRedirectAvailable>(canGetMore),
        std::make_shared<InventoryBarRedirectDelegate>(leadToMore));
}

void ExchangeEventWindowViewModel::SetClosed() {
    _tabMarker.Dispose();
    _barItems->Clear();
    RootDialog::SetClosed();
}

ExchangeEventWindowTab ExchangeEventWindowViewModel::tab() const {
    // The fallback is written back, so the window stays on the exchange even if the offers appear
    // again later.
    if (_tab == Tab::Offers && !exchangeEvent->isOffersTabVisible()) _tab = Tab::Exchange;
    return _tab;
}

void ExchangeEventWindowViewModel::tab(Tab value) {
    // Choosing the tab that is already set changes nothing, so neither the version nor the marker
    // is touched.
    if (std::exchange(_tab, value) == value) return;
    _version++;
    MarkTabVisible();
}

int32_t ExchangeEventWindowViewModel::selectedChestIndex() const {
    const int32_t number = exchangeEvent->chestsQuestPool->currentSequenceQuestNumber();
    // A new current number resets the selection; an unchanged one leaves the player's choice. When
    // the number goes from 3 to 4 the index becomes 3, and if the player then steps back to 2, it
    // stays 2 until the number changes again.
    if (std::exchange(_lastChestNumber, number) != number) _chestIndex = number - 1;
    return _chestIndex;
}

std::shared_ptr<QuestViewModel> ExchangeEventWindowViewModel::selectedChest() const {
    const int32_t index = selectedChestIndex();
    return HasChest(index) ? (*exchangeEvent->chestsQuestPool->orderedQuests)[index] : nullptr;
}

// Callers get their index from selectedChestIndex, which first takes note of the current number.
// Without that, the next read could overwrite the choice made here.
void ExchangeEventWindowViewModel::SelectChest(int32_t index) {
    // With five chests an index of 5 is refused, so a step past either end does nothing.
    if (!HasChest(index)) return;
    _chestIndex = index;
    _version++;
}

} // namespace Kvd::ExchangeEvents::Presentation
