#include "Combat/Buffs/BuffSystem.h"
#include "Core/Components/Characters.h"
#include "Core/Components/SkillBuffs.h"
#include "Modifiers/VfxScale.h"

namespace Gameplay::ECS::Systems {

namespace {

struct EotVfxScaleBuffSystem final : ReversibleBuffSystem<EotVfxScaleBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const EotVfxScaleBuffComponent& buff, int32_t sign) override {
        for (const GameEntity character : _characters)
            for (const EffectOverTime& effect : character.Get<EffectOverTimeComponent>().effects)
                if (buff.effectOverTimeRefs.Contains(effect.effectOverTimeRef))
                    ChangeVfxScale(character, sign * buff.scaleSize);
    }

private:
    const GameGroup _characters = _contexts.game.GetGroup<AllOf<EffectOverTimeComponent, EffectOverTimeVFXComponent>>();
};
const MatchSystem<EotVfxScaleBuffSystem> eotVfxScaleBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
