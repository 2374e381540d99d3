#include "Shell/Blockers/PendingScreenBlocker.h"

#include "Rules/MetaScopeEntry.h"

namespace Kvd::Features::PendingScreenBlocker {

DESCRIBE(PendingScreenBlockerViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) BASE(Mvvm::IPrefabProvider)
                                            PROPERTIES(pendingScreenBlockerRef, hasTitle, hasMessage)
                                                IMMUTABLE(pendingScreenBlockerRef, hasTitle, hasMessage))

static const MetaScopeEntry pendingScreenBlockerRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<IPendingScreenBlockerProvider>(); });

Disposable PendingScreenBlockerProvider::ShowPendingScreen(Ref<PendingScreenBlockerRef> record) {
    if (const auto shown = _shown.lock(); shown && !shown->closeRequested())
        throw InvalidOperationException("Pending screen already shown");
    const auto dialog = std::make_shared<PendingScreenBlockerViewModel>(record);
    _shown = dialog;
    _root->ShowDialog(dialog, true).Detach();
    return Disposable([dialog] { dialog->Close(); });
}

} // namespace Kvd::Features::PendingScreenBlocker
