#include "Screens/LandingScreen/MainMenuLoader.h"

#include "Environment/SystemCalls.h"
#include "Models/ModelMaterials.h"
#include "Records/GameConfig.h"
#include "Render/DrawScene.h"
#include "Render/ShaderWarmUp.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Screens/BottomBar/BottomBarViewModel.h"
#include "Screens/LandingScreen/MetaProfiler.h"
#include "Screens/Lobby/LandingScreenViewModel.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Screens/TopBar/TopBarViewModel.h"
#include "Shell/Common/RootCameras.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Types/Random.h"

namespace Kvd::UI::Meta {

using Ibo::UI::Root::IRootViewModel;

static const MetaScopeEntry mainMenuLoaderRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<MainMenuLoader>();
    scope.Register<PrepareMetaForGameplayDelegate>([](Jub::DI::IScope& services) {
        return PrepareMetaForGameplayDelegate([loader = services.Resolve<MainMenuLoader>()] {
            loader->UnloadLobby();
            return Application::Get().NextFrame();
        });
    });
});

// Pages and windows have large pictures. The map of the campaign, which the player passes before each run, takes so
// much memory for them in its first frame.
static Async<> PrepareMemoryForPages(std::shared_ptr<MetaNavigator> navigator, CancellationToken token) {
    constexpr size_t sizeOfPictures = 28 << 20;
    constexpr double interval = 1; // seconds; the first frames of the lobby come before that
    for (;;) {
        co_await Application::Get().DelayUnscaled(interval, token);
        if (!navigator->isGameplayStarted()) Surface::PrepareMemory(sizeOfPictures);
    }
}

MainMenuLoader::MainMenuLoader(OwnScope scope)
    : _scope(scope),
      _backHandler(scope->Resolve<IRootViewModel>()->SetHandlerOnEmptyBackButtonStack([this] { OnBack(); })) {
    PrepareMemoryForPages(scope->Resolve<MetaNavigator>(), _lifetime.Token()).Detach();
}

void MainMenuLoader::Dispose() {
    _backHandler.Dispose();
    _watching.Dispose();
    _lifetime.Cancel();
}

Async<> MainMenuLoader::LoadAfterGamePlay(std::optional<GameResultStatus> status, const CancellationToken& token) {
    token.ThrowIfCancellationRequested();
    return LoadVariant(GetScreenVariant(status), token);
}

bool MainMenuLoader::IsMatchingVariant(const LandingScreenVariantRef& variant, std::optional<GameResultStatus> status) {
    using enum LandingScreenVariantConditions;
    const auto wanted = !status                             ? Load
                        : status == GameResultStatus::Win   ? Win
                        : status == GameResultStatus::Loose ? Lose
                                                            : None;
    return int32_t(variant.conditions) & int32_t(wanted);
}

Ref<LandingScreenVariantRef> MainMenuLoader::GetScreenVariant(std::optional<GameResultStatus> status) const {
    List<Ref<LandingScreenVariantRef>> variants;
    variants.AddRange(_scope->Resolve<IReference>()->GetAll<LandingScreenVariantRef>());
    const auto forAnyResult = std::ranges::find(
        variants, LandingScreenVariantConditions::Any, [](const auto& variant) { return variant->conditions; });
    if (forAnyResult == variants.end())
        throw InvalidOperationException("No landing screen variant has the conditions Any.");
    const Ref<LandingScreenVariantRef> fallback = *forAnyResult;
    variants.RemoveIf([&](const auto& variant) {
        return variant->conditions == LandingScreenVariantConditions::Any || !IsMatchingVariant(*variant, status);
    });
    return variants.IsEmpty() ? fallback : variants[Random::Range(0, variants.Count())];
}

void MainMenuLoader::UnloadLobby() const {
    _scope->Resolve<LandingScreen::MetaSceneManager>()->UnloadMetaScene();
    _scope->Resolve<Ibo::UI::Root::RootCamerasViewModel>()->Reset3DBackgroundMetaMode();
}

Async<> MainMenuLoader::LoadVariant(Ref<LandingScreenVariantRef> variant, CancellationToken token) {
    const bool isScene = _scope->Resolve<FeatureToggles>()->use3DBackground();
    if (isScene && RenderDevice::IsAnyOpen()) co_await LandingScreen::MetaSceneManager::BakeLight();
    token.ThrowIfCancellationRequested();
    UnloadLobby();
    if (isScene) {
        co_await _scope->Resolve<LandingScreen::MetaSceneManager>()->LoadMetaSceneAsync(variant, token);
        co_await CompileFirstScene();
        ModelMaterials& models = ModelMaterials::Get(); // or the first blink would take a long frame
        Material& tattoo = Application::Get().GetAssets().Get<Material>("Materials/Tattoo");
        std::vector<Handle<Material>> materials{&models.blendedFigure, &models.blendedInk, &tattoo};
        if (RenderDevice::HasColdCache())
            for (Material* usual :
                {&models.scenery, &models.patternedScenery, &models.figure, &models.ink, &models.glows})
                materials.push_back(usual);
        co_await ShaderWarmUp::Draw(std::move(materials), token);
        _scope->Resolve<Ibo::UI::Root::RootCamerasViewModel>()->Set3DBackgroundMetaMode();
    }
    token.ThrowIfCancellationRequested();
    const auto root = _scope->Resolve<IRootViewModel>();
    _scope->Resolve<LandingScreenBackgroundModel>()->RenewScene();
    root->SetBackground((*_scope->Resolve<LandingScreenViewModelFactory>())());
    _scope->Resolve<INavigationInteractor>()->NavigateTo(MainPages::Home);
    if (root->GetDialogsCount(Ibo::UI::DialogsStack::topbar) == 0)
        (*_scope->Resolve<TopBar::View::ShowTopBarWindow>())(_lifetime.Token()).Detach();
    if (root->GetDialogsCount(Ibo::UI::DialogsStack::bottomBar) == 0)
        (*_scope->Resolve<BottomBar::Presentation::ShowBottomBarWindow>())(_lifetime.Token()).Detach();
    _watching = Application::Get().Frames(Phase::AfterUpdate).Subscribe([this] { KeepAPageOpen(); });
    _scope->Resolve<MetaProfiler>()->OnMetaEnter();
    if (const auto enableCheats = _scope->TryResolve<EnableMetaCheats>()) (*enableCheats)();
    Application::Get().SetTimeScale(1);
    co_await Application::Get().NextFrame(token);
}

void MainMenuLoader::KeepAPageOpen() const {
    const auto navigation = _scope->Resolve<INavigationInteractor>();
    if (navigation->activeCommonPage() == MainPages::Home) return;
    const auto root = _scope->Resolve<IRootViewModel>();
    if (!_scope->Resolve<MetaNavigator>()->isGameplayStarted() &&
        !Ibo::UI::Root::RootViewModelExtensions::IsAnyDialogExistsExcept(
            *root, {Ibo::UI::DialogsStack::topbar, Ibo::UI::DialogsStack::bottomBar}))
        navigation->NavigateTo(MainPages::Home);
}

void MainMenuLoader::OnBack() const {
    if (_scope->Resolve<MetaNavigator>()->isGameplayStarted()) return;
    if (const auto navigation = _scope->Resolve<INavigationInteractor>();
        navigation->activeCommonPage() != MainPages::Home)
        return navigation->NavigateTo(MainPages::Home);
    const auto askToLeave = [quit = _scope->Resolve<ApplicationQuit>()](GenericWindowViewModel& window) {
        window.SetHeader("LID_CONFIRM_QUIT_HEADER");
        window.AddText("LID_CONFIRM_QUIT_BODY");
        window.AddButton<GenericWindow::Presentation::GenericWindowTextButtonGrayViewModel>(
            "LID_CONFIRM_QUIT_BUTTON", *quit);
        window.backButtonAction = [&window] { window.Close(); };
        window.AddButton("LID_CONFIRM_CANCEL_BUTTON", window.backButtonAction);
    };
    (*_scope->Resolve<ShowGenericWindowViewModel>())(askToLeave, _lifetime.Token()).Detach();
}

} // namespace Kvd::UI::Meta
