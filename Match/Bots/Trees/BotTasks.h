#pragma once
#include "Bots/Mind/Mind.h"
#include "Bots/Trees/BotMindAgent.h"
#include "Core/ServiceLocator.h"
#include "Diagnostics/Log.h"
#include "Types/Describe.h"

// The bases of the tasks in the behaviour trees of bots. Times are in seconds, distances in metres.
namespace Gameplay::AI::BehaviorTreeScripts {

// A task with access to its bot.
template<class Base> class BotTask : public Base {
protected:
    BotMindAgent& agent() const { return this->owner().Object().template RequireComponent<BotMindAgent>(); }
    Mind& mind() const { return *agent().botMind(); }
    MindContext& mc() const { return mind().mc; }
    const IExecutor& main() const { return *agent().mainExecutor(); }
    // Is there still a bot? Not when the task is stopped because the bot is being deleted.
    bool HasBot() const {
        const auto* found = this->owner().Object().template GetComponent<BotMindAgent>();
        return found && found->botMind() && found->botMind()->mc.botEntity;
    }
    // Makes the attack the current one, and returns the mind to start an executor with.
    Mind& With(const String& attackId) const {
        if (!mc().attacks().SetCurrentAttack(attackId))
            LOG(Error, "{0} has no attack {1}", mc().config().botAssemblyRef->id, attackId);
        return mind();
    }
    template<class T> Ref<T> GetEntityRef(const String& refId) const {
        if (refId.IsNullOrEmpty()) throw InvalidOperationException("nodeEntityRefIdField not set");
        return mc().contexts.singleton.services().reference->template Get<T>(EntityRefId(refId));
    }
};

// Starts work in the mind, and succeeds when the executor finishes with TaskComplete; any other result fails.
class BtAction_BotActionTask : public BotTask<ActionTask> {
public:
    bool failOnStun = false;   // at the end of a stun it fails instead of succeeding
    bool repeatOnStun = false; // at the end of a stun it starts again, and the tree goes on

protected:
    virtual void StartTask() = 0;
    virtual void OnExecutorCompleted(ExecutorResult result) { EndAction(result == ExecutorResult::TaskComplete); }
    void OnStop(bool interrupted) override;

private:
    void OnStart() final;

    CompositeDisposable _subscriptions;
};
DESCRIBED(BtAction_BotActionTask)

// A task that uses one of the bot's attacks.
struct BtAttackTask : BtAction_BotActionTask {
    String attackId;
};
DESCRIBED(BtAttackTask)

} // namespace Gameplay::AI::BehaviorTreeScripts
