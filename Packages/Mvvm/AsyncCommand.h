#pragma once
#include "Mvvm/Command.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Mvvm {

// A command whose job takes time, and which can't be executed while that runs:
//
//     claim = std::make_shared<AsyncCommand>([this](CancellationToken) { return Claim(); });
class AsyncCommand final : public ICommand {
public:
    explicit AsyncCommand(std::function<Async<>(CancellationToken)> job, CancellationToken token = {})
        : _job(std::move(job)), _token(std::move(token)) {}

    bool CanStart() const { return !_isBusy; }
    // Starts the command unless it is still running.
    void Start() {
        if (!_isBusy) Run().Detach();
    }

    bool CanExecute() override { return CanStart(); }
    void Execute() override { Start(); }

    // The wait for the job ends with the command.
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Run() {
        const struct Busy {
            bool& is;
            ~Busy() { is = false; }
        } busy{_isBusy = true};
        co_await _job(_token);
    }

    std::function<Async<>(CancellationToken)> _job;
    CancellationToken _token;
    bool _isBusy = false;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Mvvm
