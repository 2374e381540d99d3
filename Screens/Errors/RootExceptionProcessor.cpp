/*
 * Turns errors that nothing caught into a dialog or a soft restart. They come in through the
 * handler that the constructor installs, or straight through ProcessException. OnUnhandled drops
 * the kinds that play can survive and brings the rest to the main thread. ProcessException then
 * stores, publishes and reports the error before it opens a window or restarts. An error that
 * comes while another is handled or shown is dropped.
 */
#include "Screens/Errors/RootExceptionProcessor.h"

#include "Bindings/BindingElement.h"
#include "Diagnostics/Assertion.h"
#include "Diagnostics/Log.h"
#include "Environment/SkipConstants.h"
#include "Errors/ExceptionFormatter.h"
#include "Scene/Application.h"
#include "Screens/Errors/ErrorKinds.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"

namespace Kvd::Ibo {

RootExceptionProcessor::RootExceptionProcessor(std::shared_ptr<UI::Root::IRootViewModel> root, DoSoftRestart restart,
    std::shared_ptr<Crashlytics::ICrashlytics> crashlytics,
    std::shared_ptr<UI::Root::FatalErrorViewModelFactory> factory,
    std::shared_ptr<IRootMaintenanceProcessor> maintenance)
    : _root(std::move(root)), _restart(std::move(restart)), _crashlytics(std::move(crashlytics)),
      _factory(std::move(factory)), _maintenance(std::move(maintenance)),
      _previousHandler(SetUnhandledErrorHandler([this](const std::exception_ptr& error) { OnUnhandled(error); })) {
    // The delegate captures nothing of this object, so it stays valid after the processor is gone.
    Diagnostics::Assertion::InitBreakDelegate([](const std::source_location& caller) {
        ReportUnhandled(std::make_exception_ptr(Exception(
            Format("Assertion failed, filePath = {0}, lineNumber = {1}", caller.file_name(), caller.line()))));
    });
}

void RootExceptionProcessor::Dispose() {
    // The destructor calls this again after an explicit Dispose. The exchange makes that second
    // call do nothing, so the moved-from handler is never installed.
    if (!std::exchange(_isDisposed, true)) SetUnhandledErrorHandler(std::move(_previousHandler));
}

void RootExceptionProcessor::OnUnhandled(const std::exception_ptr& error) {
    // Logging comes before the filters, so an error that they drop still leaves a trace.
    LOG_AS(AppLogger, Error, ErrorText(error));
    if (ErrorAs<OperationCanceledException>(error) || ErrorAs<Meta::Protocol::BrokenTransportException>(error)) return;
    // The control keeps what it shows, so play goes on.
    if (ErrorAs<Mvvm::BindingUpdateException>(error)) return _crashlytics->LogException(GetBaseException(error));
    // A backend may write the namespaces with points.
    if (!_ignoredPattern.IsNullOrEmpty() && FullTypeNameOf(error).Contains(_ignoredPattern.Replace(".", "::"))) return;
    if (MainThread::IsCurrent()) return ProcessException(error);
    // The task may run after the processor is destroyed. The weak pointer turns it into a no-op
    // then, and the captured error keeps the exception alive until it runs.
    MainThread::Post([weak = weak_from_this(), error] {
        if (const auto self = weak.lock()) self->ProcessException(error);
    });
}

// Texts from a server may be unfit for the window of this failure. Then the plain one opens.
void RootExceptionProcessor::ShowWindow(const std::exception_ptr& error) {
    if (const auto closed = ErrorAs<MaintenanceException>(error))
        return _maintenance->ProcessMaintenanceException(*closed);
    try {
        _root->SetExceptions(_factory->Create(error, _restart));
    } catch (...) {
        LOG_AS(AppLogger, Error, ErrorText(std::current_exception()));
        // A bare Exception carries none of the texts that have just failed.
        _root->SetExceptions(_factory->Create(std::make_exception_ptr(Exception()), _restart));
    }
}

// No step may keep the dialog from opening: what fails on the way is only logged.
void RootExceptionProcessor::ProcessException(const std::exception_ptr& failure, bool showWindow) {
    // The flag stops re-entry: an error raised by a subscriber of onException, for example, must
    // not start a second round inside the first.
    if (_isDisposed || _isProcessing || _root->IsAnyExceptionExists()) return;
    const std::exception_ptr error = MeaningOf(failure);
    if (!_processesContentUpdates && IsContentUpdateRequest(error)) return;
    {
        _isProcessing = true;
        // Clears the flag on each way out of the block, be it the return below or a throw.
        const Disposable done([this] { _isProcessing = false; });
        Guard([&] {
            if (SkipConstants::isEnabledExceptionStore())
                SkipConstants::WriteText("exception.txt", ExceptionFormatter::Format(error));
        });
        Guard([&] { _onException.OnNext(error); });
        if (ShouldReport(error)) _crashlytics->LogException(GetBaseException(error));
        Application::Get().SetTimeScale(1);
        if (showWindow) return Guard([&] { ShowWindow(error); });
    }
    // Reached only without a window. The block has ended, so the flag is already cleared and a
    // failure during the restart can be processed in its turn.
    _restart();
}

} // namespace Kvd::Ibo
