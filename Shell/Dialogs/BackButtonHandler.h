#pragma once
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Root {

// Offers each press of the back key to the open dialogs, unless it closes a tooltip. There is one, in the root scope.
class BackButtonHandler final : public IDisposable {
public:
    explicit BackButtonHandler(std::shared_ptr<IRootViewModel> root);
    void Dispose() override { _watching.Dispose(); }

    // Presses are lost until the result is disposed.
    Disposable DisableBackButton() {
        ++*_disabledCounter;
        return Disposable([counter = _disabledCounter] { --*counter; });
    }
    bool enabled() const { return *_disabledCounter == 0; }

private:
    const std::shared_ptr<int32_t> _disabledCounter = std::make_shared<int32_t>(0);
    Disposable _watching;
};

} // namespace Kvd::Ibo::UI::Root
