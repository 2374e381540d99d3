#include "Screens/Boot/MainMenuSuspendResumeHandler.h"

#include "Scene/Application.h"

namespace Kvd::Fyr::Meta {

MainMenuSuspendResumeHandler::MainMenuSuspendResumeHandler(Ref<GameConfigRef> config,
    const std::shared_ptr<RuntimeGameProperties>& properties, std::shared_ptr<IRootExceptionProcessor> errors,
    std::shared_ptr<Kvd::Meta::TimeManager> time, Kvd::Meta::DeviceClock clock)
    : _errors(std::move(errors)), _time(std::move(time)), _clock(std::move(clock)) {
    if (properties->startupContentMode == StartupContentMode::Online)
        _stopTimeout = config->systemConfigRef->metaSoftRestartAfterDelaySec * TimeSpan::Second;
    Application::Get().paused.Subscribe([this] { Update(); }).AddTo(_signals);
    Application::Get().focused.Subscribe([this] { Update(); }).AddTo(_signals);
}

void MainMenuSuspendResumeHandler::Update() {
    const bool isAway = Application::Get().paused.value() || !Application::Get().focused.value();
    if (isAway == _stopTime.has_value()) return;
    if (isAway) {
        _stopTime = _clock();
    } else if (_stopTimeout && _clock() - *_stopTime > *_stopTimeout) {
        return _errors->ProcessException(std::make_exception_ptr(Ibo::SuspendTimeoutException()), false);
    } else {
        _stopTime.reset();
        _time->ResetValidTime();
    }
    _isInFront.value(!isAway);
}

} // namespace Kvd::Fyr::Meta
