/*
 * Decides which hero stands in front in the lobby and which ones stand behind him. The front is
 * either a hero that was set or, without one, the equipped hero, looked up at each call. The
 * background list is derived from that front hero each time, and setting a hero reports a change
 * so that the owner's version moves on.
 */
#include "Screens/Lobby/LandingSceneModel.h"

namespace Kvd::Features::LandingScreenBackground {

static const MetaScopeEntry landingSceneModelRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<HeroSceneModelFactory>();
    scope.Bind<LandingScreenBackgroundModel>();
    BindFactories<LandingSceneModelFactory>(scope);
});

LandingSceneModel::LandingSceneModel(
    IChangedCallback* changedCallback, std::shared_ptr<MetaModel> meta, std::shared_ptr<HeroSceneModelFactory> factory)
    : _changedCallback(*changedCallback), _meta(std::move(meta)), _heroSceneModelFactory(std::move(factory)) {}

std::shared_ptr<IHeroSceneModel> LandingSceneModel::foregroundHero() const {
    if (_foregroundHero) return _foregroundHero;
    return _heroSceneModelFactory->Create(_meta->rules.Get<HeroesRules>().GetEquippedHero());
}

void LandingSceneModel::foregroundHero(std::shared_ptr<IHeroSceneModel> hero) {
    _foregroundHero = std::move(hero);
    _changedCallback.NotifyChanged();
}

List<std::shared_ptr<IHeroSceneModel>> LandingSceneModel::backgroundHeroes() const {
    List<std::shared_ptr<IHeroSceneModel>> others;
    const std::shared_ptr<IHeroSceneModel> inFront = foregroundHero();
    if (dynamic_cast<const HeroByProfileDataSceneModel*>(inFront.get())) return others;
    const HeroesRules& heroes = _meta->rules.Get<HeroesRules>();
    List<HeroId> ids = heroes.GetAllHeroes();
    // Sorting gives an order that does not depend on how the rules list the heroes.
    std::ranges::sort(ids, {}, &HeroId::id);
    // With heroes 4, 1 and 2 unlocked and 2 in front, the result is 1 and 4.
    for (const HeroId id : ids)
        if (auto hero = _heroSceneModelFactory->Create(id); heroes.IsHeroUnlocked(id) && !hero->Equals(*inFront))
            others.Add(std::move(hero));
    return others;
}

} // namespace Kvd::Features::LandingScreenBackground
