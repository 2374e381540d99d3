#pragma once
#include "Tasks/MainThread.h"

namespace Engine {

// For work that has to go on whatever fails: keeps the first error until the end; any further one is reported.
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
