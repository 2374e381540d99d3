#pragma once
#include "DI/Container.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Ibo::UI::Root {

// Shows nothing: it hides others as its stack says, and can keep the player from touching what lies below.
class EmptyDialogViewModel final : public RootDialog<> {
public:
    EmptyDialogViewModel(DialogsStack stack, bool isBlockerActive) : isBlockerActive(isBlockerActive), _stack(stack) {}

    DialogsStack dialogsStack() const override { return _stack; }

    const bool isBlockerActive;

private:
    DialogsStack _stack;
};
DESCRIBED(EmptyDialogViewModel)

// Shows one until the result goes away.
struct ShowEmptyDialogDelegate : std::function<Disposable(DialogsStack stack, bool isBlockerActive)> {
    using function::function;
};

void RegisterEmptyDialog(Jub::DI::IScopeConfiguration& scope);

} // namespace Kvd::Ibo::UI::Root
