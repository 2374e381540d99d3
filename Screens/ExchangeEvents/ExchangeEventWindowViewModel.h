/*
 * Offers the views one window over an exchange event, with flags and content for each tab. The
 * content getters go through tab(), so they give what belongs to the shown tab and null otherwise.
 * The chest commands all start from selectedChestIndex and pass through HasChest, which keeps the
 * selection in range. Since reading may update the mutable fields, even const getters are not free
 * of writes.
 */
#pragma once
#include "Screens/Advertising/InterstitialViewModel.h"
#include "Screens/ExchangeEvents/ExchangeEventViewModel.h"
#include "Screens/ExchangeEvents/ShowExchangeEventDialogs.h"
#include "Shell/Dialogs/AdditionalInventoryBarItems.h"

namespace Kvd::ExchangeEvents::Presentation {

// The event's window with its four tabs. It closes by itself when the event ends.
class ExchangeEventWindowViewModel final : public Ibo::UI::RootDialog<>,
                                           public Mvvm::IVersioned,
                                           public Ibo::UI::Root::IAdditionalInventoryBarItemsSource {
public:
    using Tab = ExchangeEventWindowTab;
    using BarItems = std::shared_ptr<Ibo::UI::Root::IAdditionalInventoryBarItemsViewModel>;

    ExchangeEventWindowViewModel(ExchangeEventId id, std::shared_ptr<MetaNavigator> navigator,
        const ExchangeEventViewModelFactory& makeEvent, ShowExchangeEventRules showRules,
        const Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider& makeBarItems,
        std::shared_ptr<MetaModel> meta);

    // The sum changes when one of its parts rises: 2 + 10 + 5 gives 17, and a switch of tabs makes
    // it 18. The own counter is needed because neither the event nor the navigator knows of the
    // selected tab and chest.
    int32_t version() const override { return _version + exchangeEvent->version() + _navigator->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    // Goes by isInactive, while the popup closes as soon as isActive is lost. So the window can
    // stay open in a phase that is neither.
    bool closeRequested() const override { return RootDialog::closeRequested() || exchangeEvent->isInactive(); }
    void SetClosed() override;
    BarItems additionalInventoryBarItems() const override { return _barItems; }

    void ShowRules() const { _showRules(exchangeEvent->exchangeEventId, {}).Detach(); }

    // The exchange takes the place of an offers tab that is hidden.
    Tab tab() const;
    void tab(Tab value);
    // This and the next three compare with tab(), not with _tab, so they already see the fallback
    // from hidden offers.
    bool isTabQuests() const { return tab() == Tab::Quests; }
    bool isTabExchange() const { return tab() == Tab::Exchange; }
    bool isTabChests() const { return tab() == Tab::Chests; }
    bool isTabOffers() const { return tab() == Tab::Offers; }
    void ShowTabQuests() { tab(Tab::Quests); }
    void ShowTabExchange() { tab(Tab::Exchange); }
    void ShowTabChests() { tab(Tab::Chests); }
    void ShowTabOffers() { tab(Tab::Offers); }
    // Asks about the exchange tab whichever tab is shown, so its button can be marked from the
    // others.
    bool isTabExchangeHighlighted() const {
        return _navigator->IsElementHighlighted(UIElementIdFactory::ExchangeEventWindowTab(Tab::Exchange));
    }

    // Each is none unless its tab is shown.
    std::shared_ptr<IStorePageViewModel> exchangeStorePage() const {
        return isTabExchange() ? exchangeEvent->exchangeStorePage() : nullptr;
    }
    std::shared_ptr<IStorePageViewModel> offersStorePage() const {
        return isTabOffers() ? exchangeEvent->offersStorePage() : nullptr;
    }
    std::shared_ptr<QuestPoolViewModel> chestsQuestPool() const {
        return isTabChests() ? exchangeEvent->chestsQuestPool : nullptr;
    }

    // The selection follows the current chest whenever that advances. It is -1 without chests.
    int32_t selectedChestIndex() const;
    // Counts from 1 for display; the index -1 becomes 0.
    int32_t selectedChestNumber() const { return selectedChestIndex() + 1; }
    std::shared_ptr<QuestViewModel> selectedChest() const;
    // On the last of five chests the index is 4, and HasChest(5) is false.
    bool canSelectNextChest() const { return HasChest(selectedChestIndex() + 1); }
    // On the first chest, or without one, the index tested is negative and the answer is false.
    bool canSelectPreviousChest() const { return HasChest(selectedChestIndex() - 1); }
    void SelectNextChest() { SelectChest(selectedChestIndex() + 1); }
    void SelectPreviousChest() { SelectChest(selectedChestIndex() - 1); }

    const std::shared_ptr<ExchangeEventViewModel> exchangeEvent;
    const std::shared_ptr<InterstitialViewModel> interstitial;

private:
    bool HasChest(int32_t index) const {
        // The order matters: for an event that has ended, the check stops before the pool is
        // asked. The bounds also make the index fit for direct access in selectedChest.
        return !exchangeEvent->isInactive() && index >= 0 && index < exchangeEvent->chestsQuestPool->questCount();
    }
    void SelectChest(int32_t index);
    void AddCurrencyToBar();
    // Call it after _tab has its new value, as it reports that field. Assigning the new marker
    // replaces the one of the previous tab.
    void MarkTabVisible() {
        _tabMarker = _navigator->OnElementVisible(UIElementIdFactory::ExchangeEventWindowTab(_tab));
    }

    std::shared_ptr<MetaNavigator> _navigator;
    ShowExchangeEventRules _showRules;
    const BarItems _barItems;
    // Held while the window is open and released by SetClosed.
    Disposable _tabMarker;
    // Counts the player's own changes of tab and chest only.
    int32_t _version = 0;
    // Selected tab and chest; they follow the event when they are read.
    mutable Tab _tab = Tab::Quests;
    // No chest number seen yet is 0, so the first real number differs from it and sets the index;
    // until then the index stays at -1.
    mutable int32_t _chestIndex = -1, _lastChestNumber = 0;
};
DESCRIBED(ExchangeEventWindowViewModel)

using ExchangeEventWindowViewModelFactory = ViewModelFactory<ExchangeEventWindowViewModel, ExchangeEventId>;

} // namespace Kvd::ExchangeEvents::Presentation
