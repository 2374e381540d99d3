#include "Bindings/ButtonCommandBinding.h"

#include "Bindings/MvvmSettings.h"
#include "Scene/Application.h"

namespace Kvd::Mvvm {

DESCRIBE(ICrashlyticsIdProvider)

namespace Bindings {

DESCRIBE(ButtonCommandBinding, BASE(BindingElement) FIELDS(target, multiTouchSupport))

void ButtonCommandBinding::Set(const CommandValue& value) {
    _command = value;
    OnUpdateChildren();
}

void ButtonCommandBinding::OnBind() {
    _clicks = target->clicked.Subscribe([this](Unit) { OnClick(); });
}

void ButtonCommandBinding::OnUnbind() {
    _clicks.Dispose();
    _command = {};
}

void ButtonCommandBinding::OnUpdateChildren() {
    if (_command.hasCheckMethod()) target->interactable(_command.CanExecute());
}

void ButtonCommandBinding::OnClick() {
    static Click lastOfAll;
    static std::weak_ptr<MvvmSettings> lastGame; // another game in the same process counts its own frames
    if (const auto game = bindingContext().Get<MvvmSettings>(); game != lastGame.lock()) {
        lastGame = game;
        lastOfAll = {};
    }
    Update(); // the view model may have another command by now
    const Time& time = Application::Get().GetTime();
    const Click now = {time.frame, time.unscaled};
    if (IsTooSoon(now, multiTouchSupport ? _last : lastOfAll)) return;
    Log();
    if (const CommandValue command = _command; command != CommandValue()) command.Execute(); // it may unbind the view
    _last = lastOfAll = now;
}

bool ButtonCommandBinding::IsTooSoon(const Click& now, const Click& last) const {
    if (now.frame < last.frame) return false; // that was in a program before this one
    const auto given = bindingContext().Get<MvvmSettings>();
    const MvvmSettings settings = given ? *given : MvvmSettings();
    return now.frame < last.frame + settings.buttonClickThrottleFrames ||
           now.time < last.time + settings.buttonClickThrottleTime;
}

void ButtonCommandBinding::Log() const {
    const auto logger = bindingContext().Get<IUILogger>();
    if (!logger) return;
    const auto id = source().As<ICrashlyticsIdProvider>();
    logger->Info(
        "Button clicked " + target->Object().Path() + (id ? " with id " + id->GetCrashlyticsId() + "." : String("")));
}

} // namespace Bindings
} // namespace Kvd::Mvvm
