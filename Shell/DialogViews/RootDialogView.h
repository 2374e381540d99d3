#pragma once
#include "Bindings/ViewBinder.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Ibo::UI::Root {

// Shows, hides and closes a dialog, and says when it is gone. Stands on the dialog's template. An animator of its
// object does it by the parameters "isVisible" and "isClosed", and calls OnClosed at the end; without one a canvas
// group does it at once.
class RootDialogView final : public Component, public Mvvm::IBindableBase {
public:
    // Binds the view to a dialog of either kind.
    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext& context) override;

    // Shows or hides the dialog; does nothing while it is closing.
    void Show() { Begin(Command::Show); }
    void Hide() { Begin(Command::Hide); }
    void OnClosed();
    // Begins or continues to close the dialog if it has asked for that, and returns whether it has.
    bool UpdateClosing();

    // Returns whether the dialog can be seen through, as it fades in or out.
    bool IsFading() const;
    // Returns whether the dialog is still arriving, so that a press on it was meant for something else.
    bool IsArriving() const;

private:
    enum class Command { None, Hide, Show, Close };

    void Begin(Command command);
    void Update();

    std::shared_ptr<ICloseableNoRxViewModel> _dialog;
    std::shared_ptr<ICloseableViewModel> _streamDialog;
    std::shared_ptr<IPresentableViewModel> _presentable;
    Disposable _closing;
    Command _command = Command::None;
    bool _isApplied = false;
};
DESCRIBED(RootDialogView)

} // namespace Kvd::Ibo::UI::Root
