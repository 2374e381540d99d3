#pragma once
#include "Core/Contexts.h"
#include "Records/Abilities.h"

namespace Gameplay {

// What the choice of an ability may do to the run. It has no state of its own.
class AbilitiesLevelsInteractor final {
public:
    explicit AbilitiesLevelsInteractor(Contexts& contexts) : _contexts(contexts) {}

    // Returns the same offer until a level is taken or the offer is rerolled.
    List<Ref<AbilityLevelRef>> GetAbilityLevelsToSelectFrom() const;
    void AddAbilityLevelToPlayer(Ref<AbilityLevelRef> level) const;
    void IncreaseRerollAbilitiesTimes() const;
    bool IsRerollAbilitiesAvailable() const;
    // Returns none unless all cards may be bought at the current mastery level.
    Ref<AllAbilitiesRef> GetAllAbilitiesRef() const;
    void RemoveCurrentMasteryLevelFromAvailableForAllAbilities() const;

private:
    Contexts& _contexts;
};

} // namespace Gameplay
