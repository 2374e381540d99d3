/*
 * Gives additional charges to the skills that a buff names, or to all skills with a charger when
 * it names none, and takes them back when the sign is negative.
 */
#include "Match/Components/SkillBuffs.h"
#include "Match/Components/Skills.h"
#include "Match/Modifiers/BuffSystem.h"
#include "Match/Modifiers/Filters.h"

namespace Gameplay::ECS::Systems {

namespace {

struct SkillChargesBuffSystem final : ReversibleBuffSystem<SkillChargesBuffComponent> {
    using ReversibleBuffSystem::ReversibleBuffSystem;

    void Change(const SkillChargesBuffComponent& buff, int32_t sign) override {
        for (const GameEntity skill : _skills) {
            if (!IsEntityFit(buff.skillChargeRefs, skill.Get<SkillComponent>().skillRef)) continue;
            auto& charger = skill.Get<ChargerComponent>();
            // Both numbers move together, so the count of missing charges stays the same: with one
            // charge more, 1 of 2 becomes 2 of 3.
            charger.maxCharges += sign * buff.charges;
            charger.currentCharges += sign * buff.charges;
        }
    }

private:
    const GameGroup _skills = _contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent>>();
};
const MatchSystem<SkillChargesBuffSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
