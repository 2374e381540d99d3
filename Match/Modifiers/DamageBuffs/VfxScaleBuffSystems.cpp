#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/MatchSystem.h"

// Buffs that show effects on characters and zones larger or smaller, also those that begin after the buff.
namespace Gameplay::ECS::Systems {

namespace {

template<class Buff> class VfxScaleBuffSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

protected:
    // `countOf` returns how often the buff applies to the effect.
    template<class Count> void Scale(GameEntity effect, Count countOf) const {
        float scale = 1;
        for (const ModifiersEntity entity : _buffs) scale += countOf(entity.Get<Buff>()) * entity.Get<Buff>().scaleSize;
        const float current = effect.Has<VfxScaleComponent>() ? effect.Get<VfxScaleComponent>().scaleFactor : 1;
        if (scale != current) effect.Replace<VfxScaleComponent>(scale);
    }

private:
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<Buff, BuffComponent>, NoneOf<ToDeleteComponent>>();
};

struct EotVfxScaleBuffSystem final : VfxScaleBuffSystem<EotVfxScaleBuffComponent> {
    using VfxScaleBuffSystem::VfxScaleBuffSystem;

    void Execute() override {
        for (const GameEntity character : _characters)
            Scale(character, [&](const EotVfxScaleBuffComponent& buff) {
                return std::ranges::count_if(
                    character.Get<EffectOverTimeComponent>().effects, [&](const EffectOverTime& effect) {
                    return buff.effectOverTimeRefs.Contains(effect.effectOverTimeRef);
                });
            });
    }

private:
    const GameGroup _characters = _contexts.game.GetGroup<AllOf<EffectOverTimeComponent, EffectOverTimeVFXComponent>>();
};
const MatchSystem<EotVfxScaleBuffSystem> eotVfxScaleBuffSystem;

struct DamageZoneVfxScaleBuffSystem final : VfxScaleBuffSystem<DamageZoneVfxScaleBuffComponent> {
    using VfxScaleBuffSystem::VfxScaleBuffSystem;

    void Execute() override {
        for (const GameEntity zone : _zones)
            Scale(zone, [&](const DamageZoneVfxScaleBuffComponent& buff) {
                return buff.damageZoneRefs.Contains(zone.Get<DamageZoneComponent>().damageZoneRef);
            });
    }

private:
    const GameGroup _zones = _contexts.game.GetGroup<AllOf<DamageZoneComponent>>();
};
const MatchSystem<DamageZoneVfxScaleBuffSystem> damageZoneVfxScaleBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
