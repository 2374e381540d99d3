#pragma once
#include "Bindings/TemplateSelectors.h"
#include "Records/Tutorials.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Tutorial::UI {

enum class MetaTutorialMessagePriority : int32_t { WhenNoAnyOtherDialogs, BeforeCommonDialogs, OverScreenLocker };
DESCRIBED(MetaTutorialMessagePriority)

// What the tutorial says to the player between runs. Its record names the view.
class MetaTutorialMessageViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IPrefabProvider {
public:
    MetaTutorialMessageViewModel(Ref<TutorialDialogRef> dialogRef, Ibo::UI::DialogsStack stack)
        : _dialogRef(dialogRef), _stack(stack) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return _stack; }
    String prefabPath() const override { return _dialogRef->prefab; }
    LocalizedStringId message() const { return _dialogRef->lidMessage; }
    LocalizedStringId title() const { return _dialogRef->lidTitle; }
    LocalizedStringId subTitle() const;
    String icon() const { return _dialogRef->icon; }

private:
    const Ref<TutorialDialogRef> _dialogRef;
    const Ibo::UI::DialogsStack _stack;
};
DESCRIBED(MetaTutorialMessageViewModel)
String ToText(const MetaTutorialMessageViewModel& message);

// Shows the tutorial's messages. Disposing it takes them all away.
class ShowTutorialMessageProvider final : public IDisposable {
public:
    explicit ShowTutorialMessageProvider(std::shared_ptr<Ibo::UI::Root::IRootViewModel> root)
        : _root(std::move(root)) {}
    void Dispose() override { _lifetime.Cancel(); }

    // Shows the message until the player closes it, which calls `onClosed`, or until the result is disposed. Errors
    // are logged.
    Disposable ShowTutorialMessage(
        Ref<TutorialDialogRef> dialogRef, MetaTutorialMessagePriority priority, std::function<void()> onClosed = {});

private:
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    CancellationSource _lifetime;
};

} // namespace Kvd::Tutorial::UI
