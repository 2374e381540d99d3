#pragma once
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Features::MetaScreenLocker {

// Keeps the pointer from the screens while a flow works. The back key passes it.
class MetaScreenLockerViewModel final : public Ibo::UI::RootDialog<>, public Ibo::UI::ICustomBackButtonHandler {
public:
    explicit MetaScreenLockerViewModel(bool fadeEnabled) : fadeEnabled(fadeEnabled) {}

    // Without a fade, what it keeps the pointer from stays in view.
    Ibo::UI::DialogsStack dialogsStack() const override {
        Ibo::UI::DialogsStack stack = Ibo::UI::DialogsStack::screenLocker;
        if (!fadeEnabled) stack.restrictions = {};
        return stack;
    }
    bool OnBackButtonPressed() override { return false; }
    // Closes at once, without an animation.
    void Close() override { SetClosed(); }

    const bool fadeEnabled;
};
DESCRIBED(MetaScreenLockerViewModel)

class MetaScreenLockerProvider final : public IDisposable {
public:
    explicit MetaScreenLockerProvider(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root) : _root(std::move(root)) {}
    void Dispose() override { _lifetime.Cancel(); }

    // Shows a locker until the result is disposed. Several may be up at once.
    Disposable ShowMetaScreenLocker(bool fadeEnabled, bool isBackgroundBlured, std::function<void()> onClosed = {});

private:
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    CancellationSource _lifetime;
};

} // namespace Kvd::Features::MetaScreenLocker

using Kvd::Features::MetaScreenLocker::MetaScreenLockerProvider;
