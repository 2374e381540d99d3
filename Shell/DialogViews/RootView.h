#pragma once
#include "Bindings/HostedView.h"
#include "Shell/DialogViews/RootDialogView.h"
#include "Shell/Dialogs/RootViewModel.h"

namespace Kvd::Ibo::UI::Root {

// Shows whatever the root view model holds, each by the template of its name.
class RootView final : public Component, public Mvvm::IBindable<RootViewModel> {
public:
    // The topmost dialog that wants a blurred background stands in front with all that lies above it, the others in the
    // back; without one all stand there.
    Handle<SceneObject> backgroundDialogsContainer, foregroundDialogsContainer;
    // Between the two, active while a dialog stands in front. It only stops presses on those in the back: the `Dim` in
    // the view of the dialog darkens them.
    Handle<SceneObject> blur;
    // Where what these hold is shown; what is left out is not.
    Handle<SceneObject> background, cheats, debug, exceptions, hints;

    Mvvm::BindingHandle Bind(std::shared_ptr<RootViewModel> root, const Mvvm::BindingContext& context) override;

private:
    struct Wanted {
        Mvvm::BindingSource viewModel;
        Handle<SceneObject> parent;
        std::shared_ptr<RootViewModel::DialogData> dialog; // none for what else is shown
    };
    struct View {
        Mvvm::BindingSource viewModel;
        std::shared_ptr<Mvvm::HostedView> view; // of nothing when it could not be made
        std::shared_ptr<RootViewModel::DialogData> dialog;

        RootDialogView* GetDialogView() const;
    };

    void Update();
    void SetProgress(const View& view) const;
    std::vector<Wanted> FindWanted() const;
    void Show(const std::vector<Wanted>& wanted);
    std::shared_ptr<Mvvm::HostedView> Create(const Wanted& wanted) const;

    std::shared_ptr<RootViewModel> _viewModel;
    const Mvvm::BindingContext* _context = nullptr;
    Mvvm::VersionTracker _versions;
    std::vector<View> _views;
    std::vector<Mvvm::BindingSource> _unseen; // they have no view yet, and may close without one
    Disposable _hintsChanged;
};
DESCRIBED(RootView)

} // namespace Kvd::Ibo::UI::Root
