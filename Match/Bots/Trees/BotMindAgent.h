#pragma once
#include "BehaviourTree/BehaviourTreeOwner.h"
#include "Bots/Mind/Executor.h"
#include "Streams/CompositeDisposable.h"
#include "Streams/Subject.h"

namespace Gameplay {

// Beside a BehaviourTreeOwner on a bot's object: joins the tree to the bot's mind. The tree's tasks start executors
// above `mainExecutor`, which stands for the tree on the mind's stack. The tree runs while that is on the stack.
struct BotMindAgent final : Component {
    const Subject<AI::ExecutorResult> onExecutorCompleted;
    const Subject<> onWanderControlStateEnd;
    // A subscriber sets the flag to have the tree go on where it was; otherwise it starts from its root.
    const Subject<bool*> onStunEnded;

    // Returns the mode executor for a bot whose object has an agent, or nullptr. Throws when its tree is broken.
    static std::unique_ptr<AI::IExecutor> CreateBtExecutor(AI::Mind& mind);

    // The task whose executors are running. A selector may start a task before it leaves the last one, which then has
    // nothing to stop any more.
    const BehaviourNode* latestTask = nullptr;

    // The bot's mind and its main executor; nullptr once the bot's entity is gone.
    AI::Mind* botMind() const { return _botMind; }
    const AI::IExecutor* mainExecutor() const { return _mainExecutor; }
    bool isStunned() const { return _isStunned; }
    bool isDead() const;
    // Stops all executors that the tree has started.
    void StopTasks();

private:
    class BtExecutor;

    void SetBotMind(AI::Mind& mind, const AI::IExecutor& btExecutor);
    void OnStunEnded();

    Handle<BehaviourTreeOwner> _owner;
    AI::Mind* _botMind = nullptr;
    const AI::IExecutor* _mainExecutor = nullptr;
    bool _isStunned = false;
    CompositeDisposable _subscriptions;
};
DESCRIBED(BotMindAgent)

} // namespace Gameplay
