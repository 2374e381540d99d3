#pragma once
#include "Scene/Assets.h"
#include "Scene/ComponentLoop.h"
#include "Scene/Scene.h"
#include "Scene/Templates.h"
#include "Scene/Time.h"
#include "Scene/WaitList.h"
#include "Streams/ReactiveProperty.h"

namespace Engine {

// The order of a frame.
enum class Phase {
    Input,
    FixedUpdate, // then the components' own, and tasks that wait for it; none, one or several times a frame
    Physics,     // as often
    Update,      // then the components' own, and the tasks that go on in this frame
    AfterUpdate, // for what builds on all of these
    Timelines,
    Animations,
    LateUpdate, // then the components' own
    Cameras,    // then what was destroyed ends
    Layout,
    Draw,
    End, // then tasks that wait for it
};

enum class SceneMode { Single, Additive };

// The running program: its frames, its times and its scenes. There is one at a time.
class Application {
public:
    Application();
    ~Application();

    static Application& Get();
    static bool IsThere();

    const Time& GetTime() const { return _time; }
    void SetTimeScale(double scale) { _time.scale = std::max(scale, 0.0); }
    void SetFixedStep(double seconds);

    // Tells each frame in this phase, with its length in seconds of scaled time; a physics step has its own.
    const Observable<float>& Frames(Phase phase = Phase::Update) const { return _frames[static_cast<size_t>(phase)]; }
    // The same in seconds of unscaled time.
    Observable<float> UnscaledFrames() const;

    // One frame; this much real time has passed since the last.
    void RunFrame(double seconds);
    // Frames by the system's clock until somebody quits, at most this many a second; with 0 as many as can be.
    void Run();
    int32_t targetFrameRate = 60;

    // Ends the program after this frame.
    void Quit() { _isQuitting = true; }
    bool IsQuitting() const { return _isQuitting; }

    // Does the player look at the game? Is it out of sight altogether?
    ReactiveProperty<bool> focused{true}, paused{false};
    // Before the scenes go.
    Subject<> quitting;
    Subject<Scene*> sceneLoaded;

    // The next frame, after the components' updates; the end of this one; the next physics step.
    Async<> NextFrame(const CancellationToken& token = {});
    Async<> EndOfFrame(const CancellationToken& token = {});
    Async<> NextFixedUpdate(const CancellationToken& token = {});
    // In seconds of scaled or unscaled time; in the next frame at the earliest.
    Async<> Delay(double seconds, const CancellationToken& token = {});
    Async<> DelayUnscaled(double seconds, const CancellationToken& token = {});

    // New root objects go to the active scene.
    Scene& ActiveScene() const { return *_scenes.back(); }
    // What is here stays when scenes are closed.
    Scene& LastingScene() const { return *_scenes.front(); }
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return _scenes; }
    // Of all scenes, in order.
    template<class T> std::vector<T*> FindComponents(bool includeInactive = false) const {
        std::vector<T*> found;
        for (const auto& scene : _scenes)
            for (const auto& root : scene->Roots()) root->FindComponents(found, includeInactive);
        return found;
    }
    // Opens an empty scene on top of the others and makes it the active one.
    Scene& OpenScene(String name);
    void SetActiveScene(Scene& scene);
    // Ends all objects of the scene.
    void CloseScene(Scene& scene);
    // Opens a scene of the content folder, in place of all others but the lasting one or on top of them. An error
    // leaves everything as it was.
    Scene& LoadScene(const String& path, SceneMode mode = SceneMode::Single);

    Templates& GetTemplates() { return _templates; }
    Assets& GetAssets() { return _assets; }

private:
    friend class Scene;
    friend class SceneObject;
    friend class Component;

    void RunPhase(Phase phase);
    void RunFixedSteps();
    void DestroyMarked();
    void FreeDestroyed();

    Time _time;
    bool _isQuitting = false;
    std::array<Subject<float>, 12> _frames;
    Assets _assets;
    Templates _templates;
    ComponentLoop _components;
    std::vector<std::unique_ptr<Scene>> _scenes;
    WaitList _nextFrame, _endOfFrame, _nextFixed, _delays, _unscaledDelays;
    std::vector<EngineObject*> _marked;                    // objects and components to be destroyed in this frame
    std::vector<std::unique_ptr<EngineObject>> _destroyed; // deleted when no call of this frame can still be in them
};

} // namespace Engine
