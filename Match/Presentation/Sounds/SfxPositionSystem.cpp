#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/MatchSystem.h"
#include "Diagnostics/Log.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Features::Gameplay::SFX::Systems {

namespace {

// Takes sounds to their new places.
struct SfxPositionSystem final : ReactiveSystem<SfxContext> {
    explicit SfxPositionSystem(Contexts& contexts)
        : ReactiveSystem({contexts.sfx.GetGroup<AllOf<SfxInstanceComponent, PositionComponent>>().Added()}) {}

private:
    bool Filter(SfxEntity entity) override {
        return entity.Has<SfxInstanceComponent>() && entity.Has<PositionComponent>();
    }
    void React(const std::vector<SfxEntity>& entities) override {
        for (const SfxEntity entity : entities) {
            if (entity.Has<TransformComponent>()) LOG(Warn, "Sfx has position and transform)");
            entity.Get<SfxInstanceComponent>().instance->position(entity.Get<PositionComponent>().position);
        }
    }
};
const MatchSystem<SfxPositionSystem> sfxPositionSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
