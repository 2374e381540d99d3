#pragma once
#include "Scene/ComponentLoop.h"
#include "Scene/Scene.h"
#include "Scene/Templates.h"
#include "Scene/Time.h"
#include "Streams/ReactiveProperty.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Engine {

// The order of a frame. Scene objects live in between: components get their calls in FixedUpdate, Update and
// LateUpdate.
enum class Phase {
    Input,
    FixedUpdate, // none, one or several times a frame
    Physics,     // as often
    Update,
    Timelines,
    Animations,
    LateUpdate,
    Cameras,
    Layout,
    Draw,
    End, // then what was destroyed goes away
};

enum class SceneMode { Single, Additive };

// The running program: its frames, its times and its scenes. There is one at a time.
class Application {
public:
    Application();
    ~Application();

    static Application& Get();

    const Time& GetTime() const { return _time; }
    void SetTimeScale(double scale) { _time.scale = std::max(scale, 0.0); }
    void SetFixedStep(double seconds);

    // Lets a facility take part in every frame, after those that came before it in the same phase.
    void AddStep(Phase phase, std::function<void()> step) {
        _steps[static_cast<size_t>(phase)].push_back(std::move(step));
    }

    // One frame; this much real time has passed since the last.
    void RunFrame(double seconds);
    // Frames by the system's clock until somebody quits, at most this many a second.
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
    // In every frame, how long it is in seconds of scaled and unscaled time: first of all updates, and first of the
    // late ones.
    Subject<float> frames, unscaledFrames, lateFrames;

    // The next frame, after the components' updates; the end of this one; the next physics step.
    Async<> NextFrame(CancellationToken token = {});
    Async<> EndOfFrame(CancellationToken token = {});
    Async<> NextFixedUpdate(CancellationToken token = {});
    // In seconds of scaled or unscaled time; never before the next frame.
    Async<> Delay(double seconds, CancellationToken token = {});
    Async<> DelayUnscaled(double seconds, CancellationToken token = {});

    // New root objects go to the active scene.
    Scene& ActiveScene() const { return *_scenes.back(); }
    // What is here stays when scenes are closed.
    Scene& LastingScene() const { return *_scenes.front(); }
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return _scenes; }
    // Opens an empty scene on top of the others and makes it the active one.
    Scene& OpenScene(String name);
    // Ends all objects of the scene.
    void CloseScene(Scene& scene);
    // Opens a scene of the content folder, in place of all others but the lasting one or on top of them. An error
    // leaves everything as it was.
    Scene& LoadScene(const String& path, SceneMode mode = SceneMode::Single);

    Templates& GetTemplates() { return _templates; }

private:
    friend class SceneObject;
    friend class Component;

    struct Wait {
        double due;
        Completion<> completion;
    };

    void RunPhase(Phase phase);
    void RunFixedSteps();
    Async<> WaitIn(std::vector<Wait>& waits, double due, CancellationToken token);
    static void Resume(std::vector<Wait>& waits, double now);
    void DestroyMarked();

    Time _time;
    bool _isQuitting = false;
    std::array<std::vector<std::function<void()>>, 11> _steps;
    Templates _templates;
    ComponentLoop _components;
    std::vector<std::unique_ptr<Scene>> _scenes;
    std::vector<Wait> _nextFrame, _endOfFrame, _nextFixed, _delays, _unscaledDelays;
    std::vector<Handle<EngineObject>> _marked; // to be destroyed at the end of the frame
    std::vector<std::unique_ptr<EngineObject>>
        _destroyed; // ended, and deleted when nothing of this frame can touch them
};

} // namespace Engine
