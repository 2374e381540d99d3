#pragma once
#include "Tasks/MainThread.h"

namespace Engine {

// Keeps the first exception of work that must continue after a failure, to rethrow it later. Further ones are only
// reported.
class FirstError {
public:
    template<class F> void Guard(F&& call) {
        try {
            call();
        } catch (...) {
            if (_error)
                ReportUnhandled(std::current_exception());
            else
                _error = std::current_exception();
        }
    }
    void Raise() {
        if (_error) std::rethrow_exception(_error);
    }

private:
    std::exception_ptr _error;
};

} // namespace Engine
