#pragma once
#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Components/CharacterBuffs.h"

namespace Gameplay {

// The buffs that change how much a character is healed.
class HealChange {
public:
    explicit HealChange(Contexts& contexts) : _contexts(contexts) {}

    // Returns how much the target gets of a med kit or another heal, in points of health.
    float Apply(GameEntity target, float heal) const;

private:
    Contexts& _contexts;
    const CharacterBuffs<HealChangeBuffComponent> _buffs{_contexts};
};

} // namespace Gameplay
