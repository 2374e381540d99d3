#pragma once
#include "DI/OwnScope.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Type.h"

namespace Kvd::Ibo::UI::Meta {

// Shows the page of technical information.
struct ShowSecretDialog : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

// Opens the page of technical information after a fixed sequence of taps on the corners of a screen. Its view is
// Views/Common/SecretPageLauncher.
class SecretPageLauncherViewModel final {
public:
    explicit SecretPageLauncherViewModel(OwnScope scope) : _showSecretDialog(scope->TryResolve<ShowSecretDialog>()) {}

    void LeftUp() { Tap(Side::LeftUp); }
    void LeftDown() { Tap(Side::LeftDown); }
    void RightUp() { Tap(Side::RightUp); }
    void RightDown() { Tap(Side::RightDown); }

private:
    enum class Side { LeftUp, LeftDown, RightUp, RightDown };

    void Tap(Side side);

    std::shared_ptr<ShowSecretDialog> _showSecretDialog; // may be null
    size_t _sideIndex = 0;                               // how many taps were right
};
DESCRIBED(SecretPageLauncherViewModel)

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::SecretPageLauncherViewModel;
