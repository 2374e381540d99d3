/*
 * Stops the sound behind each sfx entity and destroys the entity, during the match for those
 * marked for deletion and at teardown for the rest, both through End.
 */
#include "Match/Components/Entities.h"
#include "Match/Components/Sfx.h"
#include "Match/MatchSystem.h"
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
            // Copied out first, because the component goes with its entity and Stop is called
            // after Destroy.
            const auto instance = entity.Get<SfxInstanceComponent>().instance;
            entity.Destroy();
            instance->Stop();
        }
    }

    const SfxGroup _deleted, _all;
};
const MatchSystem<SfxCleanupSystem> entry;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
