#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "DI/Scope.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Streams/BehaviorSubject.h"

namespace Kvd::Ibo::UI::Root {

class RootViewModel final : public IRenewableRootViewModel,
                            public IDisposable,
                            public std::enable_shared_from_this<RootViewModel> {
public:
    // A dialog that was asked to close and has not gone after so many milliseconds is taken away. Reports of crashes
    // name the dialogs that were shown.
    RootViewModel(Jub::DI::Keyed<int32_t, "DialogCloseTimeout"> dialogCloseTimeout,
        std::shared_ptr<Crashlytics::ICrashlytics> crashlytics);

    int32_t version() const override { return _version; }
    const Observable<>& changed() const override { return _changed; }

    Async<> ShowDialog(Dialog dialog, bool isBackgroundBlured = false, CancellationToken token = {}) override;
    void CloseDialog(const IRootDialogData& dialog) override;
    void CloseAllDialogs() override { CloseAllDialogsExept({}); }
    void CloseAllDialogsExept(const std::vector<const Type*>& types) override;
    void Cleanup() override;
    // Closes everything; nothing is shown from then on.
    void Dispose() override;

    int32_t GetDialogsCount() const override { return static_cast<int32_t>(_dialogs.size()); }
    int32_t GetDialogsCount(const DialogsStack& stack) const override;
    std::shared_ptr<const IRootDialogData> GetDialogAt(int32_t index) const override { return _dialogs.at(index); }

    void SetDialogsFilter(std::shared_ptr<IRootDialogsFilter> filter) override;
    void ResetDialogsFilter() override { SetDialogsFilter(nullptr); }

    const Jub::RxMvvm::SelectionCollection<std::shared_ptr<IHintViewModel>>& hints() const override {
        return _shownHints;
    }
    Async<> ShowHint(std::shared_ptr<IHintViewModel> hint) override;

    const Slot& exceptions() const override { return _exceptions; }
    const Slot& background() const override { return _background; }
    const Slot& cheats() const override { return _cheats; }
    const Slot& debug() const override { return _debug; }
    void SetBackground(std::shared_ptr<IDisposable> viewModel) override { Put(_background, std::move(viewModel)); }
    void SetCheats(std::shared_ptr<IDisposable> viewModel) override { Put(_cheats, std::move(viewModel)); }
    void SetDebug(std::shared_ptr<IDisposable> viewModel) override { Put(_debug, std::move(viewModel)); }
    void SetExceptions(std::shared_ptr<IDisposable> viewModel) override;
    bool IsAnyExceptionExists() const override { return _isExceptionWaiting || _exceptions.value(); }

    bool TryInvokeBackButtonHandler() override;
    Disposable SetHandlerOnEmptyBackButtonStack(std::function<void()> handler) override;

    // What views need to know of a dialog besides.
    struct DialogData : IRootDialogData {
        Dialog dialog;
        bool isBackgroundBlured;
        bool wasVisible = false; // or there is no view that could say that it has gone
        bool isFading = false, isArriving = false;
    };
    using Dialogs = std::vector<std::shared_ptr<DialogData>>;
    const Dialogs& dialogs() const { return _dialogs; }
    // Called by the view of a dialog. While a dialog fades in or out it hides no other, or there would be nothing
    // behind it, and while it is still arriving it takes no key.
    void SetProgress(DialogData& dialog, bool isFading, bool isArriving);

private:
    using FullSlot = ReactiveProperty<std::shared_ptr<IDisposable>>;

    Async<> UntilClosed(std::shared_ptr<const DialogData> data, CancellationToken token);
    void Put(const FullSlot& slot, std::shared_ptr<IDisposable> viewModel);
    void Clear();
    void CancelDialogs() { std::exchange(_showing, {}).Cancel(); }
    // Returns those of the dialogs that could be seen if there were no others, from above to below.
    Dialogs FindVisible(const Dialogs& dialogs) const;
    void UpdateVisibility();
    void NotifyChanged();

    const int32_t _dialogCloseTimeout;
    const std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
    bool _isDisposed = false;
    int32_t _version = 0;
    BehaviorSubject<> _changed{Unit()};
    Dialogs _dialogs; // from below to above
    std::shared_ptr<IRootDialogsFilter> _filter;
    CancellationSource _showing; // of all dialogs that are open

    ReactiveCollection<std::shared_ptr<IHintViewModel>> _hints;
    Jub::RxMvvm::SelectionCollection<std::shared_ptr<IHintViewModel>> _shownHints{_hints};
    FullSlot _background, _cheats, _debug, _exceptions;
    Disposable _nextException;
    bool _isExceptionWaiting = false;

    std::vector<std::shared_ptr<const std::function<void()>>> _emptyStackHandlers;
};
DESCRIBED(RootViewModel)

} // namespace Kvd::Ibo::UI::Root
