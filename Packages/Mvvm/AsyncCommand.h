#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Mvvm {

// A job that takes time and never runs twice at once, for a command:
//
//     _claim = std::make_shared<Command>([this] { _job.Start(); }, [this] { return _job.CanStart(); });
class AsyncCommand {
public:
    explicit AsyncCommand(std::function<Async<>(CancellationToken)> job, CancellationToken token = {})
        : _job(std::move(job)), _token(std::move(token)) {}

    bool CanStart() const { return !_isBusy; }
    // Nothing while it is running.
    void Start() {
        if (!_isBusy) Run().Detach();
    }

    // It ends with this.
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
