#pragma once
#include "Core/Components/RoomEvents.h"
#include "Core/Contexts.h"
#include "Core/IGameplayWindowProvider.h"
#include "Core/RunData/EcsEvents.h"
#include "Core/Views/CutsceneBindingTargets.h"
#include "DI/Scope.h"
#include "Hud/Dialogs/StageCaptionViewModel.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Gameplay {

// Opens the dialogs of one room, and lets the back key pause it. Destroying it closes the dialogs. The match is paused
// while any window lies over it, including one that other code has opened.
class GameplayWindowProvider final : public IGameplayWindowProvider {
public:
    GameplayWindowProvider(Contexts& contexts, Jub::DI::IScope& scope);
    ~GameplayWindowProvider() override;

    void ShowPauseWindow(GameplayType type) override;
    void ShowReviveWindow(GameplayType type) override;
    int32_t GetDialogsCount() const override;
    bool HasCutscene() const override { return _cutscenes > 0; }
    // Whether the loading screen still covers the room.
    bool IsLoading() const;

    Async<SelectAbilityDialogResult> ShowSelectAbilityWindow(
        AbilitySelectionMode mode, std::shared_ptr<SelectAbilityDialogParameters> parameters);
    // Opens a dialog and returns at once, with the open dialog.
    std::shared_ptr<CutsceneDialogViewModel> ShowCutsceneWindow(std::shared_ptr<HudControlBindingTarget> target);
    std::shared_ptr<SpeechBubbleDialogViewModel> ShowSpeechBubbleWindow(
        LocalizedStringId playerName, Handle<Sprite> playerPortrait);
    // Shows that the room is cleared, or the whole floor of the lift.
    void ShowStageClearedWindow();
    void ShowOutOfAmmoWindow();
    // Opens a dialog and finishes when it has closed.
    Async<> ShowStageIntroWindow(int32_t stage, int32_t totalStages);
    Async<> ShowStageIntroBossWindow();
    Async<> ShowStageIntroHordeEventWindow();
    Async<> ShowWindow(Kvd::Ibo::UI::Root::IRootViewModel::Dialog dialog, bool isBackgroundBlurred);

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> OfferRevive(GameplayType type);
    // Tells the meta game, if there is one, that a dialog of the match is open.
    Disposable MarkGameplayPaused() const;
    Async<> ShowMarked(Kvd::Ibo::UI::Root::IRootViewModel::Dialog dialog);
    Async<> ShowCutscene(Kvd::Ibo::UI::Root::IRootViewModel::Dialog dialog);
    // Whether a window is open that is no part of the match, as captions, speech and the offer of a revive are.
    bool IsCovered() const;

    StageIntroViewModelFactory StageIntros() const;

    Contexts& _contexts;
    const std::shared_ptr<ILocalization> _localization;
    const std::shared_ptr<Kvd::Ibo::UI::Root::IRootViewModel> _root;
    int32_t _cutscenes = 0; // those that have the controls, or had them a moment ago
    Disposable _backButtonOverride;
    CancellationSource _disposal;
    mutable TaskScope _tasks;
};

} // namespace Gameplay
