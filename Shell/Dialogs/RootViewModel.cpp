#include "Shell/Dialogs/RootViewModel.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "Streams/FirstError.h"
#include "Streams/Tasks.h"
#include "Tasks/WhenAll.h"
#include "Types/Describe.h"

#include <ranges>

namespace Engine {
DESCRIBE(IDisposable)
} // namespace Engine

namespace Kvd::Ibo::UI::Root {

DESCRIBE(IHintViewModel)
DESCRIBE(RootViewModel, BASE(Mvvm::IVersioned))

namespace {

// For messages: the class of a dialog, and a number to tell it from others of that.
String NameOf(const IDialogsStack& dialog) {
    return Format("{0}({1:X})", TypeOf(dialog).name, reinterpret_cast<uintptr_t>(&dialog));
}

Async<> Next(Observable<> signal, CancellationToken token) { co_await FirstOrDefault(signal, std::move(token)); }

// The flag is looked at once a frame.
Async<> Until(std::shared_ptr<ICloseableNoRxViewModel> dialog, bool (ICloseableNoRxViewModel::*flag)() const,
    CancellationToken token) {
    while (!(dialog.get()->*flag)()) co_await Application::Get().NextFrame(token);
}

// A frame that takes long, as while a room loads, counts only as far as animations move on in it.
Async<> WaitForAnimations(double seconds, CancellationToken token) {
    const Time& time = Application::Get().GetTime();
    for (; seconds > 0; seconds -= std::min<double>(time.unscaledDelta, time.longestDelta))
        co_await Application::Get().NextFrame(token);
}

void AskToClose(IDialogsStack& dialog) {
    if (auto* const closeable = dynamic_cast<ICloseableViewModel*>(&dialog)) {
        if (closeable->close().IsDisposed())
            throw InvalidOperationException("Closing diposed dialog " + NameOf(dialog));
        closeable->close().Execute();
    } else if (auto* const other = dynamic_cast<ICloseableNoRxViewModel*>(&dialog)) {
        other->Close();
    } else {
        throw NotSupportedException("Unsupported dialog of type " + TypeOf(dialog).name);
    }
}

// Whether the dialog only plays its last animation. The player is through with it, so his keys mean what lies below.
bool IsGoing(const IDialogsStack& dialog) {
    const auto* const closeable = dynamic_cast<const ICloseableNoRxViewModel*>(&dialog);
    return closeable && closeable->closeRequested();
}

} // namespace

RootViewModel::RootViewModel(Jub::DI::Keyed<int32_t, "DialogCloseTimeout"> dialogCloseTimeout,
    std::shared_ptr<Crashlytics::ICrashlytics> crashlytics)
    : _dialogCloseTimeout(dialogCloseTimeout), _crashlytics(std::move(crashlytics)) {}

Async<> RootViewModel::ShowDialog(Dialog dialog, bool isBackgroundBlured, CancellationToken token) {
    if (_isDisposed) co_return;
    if (!dialog) throw ArgumentNullException("dialog");
    const CancellationToken session = _showing.Token();
    CancellationSource showing{token, session};
    const auto* const named = dynamic_cast<INamedWindowViewModel*>(dialog.get());
    _crashlytics->Breadcrumbs("Show dialog: " + (named ? named->name() : TypeOf(*dialog).name));

    const auto data =
        std::make_shared<DialogData>(IRootDialogData{TypeOf(*dialog), dialog->dialogsStack(),
                                         std::dynamic_pointer_cast<IAdditionalInventoryBarItemsSource>(dialog)},
            dialog, isBackgroundBlured);
    const auto above =
        std::ranges::find_if(_dialogs, [&](const auto& other) { return other->stack.CompareTo(data->stack) > 0; });
    _dialogs.insert(above, data);
    const Async<> closing = UntilClosed(data, showing.Token()); // subscribers may close the dialog
    UpdateVisibility();

    std::exception_ptr failure;
    try {
        co_await closing;
    } catch (const OperationCanceledException&) {
    } catch (...) {
        failure = std::current_exception();
    }
    showing.Cancel(); // the waits that are left would keep the dialog
    if (!_isDisposed) {
        std::erase(_dialogs, data);
        UpdateVisibility();
    }
    if (failure) std::rethrow_exception(failure);
    if (!IsGoing(*dialog)) session.ThrowIfCancellationRequested(); // the end of the game is no answer of the player's
}

Async<> RootViewModel::UntilClosed(std::shared_ptr<const DialogData> data, CancellationToken token) {
    const Dialog& dialog = data->dialog;
    std::vector<Async<>> steps; // asked to close, and closed
    if (const auto* const closeable = dynamic_cast<ICloseableViewModel*>(dialog.get())) {
        steps = {Next(closeable->close(), token), Next(closeable->closed(), token)};
    } else if (const auto other = std::dynamic_pointer_cast<ICloseableNoRxViewModel>(dialog)) {
        steps = {Until(other, &ICloseableNoRxViewModel::closeRequested, token),
            Until(other, &ICloseableNoRxViewModel::closed, token)};
    } else {
        throw NotSupportedException("Unsupported dialog of type " + NameOf(*dialog));
    }
    co_await WhenAny(steps);
    token.ThrowIfCancellationRequested();
    const Async<>& closed = steps[1];
    if (closed.IsCompleted() || !data->wasVisible) co_return;
    steps[0] = WaitForAnimations(_dialogCloseTimeout / 1000.0, token);
    co_await WhenAny(steps);
    token.ThrowIfCancellationRequested();
    if (!closed.IsCompleted() && !_isDisposed) // after the game's end no view is left to say so
        LOG(Error,
            "ShowDialog >> dialog {0} close exceed timeout {1}, forced closing occurred. Check if dialog supports "
            "'closed' event.",
            NameOf(*dialog), _dialogCloseTimeout);
}

void RootViewModel::CloseDialog(const IRootDialogData& dialog) {
    for (const auto& open : _dialogs)
        if (open.get() == &dialog) return AskToClose(*Dialog(open->dialog));
}

void RootViewModel::CloseAllDialogsExept(const std::vector<const Type*>& types) {
    const auto open = _dialogs;
    FirstError error;
    for (const auto& data : std::views::reverse(open)) {
        const bool isSpared = std::ranges::any_of(types, [&](const Type* type) { return data->type.Is(*type); });
        if (!isSpared) error.Guard([&] { AskToClose(*data->dialog); });
    }
    error.Raise();
}

void RootViewModel::Cleanup() {
    FirstError error;
    error.Guard([this] { Clear(); });
    error.Guard([this] { CancelDialogs(); }); // dialogs that the end of others has opened
    error.Raise();
}

void RootViewModel::Clear() {
    FirstError error;
    error.Guard([this] { CancelDialogs(); });
    while (_hints.Count() > 0) {
        const std::shared_ptr<IHintViewModel> hint = _hints[_hints.Count() - 1];
        error.Guard([&] { hint->Hide(); });
        _hints.Remove(hint);
    }
    for (const FullSlot* slot : {&_background, &_cheats, &_debug, &_exceptions})
        error.Guard([&] { Put(*slot, nullptr); });
    _emptyStackHandlers.clear();
    error.Raise();
}

void RootViewModel::Dispose() {
    if (_isDisposed) return;
    _nextException = {};
    FirstError error;
    error.Guard([this] { Clear(); }); // closing a dialog may mean something to it, the end of the game doesn't
    _isDisposed = true;
    error.Guard([this] { CancelDialogs(); }); // dialogs that the end of others has opened
    _dialogs.clear();
    error.Raise();
}

int32_t RootViewModel::GetDialogsCount(const DialogsStack& stack) const {
    return std::ranges::count_if(_dialogs, [&](const auto& data) { return data->stack.CompareTo(stack) == 0; });
}

void RootViewModel::SetDialogsFilter(std::shared_ptr<IRootDialogsFilter> filter) {
    _filter = std::move(filter);
    UpdateVisibility();
}

RootViewModel::Dialogs RootViewModel::FindVisible(const Dialogs& dialogs) const {
    Dialogs visible;
    const DialogData* top = nullptr; // of the layer
    for (const auto& data : std::views::reverse(dialogs)) {
        const bool isBelowTop = top && top->stack.layer == data->stack.layer;
        if (isBelowTop && top->stack.Has(DialogStackOptions::ShowOnlyOneDialogInLayer)) continue;
        if (!isBelowTop && !data->isFading) top = data.get();
        if (_filter && !_filter->CanShow(*data->dialog)) continue;
        visible.push_back(data);
        if (data->stack.Has(DialogStackOptions::HideBackgroundStacks) && !data->isFading) break;
    }
    return visible;
}

void RootViewModel::UpdateVisibility() {
    const Dialogs visible = FindVisible(_dialogs);
    for (const auto& data : _dialogs) {
        data->isVisible = std::ranges::count(visible, data) > 0;
        data->wasVisible |= data->isVisible;
    }
    NotifyChanged();
}

void RootViewModel::SetProgress(DialogData& dialog, bool isFading, bool isArriving) {
    dialog.isArriving = isArriving;
    if (std::exchange(dialog.isFading, isFading) != isFading) UpdateVisibility();
}

void RootViewModel::NotifyChanged() {
    _version++;
    Guard([this] { _changed.OnNext(); });
}

Async<> RootViewModel::ShowHint(std::shared_ptr<IHintViewModel> hint) {
    _hints.Add(hint);
    co_await Next(hint->ObserveHide(), {}).Ended();
    _hints.Remove(hint);
}

void RootViewModel::Put(const FullSlot& slot, std::shared_ptr<IDisposable> viewModel) {
    // Held here, because its end may put something else in the slot.
    if (const auto old = std::shared_ptr(slot.value())) old->Dispose();
    if (_isDisposed) return;
    slot.value(std::move(viewModel));
    NotifyChanged();
}

void RootViewModel::SetExceptions(std::shared_ptr<IDisposable> viewModel) {
    if (_isDisposed) return;
    _isExceptionWaiting = viewModel != nullptr;
    _nextException = {};
    if (!viewModel) return Put(_exceptions, nullptr);
    _nextException = Application::Get().Frames().Take(1).Subscribe([this, viewModel] {
        _isExceptionWaiting = false;
        Put(_exceptions, viewModel);
    });
}

bool RootViewModel::TryInvokeBackButtonHandler() {
    if (_exceptions.value()) return true;
    Dialogs open = _dialogs;
    std::erase_if(open, [](const auto& data) { return IsGoing(*data->dialog); });
    for (const auto& data : FindVisible(open)) {
        if (data->isArriving) return true;
        auto* const handler = dynamic_cast<ICustomBackButtonHandler*>(data->dialog.get());
        if (handler && !handler->OnBackButtonPressed()) continue;
        if (!handler) AskToClose(*data->dialog);
        return true;
    }
    if (_emptyStackHandlers.empty()) return false;
    if (const auto last = _emptyStackHandlers.back(); *last) (*last)();
    return true;
}

Disposable RootViewModel::SetHandlerOnEmptyBackButtonStack(std::function<void()> handler) {
    const auto added = std::make_shared<const std::function<void()>>(std::move(handler));
    _emptyStackHandlers.push_back(added);
    return Disposable([root = weak_from_this(), added] {
        if (const auto self = root.lock()) std::erase(self->_emptyStackHandlers, added);
    });
}

namespace RootViewModelExtensions {

namespace {

template<class F> bool IsAny(const IRootViewModel& root, F test) {
    for (int32_t i = 0; i < root.GetDialogsCount(); i++)
        if (test(*root.GetDialogAt(i))) return true;
    return false;
}

bool IsOneOf(const Types& types, const Type& type) {
    return std::ranges::any_of(types, [&](const Type* wanted) { return type.Is(*wanted); });
}

} // namespace

bool IsAnyDialogExists(const IRootViewModel& root, const Types& types) {
    return IsAny(root, [&](const IRootDialogData& data) { return types.empty() || IsOneOf(types, data.type); });
}
bool IsAnyDialogExistsExcept(const IRootViewModel& root, const Types& types) {
    return IsAny(root, [&](const IRootDialogData& data) { return !IsOneOf(types, data.type); });
}
bool IsAnyDialogExistsInStack(const IRootViewModel& root, const Stacks& stacks) {
    return IsAny(root, [&](const IRootDialogData& data) { return std::ranges::count(stacks, data.stack) > 0; });
}
bool IsAnyDialogExistsExcept(const IRootViewModel& root, const Stacks& stacks) {
    return IsAny(root, [&](const IRootDialogData& data) { return std::ranges::count(stacks, data.stack) == 0; });
}

const Type* GetTopMostDialogType(const IRootViewModel& root, const Stacks& skipped) {
    for (int32_t i = root.GetDialogsCount(); i-- > 0;) {
        const auto data = root.GetDialogAt(i);
        const auto isSkipped = [&](const DialogsStack& stack) { return stack.CompareTo(data->stack) == 0; };
        if (data->isVisible && !std::ranges::any_of(skipped, isSkipped)) return &data->type;
    }
    return nullptr;
}
bool IsTopMostDialog(const IRootViewModel& root, const Type& type, const Stacks& skipped) {
    return GetTopMostDialogType(root, skipped) == &type;
}

} // namespace RootViewModelExtensions
} // namespace Kvd::Ibo::UI::Root
