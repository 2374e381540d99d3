#include "Hud/Dialogs/AbilitiesLevelsInteractor.h"

#include "Combat/Buffs/AbilitiesSelector.h"
#include "Combat/Buffs/Modifiers.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"

namespace Gameplay {

List<Ref<AbilityLevelRef>> AbilitiesLevelsInteractor::GetAbilityLevelsToSelectFrom() const {
    auto offer = Kvd::Features::Gameplay::Abilities::GetAbilityOffer(_contexts.singleton, _tag);
    _contexts.singleton.runData().declinedAbilities.AddRange(offer);
    return offer;
}

void AbilitiesLevelsInteractor::AddAbilityLevelToPlayer(Ref<AbilityLevelRef> level) const {
    AddAbilityLevel(_contexts, level);
}

void AbilitiesLevelsInteractor::IncreaseRerollAbilitiesTimes() const {
    _contexts.singleton.runData().IncRerollAbilitiesTimes();
}

bool AbilitiesLevelsInteractor::IsRerollAbilitiesAvailable() const {
    const int32_t limit = _contexts.singleton.options().rerollAbilitiesLimit;
    return limit == 0 || _contexts.singleton.runData().rerollAbilitiesTimes < limit;
}

Ref<AllAbilitiesRef> AbilitiesLevelsInteractor::GetAllAbilitiesRef() const {
    return _contexts.singleton.runData().GetAllAbilitiesRefForCurrentMasteryLevel();
}

void AbilitiesLevelsInteractor::RemoveCurrentMasteryLevelFromAvailableForAllAbilities() const {
    _contexts.singleton.runData().RemoveCurrentMasteryLevelFromAvailableForAllAbilities();
}

} // namespace Gameplay
