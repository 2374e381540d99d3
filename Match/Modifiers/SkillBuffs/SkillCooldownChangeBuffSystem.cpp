#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/Filters.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Records/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

struct SkillCooldownChangeBuffSystem final : ReversibleBuffSystem<SkillCooldownChangeBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const SkillCooldownChangeBuffComponent& buff, int32_t sign) override {
        for (const GameEntity skill : _skills) {
            const Ref<SkillRef> record = skill.Get<SkillComponent>().skillRef;
            if (IsEntityFit(buff.skillRefs, record))
                skill.Get<ChargerComponent>().chargeDuration +=
                    sign * (buff.seconds + record->chargeDuration * buff.durationDeltaCoef);
        }
    }

private:
    const GameGroup _skills = _contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent>>();
};
const MatchSystem<SkillCooldownChangeBuffSystem> skillCooldownChangeBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
