#include "Core/Components/Skills.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Records/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

// Refills the charges of skills, and counts how long each has been active.
class UpdateChargersSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float dt = GetPlayTime(_contexts);
        for (const GameEntity entity : _skills) {
            const auto& skill = entity.Get<SkillComponent>();
            if (!skill.isHandling || skill.skillRef->chargeActiveSkill) Charge(entity.Get<ChargerComponent>(), dt);
            entity.Get<SkillProgressionComponent>().activityTimePassed += dt;
        }
    }

private:
    static void Charge(ChargerComponent& charger, float dt) {
        if (charger.currentCharges >= charger.maxCharges) return;
        charger.chargePassed += dt;
        while (charger.chargePassed > charger.chargeDuration) {
            charger.chargePassed -= charger.chargeDuration;
            if (++charger.currentCharges < charger.maxCharges) continue;
            charger.chargePassed = 0;
            return;
        }
    }

    const GameGroup _skills =
        _contexts.game.GetGroup<AllOf<ChargerComponent, SkillComponent, SkillProgressionComponent>>();
};
const MatchSystem<UpdateChargersSystem> updateChargersSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
