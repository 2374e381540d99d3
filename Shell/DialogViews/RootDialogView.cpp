#include "Shell/DialogViews/RootDialogView.h"

#include "Animation/Animator.h"
#include "Types/Describe.h"
#include "Ui/Arrival.h"
#include "Ui/CanvasGroup.h"

namespace Kvd::Ibo::UI::Root {

DESCRIBE(RootDialogView, BASE(Component) ACTIONS(OnClosed))

Mvvm::BindingHandle RootDialogView::Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext&) {
    if (_dialog || _streamDialog) throw InvalidOperationException("Trying to bind already bound view");
    _dialog = viewModel.As<ICloseableNoRxViewModel>();
    _streamDialog = viewModel.As<ICloseableViewModel>();
    _presentable = viewModel.As<IPresentableViewModel>();
    if (_streamDialog)
        _closing = _streamDialog->close().Subscribe([this] { Begin(Command::Close); });
    else if (!_dialog)
        throw InvalidOperationException("Trying to bind viewmodel that can't be closed");

    // The view may have shown another dialog before.
    _command = Command::None;
    if (auto* const animator = Object().GetComponent<Animator>(); animator && animator->IsInitialized()) {
        animator->Rebind();
        animator->Update(0);
    }
    Begin(Command::Hide);
    const Handle<RootDialogView> self = this;
    return {[self] {
        if (self) self->Update();
    }, Disposable([self] {
        if (!self) return;
        self->_closing.Dispose();
        self->_dialog = nullptr;
        self->_streamDialog = nullptr;
        self->_presentable = nullptr;
    })};
}

void RootDialogView::Begin(Command command) {
    if (_command == Command::Close || _command == command) return;
    const Command last = std::exchange(_command, command);
    _isApplied = false;
    if (_presentable && last == Command::Hide && command == Command::Show) _presentable->onShow().OnNext();
    if (_presentable && last == Command::Show && command == Command::Hide) _presentable->onHide().OnNext();
    Update();
}

bool RootDialogView::UpdateClosing() {
    if (!_dialog || !_dialog->closeRequested()) return false;
    Update();
    return true;
}

bool RootDialogView::IsFading() const {
    if (!Object().GetComponent<Animator>()) return false;
    const auto* const group = Object().GetComponent<CanvasGroup>();
    return _command == Command::Close || (_dialog && _dialog->closeRequested()) ||
           (_command == Command::Show && group && group->alpha() < 1);
}

bool RootDialogView::IsArriving() const {
    const auto* const arrival = Object().GetComponent<Arrival>();
    return arrival && arrival->isUnderWay;
}

void RootDialogView::Update() {
    if (_dialog && _dialog->closeRequested()) Begin(Command::Close);
    if (_isApplied) return;
    if (auto* const animator = Object().GetComponent<Animator>()) {
        if (!animator->IsInitialized() || !animator->IsActive()) return;
        _isApplied = true;
        animator->Set("isClosed", _command == Command::Close);
        animator->Set("isVisible", _command == Command::Show);
    } else {
        _isApplied = true;
        if (_command == Command::Close) return OnClosed(); // it is seen until what lies below it takes its place
        const Handle group = Object().GetComponent<CanvasGroup>();
        group->alpha(_command == Command::Show);
        group->blocksPointer = _command == Command::Show;
    }
}

void RootDialogView::OnClosed() {
    if (_command != Command::Close) return;
    if (_dialog) _dialog->SetClosed();
    if (_streamDialog) _streamDialog->closed().OnNext();
}

} // namespace Kvd::Ibo::UI::Root
