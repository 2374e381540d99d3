/*
 * Shows a tutorial message as a dialog of the root view model and returns a handle that closes it.
 * ShowTutorialMessage starts the ShowMessage coroutine without waiting for it; that builds the
 * view model, waits for the dialog to end and reports the closing. Cancellation works on two
 * levels, the provider's lifetime and a source for each message that depends on it.
 */
#include "Screens/Tutorial/MetaTutorialMessageViewModel.h"

#include "Diagnostics/Log.h"
#include "Types/Describe.h"

namespace Kvd::Tutorial::UI {

using Ibo::UI::DialogsStack;

DESCRIBE(MetaTutorialMessagePriority, VALUES(WhenNoAnyOtherDialogs, BeforeCommonDialogs, OverScreenLocker))
DESCRIBE(MetaTutorialMessageViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) INTERFACES(Mvvm::IPrefabProvider)
                                           PROPERTIES(message, title, subTitle, icon))

LocalizedStringId MetaTutorialMessageViewModel::subTitle() const {
    return _dialogRef->lidSubTitle.IsEmpty() ? "LID_EMPTY_STRING" : _dialogRef->lidSubTitle;
}

String ToText(const MetaTutorialMessageViewModel& message) {
    return "[MetaTutorialMessageViewModel: " + message.prefabPath() + "]";
}

static DialogsStack StackOf(MetaTutorialMessagePriority priority) {
    switch (priority) {
    case MetaTutorialMessagePriority::WhenNoAnyOtherDialogs: return DialogsStack::tutorialLowPriority;
    case MetaTutorialMessagePriority::BeforeCommonDialogs: return DialogsStack::tutorialHightPriority;
    case MetaTutorialMessagePriority::OverScreenLocker: return DialogsStack::tutorialOverScreenLocker;
    }
    // Reached only by a number outside the enum's values, such as one cast from data.
    throw ArgumentOutOfRangeException("priority");
}

// Takes its parameters by value, because the coroutine runs on after its caller has returned.
static Async<> ShowMessage(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root, Ref<TutorialDialogRef> dialogRef,
    MetaTutorialMessagePriority priority, std::function<void()> onClosed, CancellationToken token) {
    // Nobody awaits this task, so no exception may be left to a caller: cancellation is a normal
    // end and stays silent, the rest is logged.
    try {
        co_await root->ShowDialog(
            std::make_shared<MetaTutorialMessageViewModel>(dialogRef, StackOf(priority)), false, token);
        // A dialog taken away through its token was not closed by the player, so onClosed isn't
        // called for it.
        if (onClosed && !token.IsCancellationRequested()) onClosed();
    } catch (const OperationCanceledException&) {
    } catch (...) {
        LOG_AS(ShowTutorialMessageProvider, Error, ErrorText(std::current_exception()));
    }
}

Disposable ShowTutorialMessageProvider::ShowTutorialMessage(
    Ref<TutorialDialogRef> dialogRef, MetaTutorialMessagePriority priority, std::function<void()> onClosed) {
    // After Dispose no message opens, and the caller gets an empty handle.
    if (_lifetime.Token().IsCancellationRequested()) return {};
    CancellationSource showing{_lifetime.Token()};
    ShowMessage(_root, dialogRef, priority, std::move(onClosed), showing.Token()).Detach();
    return Disposable([showing = std::move(showing)]() mutable { showing.Cancel(); });
}

} // namespace Kvd::Tutorial::UI
