#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::Ibo::UI::Root {

Async<> ShowOnce(std::shared_ptr<IRootViewModel> root, IRootViewModel::Dialog dialog, bool isBackgroundBlured,
    CancellationToken token) {
    const Async<> showing = root->ShowDialog(dialog, isBackgroundBlured, std::move(token));
    co_await showing.Ended();
    if (auto* const owner = dynamic_cast<IDisposable*>(dialog.get())) owner->Dispose();
    co_await showing;
}

} // namespace Kvd::Ibo::UI::Root
