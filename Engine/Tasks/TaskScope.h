#pragma once

namespace Engine {

class AsyncState;
class TaskScope;

// A node of an intrusive ring, which unlinks itself in its destructor.
struct RingPlace {
    RingPlace* before = this;
    RingPlace* after = this;

    RingPlace() = default;
    RingPlace(const RingPlace&) = delete;
    ~RingPlace() { Leave(); }

    // Links this node as the last one of the ring.
    void Join(RingPlace& ring);
    void Leave();
};

// A coroutine that waits for a task.
class TaskWait : private RingPlace {
public:
    // Starts waiting in the scope, or in the program's. Returns false when the scope has ended.
    bool Begin(TaskScope* scope, AsyncState& awaited, std::coroutine_handle<> awaiting);
    // Throws a cancellation when the scope ended the wait.
    void End();

private:
    friend class TaskScope;

    AsyncState* _awaited = nullptr;
    std::coroutine_handle<> _awaiting;
    bool _isCanceled = false;
};

// The tasks that live within something: the running program, or an object whose member functions they are. For that the
// object has a TaskScope& GetTaskScope() const.
class TaskScope {
public:
    ~TaskScope() { End(); }

    // Returns the scope of all tasks that belong to no such object.
    static TaskScope& Program();

    // Resumes all waiting tasks at once as cancelled. No task can wait in the scope until they have ended.
    void Cancel();
    // Like Cancel, but permanently.
    void End();

private:
    friend class TaskWait;

    RingPlace _waits;
    bool _hasEnded = false;
};

} // namespace Engine
