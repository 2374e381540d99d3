#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Engine {

// Tasks that resume at one point of the frame, each at its frame number or time.
class WaitList {
public:
    Async<> Add(double due, const CancellationToken& token);

    // Resumes the due tasks, the earliest first. One that waits again waits for the next call.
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
