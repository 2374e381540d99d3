#pragma once
#include "Screens/Lobby/HeroSceneModel.h"
#include "Shell/Common/ViewModelFactory.h"

namespace Kvd::Features::LandingScreenBackground {

struct IChangedCallback {
    virtual ~IChangedCallback() = default;
    virtual void NotifyChanged() = 0;
};

// The heroes in the lobby. The equipped hero is in front; screens put others there for a while.
class LandingSceneModel final {
public:
    LandingSceneModel(IChangedCallback* changedCallback, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<HeroSceneModelFactory> factory);

    std::shared_ptr<IHeroSceneModel> foregroundHero() const;
    // Puts a hero in front; without one, the equipped hero is in front again.
    void foregroundHero(std::shared_ptr<IHeroSceneModel> hero);
    // Puts one of the local player's heroes, or the hero of a profile, in front.
    template<class T> void ShowInFront(const T& hero) { foregroundHero(_heroSceneModelFactory->Create(hero)); }
    void ResetHeroes() { foregroundHero(nullptr); }
    // Returns the other unlocked heroes by id; none while another player's hero is in front.
    List<std::shared_ptr<IHeroSceneModel>> backgroundHeroes() const;

private:
    IChangedCallback& _changedCallback;
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<HeroSceneModelFactory> _heroSceneModelFactory;
    std::shared_ptr<IHeroSceneModel> _foregroundHero; // nullptr for the equipped hero, who may change at any time
};
using LandingSceneModelFactory = ViewModelFactory<LandingSceneModel, IChangedCallback*>;

// Holds the scene of the lobby. Its version changes with that scene and with the meta game.
class LandingScreenBackgroundModel final : public Mvvm::IVersioned, public IChangedCallback {
public:
    LandingScreenBackgroundModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<LandingSceneModelFactory> makeScene)
        : _meta(std::move(meta)), _makeScene(std::move(makeScene)), _scene((*_makeScene)(this)) {}

    int32_t version() const override { return _meta->version() + _internalVersion; }
    void NotifyChanged() override { _internalVersion++; }

    LandingSceneModel& scene() const { return *_scene; }
    // Replaces the scene by a new one, as each load of the lobby does.
    void RenewScene() {
        _scene = (*_makeScene)(this);
        NotifyChanged();
    }

private:
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<LandingSceneModelFactory> _makeScene;
    std::shared_ptr<LandingSceneModel> _scene;
    int32_t _internalVersion = 0;
};

} // namespace Kvd::Features::LandingScreenBackground

using Kvd::Features::LandingScreenBackground::LandingScreenBackgroundModel;
