#include "Scene/Application.h"

#include "Scene/FrameCosts.h"
#include "Scene/FramePacer.h"
#include "Tasks/Workers.h"

#include <thread>

namespace Engine {

namespace {

Application* running = nullptr;

double SystemSeconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

} // namespace

Application::Application() {
    if (running) throw InvalidOperationException("There is an application already.");
    running = this;
    _scenes.push_back(std::make_unique<Scene>("Lasting"));
    OpenScene("Main");
}

Application::~Application() {
    Guard([this] { quitting.OnNext(); });
    // The calls may open and close scenes meanwhile.
    for (;;) {
        const auto open = std::find_if(_scenes.rbegin(), _scenes.rend(), [](auto& scene) { return !scene->_hasEnded; });
        if (open == _scenes.rend()) break;
        (*open)->End();
    }
    // Work that is under way, such as writing a file, may still post something to this thread.
    Workers::Finish();
    MainThread::RunPosted();
    TaskScope::Program().Cancel();
    Workers::Finish();
    FreeDestroyed();
    running = nullptr;
}

Application& Application::Get() {
    if (!running) throw InvalidOperationException("There is no application.");
    return *running;
}

bool Application::IsThere() { return running; }

void Application::RunPhase(Phase phase) {
    Guard([&] { _frames[static_cast<size_t>(phase)].OnNext(_time.delta); });
}

Observable<float> Application::UnscaledFrames() const {
    return Frames().Select([this] { return _time.unscaledDelta; });
}

void Application::RunFrame(double seconds) {
    FrameCosts::BeginFrame();
    _time.frame++;
    _time.unscaledDelta = static_cast<float>(seconds);
    _time.unscaled += seconds;
    const double delta = std::min(seconds, _time.longestDelta) * _time.scale;
    _time.scaled += delta;
    _time.delta = static_cast<float>(delta);
    _time.smoothDelta += (_time.delta - _time.smoothDelta) * 0.2f;

    RunPhase(Phase::Input);
    RunFixedSteps();
    RunPhase(Phase::Update);
    _components.Update();
    MainThread::RunPosted();
    _nextFrame.Resume(_time.frame);
    _delays.Resume(_time.scaled);
    _unscaledDelays.Resume(_time.unscaled);
    RunPhase(Phase::AfterUpdate);
    RunPhase(Phase::Timelines);
    RunPhase(Phase::Animations);
    RunPhase(Phase::LateUpdate);
    _components.LateUpdate();
    RunPhase(Phase::Cameras);
    DestroyMarked();
    RunPhase(Phase::Layout);
    RunPhase(Phase::Canvases);
    RunPhase(Phase::Draw);
    RunPhase(Phase::End);
    _endOfFrame.Resume(0);
    FreeDestroyed();
    FrameCosts::EndFrame(_time.frame);
}

void Application::RunFixedSteps() {
    const float delta = std::exchange(_time.delta, static_cast<float>(_time.fixedStep));
    // Sums of frames may fall short of a step by a rounding.
    while (_time.fixed + _time.fixedStep <= _time.scaled + 1e-7) {
        _time.fixed += _time.fixedStep;
        RunPhase(Phase::FixedUpdate);
        _components.FixedUpdate();
        RunPhase(Phase::Physics);
    }
    _time.delta = delta;
}

void Application::Run() {
    double last = SystemSeconds();
    FramePacer pacer(last);
    while (!_isQuitting) {
        const double now = SystemSeconds();
        RunFrame(now - std::exchange(last, now));
        if (targetFrameRate <= 0) continue;
        const double end = SystemSeconds(), left = pacer.EndFrame(end, targetFrameRate, screenRate) - end;
        if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }
}

Async<> Application::NextFrame(const CancellationToken& token) { return _nextFrame.Add(_time.frame + 1, token); }
Async<> Application::EndOfFrame(const CancellationToken& token) { return _endOfFrame.Add(0, token); }

Async<> Application::Delay(double seconds, const CancellationToken& token) {
    return seconds > 0 ? _delays.Add(_time.scaled + seconds, token) : NextFrame(token);
}
Async<> Application::DelayUnscaled(double seconds, const CancellationToken& token) {
    return seconds > 0 ? _unscaledDelays.Add(_time.unscaled + seconds, token) : NextFrame(token);
}

Scene& Application::OpenScene(String name) {
    Scene& scene = *_scenes.emplace_back(std::make_unique<Scene>(std::move(name)));
    scene._hasEnded = LastingScene()._hasEnded; // the application itself ends
    _time.sceneStart = _time.scaled;
    return scene;
}

void Application::SetActiveScene(Scene& scene) {
    const auto found =
        std::find_if(_scenes.begin() + 1, _scenes.end(), [&](auto& other) { return other.get() == &scene; });
    if (found == _scenes.end())
        throw ArgumentException("The scene " + scene.name + " can't be the active one.", "scene");
    std::rotate(found, found + 1, _scenes.end());
}

void Application::CloseScene(Scene& scene) {
    if (&scene == &LastingScene()) throw ArgumentException("The lasting scene can't be closed.", "scene");
    const auto found = std::find_if(_scenes.begin(), _scenes.end(), [&](auto& other) { return other.get() == &scene; });
    if (found == _scenes.end()) return;
    _destroyed.push_back(std::move(*found));
    _scenes.erase(found);
    if (_scenes.size() == 1) OpenScene("Main");
    scene.End();
}

Scene& Application::LoadScene(const String& path, SceneMode mode) {
    std::vector<std::unique_ptr<SceneObject>> roots = _templates.ReadScene(path);
    std::vector<Scene*> others;
    if (mode == SceneMode::Single)
        for (size_t i = 1; i < _scenes.size(); i++) others.push_back(_scenes[i].get());
    Scene& scene = OpenScene(path);
    for (Scene* other : others) CloseScene(*other);
    for (auto& root : roots) scene.Add(std::move(root));
    Guard([&] { sceneLoaded.OnNext(&scene); });
    return scene;
}

void Application::DestroyMarked() {
    // The calls may mark more.
    for (size_t i = 0; i < _marked.size(); i++)
        if (auto* component = dynamic_cast<Component*>(_marked[i]))
            component->DestroyNow();
        else
            static_cast<SceneObject*>(_marked[i])->DestroyNow();
    _marked.clear();
}

void Application::FreeDestroyed() {
    // Destructors may destroy more.
    do {
        DestroyMarked();
        std::exchange(_destroyed, {}).clear();
    } while (!_marked.empty() || !_destroyed.empty());
}

} // namespace Engine
