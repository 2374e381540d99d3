#include "Shell/Dialogs/EmptyDialog.h"

#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Root {

DESCRIBE(EmptyDialogViewModel, BASE(IRootDialogNoRxViewModel) PROPERTIES(isBlockerActive) IMMUTABLE(isBlockerActive))

void RegisterEmptyDialog(Jub::DI::IScopeConfiguration& scope) {
    scope.Share<ShowEmptyDialogDelegate>([](Jub::DI::IScope& services) {
        return ShowEmptyDialogDelegate(
            [root = std::weak_ptr(services.Resolve<IRootViewModel>())](DialogsStack stack, bool isBlockerActive) {
            CancellationSource showing;
            if (const auto open = root.lock())
                open->ShowDialog(std::make_shared<EmptyDialogViewModel>(stack, isBlockerActive), false, showing.Token())
                    .Detach();
            return Disposable([showing = std::move(showing)]() mutable { showing.Cancel(); });
        });
    });
}

} // namespace Kvd::Ibo::UI::Root
