#pragma once
#include "Core/Contexts.h"
#include "Records/Abilities.h"

namespace Gameplay {

// What the choice of an ability may do to the run.
struct IAbilitiesLevelsInteractor {
    virtual ~IAbilitiesLevelsInteractor() = default;

    // Deals an offer. Until an ability is kept, the next offers have other cards, as long as there are any.
    virtual List<Ref<AbilityLevelRef>> GetAbilityLevelsToSelectFrom() const = 0;
    virtual void AddAbilityLevelToPlayer(Ref<AbilityLevelRef> level) const = 0;
    virtual void IncreaseRerollAbilitiesTimes() const = 0;
    virtual bool IsRerollAbilitiesAvailable() const = 0;
    // Returns none unless all cards may be bought at the current mastery level.
    virtual Ref<AllAbilitiesRef> GetAllAbilitiesRef() const = 0;
    virtual void RemoveCurrentMasteryLevelFromAvailableForAllAbilities() const = 0;
};

// Works on a match, and has no state of its own.
class AbilitiesLevelsInteractor final : public IAbilitiesLevelsInteractor {
public:
    // It offers abilities of the tag, or those of the room.
    explicit AbilitiesLevelsInteractor(Contexts& contexts, Ref<AbilityTagRef> tag = nullptr)
        : _contexts(contexts), _tag(tag) {}

    List<Ref<AbilityLevelRef>> GetAbilityLevelsToSelectFrom() const override;
    void AddAbilityLevelToPlayer(Ref<AbilityLevelRef> level) const override;
    void IncreaseRerollAbilitiesTimes() const override;
    bool IsRerollAbilitiesAvailable() const override;
    Ref<AllAbilitiesRef> GetAllAbilitiesRef() const override;
    void RemoveCurrentMasteryLevelFromAvailableForAllAbilities() const override;

private:
    Contexts& _contexts;
    const Ref<AbilityTagRef> _tag;
};

} // namespace Gameplay
