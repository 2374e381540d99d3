#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/MatchSystem.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Features::Gameplay::SFX::Systems {

namespace {

// Sounds end with their clips.
struct SfxGarbageCollectorSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const SfxEntity entity : _sounds)
            if (entity.Get<SfxInstanceComponent>().instance->IsOver()) entity.Set<ToDeleteComponent>(true);
    }

private:
    const SfxGroup _sounds = _contexts.sfx.GetGroup<AllOf<SfxInstanceComponent>, NoneOf<ToDeleteComponent>>();
};
const MatchSystem<SfxGarbageCollectorSystem> sfxGarbageCollectorSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
