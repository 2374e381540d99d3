#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/MatchSystem.h"
#include "Diagnostics/Log.h"
#include "Scene/SceneObject.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Features::Gameplay::SFX::Systems {

namespace {

// Sounds go along with their objects.
struct SfxTransformSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const SfxEntity entity : _sounds) {
            if (entity.Has<PositionComponent>()) LOG(Warn, "Sfx has position and transform)");
            const Handle<SceneObject>& object = entity.Get<TransformComponent>().transform;
            if (object)
                entity.Get<SfxInstanceComponent>().instance->position(object->transform.position());
            else
                LOG(Warn, "Sfx sfxTransform == null ({0})", entity.CreationIndex());
        }
    }

private:
    const SfxGroup _sounds = _contexts.sfx.GetGroup<AllOf<SfxInstanceComponent, TransformComponent>>();
};
const MatchSystem<SfxTransformSystem> sfxTransformSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
