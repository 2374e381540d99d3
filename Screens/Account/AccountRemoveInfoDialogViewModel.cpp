#include "Screens/Account/AccountRemoveInfoDialogViewModel.h"

namespace Kvd::LoginFlow::Presentation {

DESCRIBE(IAccountRemoveInfoDialogViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(timeLeft, canCancelDeleteRequest) ACTIONS(CancelAccountDelete)
        VOLATILE(timeLeft, canCancelDeleteRequest))
DESCRIBE(AccountRemoveInfoDialogViewModel, BASE(IAccountRemoveInfoDialogViewModel))

void AccountRemoveInfoDialogViewModel::CancelAccountDelete() {
    if (!std::exchange(_isCancelling, true)) Cancel().Detach();
}

Async<> AccountRemoveInfoDialogViewModel::Cancel() {
    const Async<> cancelled = _credentials->CancelRemoveAccountRequest(_restrictionId);
    co_await cancelled.Ended();
    _isCancelling = false;
    cancelled.Result();
    Close();
}

} // namespace Kvd::LoginFlow::Presentation
