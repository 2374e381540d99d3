#pragma once
#include "Clocks/TimeManager.h"
#include "Environment/RuntimeGameProperties.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Records/GameConfig.h"
#include "Streams/ReactiveProperty.h"

namespace Kvd::Fyr::Meta {

// Watches the game going into the background. After too long an absence a game that needs its server restarts the meta
// game without a dialog; any other goes on where it was.
class MainMenuSuspendResumeHandler final : public IDisposable {
public:
    MainMenuSuspendResumeHandler(Ref<GameConfigRef> config, const std::shared_ptr<RuntimeGameProperties>& properties,
        std::shared_ptr<IRootExceptionProcessor> errors, std::shared_ptr<Kvd::Meta::TimeManager> time,
        Kvd::Meta::DeviceClock clock);
    void Dispose() override { _signals.Dispose(); }

    // Heartbeats run only while this is true.
    const ReadOnlyReactiveProperty<bool>& isInFront() const { return _isInFront; }

private:
    void Update();

    std::optional<TimeSpan> _stopTimeout; // none when an absence may last for any time
    std::shared_ptr<IRootExceptionProcessor> _errors;
    std::shared_ptr<Kvd::Meta::TimeManager> _time;
    Kvd::Meta::DeviceClock _clock;
    std::optional<DateTime> _stopTime;
    ReactiveProperty<bool> _isInFront{true};
    CompositeDisposable _signals;
};

} // namespace Kvd::Fyr::Meta
