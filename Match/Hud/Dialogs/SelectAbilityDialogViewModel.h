#pragma once
#include "Core/Events/SelectAbilityDialogParameters.h"
#include "Core/RunData/EcsEvents.h"
#include "Hud/Dialogs/AbilitiesLevelsInteractor.h"
#include "Hud/Dialogs/AbilityLevelViewModel.h"
#include "Hud/Dialogs/StoreProductInteractor.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Gameplay {

// Offers ability levels, and grants the chosen one, or all of them, once.
class SelectAbilityDialogViewModel final : public Kvd::Ibo::UI::RootDialog<>,
                                           public Kvd::Ibo::UI::ICustomBackButtonHandler {
public:
    // Makes the dialog's view model. Nothing is offered for adverts when there is no match.
    SelectAbilityDialogViewModel(AbilitySelectionMode mode,
        const Kvd::Features::Gameplay::Abilities::SelectAbilityDialogParameters& parameters,
        std::shared_ptr<IAbilitiesLevelsInteractor> interactor, std::shared_ptr<ILocalization> localization,
        SingletonContext* match);

    Kvd::Ibo::UI::DialogsStack dialogsStack() const override { return Kvd::Ibo::UI::DialogsStack::dialogs; }
    bool OnBackButtonPressed() override { return true; }
    bool closeRequested() const override;

    LocalizedStringId caption() const;
    bool haveAbilities() const { return _result.offered.Count() > 0; }
    bool canTakeAllAbilities() const { return _mode == AbilitySelectionMode::All; }
    bool canBuyAllAbilities() const { return _allProduct.has_value(); }
    bool canBuyReroll() const { return _rerollProduct.has_value(); }
    auto rerollForAdsViewModel() const { return _rerollProduct ? _rerollProduct->price : nullptr; }
    auto allAbilitiesForAdsViewModel() const { return _allProduct ? _allProduct->price : nullptr; }
    // Moves the result out, once the dialog has closed.
    SelectAbilityDialogResult TakeResult() { return std::move(_result); }

    void TakeAllAbilities() { Take(_result.offered); }
    void RerollForAds() { Buy(_rerollProduct, &SelectAbilityDialogViewModel::Reroll).Detach(); }
    void AllAbilitiesForAds() { Buy(_allProduct, &SelectAbilityDialogViewModel::ShowAllAbilities).Detach(); }

    TaskScope& GetTaskScope() const { return _tasks; }

    CollectionOf<AbilityLevelViewModel> abilities;

private:
    void DrawOffer();
    void FindAdvertOffers();
    void Take(const List<Ref<AbilityLevelRef>>& levels);
    Async<> Buy(std::optional<StoreProductInteractor::Offer> product, Async<> (SelectAbilityDialogViewModel::*grant)());
    Async<> Reroll();
    Async<> ShowAllAbilities();

    const std::shared_ptr<IAbilitiesLevelsInteractor> _abilitiesInteractor;
    const std::shared_ptr<ILocalization> _localization;
    SingletonContext* const _match;
    AbilitySelectionMode _mode;
    const bool _isMedic;
    SelectAbilityDialogResult _result;
    std::optional<StoreProductInteractor::Offer> _rerollProduct, _allProduct;
    std::optional<double> _closeTime; // unscaled; set by the choice
    bool _isBuying = false;
    mutable TaskScope _tasks;
};
DESCRIBED(SelectAbilityDialogViewModel)

} // namespace Gameplay
