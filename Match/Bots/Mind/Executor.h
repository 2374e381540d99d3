#pragma once
#include "Bots/Mind/MindContext.h"

namespace Gameplay::AI {

class Mind;
struct NavMeshLinkInfo;

// What a finishing executor reports to its parent.
enum class ExecutorResult : int32_t {
    None,
    StartMatchWaitingCompleted,
    ScriptedLogicCompleted,
    TargetIsInvalid,
    MovementCompleted,
    MovementImpossible,
    NoPath,
    PursuitTimeout,
    InvalidBot,
    TaskComplete,
    TargetNear,
    TargetFar,
    NoValidPaths,
};

// One activity of a bot, on the stack of its mind. It may start, stop and finish executors in any of its calls.
struct IExecutor {
    virtual ~IExecutor() = default;

    // Called before each start, and when a stun ends.
    virtual void Reset() {}
    // Called once a frame, before the executors above it.
    virtual void Execute() {}
    virtual String GetDbgStr() const = 0;
    virtual void OnStarted() {}
    // Called when the executor leaves the stack, for whatever reason.
    virtual void OnStopped() {}
    // The executor directly above it has finished.
    virtual void OnChildCompleted(ExecutorResult) {}
};

// The base of all executors.
class Executor : public IExecutor {
public:
    explicit Executor(Mind& mind);

protected:
    // Leaves the stack. The parent may start this same executor again at once, so the caller must return.
    void Finish(ExecutorResult result);
    // Returns whether the bot has no target. Then it finishes with TargetIsInvalid, but not before a jump is over.
    bool FinishIfTargetIsLost();
    void StopChildren();
    // Returns the index-th of names that are separated by ", ".
    static String NameAt(std::string_view names, int32_t index);

    Mind& _mind;
    MindContext& _mc;
};

// Declares an executor's `State`, its `_state`, which starts as the first, and `StateName()` for debug texts.
#define EXECUTOR_STATES(...)                                                                                           \
    enum class State { __VA_ARGS__ };                                                                                  \
    State _state{};                                                                                                    \
    String StateName() const { return NameAt(#__VA_ARGS__, static_cast<int32_t>(_state)); }

} // namespace Gameplay::AI
