#pragma once
#include "Clocks/TimeManager.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Records/GameConfig.h"
#include "Streams/ReactiveProperty.h"

namespace Kvd::Fyr::Meta {

// Watches the game going into the background. After too long an absence it restarts the meta game without a dialog.
class MainMenuSuspendResumeHandler final : public IDisposable {
public:
    MainMenuSuspendResumeHandler(Ref<GameConfigRef> config, std::shared_ptr<IRootExceptionProcessor> errors,
        std::shared_ptr<Kvd::Meta::TimeManager> time, Kvd::Meta::DeviceClock clock);
    void Dispose() override { _signals.Dispose(); }

    // Heartbeats run only while this is true.
    const ReadOnlyReactiveProperty<bool>& isInFront() const { return _isInFront; }

private:
    void Update();

    TimeSpan _stopTimeout;
    std::shared_ptr<IRootExceptionProcessor> _errors;
    std::shared_ptr<Kvd::Meta::TimeManager> _time;
    Kvd::Meta::DeviceClock _clock;
    std::optional<DateTime> _stopTime;
    ReactiveProperty<bool> _isInFront{true};
    CompositeDisposable _signals;
};

} // namespace Kvd::Fyr::Meta
