#include "Animation/Animator.h"
#include "Core/Components/Player.h"
#include "Core/Components/Weapons.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Cutscenes/Cutscene.h"
#include "Diagnostics/Log.h"
#include "Hud/Dialogs/CutsceneViewModels.h"
#include "Hud/GameplayWindowProvider.h"
#include "Models/Face.h"
#include "Records/Heroes.h"
#include "Render/Sprite.h"
#include "Scene/Application.h"

// Opens and closes the two dialogs of a cutscene, and carries out what the player asks of them.
namespace Kvd::Features::Gameplay::Cutscenes::Systems {

namespace {

::Gameplay::GameplayWindowProvider& Windows(Contexts& contexts) {
    return dynamic_cast<::Gameplay::GameplayWindowProvider&>(*contexts.singleton.services().windowProvider);
}

// Both dialogs can skip in one frame, and neither may take the other's skip back.
void SkipTo(Engine::Director& director, double time) { director.time(std::max(director.time(), time)); }

struct CutsceneHudControlSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes) {
            const auto& target = cutscene.Get<CutsceneHudControlComponent>().hudControlBindingTarget;
            if (!cutscene.Has<CutsceneDialogComponent>()) {
                if (!target->requestHudInvisibility) continue;
                cutscene.Add<CutsceneDialogComponent>(Windows(_contexts).ShowCutsceneWindow(target));
                TakeControls(cutscene, true);
            }
            CutsceneDialogViewModel& dialog = *cutscene.Get<CutsceneDialogComponent>().viewModel;
            if (!target->requestHudInvisibility && !dialog.closeRequested()) dialog.Close();
            if (std::exchange(dialog.skipped, false)) Skip(cutscene, *target);
            if (!dialog.closed()) continue;
            cutscene.Remove<CutsceneDialogComponent>();
            TakeControls(cutscene, false);
        }
    }

private:
    static void TakeControls(GameEntity cutscene, bool areTaken) {
        cutscene.Set<HudInvisibilityRequestedComponent>(areTaken);
        cutscene.Set<FireDisabledComponent>(areTaken);
        cutscene.Set<AimingDisabledComponent>(areTaken);
    }

    void Skip(GameEntity cutscene, const HudControlBindingTarget& target) const {
        if (!target.skippable)
            return LOG(Warn, "CutsceneHudControlSystem detected skipped flag in cutscene dialog without skippable "
                             "flag in HudControlBindingTarget");
        if (!IsCutscenePlaying(cutscene)) return;
        Engine::Director& director = *GetDirector(cutscene);
        SkipTo(director, target.skipToClipEnd ? target.currentClipEndTime : director.duration());
        if (!target.skipToClipEnd || target.resumeDelayedEventsOnSkip)
            ResumeDelayedCutsceneEvents(_contexts.events, cutscene);
    }

    const GameGroup _cutscenes = _contexts.game.GetGroup<AllOf<CutsceneHudControlComponent>>();
};
const MatchSystem<CutsceneHudControlSystem> cutsceneHudControlSystem;

struct CutsceneSpeechBubbleSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes) {
            const auto& target = *cutscene.Get<CutsceneSpeechBubbleComponent>().speechBubbleBindingTarget;
            if (!target.showDialog) {
                if (!cutscene.Has<SpeechBubbleDialogComponent>()) continue;
                cutscene.Get<SpeechBubbleDialogComponent>().dialog->Close();
                cutscene.Remove<SpeechBubbleDialogComponent>();
                continue;
            }
            if (!cutscene.Has<SpeechBubbleDialogComponent>()) cutscene.Add<SpeechBubbleDialogComponent>(OpenDialog());
            SpeechBubbleDialogViewModel& dialog = *cutscene.Get<SpeechBubbleDialogComponent>().dialog;
            dialog.line = target.line;
            MoveMouth(*GetDirector(cutscene), target.line);
            if (std::exchange(dialog.isNextRequested, false) || dialog.isSkipRequested)
                SkipTo(*GetDirector(cutscene), target.skipTime);
        }
    }

private:
    // The player's doll speaks on his side, and the bot that the scene introduces on the other.
    static void MoveMouth(const Engine::Director& director, const Timeline::SpeechLine& line) {
        constexpr float untilNextFrame = 0.2f; // seconds
        const bool isPlayer =
            line.speakerPosition == Timeline::SpeechBubbleDialogPosition::Left ? line.leftIsPlayer : line.rightIsPlayer;
        for (const auto& track : director.Tracks()) {
            const auto* animator = dynamic_cast<const Animator*>(track->bound.Get());
            if (!animator || track->name != (isPlayer ? PlayerDollTrack : SpawnedBotTrack)) continue;
            if (auto* face = animator->Object().GetComponent<Face>()) face->Talk(untilNextFrame);
        }
    }

    std::shared_ptr<SpeechBubbleDialogViewModel> OpenDialog() const {
        const auto& visual = *_contexts.singleton.options().heroInfo.heroRef->visualRef;
        const String& path = visual.imageSpeechBubblePortrait;
        return Windows(_contexts).ShowSpeechBubbleWindow(
            visual.lidName, path.IsNullOrEmpty() ? nullptr : &Application::Get().GetAssets().Get<Sprite>(path));
    }

    const GameGroup _cutscenes = _contexts.game.GetGroup<AllOf<CutsceneSpeechBubbleComponent>>();
};
const MatchSystem<CutsceneSpeechBubbleSystem> cutsceneSpeechBubbleSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Cutscenes::Systems
