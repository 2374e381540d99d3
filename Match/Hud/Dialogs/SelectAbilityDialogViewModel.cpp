#include "Hud/Dialogs/SelectAbilityDialogViewModel.h"

#include "Core/ServiceLocator.h"

namespace Gameplay {

namespace Abilities = Kvd::Features::Gameplay::Abilities;

DESCRIBE(SelectAbilityDialogViewModel,
    INTERFACES(Kvd::Ibo::UI::IRootDialogNoRxViewModel, Kvd::Ibo::UI::ICustomBackButtonHandler) PROPERTIES(caption,
        abilities, haveAbilities, canTakeAllAbilities, canBuyAllAbilities, canBuyReroll, rerollForAdsViewModel,
        allAbilitiesForAdsViewModel) ACTIONS(Close, TakeAllAbilities, RerollForAds, AllAbilitiesForAds))

SelectAbilityDialogViewModel::SelectAbilityDialogViewModel(AbilitySelectionMode mode,
    const Abilities::SelectAbilityDialogParameters& parameters, std::shared_ptr<IAbilitiesLevelsInteractor> interactor,
    std::shared_ptr<ILocalization> localization, SingletonContext* match)
    : _abilitiesInteractor(std::move(interactor)), _localization(std::move(localization)), _match(match), _mode(mode),
      _isMedic(parameters.caption == Abilities::SelectAbilityDialogCaption::Medic) {
    DrawOffer();
    if (_match && !canTakeAllAbilities() && !_isMedic) FindAdvertOffers();
}

bool SelectAbilityDialogViewModel::closeRequested() const {
    return RootDialog::closeRequested() || (_closeTime && Application::Get().GetTime().unscaled >= *_closeTime);
}

LocalizedStringId SelectAbilityDialogViewModel::caption() const {
    return LocalizedStringId(canTakeAllAbilities() ? "LID_ABILITIES_ALL"
                             : _isMedic            ? "LID_ABILITIES_MEDIC"
                                                   : "LID_ABILITIES_CHOOSE");
}

void SelectAbilityDialogViewModel::DrawOffer() {
    _result.offered = _abilitiesInteractor->GetAbilityLevelsToSelectFrom();
    std::vector<std::shared_ptr<AbilityLevelViewModel>> cards;
    for (const Ref<AbilityLevelRef> level : _result.offered) {
        AbilityLevelViewModel& card =
            *cards.emplace_back(std::make_shared<AbilityLevelViewModel>(level, *_localization));
        card.isHighlighted = canTakeAllAbilities();
        card.onClick = [this, level] { canTakeAllAbilities() ? TakeAllAbilities() : Take({level}); };
    }
    abilities = MakeFixedCollection(std::move(cards));
}

void SelectAbilityDialogViewModel::FindAdvertOffers() {
    SingletonContext& singleton = *_match;
    if (const auto all = _abilitiesInteractor->GetAllAbilitiesRef())
        _allProduct = StoreProductInteractor::FindOffer(singleton, all->storeProductRef);
    const auto reroll = singleton.services().gameplayCommonRef->rerollForAds;
    if (!_allProduct && reroll && _abilitiesInteractor->IsRerollAbilitiesAvailable())
        _rerollProduct = StoreProductInteractor::FindOffer(singleton, reroll->adsProductRef);
}

void SelectAbilityDialogViewModel::Take(const List<Ref<AbilityLevelRef>>& levels) {
    constexpr double highlightDuration = 0.45; // seconds
    if (_closeTime || _isBuying) return;
    _closeTime = Application::Get().GetTime().unscaled + highlightDuration;
    _result.selected.AddRange(levels);
    for (const auto& card : *abilities) {
        card->isHighlighted = _result.selected.Contains(card->abilityLevelRef);
        card->isDismissed = !card->isHighlighted;
    }
    for (const Ref<AbilityLevelRef> level : _result.selected) _abilitiesInteractor->AddAbilityLevelToPlayer(level);
}

Async<> SelectAbilityDialogViewModel::Buy(
    std::optional<StoreProductInteractor::Offer> product, Async<> (SelectAbilityDialogViewModel::*grant)()) {
    if (!product || _closeTime || std::exchange(_isBuying, true)) co_return;
    const Disposable done([this] { _isBuying = false; });
    if (!co_await StoreProductInteractor::PurchaseAsync(*_match, product->productId)) co_return;
    _rerollProduct = _allProduct = std::nullopt;
    co_await (this->*grant)();
}

Async<> SelectAbilityDialogViewModel::Reroll() {
    constexpr double hideDuration = 0.3; // seconds
    _abilitiesInteractor->IncreaseRerollAbilitiesTimes();
    _result.rerollUsed = true;
    for (const auto& card : *abilities) card->isDismissed = true;
    co_await Application::Get().DelayUnscaled(hideDuration, _match->services().cts.Token());
    DrawOffer();
}

Async<> SelectAbilityDialogViewModel::ShowAllAbilities() {
    _abilitiesInteractor->RemoveCurrentMasteryLevelFromAvailableForAllAbilities();
    _mode = AbilitySelectionMode::All;
    for (const auto& card : *abilities) card->isHighlighted = true;
    co_return;
}

} // namespace Gameplay
