#include "Combat/Projectiles/Zones.h"
#include "Combat/Skills/IFlameBallController.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Room.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/Skills.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// The ground burns where balls of flame touch it.
class FlamethrowerCreateDamageZoneBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        float change = 0;
        for (const ModifiersEntity entity : _intervalChanges)
            change += entity.Get<FlamethrowerDamageZoneSpawnIntervalBuffComponent>().spawnIntervalDelta;
        for (const ModifiersEntity entity : _buffs) {
            auto& buff = entity.Get<FlamethrowerCreateDamageZoneBuffComponent>();
            const GameEntity owner =
                _contexts.game.Find<EntityIdComponent>(entity.Get<BuffComponent>().sourceEntityCharacterId);
            const float now = _contexts.game.Get<TimeComponent>().time;
            if (!owner || !buff.damageZoneRef || now - buff.lastSpawnTime < std::max(0.f, buff.spawnInterval + change))
                continue;
            for (const GameEntity ball : _balls) {
                const auto& controller = ball.Get<FlameBallComponent>().controller;
                if (!controller || !HasLanded(*controller, buff.thresholdAngle)) continue;
                CreateDamageZone(_contexts, owner, buff.damageZoneRef, controller->position());
                buff.lastSpawnTime = now;
            }
        }
    }

private:
    static bool HasLanded(const IFlameBallController& ball, float thresholdAngle) {
        if (!ball.hasCollidedLastFrame()) return false;
        const float up = std::clamp(Normalize(ball.collisionImpulse()).y, -1.f, 1.f);
        return ball.collisionImpulse() == Vector3() ||
               std::acos(up) * 180 / std::numbers::pi_v<float> <= thresholdAngle;
    }

    const ModifiersGroup _buffs =
        _contexts.modifiers.GetGroup<AllOf<FlamethrowerCreateDamageZoneBuffComponent, BuffComponent>>();
    const ModifiersGroup _intervalChanges =
        _contexts.modifiers.GetGroup<AllOf<FlamethrowerDamageZoneSpawnIntervalBuffComponent>>();
    const GameGroup _balls = _contexts.game.GetGroup<AllOf<FlameBallComponent>>();
};
const MatchSystem<FlamethrowerCreateDamageZoneBuffSystem> flamethrowerCreateDamageZoneBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
