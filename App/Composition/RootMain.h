#pragma once
#include "Clocks/TimeManager.h"
#include "Crashlytics/ANRController.h"
#include "DI/Container.h"
#include "Streams/CompositeDisposable.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Ibo {

// The game, over an application with a user interface: the services that live as long as the program, all that is
// shown, and the game between matches.
class RootMain {
public:
    explicit RootMain(Meta::DeviceClock clock = DateTime::ReadSystemClock);
    // Ends the game and saves what has changed.
    ~RootMain();

    Jub::DI::IScope& GetRootScope() const { return *_root; }
    // nullptr until the game has started.
    const std::shared_ptr<Jub::DI::IScope>& GetMetaScope() const { return _meta; }

    // Once. Finishes when the first screen can be used. What goes wrong ends the program.
    Async<> Start();

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    void StartDiagnostics();
    void ShowRoot();

    std::shared_ptr<Jub::DI::IConfigurableScope> _root;
    std::shared_ptr<Jub::DI::IScope> _meta;
    bool _isStarted = false;
    std::shared_ptr<Features::AnrController::IANRController> _hangs;
    CompositeDisposable _shown;
    CancellationSource _running;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Ibo
