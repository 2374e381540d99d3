#include "Cutscenes/Cutscene.h"

#include "Animation/Animator.h"
#include "Cameras/CameraBrain.h"
#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Player.h"
#include "Core/Components/Singleton.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/CutsceneBindingTargets.h"
#include "Crashlytics/ICrashlytics.h"
#include "Cutscenes/CutscenePrefs.h"
#include "Diagnostics/Log.h"
#include "Render/Camera.h"
#include "Settings/PersistentSettings.h"
#include "Settings/TutorialSwitches.h"
#include "Timeline/VideoPlayer.h"

namespace Kvd::Features::Gameplay::Cutscenes {

struct CutsceneCreateGameContextExtensions {};
#define WARN(...) LOG_AS(CutsceneCreateGameContextExtensions, Warn, __VA_ARGS__)

namespace {

// Binds the tracks of one director to the objects of the match.
class TrackBinder {
public:
    TrackBinder(Contexts& contexts, GameEntity cutscene) : _contexts(contexts), _cutscene(cutscene) {}

    void Bind(Track& track) {
        if (Is<HideFpvBindingTarget>(track)) return BindTarget<CutsceneHideFpvComponent, HideFpvBindingTarget>(track);
        if (Is<HudControlBindingTarget>(track))
            return BindTarget<CutsceneHudControlComponent, HudControlBindingTarget>(track);
        if (Is<TimeDilationBindingTarget>(track))
            return BindTarget<CutsceneTimeDilationComponent, TimeDilationBindingTarget>(track);
        if (Is<SpeechBubbleBindingTarget>(track))
            return BindTarget<CutsceneSpeechBubbleComponent, SpeechBubbleBindingTarget>(track);
        if (Is<CameraBrain>(track)) return BindTo(track, OnCamera<CameraBrain>());
        if (Is<VideoPlayer>(track)) return BindTo(track, OnCamera<VideoPlayer>());
        if (Is<SceneObject>(track) && track.name == PlayerDollTrack) return BindTo(track, Doll());
        if (Is<Animator>(track) && track.name == PlayerDollTrack)
            return BindTo(track, Doll() ? Doll()->GetComponent<Animator>() : nullptr);
        if (Is<Animator>(track) && track.name == SpawnedBotTrack) return CheckNotPlaying();
        if (Is<SceneObject>(track) && track.name == "Markers") return;
        WARN("The director {0} has an unsatisfied binding: the track {1} expects a {2}", _director, track.name,
            track.OutputType().name);
    }

private:
    template<class T> static bool Is(const Track& track) { return &track.OutputType() == &TypeOf<T>(); }

    template<class T> T* OnCamera() const {
        if (!_player || !_player.Has<CameraComponent>()) return nullptr;
        return _player.Get<CameraComponent>().camera->Object().template GetComponent<T>();
    }
    SceneObject* Doll() const {
        return _player ? _player.Get<TransformComponent>().transform->FindChild(PlayerDollTrack) : nullptr;
    }

    template<class Holder, class Target> void BindTarget(Track& track) {
        if (!_cutscene.Has<Holder>()) {
            const auto target = std::make_shared<Target>();
            _cutscene.Add<Holder>(target);
            return BindTo(track, target.get());
        }
        CheckNotPlaying();
        WARN("The timeline of {0} has several tracks for a {1}; {2} stays unbound", _director, track.OutputType().name,
            track.name);
    }

    void BindTo(Track& track, EngineObject* object) {
        CheckNotPlaying();
        AddBindingBreadcrumb(_contexts.singleton, _director, track);
        track.bound = object;
        if (!object)
            WARN("The player has no {0} for the track {1} of {2}", track.OutputType().name, track.name, _director);
    }

    void CheckNotPlaying() {
        if (std::exchange(_isChecked, true) || !_director.IsPlaying() || _director.time() == _director.initialTime)
            return;
        WARN("The cutscene {0} started before its tracks were bound; it should not play when the scene wakes",
            _director);
    }

    Contexts& _contexts;
    const GameEntity _cutscene;
    const GameEntity _player = ::Gameplay::GetActiveCharacter(_contexts.game);
    const Engine::Director& _director = *GetDirector(_cutscene);
    bool _isChecked = false;
};

} // namespace

#undef WARN

GameEntity CreateCutsceneEntity(Contexts& contexts, Engine::Director& director) {
    const GameEntity cutscene = contexts.game.CreateEntity();
    cutscene.Add<CutsceneComponent>(&director);
    director.isHeld = [match = contexts.singleton.uniqueEntity()] { return match.Has<PausedComponent>(); };
    TrackBinder binder(contexts, cutscene);
    for (const auto& track : director.Tracks())
        if (!track->bound) binder.Bind(*track);
    return cutscene;
}

Engine::Director* GetDirector(GameEntity cutscene) { return cutscene.Get<CutsceneComponent>().playableDirector.Get(); }

bool IsCutscenePlaying(GameEntity cutscene) { return GetDirector(cutscene) && GetDirector(cutscene)->IsPlaying(); }

GameEntity FindCutsceneByDirector(GameContext& game, const Engine::Director* director) {
    for (const GameEntity cutscene : game.GetGroup<AllOf<CutsceneComponent>>())
        if (director && GetDirector(cutscene) == director) return cutscene;
    return nullptr;
}

bool ResumeDelayedCutsceneEvents(EventsContext& events, GameEntity cutscene) {
    if (!cutscene.Has<CutsceneDelayedEventIdComponent>()) return false;
    const EventsEntity event =
        events.Find<EntityIdComponent>(cutscene.Get<CutsceneDelayedEventIdComponent>().delayedEventId);
    cutscene.Remove<CutsceneDelayedEventIdComponent>();
    if (!event || !event.Has<DelayedInactiveComponent>()) return false;
    event.Remove<DelayedInactiveComponent>();
    return true;
}

bool CheckAndMarkCutscene(SingletonContext& singleton, const String& triggerKey) {
    if (triggerKey.IsNullOrEmpty()) return true;
    const auto& services = singleton.services();
    const auto switches = services.Resolve<TutorialSwitches>();
    if (switches->repeatsCutscenes) return true;
    // A run of the launcher has no player, so there is no record of the scenes that he has seen.
    if (switches->skipsTutorial || !services.TryResolve<ILocalClientPrefs>()) return false;

    const auto prefs = services.Resolve<Presentation::ICutscenePrefs>();
    if (services.Resolve<Ibo::UI::Root::IPersistentSettings>()->skipRepeatingCutscenes().value() &&
        prefs->HasCutsceneTriggered(triggerKey))
        return false;
    prefs->MarkCutsceneTriggered(triggerKey);
    return true;
}

void AddBindingBreadcrumb(SingletonContext& singleton, const Engine::Director& director, const Track& track) {
    if (const auto crashlytics = singleton.services().TryResolve<Crashlytics::ICrashlytics>())
        crashlytics->Breadcrumbs(Format("Binding the track {0} of the cutscene {1}", track.name, director));
}

} // namespace Kvd::Features::Gameplay::Cutscenes
