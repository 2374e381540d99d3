#include "Bots/Trees/BotTasks.h"

namespace Gameplay::AI::BehaviorTreeScripts {

DESCRIBE(BtAction_BotActionTask, BASE(ActionTask) FIELDS(failOnStun, repeatOnStun))
DESCRIBE(BtAttackTask, BASE(BtAction_BotActionTask) FIELDS(attackId))

void BtAction_BotActionTask::OnStart() {
    _subscriptions.Add(
        agent().onExecutorCompleted.Subscribe([this](ExecutorResult result) { OnExecutorCompleted(result); }));
    _subscriptions.Add(agent().onStunEnded.Subscribe([this](bool* resumes) {
        *resumes = repeatOnStun;
        if (repeatOnStun) return StartTask();
        EndAction(!failOnStun);
        agent().onExecutorCompleted.OnNext(ExecutorResult::None);
    }));
    agent().latestTask = this;
    // In the tick after the bot's death its stack is gone.
    if (mind().HasExecutor(main())) StartTask();
}

void BtAction_BotActionTask::OnStop(bool interrupted) {
    _subscriptions.Clear();
    if (interrupted && HasBot() && agent().latestTask == this) agent().StopTasks();
}

} // namespace Gameplay::AI::BehaviorTreeScripts
