#pragma once
#include "Bindings/TemplateSelectors.h"
#include "Records/Interface.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Features::PendingScreenBlocker {

// Covers the screen while the game waits for an answer that must not be interrupted.
class PendingScreenBlockerViewModel final : public Ibo::UI::RootDialog<>,
                                            public Ibo::UI::ICustomBackButtonHandler,
                                            public Mvvm::IPrefabProvider {
public:
    explicit PendingScreenBlockerViewModel(Ref<PendingScreenBlockerRef> record) : pendingScreenBlockerRef(record) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::loadingScreen; }
    bool OnBackButtonPressed() override { return true; }
    String prefabPath() const override { return pendingScreenBlockerRef->prefab; }

    bool hasTitle() const { return !pendingScreenBlockerRef->titleLid.IsEmpty(); }
    bool hasMessage() const { return !pendingScreenBlockerRef->messageLid.IsEmpty(); }

    const Ref<PendingScreenBlockerRef> pendingScreenBlockerRef;
};
DESCRIBED(PendingScreenBlockerViewModel)

class PendingScreenBlockerProvider final {
public:
    explicit PendingScreenBlockerProvider(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root)
        : _root(std::move(root)) {}

    // The blocker lifts when the result is disposed, so also after a failure. Throws while another one is shown.
    Disposable ShowPendingScreen(Ref<PendingScreenBlockerRef> record);

private:
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    std::weak_ptr<PendingScreenBlockerViewModel> _shown;
};
using IPendingScreenBlockerProvider = PendingScreenBlockerProvider;

} // namespace Kvd::Features::PendingScreenBlocker

using Kvd::Features::PendingScreenBlocker::IPendingScreenBlockerProvider;
