#pragma once
#include "Shell/Common/Hints.h"

namespace Kvd::Ibo::UI::Meta {

// Covers the screen while a run loads. The back key does nothing meanwhile.
class LoadingWithProgressBarViewModel final : public RootDialog<>, public ICustomBackButtonHandler {
public:
    // The tip is the number of a text, from 1.
    LoadingWithProgressBarViewModel(LocalizedStringId hintLid, int64_t tip);

    DialogsStack dialogsStack() const override { return DialogsStack::loadingScreen; }
    bool OnBackButtonPressed() override { return true; }
    // Called by the view's animation, with 1 when the dialog hides what lies behind it.
    void AnimatorStateChanged(int32_t state) { _isCovering |= state == 1; }
    bool isCovering() const { return _isCovering; }

    // Real seconds since the window opened.
    double seconds() const;
    // An animation that approaches 1. It does not measure the loading.
    float progress() const { return closeRequested() ? 1 : static_cast<float>(1 - std::exp(-seconds())); }

    const LocalizedStringId hintLid;
    const LocalizedStringId tipLid; // one of the texts LID_LOADING_TIP_1 and so on

private:
    const double _openedAt;
    bool _isCovering = false;
};
DESCRIBED(LoadingWithProgressBarViewModel)

// An open loading dialog.
class LoadingToken final {
public:
    LoadingToken(
        Root::IRootViewModel& root, const LocalizedStringId& hintLid, int64_t tip, const CancellationToken& token);

    bool isActive() const { return !_dialog->closeRequested() && !_showing.IsCompleted(); }
    // The window's class, for IRootViewModel::CloseAllDialogsExept.
    static const Type& windowType() { return TypeOf<LoadingWithProgressBarViewModel>(); }
    // Completes when the dialog hides what lies behind it, or is asked to close.
    Async<> introDone() const;
    void Close() { _dialog->Close(); }
    // Completes when the dialog is gone.
    Async<> closed() const { return _showing; }

private:
    const std::shared_ptr<LoadingWithProgressBarViewModel> _dialog;
    const CancellationToken _token;
    const Async<> _showing;
};

// Keeps at most one loading dialog active.
class LoadingWithProgressBarProvider final : public IDisposable {
public:
    explicit LoadingWithProgressBarProvider(std::shared_ptr<Root::IRootViewModel> root) : _root(std::move(root)) {}
    void Dispose() override { _lifetime.Cancel(); }

    // Returns the active dialog, with its own hint, if there is one. The tips take turns. A session begins where the
    // player's runs have led, so a new player reads the simplest ones first.
    std::shared_ptr<LoadingToken> ShowLoading(const LocalizedStringId& hintLid, int64_t runsPlayed = 0);
    // Returns nullptr without an active dialog.
    std::shared_ptr<LoadingToken> TryGetExistingLoading() const {
        return _loading && _loading->isActive() ? _loading : nullptr;
    }

private:
    const std::shared_ptr<Root::IRootViewModel> _root;
    CancellationSource _lifetime;
    std::shared_ptr<LoadingToken> _loading;
    int64_t _tip = 0; // the last one that was shown
};

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::LoadingWithProgressBarProvider;
