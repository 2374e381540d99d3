#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/Filters.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

struct SkillCooldownResetBuffSystem final : BuffSystem<SkillCooldownResetBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity, const SkillCooldownResetBuffComponent& buff) override {
        for (const GameEntity skill : _skills) {
            if (!IsEntityFit(buff.skillRefs, skill.Get<SkillComponent>().skillRef)) continue;
            auto& charger = skill.Get<ChargerComponent>();
            charger.currentCharges = std::min(charger.currentCharges + buff.chargesCount, charger.maxCharges);
            if (charger.currentCharges == charger.maxCharges) charger.chargePassed = 0;
        }
    }

private:
    const GameGroup _skills = _contexts.game.GetGroup<AllOf<SkillComponent, ChargerComponent>>();
};
const MatchSystem<SkillCooldownResetBuffSystem> skillCooldownResetBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
