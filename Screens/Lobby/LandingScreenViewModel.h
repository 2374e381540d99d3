#pragma once
#include "Regions/RegionsModel.h"
#include "Screens/Lobby/LandingSceneModel.h"
#include "Screens/Lobby/MetaSceneManager.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"
#include "Settings/FeatureToggles.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Utils/Rendering/PipelineCameraController.h"

namespace Kvd::LandingScreen {

// Where the lobby's camera looks.
enum class BackgroundFocusPoint : int32_t { Home, Equipment, Talents, Store, CommandCenter, Heroes };

// A hero in the lobby.
class LandingScreenHeroViewModel final : public Mvvm::IVersioned {
public:
    LandingScreenHeroViewModel(
        std::shared_ptr<IHeroSceneModel> hero, std::shared_ptr<MetaModel> meta, std::shared_ptr<MetaNavigator> uiModel)
        : _heroSceneModel(std::move(hero)),
          _modelVersioned(Mvvm::Versioned::Combine({std::move(meta), std::move(uiModel)})) {}

    int32_t version() const override { return _modelVersioned->version(); }
    Ref<HeroRef> heroRef() const { return _heroSceneModel->heroRef(); }
    bool isEquipped() const { return _heroSceneModel->isEquipped(); }
    int32_t level() const { return _heroSceneModel->levelIndex(); }
    List<EquipmentInfo> equipment() const { return _heroSceneModel->GetEquipmentInfos(); }

private:
    const std::shared_ptr<IHeroSceneModel> _heroSceneModel;
    const Mvvm::VersionSource _modelVersioned;
};
DESCRIBED(LandingScreenHeroViewModel)
using LandingScreenHeroViewModelFactory =
    ViewModelFactory<LandingScreenHeroViewModel, std::shared_ptr<IHeroSceneModel>>;

// What the 3D lobby shows. A hero keeps his view model as long as he stays in front, or in the background.
class LandingBackgroundViewModel final : public Mvvm::IVersioned {
public:
    LandingBackgroundViewModel(std::shared_ptr<INavigationInteractor> navigation,
        std::shared_ptr<LandingScreenBackgroundModel> background, std::shared_ptr<FeatureToggles> toggles,
        std::shared_ptr<MetaSceneManager> scenes, std::shared_ptr<LandingScreenHeroViewModelFactory> makeHero,
        std::shared_ptr<SubscriptionMascotViewModelFactory> makeMascot, std::shared_ptr<RegionsModel> regions);

    int32_t version() const override { return _navigationInteractor->version() + _background->version(); }

    const bool use3DBackground;
    const std::shared_ptr<MetaSceneManager> sceneManager;
    const std::shared_ptr<SubscriptionMascotViewModel> subscriptionMascot;
    const ViewModels<LandingScreenHeroViewModel> backgroundHeroes;
    std::shared_ptr<LandingScreenHeroViewModel> foregroundHero() const { return _foregroundHeroQuery.value(); }
    BackgroundFocusPoint backgroundFocusPoint() const {
        return MapToFocusPoint(_navigationInteractor->activeCommonPage());
    }
    static BackgroundFocusPoint MapToFocusPoint(MainPages tab);
    // Other pages show one hero, and the rest would stand behind his equipment or the list of heroes.
    bool areOthersVisible() const { return backgroundFocusPoint() == BackgroundFocusPoint::Home; }
    // The hotel's clocks stand still until then.
    bool isLastBossBeaten() const {
        return _regions->rules.IsComplete(_regions->rules.GetOrderedCampaignActs().Last());
    }

    ::Utils::PipelineCameraController pipelineCameraController;

private:
    const std::shared_ptr<INavigationInteractor> _navigationInteractor;
    const std::shared_ptr<LandingScreenBackgroundModel> _background;
    const CachedChild<LandingScreenHeroViewModel> _foregroundHeroQuery;
    const std::shared_ptr<RegionsModel> _regions;
};
DESCRIBED(LandingBackgroundViewModel)
using LandingBackgroundViewModelFactory = ViewModelFactory<LandingBackgroundViewModel>;

} // namespace Kvd::LandingScreen

namespace Kvd::UI::Meta {

// The background of the root view model between matches.
struct LandingScreenViewModel final : CompositeDisposable {
    explicit LandingScreenViewModel(std::shared_ptr<LandingScreen::LandingBackgroundViewModelFactory> makeBackground)
        : landingBackgroundViewModel((*makeBackground)()),
          use3DBackground(landingBackgroundViewModel->use3DBackground) {}

    const std::shared_ptr<LandingScreen::LandingBackgroundViewModel> landingBackgroundViewModel;
    const bool use3DBackground;
};
DESCRIBED(LandingScreenViewModel)
using LandingScreenViewModelFactory = ViewModelFactory<LandingScreenViewModel>;

} // namespace Kvd::UI::Meta
