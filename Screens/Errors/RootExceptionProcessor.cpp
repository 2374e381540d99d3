#include "Screens/Errors/RootExceptionProcessor.h"

#include "Diagnostics/Assertion.h"
#include "Diagnostics/Log.h"
#include "Environment/SkipConstants.h"
#include "Errors/ExceptionFormatter.h"
#include "Scene/Application.h"
#include "Screens/Errors/ErrorKinds.h"
#include "Server/NewTransport/BKSExchange.h"
#include "Server/NewTransport/OnlineServerProtocolTransport.h"

namespace Kvd::Ibo {

RootExceptionProcessor::RootExceptionProcessor(std::shared_ptr<UI::Root::IRootViewModel> root, DoSoftRestart restart,
    std::shared_ptr<Crashlytics::ICrashlytics> crashlytics,
    std::shared_ptr<UI::Root::FatalErrorViewModelFactory> factory)
    : _root(std::move(root)), _restart(std::move(restart)), _crashlytics(std::move(crashlytics)),
      _factory(std::move(factory)),
      _previousHandler(SetUnhandledErrorHandler([this](const std::exception_ptr& error) { OnUnhandled(error); })) {
    Diagnostics::Assertion::InitBreakDelegate([](const std::source_location& caller) {
        ReportUnhandled(std::make_exception_ptr(Exception(
            Format("Assertion failed, filePath = {0}, lineNumber = {1}", caller.file_name(), caller.line()))));
    });
}

void RootExceptionProcessor::Dispose() {
    if (!std::exchange(_isDisposed, true)) SetUnhandledErrorHandler(std::move(_previousHandler));
}

void RootExceptionProcessor::OnUnhandled(const std::exception_ptr& error) {
    LOG_AS(AppLogger, Error, ErrorText(error));
    // The transport handles the backend's refusals itself.
    if (ErrorAs<NewTransport::BKSResponseException>(error) || ErrorAs<OperationCanceledException>(error)) return;
    if (ErrorAs<Meta::Protocol::BrokenTransportException>(error)) return;
    if (!_ignoredPattern.IsNullOrEmpty() && FullTypeNameOf(error).Contains(_ignoredPattern)) return;
    if (MainThread::IsCurrent()) return ProcessException(error);
    MainThread::Post([weak = weak_from_this(), error] {
        if (const auto self = weak.lock()) self->ProcessException(error);
    });
}

// Texts from a server may be unfit for the window of this failure. Then the plain one opens.
void RootExceptionProcessor::ShowWindow(const std::exception_ptr& error) {
    try {
        _root->SetExceptions(_factory->Create(error, _restart));
    } catch (...) {
        LOG_AS(AppLogger, Error, ErrorText(std::current_exception()));
        _root->SetExceptions(_factory->Create(std::make_exception_ptr(Exception()), _restart));
    }
}

// No step may keep the dialog from opening: what fails on the way is only logged.
void RootExceptionProcessor::ProcessException(const std::exception_ptr& error, bool showWindow) {
    if (_isDisposed || _isProcessing || _root->IsAnyExceptionExists()) return;
    if (!_processesContentUpdates && IsContentUpdateRequest(error)) return;
    {
        _isProcessing = true;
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
    _restart();
}

} // namespace Kvd::Ibo
