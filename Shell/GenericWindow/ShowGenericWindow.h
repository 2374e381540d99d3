#pragma once
#include "DI/Container.h"
#include "Records/GenericWindows.h"
#include "Shell/GenericWindow/GenericWindowViewModel.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::GenericWindow {

// Shows a window that the caller fills, and finishes when it is closed. What goes wrong only stands in the log.
struct ShowGenericWindowViewModel
    : std::function<Async<>(const std::function<void(GenericWindowViewModel&)>& configure, CancellationToken token)> {
    using function::function;
};

// Shows a window that static data describes, with texts for the parameters that it names. Gives what the player has
// answered; none when he closed it without a button.
struct ShowGenericWindow
    : std::function<Async<Ref<GenericWindowResultRef>>(Ref<GenericWindowRef> window, Ibo::UI::DialogsStack stack,
          const Map<String, String>& parameters, CancellationToken token)> {
    using function::function;
};

// Like ShowGenericWindow, for a question that only a button closes. Space and Enter click the last one.
struct AskInGenericWindow : ShowGenericWindow {
    using ShowGenericWindow::ShowGenericWindow;
};

// Registers all three. The scope is also given ILocalization and IRootViewModel.
void RegisterGenericWindows(Jub::DI::IScopeConfiguration& scope);

} // namespace Kvd::GenericWindow

using Kvd::GenericWindow::AskInGenericWindow;
using Kvd::GenericWindow::ShowGenericWindow;
using Kvd::GenericWindow::ShowGenericWindowViewModel;
