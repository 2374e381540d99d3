#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/Filters.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

struct SkillChargesBuffSystem final : ReversibleBuffSystem<SkillChargesBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const SkillChargesBuffComponent& buff, int32_t sign) override {
        for (const GameEntity skill : _skills) {
            if (!IsEntityFit(buff.skillChargeRefs, skill.Get<SkillComponent>().skillRef)) continue;
            auto& charger = skill.Get<ChargerComponent>();
            charger.maxCharges += sign * buff.charges;
            charger.currentCharges += sign * buff.charges;
        }
    }

private:
    const GameGroup _skills = _contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent>>();
};
const MatchSystem<SkillChargesBuffSystem> skillChargesBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
