#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/MatchSystem.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Features::Gameplay::SFX::Systems {

namespace {

// Silences sounds that go, and all of them after the match.
struct SfxCleanupSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override { End(_deleted); }
    void TearDown() override { End(_all); }

private:
    static void End(const SfxGroup& sounds) {
        for (const SfxEntity entity : sounds) {
            const auto instance = entity.Get<SfxInstanceComponent>().instance;
            entity.Destroy();
            instance->Stop();
        }
    }

    const SfxGroup _deleted = _contexts.sfx.GetGroup<AllOf<SfxInstanceComponent, ToDeleteComponent>>();
    const SfxGroup _all = _contexts.sfx.GetGroup<AllOf<SfxInstanceComponent>>();
};
const MatchSystem<SfxCleanupSystem> sfxCleanupSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
