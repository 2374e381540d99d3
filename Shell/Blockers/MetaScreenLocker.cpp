#include "Shell/Blockers/MetaScreenLocker.h"

#include "Diagnostics/Log.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::Features::MetaScreenLocker {

DESCRIBE(
    MetaScreenLockerViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(fadeEnabled) IMMUTABLE(fadeEnabled))

static const MetaScopeEntry metaScreenLockerRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<MetaScreenLockerProvider>(); });

static Async<> AfterLocker(Async<> showing, std::function<void()> onClosed) {
    try {
        co_await showing;
        if (onClosed) onClosed();
    } catch (const OperationCanceledException&) {
    } catch (...) {
        LOG_AS(AppLogger, Error, ErrorText(std::current_exception()));
    }
}

Disposable MetaScreenLockerProvider::ShowMetaScreenLocker(
    bool fadeEnabled, bool isBackgroundBlured, std::function<void()> onClosed) {
    if (_lifetime.Token().IsCancellationRequested()) return {};
    CancellationSource showing{_lifetime.Token()};
    const auto locker = std::make_shared<MetaScreenLockerViewModel>(fadeEnabled);
    AfterLocker(_root->ShowDialog(locker, isBackgroundBlured, showing.Token()), std::move(onClosed)).Detach();
    return Disposable([showing = std::move(showing)]() mutable { showing.Cancel(); });
}

} // namespace Kvd::Features::MetaScreenLocker
