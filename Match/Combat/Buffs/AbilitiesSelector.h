#pragma once
#include "Core/Contexts.h"
#include "Records/Abilities.h"
#include "Rules/Numbers/SystemRandomGenerator.h"

namespace Kvd::Features::Gameplay::Abilities {

// The weights of the tags that one slot of an offer draws from.
using SlotTags = Map<Ref<AbilityTagRef>, float>;

// Draws the ability levels that the player may choose from. The same arguments always give the same offer.
class AbilitiesSelector {
public:
    explicit AbilitiesSelector(std::vector<Ref<AbilityLevelRef>> allLevels) : _allLevels(std::move(allLevels)) {}

    // Returns at most one level for each slot, in their order. Declined levels fill only slots that nothing else fits.
    // `usage` holds the limited modifiers that have fired.
    List<Ref<AbilityLevelRef>> GetAbilities(std::span<const SlotTags* const> slots,
        const List<Ref<AbilityLevelRef>>& chosen, const List<Ref<AbilityLevelRef>>& declined,
        const List<Ref<SkillRef>>& skills, const Map<Ref<ModifierRef>, int32_t>& usage, int32_t categoryLimit,
        IRandomGenerator& generator) const;

private:
    std::vector<Ref<AbilityLevelRef>> _allLevels;
};

// Returns an index with a chance in proportion to its weight; any index when all are 0. Throws for no weights, or for
// a negative one.
size_t GetWeightedRandomIndex(std::span<const float> weights, IRandomGenerator& generator);

// Returns the offer for the current room, or one with as many abilities of a tag. It follows from the run's seed, the
// room, the rerolls, earlier choices and declined abilities.
List<Ref<AbilityLevelRef>> GetAbilityOffer(SingletonContext& singleton, Ref<AbilityTagRef> tag = nullptr);

} // namespace Kvd::Features::Gameplay::Abilities
