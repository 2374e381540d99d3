#include "Screens/Lobby/LandingScreenViewModel.h"

#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::UI::Meta {
DESCRIBE(LandingScreenViewModel, BASE(IDisposable) PROPERTIES(landingBackgroundViewModel, use3DBackground)
                                     IMMUTABLE(landingBackgroundViewModel, use3DBackground))
}

namespace Kvd::LandingScreen {

DESCRIBE(LandingScreenHeroViewModel, BASE(Mvvm::IVersioned) PROPERTIES(heroRef, isEquipped, level))
DESCRIBE(LandingBackgroundViewModel, BASE(Mvvm::IVersioned) PROPERTIES(use3DBackground, foregroundHero,
                                         subscriptionMascot, isLastBossBeaten, areOthersVisible))

static const MetaScopeEntry landingScreenRegistration(BindFactories<LandingScreenHeroViewModelFactory,
    LandingBackgroundViewModelFactory, UI::Meta::LandingScreenViewModelFactory>);

namespace {

// Compares scene models by the heroes that they show.
struct SceneHeroKey {
    SceneHeroKey(std::shared_ptr<IHeroSceneModel> hero) : hero(std::move(hero)) {}
    bool operator==(const SceneHeroKey& other) const { return hero->Equals(*other.hero); }

    std::shared_ptr<IHeroSceneModel> hero;
};

} // namespace

LandingBackgroundViewModel::LandingBackgroundViewModel(std::shared_ptr<INavigationInteractor> navigation,
    std::shared_ptr<LandingScreenBackgroundModel> background, std::shared_ptr<FeatureToggles> toggles,
    std::shared_ptr<MetaSceneManager> scenes, std::shared_ptr<LandingScreenHeroViewModelFactory> makeHero,
    std::shared_ptr<SubscriptionMascotViewModelFactory> makeMascot, std::shared_ptr<RegionsModel> regions)
    : use3DBackground(toggles->use3DBackground()), sceneManager(std::move(scenes)), subscriptionMascot((*makeMascot)()),
      backgroundHeroes(Mvvm::ViewModelCollection<std::shared_ptr<LandingScreenHeroViewModel>>::Create(
          [this] { return _background->scene().backgroundHeroes(); }, *makeHero, background,
          [](const SceneHeroKey& a, const SceneHeroKey& b) { return a == b; })),
      _navigationInteractor(std::move(navigation)), _background(std::move(background)),
      _foregroundHeroQuery([this] { return SceneHeroKey(_background->scene().foregroundHero()); },
          [makeHero = std::move(makeHero)](const SceneHeroKey& key) { return (*makeHero)(key.hero); }, _background),
      _regions(std::move(regions)) {}

BackgroundFocusPoint LandingBackgroundViewModel::MapToFocusPoint(MainPages tab) {
    switch (tab) {
    case MainPages::Store: return BackgroundFocusPoint::Store;
    case MainPages::Equipment: return BackgroundFocusPoint::Equipment;
    case MainPages::Heroes:
    case MainPages::Profile: return BackgroundFocusPoint::Heroes;
    default: return BackgroundFocusPoint::Home;
    }
}

} // namespace Kvd::LandingScreen
