#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/MatchSystem.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Features::Gameplay::SFX::Systems {

namespace {

// Silences sounds that go, and all of them after the match.
struct SfxCleanupSystem final : System {
    explicit SfxCleanupSystem(Contexts& contexts)
        : _deleted(contexts.sfx.GetGroup<AllOf<SfxInstanceComponent, ToDeleteComponent>>()),
          _all(contexts.sfx.GetGroup<AllOf<SfxInstanceComponent>>()) {}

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

    const SfxGroup _deleted, _all;
};
const MatchSystem<SfxCleanupSystem> sfxCleanupSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
