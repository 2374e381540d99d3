#include "Scene/Application.h"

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
    while (!_scenes.empty()) _scenes.pop_back();
    for (auto* waits : {&_nextFrame, &_endOfFrame, &_nextFixed, &_delays, &_unscaledDelays})
        for (const Wait& wait : std::exchange(*waits, {})) wait.completion.SetCanceled();
    _destroyed.clear();
    running = nullptr;
}

Application& Application::Get() {
    if (!running) throw InvalidOperationException("There is no application.");
    return *running;
}

void Application::SetFixedStep(double seconds) {
    if (!(seconds > 0)) throw ArgumentOutOfRangeException("seconds");
    _time.fixedStep = seconds;
}

void Application::RunPhase(Phase phase) {
    const auto& steps = _steps[static_cast<size_t>(phase)];
    for (size_t i = 0; i < steps.size(); i++) Guard([&] { steps[i](); });
}

void Application::RunFrame(double seconds) {
    _time.frame++;
    _time.unscaledDelta = static_cast<float>(seconds);
    _time.unscaled += seconds;
    const double delta = std::min(seconds, _time.longestDelta) * _time.scale;
    _time.scaled += delta;

    RunPhase(Phase::Input);
    RunFixedSteps();
    _time.delta = static_cast<float>(delta);
    _time.smoothDelta += (_time.delta - _time.smoothDelta) * 0.2f;

    Guard([this] { frames.OnNext(_time.delta); });
    Guard([this] { unscaledFrames.OnNext(_time.unscaledDelta); });
    RunPhase(Phase::Update);
    _components.Update();
    MainThread::RunPosted();
    Resume(_nextFrame, 0);
    Resume(_delays, _time.scaled);
    Resume(_unscaledDelays, _time.unscaled);
    RunPhase(Phase::Timelines);
    RunPhase(Phase::Animations);
    Guard([this] { lateFrames.OnNext(_time.delta); });
    RunPhase(Phase::LateUpdate);
    _components.LateUpdate();
    RunPhase(Phase::Cameras);
    RunPhase(Phase::Layout);
    RunPhase(Phase::Draw);
    RunPhase(Phase::End);
    Resume(_endOfFrame, 0);
    DestroyMarked();
}

void Application::RunFixedSteps() {
    _time.delta = static_cast<float>(_time.fixedStep);
    // Sums of frames may fall short of a step by a rounding.
    while (_time.fixed + _time.fixedStep <= _time.scaled + 1e-7) {
        _time.fixed += _time.fixedStep;
        RunPhase(Phase::FixedUpdate);
        _components.FixedUpdate();
        Resume(_nextFixed, 0);
        RunPhase(Phase::Physics);
    }
}

void Application::Run() {
    double last = SystemSeconds();
    while (!_isQuitting) {
        const double now = SystemSeconds();
        RunFrame(now - std::exchange(last, now));
        const double left = now + 1.0 / targetFrameRate - SystemSeconds();
        if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
    }
}

Async<> Application::NextFrame(CancellationToken token) { return WaitIn(_nextFrame, 0, std::move(token)); }
Async<> Application::EndOfFrame(CancellationToken token) { return WaitIn(_endOfFrame, 0, std::move(token)); }
Async<> Application::NextFixedUpdate(CancellationToken token) { return WaitIn(_nextFixed, 0, std::move(token)); }

Async<> Application::Delay(double seconds, CancellationToken token) {
    return WaitIn(_delays, _time.scaled + seconds, std::move(token));
}
Async<> Application::DelayUnscaled(double seconds, CancellationToken token) {
    return WaitIn(_unscaledDelays, _time.unscaled + seconds, std::move(token));
}

Async<> Application::WaitIn(std::vector<Wait>& waits, double due, CancellationToken token) {
    const Completion<> completion = waits.emplace_back(due).completion;
    const CancellationRegistration registration = token.Register([completion] { completion.SetCanceled(); });
    co_await completion.Task();
}

void Application::Resume(std::vector<Wait>& waits, double now) {
    std::vector<Wait> due;
    std::erase_if(waits, [&](const Wait& wait) {
        if (wait.due > now) return false;
        due.push_back(wait);
        return true;
    });
    for (const Wait& wait : due) wait.completion.SetResult();
}

Scene& Application::OpenScene(String name) {
    Scene& scene = *_scenes.emplace_back(std::make_unique<Scene>(std::move(name)));
    _time.sceneStart = _time.scaled;
    return scene;
}

void Application::CloseScene(Scene& scene) {
    if (&scene == &LastingScene()) throw ArgumentException("The lasting scene can't be closed.", "scene");
    std::erase_if(_scenes, [&](const auto& own) { return own.get() == &scene; });
    if (_scenes.size() == 1) OpenScene("Main");
}

Scene& Application::LoadScene(const String& path, SceneMode mode) {
    std::vector<std::unique_ptr<SceneObject>> roots = _templates.ReadScene(path);
    Scene& scene = OpenScene(path);
    if (mode == SceneMode::Single)
        while (_scenes.size() > 2) CloseScene(*_scenes[1]);
    for (auto& root : roots) scene.Add(std::move(root));
    sceneLoaded.OnNext(&scene);
    return scene;
}

void Application::DestroyMarked() {
    // What is marked by the calls of others that end here goes at once, too.
    for (size_t i = 0; i < _marked.size(); i++) {
        if (auto* object = dynamic_cast<SceneObject*>(_marked[i].Get())) {
            object->DestroyNow();
        } else if (auto* component = dynamic_cast<Component*>(_marked[i].Get())) {
            auto& components = component->Object()._components;
            const auto own = std::find_if(
                components.begin(), components.end(), [&](auto& other) { return other.get() == component; });
            component->End();
            _destroyed.push_back(std::move(*own));
            components.erase(own);
        }
    }
    _marked.clear();
    _destroyed.clear();
}

} // namespace Engine
