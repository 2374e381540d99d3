#include "Screens/Bank/ListItemAnimationService.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Features::Bank::Scripts::UI {

DESCRIBE(ListItemAnimationService, BASE(Component) FIELDS(_animator) ACTIONS(Callback))

Async<> ListItemAnimationService::Show(int32_t delayMs, bool isForced, CancellationToken token) {
    return Begin(true, delayMs, isForced, std::move(token));
}

Async<> ListItemAnimationService::Hide(int32_t delayMs, bool isForced, CancellationToken token) {
    return Begin(false, delayMs, isForced, std::move(token));
}

void ListItemAnimationService::OnDestroy() { _isDestroyed = true; }

Async<> ListItemAnimationService::Begin(bool isVisible, int32_t delayMs, bool isForced, CancellationToken token) {
    if (_isDestroyed) {
        LOG(Error, "ListItemAnimationService{0} >> component allready destroyed", isVisible ? ".Show()" : ".Hide()");
        return []() -> Async<> { co_return; }();
    }
    std::optional<Async<>>& own = isVisible ? _introTask : _outroTask;
    if (!own || own->IsCompleted()) own = Animate(isVisible, delayMs, isForced, std::move(token));
    return *own;
}

Async<> ListItemAnimationService::Animate(bool isVisible, int32_t delayMs, bool isForced, CancellationToken token) {
    Application& application = Application::Get();
    try {
        if (const std::optional<Async<>> other = isVisible ? _outroTask : _introTask) co_await *other;
        token.ThrowIfCancellationRequested();
        if (delayMs >= 1) co_await application.DelayUnscaled(delayMs / 1000.0, token);
        while (!_animator->IsActive() || !_animator->IsInitialized()) co_await application.NextFrame(token);
        co_await AwaitCallback(isVisible, isForced, token);
    } catch (const OperationCanceledException&) {
        // By the token, or with the component.
    } catch (const Exception&) {
        LOG(Error, ErrorTextWithTrace(std::current_exception()));
    }
}

// The other callback starts the attempt over.
Async<> ListItemAnimationService::AwaitCallback(bool isVisible, bool isForced, CancellationToken token) {
    Application& application = Application::Get();
    const Time& time = application.GetTime();
    std::optional<Callbacks> heard;
    const Disposable listening = _callbacks.Subscribe([&](Callbacks callback) { heard = callback; });
    do {
        heard.reset();
        _animator->Set("isForced", isForced);
        _animator->Set("isVisible", isVisible);
        // A frame that takes long counts only as far as animations move on in it.
        for (double remaining = TimeoutSeconds; !heard && remaining > 0;
            remaining -= std::min<double>(time.unscaledDelta, time.longestDelta))
            co_await application.NextFrame(token);
    } while (heard && heard != (isVisible ? Callbacks::ShowDone : Callbacks::HideDone));
    if (!heard) LOG(Error, "Animation callback '{0}' awaiting timeout.", isVisible ? "ShowDone" : "HideDone");
}

} // namespace Features::Bank::Scripts::UI
