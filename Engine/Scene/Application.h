#pragma once
#include "Scene/Assets.h"
#include "Scene/ComponentLoop.h"
#include "Scene/Scene.h"
#include "Scene/Templates.h"
#include "Scene/Time.h"
#include "Scene/WaitList.h"
#include "Streams/ReactiveProperty.h"

namespace Engine {

// The phases of a frame, in order.
enum class Phase {
    Input,
    FixedUpdate, // then IFixedUpdate components and waiting tasks; zero or more times a frame
    Physics,     // once after each FixedUpdate
    Update,      // then IUpdate components, and the tasks that resume in this frame
    AfterUpdate, // for code that depends on all updates
    Timelines,
    Animations,
    LateUpdate, // then ILateUpdate components
    Cameras,    // then objects marked for destruction are destroyed
    Layout,
    Canvases, // build their meshes, after subscribers to Layout have moved what depends on it
    Draw,
    End, // then tasks that wait for it
};

enum class SceneMode { Single, Additive };

// The running program: the frame loop, its clocks and the open scenes. Only one instance exists at a time.
class Application {
public:
    Application();
    ~Application();

    static Application& Get();
    static bool IsThere();

    const Time& GetTime() const { return _time; }
    void SetTimeScale(double scale) { _time.scale = std::max(scale, 0.0); }

    // Emits in this phase of each frame, with the scaled frame time in seconds; in a physics step, with that step's
    // length.
    const Observable<float>& Frames(Phase phase = Phase::Update) const { return _frames[static_cast<size_t>(phase)]; }
    // Emits the unscaled frame time in seconds.
    Observable<float> UnscaledFrames() const;

    // Runs one frame; `seconds` is the real time since the last one.
    void RunFrame(double seconds);
    // Runs frames by the system clock until Quit, at most targetFrameRate a second; 0 is unlimited.
    void Run();
    int32_t targetFrameRate = 60;
    // How many pictures a second the screen lets through, by making the loop wait; 0 if it doesn't, or if the frame has
    // presented none. Set by the code that presents the picture.
    double screenRate = 0;

    // Ends the program after this frame.
    void Quit() { _isQuitting = true; }
    bool IsQuitting() const { return _isQuitting; }

    // Whether the window has the focus, and whether it is hidden.
    ReactiveProperty<bool> focused{true}, paused{false};
    // Emits before the scenes are destroyed.
    Subject<> quitting;
    Subject<Scene*> sceneLoaded;

    // Completes in the next frame, after the components' updates.
    Async<> NextFrame(const CancellationToken& token = {});
    Async<> EndOfFrame(const CancellationToken& token = {});
    // Waits for seconds of scaled or unscaled time. Resumes in the next frame at the earliest.
    Async<> Delay(double seconds, const CancellationToken& token = {});
    Async<> DelayUnscaled(double seconds, const CancellationToken& token = {});

    // New root objects go to the active scene.
    Scene& ActiveScene() const { return *_scenes.back(); }
    // Returns the scene that survives when others are closed.
    Scene& LastingScene() const { return *_scenes.front(); }
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return _scenes; }
    // Returns the components of this type in all scenes, in order.
    template<class T> std::vector<T*> FindComponents(bool includeInactive = false) const {
        std::vector<T*> found;
        for (const auto& scene : _scenes)
            for (const auto& root : scene->Roots()) root->FindComponents(found, includeInactive);
        return found;
    }
    // Opens an empty scene on top of the others and makes it the active one.
    Scene& OpenScene(String name);
    void SetActiveScene(Scene& scene);
    // Destroys all objects of the scene.
    void CloseScene(Scene& scene);
    // Loads a scene from the content folder, replacing all scenes except the lasting one, or on top of them. Throws
    // without changing anything if loading fails.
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
    std::array<Subject<float>, static_cast<size_t>(Phase::End) + 1> _frames;
    Assets _assets;
    Templates _templates;
    ComponentLoop _components;
    std::vector<std::unique_ptr<Scene>> _scenes;
    WaitList _nextFrame, _endOfFrame, _delays, _unscaledDelays;
    std::vector<EngineObject*> _marked;                    // objects and components to be destroyed in this frame
    std::vector<std::unique_ptr<EngineObject>> _destroyed; // deleted when no call of this frame can still be in them
};

} // namespace Engine
