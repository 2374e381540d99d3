#pragma once
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo::UI::Meta {

// Has a view that shows the frame rate.
struct DebugViewModel final : IDisposable {
    void Dispose() override {}
};
DESCRIBED(DebugViewModel)

// Shows the debug view while the switch is on.
class DebugDisplayService final : public IDisposable {
public:
    DebugDisplayService(std::shared_ptr<Root::IRootViewModel> root, const ReadOnlyReactiveProperty<bool>& isEnabled)
        : _root(std::move(root)), _following(isEnabled.Subscribe([this](bool isOn) { Show(isOn); })) {}
    void Dispose() override {
        _following.Dispose();
        Show(false);
    }

private:
    void Show(bool isOn) {
        if (std::exchange(_isShown, isOn) != isOn) _root->SetDebug(isOn ? std::make_shared<DebugViewModel>() : nullptr);
    }

    std::shared_ptr<Root::IRootViewModel> _root;
    bool _isShown = false;
    Disposable _following;
};

} // namespace Kvd::Ibo::UI::Meta
