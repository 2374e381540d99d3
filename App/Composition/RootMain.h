#pragma once
#include "Clocks/TimeManager.h"
#include "Composition/RootController.h"
#include "DI/Container.h"
#include "Streams/CompositeDisposable.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Ibo {

// The game, over an application with a user interface: the services that live as long as the program, all that is
// shown, and the game between matches.
class RootMain {
public:
    explicit RootMain(Meta::DeviceClock clock = Meta::DeviceClock::OfSystem());
    // Ends the game and saves what has changed.
    ~RootMain();

    Jub::DI::IScope& GetRootScope() const { return *_root; }
    // Returns nullptr while no meta game is loaded.
    std::shared_ptr<Jub::DI::IScope> GetMetaScope() const { return _controller->GetMetaScope(); }
    // Returns whether the window of a fatal error, of maintenance or of a forced update is up.
    bool HasFailed() const;

    // Boots the game, once. Finishes when the first screen can be used, which may be after failures and restarts. It is
    // cancelled, and the program ends, when the age gate or the consent is refused.
    Async<> Start();

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<bool> AskForConsent();
    void StartLogging();
    void StartDiagnostics();
    void ShowRoot();
    void SavePreferences();

    std::shared_ptr<Jub::DI::IConfigurableScope> _root;
    std::optional<RootController> _controller;
    bool _isStarted = false, _hasConsent = false, _isSavingBlocked = false;
    CompositeDisposable _shown;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Ibo
