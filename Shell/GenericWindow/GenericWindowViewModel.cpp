#include "Shell/GenericWindow/GenericWindowViewModel.h"

#include "Types/Describe.h"

namespace Kvd::GenericWindow::Presentation {

DESCRIBE(IGenericWindowElementViewModel)
DESCRIBE(GenericWindowTextElementViewModel, BASE(IGenericWindowElementViewModel) PROPERTIES(text) IMMUTABLE(text))
DESCRIBE(GenericWindowTextElementLeftViewModel, BASE(GenericWindowTextElementViewModel))
DESCRIBE(GenericWindowWarningViewModel, BASE(GenericWindowTextElementViewModel))
DESCRIBE(GenericWindowImageViewModel,
    BASE(IGenericWindowElementViewModel) PROPERTIES(imageSprite, imageTint) IMMUTABLE(imageSprite, imageTint))
DESCRIBE(GenericWindowGroupViewModel, BASE(IGenericWindowElementViewModel) PROPERTIES(children, paddings, spacing))
DESCRIBE(GenericWindowHorizontalGroupViewModel, BASE(GenericWindowGroupViewModel))
DESCRIBE(GenericWindowVerticalGroupViewModel, BASE(GenericWindowGroupViewModel))
DESCRIBE(GenericBodyWithBackgroundElementViewModel, BASE(IGenericWindowElementViewModel) PROPERTIES(imageSprite,
                                                        imageTint, content) IMMUTABLE(imageSprite, imageTint, content))
DESCRIBE(GenericWindowTextButtonViewModel, PROPERTIES(text, takesKeys) ACTIONS(OnClick) IMMUTABLE(text))
DESCRIBE(GenericWindowTextButtonRedViewModel, BASE(GenericWindowTextButtonViewModel))
DESCRIBE(GenericWindowTextButtonBlueViewModel, BASE(GenericWindowTextButtonViewModel))
DESCRIBE(GenericWindowTextButtonGreenViewModel, BASE(GenericWindowTextButtonViewModel))
DESCRIBE(GenericWindowTextButtonGrayViewModel, BASE(GenericWindowTextButtonViewModel))
DESCRIBE(GenericWindowViewModel, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(header, headerBackgroundColor,
                                     bodyPrototype, buttons, closeWithBackgroundTap) ACTIONS(Close))

} // namespace Kvd::GenericWindow::Presentation
