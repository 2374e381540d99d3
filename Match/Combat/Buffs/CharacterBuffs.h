#pragma once
#include "Core/Components/Modifiers.h"
#include "Core/Contexts.h"

namespace Gameplay {

// The buffs of one kind, by their owner.
template<class Buff> class CharacterBuffs {
public:
    explicit CharacterBuffs(Contexts& contexts) : _buffs(contexts.modifiers.GetGroup<AllOf<Buff, BuffComponent>>()) {}

    // Calls for each one of the character, in order of creation, with the buff, its entity, or both.
    template<class Use> void ForEach(EntityId characterId, Use use) const {
        for (const ModifiersEntity entity : _buffs) {
            if (entity.Get<BuffComponent>().sourceEntityCharacterId != characterId) continue;
            if constexpr (std::invocable<Use, ModifiersEntity>)
                use(entity);
            else if constexpr (std::invocable<Use, Buff&, ModifiersEntity>)
                use(entity.Get<Buff>(), entity);
            else
                use(entity.Get<Buff>());
        }
    }
    float Sum(EntityId characterId, float Buff::* value) const {
        float sum = 0;
        ForEach(characterId, [&](const Buff& buff) { sum += buff.*value; });
        return sum;
    }

private:
    const ModifiersGroup _buffs;
};

} // namespace Gameplay
