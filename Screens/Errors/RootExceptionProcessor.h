/*
 * Owns the handler for unhandled errors during its lifetime and lets other code feed in errors,
 * watch them and tune what is ignored. It must be held by a shared_ptr: errors from other threads
 * reach the main thread through weak_from_this, and without a shared owner they would be lost.
 */
#pragma once
#include "Crashlytics/ICrashlytics.h"
#include "Errors/IRootExceptionProcessor.h"
#include "Screens/Errors/FatalErrorViewModel.h"
#include "Screens/Errors/RootMaintenanceProcessor.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Ibo {

// Handles all unhandled errors and failed assertions from its construction until it is disposed.
class RootExceptionProcessor final : public IRootExceptionProcessor,
                                     public IDisposable,
                                     public std::enable_shared_from_this<RootExceptionProcessor> {
public:
    RootExceptionProcessor(std::shared_ptr<UI::Root::IRootViewModel> root, DoSoftRestart restart,
        std::shared_ptr<Crashlytics::ICrashlytics> crashlytics,
        std::shared_ptr<UI::Root::FatalErrorViewModelFactory> factory,
        std::shared_ptr<IRootMaintenanceProcessor> maintenance);
    ~RootExceptionProcessor() override { Dispose(); }
    void Dispose() override;

    // With showWindow false the error is still stored, published and reported, but the game
    // restarts at once. Call it on the main thread, as it does not switch threads itself.
    void ProcessException(const std::exception_ptr& error, bool showWindow = true) override;
    const Observable<std::exception_ptr>& onException() const override { return _onException; }
    void SetProcessContentUpdates(bool isOn) override { _processesContentUpdates = isOn; }
    // The text is matched as a part of the full type name, so "Kvd.Ibo" fits each type under
    // Kvd::Ibo. An empty text ignores nothing. Errors given straight to ProcessException skip this
    // filter.
    void SetIgnoreExceptionsPattern(const String& text) override { _ignoredPattern = text; }

private:
    void OnUnhandled(const std::exception_ptr& error);
    void ShowWindow(const std::exception_ptr& error);

    std::shared_ptr<UI::Root::IRootViewModel> _root;
    DoSoftRestart _restart;
    std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
    std::shared_ptr<UI::Root::FatalErrorViewModelFactory> _factory;
    std::shared_ptr<IRootMaintenanceProcessor> _maintenance;
    Subject<std::exception_ptr> _onException;
    String _ignoredPattern;
    bool _processesContentUpdates = true, _isProcessing = false, _isDisposed = false;
    // Keep this member last. Its initializer installs the handler, which uses the members above,
    // so they must be ready by then.
    UnhandledErrorHandler _previousHandler;
};

} // namespace Kvd::Ibo
