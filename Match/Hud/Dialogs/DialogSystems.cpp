#include "Core/Components/Player.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Weapons.h"
#include "Core/PlayTime.h"
#include "Core/RunData/GameplayOptions.h"
#include "Diagnostics/Log.h"
#include "Hud/Dialogs/SelectAbilityDialogViewModel.h"
#include "Hud/Dialogs/StageNumber.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/GameplayWindowProvider.h"
#include "Hud/HudSystem.h"
#include "Records/Rooms.h"

// Opens the dialogs that events of the match ask for.
namespace Gameplay::ECS::Systems {
namespace {

struct DialogSystem : HudSystem {
    using HudSystem::HudSystem;

    GameplayWindowProvider& Windows() const {
        return dynamic_cast<GameplayWindowProvider&>(*_contexts.singleton.services().windowProvider);
    }
};

// Shows one choice at a time, in a window that pauses the match. The choice ends in the first pass after that pause: by
// then, what was chosen has taken effect. So the next offer knows it, and opens before the HUD and the controls come
// back. Behind the loading screen, its cards would be dealt unseen. A fallen hero chooses when he is up again. A dialog
// that fails counts as an empty choice.
struct SelectAbilityDialogSystem final : DialogSystem {
    using DialogSystem::DialogSystem;

    void Update(HUDEntity hud, GameEntity) override {
        if (_choice && _choice->IsCanceled()) return; // the game ends, which is no choice
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (_choice && _choice->IsCompleted() && !match.Has<PausedComponent>()) Finish(hud);
        if (_choice || IsHeroDown(_contexts.game) || Windows().IsLoading() || match.Has<GameplayFinishedComponent>())
            return;
        for (const EventsEntity request : _requests) return Open(hud, request);
    }

private:
    void Open(HUDEntity hud, EventsEntity request) {
        request.Set<ToDeleteComponent>(true);
        hud.Get<ElementsToHideDuringAbilityDialogComponent>().Elements->Hide();
        _choice.emplace(Windows().ShowSelectAbilityWindow(
            _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().abilitySelectionMode,
            request.Get<ShowSelectAbilityDialogEventComponent>().parameters));
    }

    void Finish(HUDEntity hud) {
        SelectAbilityDialogResult result;
        Guard([&] {
            const SelectAbilityDialogResult& answer = _choice->Result();
            result = {answer.offered.Clone(), answer.selected.Clone(), answer.rerollUsed};
        });
        _choice.reset();
        hud.Get<ElementsToHideDuringAbilityDialogComponent>().Elements->Show();
        hud.Get<AbilitiesIconsComponent>().AbilitiesCount = -1;
        hud.Set<SelectAbilityDialogFinished>(true);
        if (const auto& callback = _contexts.singleton.services().events.onAbilityLevelSelected) callback(result);
    }

    const EventsGroup _requests = Events<ShowSelectAbilityDialogEventComponent>();
    std::optional<Async<SelectAbilityDialogResult>> _choice;
};
const MatchSystem<SelectAbilityDialogSystem> selectAbilityDialogSystem;

// The caption waits for a cutscene to end, and for the choice of abilities that a run may begin with. A cutscene that
// starts with the room hides the HUD only after the first pass.
struct StageIntroDialogSystem final : DialogSystem {
    using DialogSystem::DialogSystem;

    void Update(HUDEntity, GameEntity) override {
        if (_requests.IsEmpty() || (_intro && !_intro->IsCompleted())) return;
        if (!_hidingHud.IsEmpty() || !_choices.IsEmpty() ||
            _contexts.singleton.uniqueEntity().Has<ZeroFrameComponent>())
            return;
        for (const EventsEntity request : _requests) request.Set<ToDeleteComponent>(true);
        if (!_contexts.singleton.runData().room()->doNotCountInProgression) _intro.emplace(ShowIntro());
    }

private:
    Async<> ShowIntro() const {
        const RunDataManager& run = _contexts.singleton.runData();
        if (_contexts.singleton.options().gameplayType == GameplayType::HordeEvent)
            return Windows().ShowStageIntroHordeEventWindow();
        if (run.isLastRoom()) return Windows().ShowStageIntroBossWindow();
        const auto [stage, total] = StageNumber(run);
        return Windows().ShowStageIntroWindow(stage, total);
    }

    const EventsGroup _requests = Events<StageIntroEventComponent>(),
                      _choices = Events<ShowSelectAbilityDialogEventComponent>();
    const GameGroup _hidingHud = _contexts.game.GetGroup<AllOf<HudInvisibilityRequestedComponent>>();
    std::optional<Async<>> _intro;
};
const MatchSystem<StageIntroDialogSystem> stageIntroDialogSystem;

// The event may be raised between two passes and be gone before the next one, so it has to be collected.
struct StageClearedDialogSystem final : ReactiveSystem<EventsContext> {
    explicit StageClearedDialogSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<StageClearedEventComponent>>().Added()}), _contexts(contexts) {
    }

    bool Filter(EventsEntity) override { return true; }
    void React(const std::vector<EventsEntity>&) override {
        const auto& services = _contexts.singleton.services();
        const auto windows = std::dynamic_pointer_cast<GameplayWindowProvider>(services.windowProvider);
        if (windows) windows->ShowStageClearedWindow();
    }

    Contexts& _contexts;
};
const MatchSystem<StageClearedDialogSystem> stageClearedDialogSystem;

struct OutOfAmmoDialogSystem final : DialogSystem {
    using DialogSystem::DialogSystem;

    void Update(HUDEntity, GameEntity player) override {
        if (std::exchange(_isOut, player.Has<OutOfAmmoComponent>()) || !_isOut) return;
        LOG_AS(AppLogger, Warn, "OUT OF AMMO! 1");
        Windows().ShowOutOfAmmoWindow();
    }

    bool _isOut = false;
};
const MatchSystem<OutOfAmmoDialogSystem> outOfAmmoDialogSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
