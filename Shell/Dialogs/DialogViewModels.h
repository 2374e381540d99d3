#pragma once
#include "Shell/Dialogs/DialogsStack.h"
#include "Streams/ReactiveCommand.h"

namespace UI::Meta::Common {

// A dialog that its view notifies when it becomes visible, and when it is hidden.
struct IPresentableViewModel {
    virtual ~IPresentableViewModel() = default;
    virtual const Subject<>& onShow() const = 0;
    virtual const Subject<>& onHide() const = 0;
};
DESCRIBED(IPresentableViewModel)

} // namespace UI::Meta::Common

using UI::Meta::Common::IPresentableViewModel;

namespace Kvd::Ibo::UI {

using Root::DialogsStack;
using Root::IDialogsStack;

// Closes in two steps: Close() asks for it, and SetClosed() says that its view has gone off the screen.
struct ICloseableNoRxViewModel {
    virtual ~ICloseableNoRxViewModel() = default;
    virtual void Close() = 0;
    virtual void SetClosed() = 0;
    virtual bool closeRequested() const = 0;
    virtual bool closed() const = 0;
};
DESCRIBED(ICloseableNoRxViewModel)

// A dialog that reports its state by streams.
struct ICloseableViewModel {
    virtual ~ICloseableViewModel() = default;
    virtual const ReactiveCommand<>& close() const = 0;
    virtual const Subject<>& closed() const = 0;
};
DESCRIBED(ICloseableViewModel)

struct IRootDialogNoRxViewModel : IDialogsStack, ICloseableNoRxViewModel {};
DESCRIBED(IRootDialogNoRxViewModel)

// Not used by the game.
struct IRootDialogViewModel : IDialogsStack, ICloseableViewModel {};
DESCRIBED(IRootDialogViewModel)

// A dialog that has its own answer to the back key. When it gives false, the one below is asked.
struct ICustomBackButtonHandler {
    virtual ~ICustomBackButtonHandler() = default;
    virtual bool OnBackButtonPressed() = 0;
};
DESCRIBED(ICustomBackButtonHandler)

// A dialog that has another name in the log than its class.
struct INamedWindowViewModel {
    virtual ~INamedWindowViewModel() = default;
    virtual String name() const = 0;
};

// What dialogs that can simply be closed have in common. Those whose views know only an interface name it:
//
//     class DailyBonusWindowViewModel final : public RootDialog<> { … };
template<std::derived_from<IRootDialogNoRxViewModel> I = IRootDialogNoRxViewModel> class RootDialog : public I {
public:
    void Close() override { _closeRequested = true; }
    void SetClosed() override { _closed = true; }
    bool closeRequested() const override { return _closeRequested; }
    bool closed() const override { return _closed; }

private:
    bool _closeRequested = false, _closed = false;
};

} // namespace Kvd::Ibo::UI
