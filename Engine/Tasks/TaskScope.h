#pragma once

namespace Engine {

class AsyncState;
class TaskScope;

// A place in a ring. It leaves when it goes away.
struct RingPlace {
    RingPlace* before = this;
    RingPlace* after = this;

    RingPlace() = default;
    RingPlace(const RingPlace&) = delete;
    ~RingPlace() { Leave(); }

    // Comes last, before the other one.
    void Join(RingPlace& ring);
    void Leave();
};

// A coroutine that waits for a task.
class TaskWait : private RingPlace {
public:
    // In the program's scope when there is no other. False when nobody can wait in it any more.
    bool Begin(TaskScope* scope, AsyncState& awaited, std::coroutine_handle<> awaiting);
    // Throws when it was the scope that ended it.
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

    // Of all tasks that belong to no such object.
    static TaskScope& Program();

    // All who wait go on at once, as cancelled. Until they have ended, nobody can wait anew.
    void Cancel();
    // The same, for ever.
    void End();

private:
    friend class TaskWait;

    RingPlace _waits;
    bool _hasEnded = false;
};

} // namespace Engine
