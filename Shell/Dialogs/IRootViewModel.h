#pragma once
#include "Mvvm/Versioned.h"
#include "RxMvvm/SelectionCollection.h"
#include "Shell/Dialogs/AdditionalInventoryBarItems.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

// Whatever a root view model shows can be disposed.
namespace Engine {
DESCRIBED(IDisposable)
} // namespace Engine

namespace Kvd::Ibo::UI::Root {

// An open dialog, as others see it.
struct IRootDialogData {
    const Type& type; // of its view model
    const DialogsStack stack;
    // The dialog itself, when it wants more currencies on the top bar.
    const std::shared_ptr<IAdditionalInventoryBarItemsSource> inventoryBarItemsSource;
    bool isVisible = false;
};

// Says which dialogs may be seen. The tutorial lets through only what it talks about.
struct IRootDialogsFilter {
    virtual ~IRootDialogsFilter() = default;
    virtual bool CanShow(const IDialogsStack& dialog) = 0;
};

// A short text that goes away by itself.
struct IHintViewModel {
    virtual ~IHintViewModel() = default;
    virtual void Hide() = 0;
    virtual Observable<> ObserveHide() const = 0;
};
DESCRIBED(IHintViewModel)

// Handles the back key.
struct IBackButtonStack {
    virtual ~IBackButtonStack() = default;

    // Closes the topmost dialog that can be seen, or does what that wants instead. False when nothing had a use for the
    // key.
    virtual bool TryInvokeBackButtonHandler() = 0;
    // What the key does while there is no dialog for it; of several the last one counts.
    virtual Disposable SetHandlerOnEmptyBackButtonStack(std::function<void()> handler) = 0;
};

// Where all dialogs are shown, from full screens to tooltips. They lie in the order of their stacks.
class IRootViewModel : public Mvvm::IVersioned, public IBackButtonStack {
public:
    using Dialog = std::shared_ptr<IDialogsStack>;
    using Slot = ReadOnlyReactiveProperty<std::shared_ptr<IDisposable>>;

    // Finishes when the dialog is gone: closed, or cancelled. What lies below it can be blurred meanwhile.
    virtual Async<> ShowDialog(Dialog dialog, bool isBackgroundBlured = false, CancellationToken token = {}) = 0;

    virtual void SetDialogsFilter(std::shared_ptr<IRootDialogsFilter> filter) = 0;
    virtual void ResetDialogsFilter() = 0;

    // Other dialogs, or the same ones seen otherwise. New subscribers are notified at once.
    virtual const Observable<>& changed() const = 0;

    virtual const Jub::RxMvvm::SelectionCollection<std::shared_ptr<IHintViewModel>>& hints() const = 0;
    // What is shown behind all dialogs, and before them.
    virtual const Slot& exceptions() const = 0;
    virtual const Slot& background() const = 0;
    virtual const Slot& cheats() const = 0;
    virtual const Slot& debug() const = 0;

    // Returns the number of all open dialogs, or of those in the same place as the stack.
    virtual int32_t GetDialogsCount() const = 0;
    virtual int32_t GetDialogsCount(const DialogsStack& stack) const = 0;
    // Returns an open dialog; index 0 is the lowest.
    virtual std::shared_ptr<const IRootDialogData> GetDialogAt(int32_t index) const = 0;
    // Does nothing when the dialog is gone already.
    virtual void CloseDialog(const IRootDialogData& dialog) = 0;

    virtual bool IsAnyExceptionExists() const = 0;

    // Each view model is disposed when another one takes its place. An error is shown from the next frame on,
    // and nullptr ends it at once.
    virtual void SetBackground(std::shared_ptr<IDisposable> viewModel) = 0;
    virtual void SetCheats(std::shared_ptr<IDisposable> viewModel) = 0;
    virtual void SetDebug(std::shared_ptr<IDisposable> viewModel) = 0;
    virtual void SetExceptions(std::shared_ptr<IDisposable> viewModel) = 0;

    virtual void CloseAllDialogs() = 0;
    // Closes all dialogs but those of these classes or interfaces: {&TypeOf<DailyBonusWindowViewModel>()}
    virtual void CloseAllDialogsExept(const std::vector<const Type*>& types) = 0;

    // Finishes when the hint is hidden.
    virtual Async<> ShowHint(std::shared_ptr<IHintViewModel> hint) = 0;
};

class IRenewableRootViewModel : public IRootViewModel {
public:
    // Takes away all that is shown.
    virtual void Cleanup() = 0;
};

// Questions about what is open.
namespace RootViewModelExtensions {

using Types = std::vector<const Type*>;
using Stacks = std::vector<DialogsStack>;

// Return whether a dialog is open that is one of these classes or interfaces, or one that is none of them. The first
// takes any dialog if none is given.
bool IsAnyDialogExists(const IRootViewModel& root, const Types& types = {});
bool IsAnyDialogExistsExcept(const IRootViewModel& root, const Types& types);
// Is any dialog open in exactly one of these stacks?
bool IsAnyDialogExistsInStack(const IRootViewModel& root, const Stacks& stacks);
bool IsAnyDialogExistsExcept(const IRootViewModel& root, const Stacks& stacks);

// Returns the class of the topmost visible dialog that lies in the place of none of the skipped stacks; nullptr when
// there is none.
const Type* GetTopMostDialogType(const IRootViewModel& root, const Stacks& skipped = {});
bool IsTopMostDialog(const IRootViewModel& root, const Type& type, const Stacks& skipped = {});

} // namespace RootViewModelExtensions
} // namespace Kvd::Ibo::UI::Root
