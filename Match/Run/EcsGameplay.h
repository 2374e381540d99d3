#pragma once
#include "Core/MatchSystems.h"
#include "Streams/CompositeDisposable.h"

namespace Gameplay {

// Owns the match of one room: its data, its systems, and what both need of the game around them.
class EcsGameplay {
public:
    EcsGameplay(std::shared_ptr<ECS::Components::ServiceLocatorComponent> services,
        std::shared_ptr<GameplayOptions> options, std::shared_ptr<RunDataManager> runData,
        std::shared_ptr<Kvd::Gameplay::VFXs::IVfxAssetProvider> vfxAssets, std::shared_ptr<ISoundManager> soundManager,
        std::shared_ptr<Kvd::Pooling::IAsyncGameObjectPool> pool);
    ~EcsGameplay();

    // Makes what is there from the start.
    void LoadGameplay();
    // It goes on with the frames of the program, until it is finished.
    void StartGameplay();
    void FinishGameplay();
    // Leaves nothing of it in the scene.
    void UnloadGameplay();

    Contexts contexts;

private:
    std::optional<MatchSystems> _systems; // while it is loaded
    CompositeDisposable _frames;
};

} // namespace Gameplay
