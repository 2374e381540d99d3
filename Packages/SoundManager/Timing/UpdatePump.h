#pragma once
#include "Scene/Component.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::SoundManager::Internals {

// A callback with an identity. An event holds it weakly, so that a destroyed one is never called.
using PumpHandler = std::shared_ptr<const std::function<void()>>;

// Handlers that are added or removed take effect at the next pass; the last such call wins.
class PumpEvent {
public:
    void AddHandler(const PumpHandler& handler) { _changes.push_back({handler, true}); }
    void RemoveHandler(const PumpHandler& handler) { _changes.push_back({handler, false}); }
    // Calls each handler once. One that throws is reported, and the others still run.
    void CallHandlers();

private:
    using Entry = PumpHandler::weak_type;

    std::vector<Entry> _handlers;
    std::vector<std::pair<Entry, bool>> _changes; // with whether it is added
};

// Gives the sound manager's plain objects their frames and their clock, on an object that survives scene loads.
class UpdatePump final : public Component, public IUpdate {
public:
    // Creates the pump on first use.
    static UpdatePump& Instance();
    static void Destroy();

    PumpEvent updateEvent;
    PumpEvent levelLoadedEvent; // after a scene has replaced the others

    // Real time in seconds, which stands still while the application is paused.
    double realGameTime() const;

    void Update() override { updateEvent.CallHandlers(); }

private:
    void Awake() override;
    void OnDestroy() override { _subscriptions.Dispose(); }

    double _timeDifference = 0;
    std::optional<double> _pauseStartedTime;
    CompositeDisposable _subscriptions;
};

inline double RealGameTime() { return UpdatePump::Instance().realGameTime(); }

// A callback that the pump calls in each frame between Start and Stop.
class FrameCallback {
public:
    explicit FrameCallback(std::function<void()> call);
    FrameCallback(const FrameCallback&) = delete;

    void Start();
    void Stop();
    bool IsRunning() const { return bool(_pump); }

private:
    const PumpHandler _handler;
    Handle<UpdatePump> _pump; // while it runs
};

} // namespace Kvd::SoundManager::Internals
