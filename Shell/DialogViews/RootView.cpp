#include "Shell/DialogViews/RootView.h"

#include "Animation/Animator.h"
#include "Bindings/TemplateSelectors.h"
#include "Diagnostics/Log.h"
#include "Types/Describe.h"
#include "Ui/EventSystem.h"

namespace Kvd::Ibo::UI::Root {

DESCRIBE(RootView, BASE(Component) FIELDS(backgroundDialogsContainer, foregroundDialogsContainer, blur, background,
                       cheats, debug, exceptions, hints))

Mvvm::BindingHandle RootView::Bind(std::shared_ptr<RootViewModel> root, const Mvvm::BindingContext& context) {
    _viewModel = std::move(root);
    _versions = Mvvm::VersionTracker(_viewModel);
    _hintsChanged = _viewModel->hints().ObserveCountChanged().Subscribe([this] { _versions.Forget(); });
    _context = &context;
    const Handle<RootView> self = this;
    return {[self] {
        if (self) self->Update();
    }, Disposable([self] {
        if (!self) return;
        self->_hintsChanged.Dispose();
        self->_views.clear();
        self->_unseen.clear();
        self->_versions = Mvvm::VersionTracker();
        self->_viewModel = nullptr;
    })};
}

// Closes a dialog that has asked for it before it had a view, and returns whether it was one.
static bool CloseUnseen(const Mvvm::BindingSource& viewModel) {
    const auto dialog = viewModel.As<ICloseableNoRxViewModel>();
    if (!dialog || !dialog->closeRequested()) return false;
    dialog->SetClosed();
    return true;
}

RootDialogView* RootView::View::GetDialogView() const {
    return view->Get() ? view->Get()->GetComponent<RootDialogView>() : nullptr;
}

void RootView::SetProgress(const View& view) const {
    if (const auto* const dialog = view.dialog ? view.GetDialogView() : nullptr)
        _viewModel->SetProgress(*view.dialog, dialog->IsFading(), dialog->IsArriving());
}

// What views do may open and close others.
void RootView::Update() {
    for (const View& view : _views) SetProgress(view);
    if (_versions.Update()) Show(FindWanted());
    std::erase_if(_unseen, CloseUnseen);
    for (size_t i = 0; i < _views.size(); i++) {
        const View view = _views[i];
        // A closing dialog keeps the values it shows: what it was about, such as an event, may no longer exist.
        RootDialogView* const dialog = view.GetDialogView();
        if (!dialog || !dialog->UpdateClosing()) view.view->Update();
    }
}

std::vector<RootView::Wanted> RootView::FindWanted() const {
    std::vector<Wanted> wanted{{_viewModel->background().value(), background}, {_viewModel->cheats().value(), cheats},
        {_viewModel->debug().value(), debug}, {_viewModel->exceptions().value(), exceptions}};
    const auto& dialogs = _viewModel->dialogs();
    size_t front = dialogs.size(); // the first dialog there
    for (size_t i = 0; i < dialogs.size(); i++)
        if (dialogs[i]->isVisible && dialogs[i]->isBackgroundBlured) front = i;
    if (blur) blur->activeSelf(front < dialogs.size());
    for (size_t i = 0; i < dialogs.size(); i++)
        wanted.push_back(
            {dialogs[i]->dialog, i < front ? backgroundDialogsContainer : foregroundDialogsContainer, dialogs[i]});
    for (const auto& hint : _viewModel->hints()) wanted.push_back({hint, hints});
    return wanted;
}

void RootView::Show(const std::vector<Wanted>& wanted) {
    std::vector<View> old = std::exchange(_views, {});
    _unseen.clear();
    for (const Wanted& one : wanted) {
        if (!one.viewModel || !one.parent) continue;
        const bool isVisible = !one.dialog || one.dialog->isVisible;
        const auto known = std::ranges::find(old, one.viewModel, &View::viewModel);
        if (known != old.end())
            _views.push_back(std::exchange(*known, {}));
        else if (isVisible && !CloseUnseen(one.viewModel)) {
            _views.push_back({one.viewModel, Create(one), one.dialog});
            if (RootDialogView* const dialog = _views.back().GetDialogView()) dialog->Show();
            SetProgress(_views.back());
        } else {
            _unseen.push_back(one.viewModel);
            continue;
        }
        SceneObject* const view = _views.back().view->Get();
        if (!view) continue;
        view->SetParent(one.parent.Get(), false);
        view->siblingIndex(one.parent->Children().size());
        // A page that closes without an animation makes room in the frame in which another one takes its place.
        const auto closeable = one.viewModel.As<ICloseableNoRxViewModel>();
        if (closeable && closeable->closeRequested() && !view->GetComponent<Animator>()) view->activeSelf(false);
    }
    for (const View& view : _views) // new views affect which ones are visible
        if (RootDialogView* const dialog = view.GetDialogView())
            !view.dialog || view.dialog->isVisible ? dialog->Show() : dialog->Hide();
}

std::shared_ptr<Mvvm::HostedView> RootView::Create(const Wanted& wanted) const {
    auto view = std::make_shared<Mvvm::HostedView>();
    // A dialog covers the control that opened it, which keys would press again.
    if (EventSystem* const events = EventSystem::Current(); events && wanted.viewModel.As<IDialogsStack>())
        events->selected(nullptr);
    try {
        const auto prefab = Mvvm::LoadingAssetsTemplateSelector().SelectTemplate(wanted.viewModel, 0, 1, *_context);
        *view = Mvvm::HostedView(prefab, *wanted.parent, wanted.viewModel, *_context);
        const SceneObject* const object = view->Get();
        if (wanted.viewModel.As<IDialogsStack>()) {
            if (!object)
                throw InvalidOperationException("The dialog " + wanted.viewModel.type().name + " has no view.");
            if (!object->GetComponent<RootDialogView>())
                LOG(Error, "{0} has no RootDialogView, so nobody can close it.", object->Path());
            // What darkens the background fades with the dialog.
            const bool isBlurred = wanted.dialog && wanted.dialog->isBackgroundBlured;
            if (SceneObject* const dim = isBlurred ? object->FindChild("Dim") : nullptr) dim->activeSelf(true);
        }
    } catch (...) {
        // Without a view, the dialog could never be closed.
        if (const auto dialog = wanted.viewModel.As<ICloseableNoRxViewModel>()) {
            dialog->Close();
            dialog->SetClosed();
        }
        ReportUnhandled(std::current_exception());
    }
    return view;
}

} // namespace Kvd::Ibo::UI::Root
