#pragma once
#include "Localization/Localization.h"
#include "Mvvm/ViewModelCollection.h"
#include "Records/Abilities.h"
#include "Types/Color.h"

namespace Gameplay {

// Returns a collection that never changes.
template<class T> auto MakeFixedCollection(std::vector<std::shared_ptr<T>> items) {
    return Kvd::Mvvm::ViewModelCollection<std::shared_ptr<T>>::Create(
        [items] { return items; }, Kvd::Mvvm::Versioned::immutable);
}
template<class T> using CollectionOf = std::shared_ptr<Kvd::Mvvm::ViewModelCollection<std::shared_ptr<T>>>;

struct AbilityLevelStarViewModel {
    bool filled = false;
};
DESCRIBED(AbilityLevelStarViewModel)

// One level of an ability: a card of the choice, or a row of the pause window.
struct AbilityLevelViewModel {
    AbilityLevelViewModel(Ref<AbilityLevelRef> level, const ILocalization& localization);

    bool isUpgrade() const { return haveImprovement && abilityLevelRef->order > 1; }
    void Click() {
        if (onClick) onClick();
    }

    Ref<AbilityLevelRef> abilityLevelRef;
    String name, prompt, description, improvement, icon;
    Color color; // of its rarity
    bool isLegendary = false, haveImprovement = false, isHighlighted = false;
    bool isDismissed = false; // another card was chosen, or the offer is being replaced
    CollectionOf<AbilityLevelStarViewModel> stars;
    std::function<void()> onClick;
};
DESCRIBED(AbilityLevelViewModel)

} // namespace Gameplay
