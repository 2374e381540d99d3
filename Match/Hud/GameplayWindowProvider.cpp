#include "Hud/GameplayWindowProvider.h"

#include "Core/Characters.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchState.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Hero/Controls/Controls.h"
#include "Hud/Dialogs/CutsceneViewModels.h"
#include "Hud/Dialogs/PauseWindowViewModel.h"
#include "Hud/Dialogs/Revive/ReviveScreenViewModel.h"
#include "Hud/Dialogs/SelectAbilityDialogViewModel.h"
#include "RecordHelpers/LoadingHint.h"
#include "Records/GameConfig.h"
#include "Screens/TopBar/TopBarViewModel.h"
#include "Shell/Blockers/LoadingWithProgressBar.h"
#include "Shell/Common/MetaNavigator.h"

namespace Gameplay {

using Kvd::Ibo::UI::DialogsStack;
using Kvd::Ibo::UI::Root::IRootViewModel;

GameplayWindowProvider::GameplayWindowProvider(Contexts& contexts, Jub::DI::IScope& scope)
    : _contexts(contexts), _localization(scope.Resolve<ILocalization>()), _root(scope.Resolve<IRootViewModel>()),
      _backButtonOverride(_root->SetHandlerOnEmptyBackButtonStack([this] {
          if (!HasCutscene()) Controls::Press(Controls::Pause);
      })) {
    const auto onChange = [this] { (IsCovered() ? HoldPause : ReleasePause)(_contexts.singleton, this); };
    contexts.singleton.services().disposables.Add(_root->changed().Subscribe(onChange));
}

GameplayWindowProvider::~GameplayWindowProvider() {
    Guard([this] { _disposal.Cancel(); });
}

Async<> GameplayWindowProvider::ShowWindow(IRootViewModel::Dialog dialog, bool isBackgroundBlurred) {
    return _root->ShowDialog(std::move(dialog), isBackgroundBlurred, _disposal.Token());
}

Disposable GameplayWindowProvider::MarkGameplayPaused() const {
    const auto navigator = _contexts.singleton.services().TryResolve<MetaNavigator>();
    return navigator ? navigator->SetGameplayPaused() : Disposable();
}

bool GameplayWindowProvider::IsCovered() const {
    const std::array parts{&TypeOf<Kvd::TopBar::View::TopBarWindowViewModel>(), &TypeOf<ReviveScreenViewModel>(),
        &TypeOf<SpeechBubbleDialogViewModel>(), &Kvd::Ibo::UI::Meta::LoadingToken::windowType()};
    for (int32_t i = 0; i < _root->GetDialogsCount(); i++) {
        const auto dialog = _root->GetDialogAt(i);
        const bool isPart = std::ranges::any_of(parts, [&](const Type* part) { return dialog->type.Is(*part); });
        if (!isPart && dialog->stack != DialogsStack::common) return true;
    }
    return _root->IsAnyExceptionExists();
}

bool GameplayWindowProvider::IsLoading() const {
    return Kvd::Ibo::UI::Root::RootViewModelExtensions::IsAnyDialogExists(
        *_root, {&Kvd::Ibo::UI::Meta::LoadingToken::windowType()});
}

Async<> GameplayWindowProvider::ShowMarked(IRootViewModel::Dialog dialog) {
    const Disposable mark = MarkGameplayPaused();
    co_await ShowWindow(dialog, true);
}

void GameplayWindowProvider::ShowPauseWindow(GameplayType type) {
    const auto& services = _contexts.singleton.services();
    // Nothing saves a run without the meta game.
    const LocalizedStringId hint =
        services.TryResolve<MetaNavigator>() ? GetLoadingHint(*services.gameConfigRef, type) : "";
    ShowMarked(std::make_shared<PauseWindowViewModel>(_contexts, hint)).Detach();
}

Async<SelectAbilityDialogResult> GameplayWindowProvider::ShowSelectAbilityWindow(
    AbilitySelectionMode mode, std::shared_ptr<SelectAbilityDialogParameters> parameters) {
    if (!parameters) parameters = SelectAbilityDialogParameters::Default;
    const auto dialog = std::make_shared<SelectAbilityDialogViewModel>(mode, *parameters,
        std::make_shared<AbilitiesLevelsInteractor>(_contexts, parameters->abilityTagRef),
        _contexts.singleton.services().Resolve<ILocalization>(), &_contexts.singleton);
    co_await ShowWindow(dialog, false);
    co_return dialog->TakeResult();
}

StageIntroViewModelFactory GameplayWindowProvider::StageIntros() const {
    return {*_contexts.singleton.services().gameplayCommonRef, *_localization};
}

Async<> GameplayWindowProvider::ShowStageIntroWindow(int32_t stage, int32_t totalStages) {
    return ShowWindow(StageIntros().CreateCommon(stage, totalStages), false);
}

Async<> GameplayWindowProvider::ShowStageIntroBossWindow() { return ShowWindow(StageIntros().CreateBoss(), false); }

Async<> GameplayWindowProvider::ShowStageIntroHordeEventWindow() {
    return ShowWindow(StageIntros().CreateHordeEvent(), false);
}

void GameplayWindowProvider::ShowStageClearedWindow() {
    const RunDataManager& run = _contexts.singleton.runData();
    // A run of the lift is a floor.
    if (run.gameplayType == GameplayType::Trials && run.isLastRoom()) {
        const String floor = _localization->GetStringSafe(LocalizedStringId(run.regionRef->nameLid));
        return ShowWindow(std::make_shared<FloorClearedViewModel>(*_localization, floor), false).Detach();
    }
    ShowWindow(std::make_shared<StageClearedViewModel>(*_localization), false).Detach();
}

void GameplayWindowProvider::ShowOutOfAmmoWindow() {
    const auto isOutOfAmmo = [&game = _contexts.game, roomEnd = _disposal.Token()] {
        return !roomEnd.IsCancellationRequested() && GetActiveCharacter(game).Has<OutOfAmmoComponent>();
    };
    ShowWindow(std::make_shared<OutOfAmmoDialogViewModel>(*_localization, isOutOfAmmo), false).Detach();
}

void GameplayWindowProvider::ShowReviveWindow(GameplayType type) { OfferRevive(type).Detach(); }

Async<> GameplayWindowProvider::OfferRevive(GameplayType type) {
    const auto& services = _contexts.singleton.services();
    const Disposable mark = MarkGameplayPaused();
    const auto makeHordeScreen = type == GameplayType::HordeEvent
                                     ? services.TryResolve<HordeEventReviveScreenViewModelFactoryDelegate>()
                                     : nullptr;
    const auto screen =
        makeHordeScreen ? (*makeHordeScreen)(_contexts) : std::make_shared<ReviveScreenViewModel>(_contexts);
    const Disposable answer([screen, roomEnd = _disposal.Token()] {
        if (!roomEnd.IsCancellationRequested()) screen->reviveCommon->Finish();
    });
    CancellationSource topBarEnd;
    const Disposable closeTopBar([&topBarEnd] { topBarEnd.Cancel(); });
    if (const auto showTopBar = services.TryResolve<Kvd::TopBar::View::ShowTopBarWindow>())
        (*showTopBar)(topBarEnd.Token()).Detach();
    co_await ShowWindow(screen, true);
}

std::shared_ptr<CutsceneDialogViewModel> GameplayWindowProvider::ShowCutsceneWindow(
    std::shared_ptr<HudControlBindingTarget> target) {
    const auto dialog = std::make_shared<CutsceneDialogViewModel>(std::move(target));
    ShowCutscene(dialog).Detach();
    return dialog;
}

Async<> GameplayWindowProvider::ShowCutscene(IRootViewModel::Dialog dialog) {
    constexpr double reactionTime = 0.8; // seconds in which a player may still press for the next line
    const CancellationToken roomEnd = _disposal.Token();
    _cutscenes++;
    co_await ShowWindow(std::move(dialog), false);
    co_await Application::Get().DelayUnscaled(reactionTime, roomEnd);
    _cutscenes--;
}

std::shared_ptr<SpeechBubbleDialogViewModel> GameplayWindowProvider::ShowSpeechBubbleWindow(
    LocalizedStringId playerName, Handle<Sprite> playerPortrait) {
    const auto dialog = std::make_shared<SpeechBubbleDialogViewModel>(std::move(playerName), std::move(playerPortrait));
    ShowWindow(dialog, false).Detach();
    return dialog;
}

int32_t GameplayWindowProvider::GetDialogsCount() const {
    const int32_t errorWindows = _root->IsAnyExceptionExists() ? 1 : 0;
    return _root->GetDialogsCount() - _root->GetDialogsCount(DialogsStack::common) + errorWindows;
}

} // namespace Gameplay
