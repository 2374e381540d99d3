#include "Shell/Dialogs/DialogViewModels.h"

#include "Types/Describe.h"

namespace UI::Meta::Common {
DESCRIBE(IPresentableViewModel)
} // namespace UI::Meta::Common

namespace Kvd::Ibo::UI {

DESCRIBE(ICloseableNoRxViewModel, PROPERTIES(closeRequested, closed) ACTIONS(Close) VOLATILE(closeRequested, closed))
DESCRIBE(ICloseableViewModel)
DESCRIBE(IRootDialogNoRxViewModel, INTERFACES(IDialogsStack, ICloseableNoRxViewModel))
DESCRIBE(IRootDialogViewModel, INTERFACES(IDialogsStack, ICloseableViewModel))
DESCRIBE(ICustomBackButtonHandler)

} // namespace Kvd::Ibo::UI
