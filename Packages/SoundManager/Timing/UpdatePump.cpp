#include "SoundManager/Timing/UpdatePump.h"

#include "Scene/Application.h"

namespace Kvd::SoundManager::Internals {

static Handle<UpdatePump> pumpInstance;

void PumpEvent::CallHandlers() {
    for (const auto& [changed, isAdded] : _changes) {
        std::erase_if(_handlers, [&](const Entry& entry) { return entry.lock() == changed.lock(); });
        if (isAdded) _handlers.push_back(changed);
    }
    _changes.clear();
    std::erase_if(_handlers, [](const Entry& entry) { return entry.expired(); });
    for (const Entry& entry : _handlers)
        if (const PumpHandler handler = entry.lock()) Guard(*handler);
}

UpdatePump& UpdatePump::Instance() {
    if (!pumpInstance)
        pumpInstance = &Application::Get().LastingScene().Add("ZZZ_MessagePump").AddComponent<UpdatePump>();
    return *pumpInstance;
}

void UpdatePump::Destroy() {
    if (pumpInstance) pumpInstance->Object().DestroyNow();
    pumpInstance = nullptr;
}

void UpdatePump::Awake() {
    Application& application = Application::Get();
    const auto onSceneLoaded = [this](Scene*) {
        const bool isSingle = Application::Get().Scenes().size() == 2; // with the lasting one
        if (isSingle) levelLoadedEvent.CallHandlers();
    };
    const auto onPaused = [this](bool isPaused) {
        const double now = Application::Get().GetTime().unscaled;
        _timeDifference += now - _pauseStartedTime.value_or(now);
        _pauseStartedTime = isPaused ? std::optional(now) : std::nullopt;
    };
    application.sceneLoaded.Subscribe(onSceneLoaded).AddTo(_subscriptions);
    application.paused.Subscribe(onPaused).AddTo(_subscriptions);
}

double UpdatePump::realGameTime() const {
    return _pauseStartedTime.value_or(Application::Get().GetTime().unscaled) - _timeDifference;
}

FrameCallback::FrameCallback(std::function<void()> call)
    : _handler(std::make_shared<const std::function<void()>>([this, call = std::move(call)] {
          if (IsRunning()) call(); // it may have been stopped earlier in this pass
      })) {}

void FrameCallback::Start() {
    if (_pump) return;
    _pump = &UpdatePump::Instance();
    _pump->updateEvent.AddHandler(_handler);
}

void FrameCallback::Stop() {
    if (_pump) _pump->updateEvent.RemoveHandler(_handler);
    _pump = nullptr;
}

} // namespace Kvd::SoundManager::Internals
