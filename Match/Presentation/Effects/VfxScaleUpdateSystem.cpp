#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Vfx.h"
#include "Core/MatchSystem.h"
#include "Presentation/Effects/BodyScale.h"

namespace Gameplay::ECS::Systems {

namespace {

// The lasting effect on a character is as large as its buffs make it.
struct VfxScaleUpdateSystem final : ReactiveSystem<GameContext> {
    explicit VfxScaleUpdateSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<VfxScaleComponent>>().Added()}), _contexts(contexts) {}

    void React(const std::vector<GameEntity>& entities) override {
        for (const GameEntity entity : entities) {
            if (!entity.Has<EffectOverTimeVFXComponent>() || !entity.Has<VfxScaleComponent>() ||
                !entity.Has<ThirdPersonViewComponent>())
                continue;
            if (const VfxEntity effect =
                    _contexts.vfx.Find<EntityIdComponent>(entity.Get<EffectOverTimeVFXComponent>().effectId))
                effect.Replace<Kvd::Features::Gameplay::Vfx::Components::ScaleComponent>(
                    entity.Get<VfxScaleComponent>().scaleFactor / GetBodyScale(entity));
        }
    }

private:
    Contexts& _contexts;
};
const MatchSystem<VfxScaleUpdateSystem> vfxScaleUpdateSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
