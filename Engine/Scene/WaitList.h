#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Engine {

// Tasks that go on at one point of the frame, each when its number or time has come.
class WaitList {
public:
    Async<> Add(double due, const CancellationToken& token);

    // Those that are due go on, the earliest first. Who waits anew has to wait for the next call.
    void Resume(double now);

private:
    struct Wait {
        double due;
        Completion<> completion;
        CancellationRegistration cancellation;
    };

    std::vector<Wait> _waits;
};

} // namespace Engine
