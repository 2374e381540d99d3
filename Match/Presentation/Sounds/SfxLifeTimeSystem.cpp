#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/Sfx.h"
#include "Core/MatchSystem.h"

namespace Kvd::Features::Gameplay::SFX::Systems {

namespace {

// Ends sounds when their time is over.
struct SfxLifeTimeSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const SfxEntity entity : _sounds) {
            float& lifeTimeLeft = entity.Get<SfxLifeTimeComponent>().lifeTimeLeft;
            lifeTimeLeft -= _game.Get<TimeComponent>().deltaTime;
            if (lifeTimeLeft <= 0) entity.Set<ToDeleteComponent>(true);
        }
    }

private:
    GameContext& _game = _contexts.game;
    const SfxGroup _sounds = _contexts.sfx.GetGroup<AllOf<SfxLifeTimeComponent>>();
};
const MatchSystem<SfxLifeTimeSystem> sfxLifeTimeSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
