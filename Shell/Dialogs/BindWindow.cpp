#include "Shell/Dialogs/BindWindow.h"

#include "Scene/Application.h"

namespace Kvd::Ibo::UI::Root {

Async<> ShowOnce(std::shared_ptr<IRootViewModel> root, IRootViewModel::Dialog dialog, bool isBackgroundBlured,
    CancellationToken token) {
    const Async<> showing = root->ShowDialog(dialog, isBackgroundBlured, std::move(token));
    co_await showing.Ended();
    if (auto* const owner = dynamic_cast<IDisposable*>(dialog.get())) owner->Dispose();
    co_await showing;
}

Async<> UntilClosing(std::shared_ptr<const ICloseableNoRxViewModel> dialog, Async<> showing) {
    while (!showing.IsCompleted() && !dialog->closeRequested()) co_await Application::Get().NextFrame();
    if (showing.IsCompleted()) co_await showing;
}

} // namespace Kvd::Ibo::UI::Root
