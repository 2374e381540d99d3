#include "Bots/Trees/BotMindAgent.h"

#include "Bots/Mind/Mind.h"
#include "Diagnostics/Log.h"
#include "Types/Describe.h"

namespace Gameplay {

DESCRIBE(BotMindAgent, BASE(Component))

// It ticks the tree itself, so the tree rests whenever the mind does: in a pause, a stun or a cutscene.
class BotMindAgent::BtExecutor final : public AI::Executor {
public:
    BtExecutor(AI::Mind& mind, BotMindAgent& agent) : Executor(mind), _agent(&agent) { agent.SetBotMind(mind, *this); }
    ~BtExecutor() override {
        if (!_agent) return;
        _agent->_botMind = nullptr;
        _agent->_mainExecutor = nullptr;
    }

    void OnStarted() override {
        _mind.SetAnchorMode(true);
        _agent->_owner->Restart();
    }
    // No task may cut a jump short.
    void Execute() override {
        if (!_mind.IsJumping()) _agent->_owner->Tick();
    }
    void OnStopped() override {
        if (auto* brute = _mc.Find(&BruteSniperAnimationComponent::bruteSniperAnimation))
            brute->SetAimingAnimationEnabled(false);
        // One more tick lets a branch that checks for death run.
        try {
            if (_agent->isDead()) _agent->_owner->Tick();
        } catch (const Exception& error) {
            LOG(Error, error.what());
        }
        _agent->_owner->Stop();
    }
    void OnChildCompleted(AI::ExecutorResult result) override { _agent->onExecutorCompleted.OnNext(result); }
    String GetDbgStr() const override {
        return _agent ? "BtExecutor: " + _agent->_owner->DescribeRunning() : "BtExecutor";
    }

private:
    const Handle<BotMindAgent> _agent;
};

std::unique_ptr<AI::IExecutor> BotMindAgent::CreateBtExecutor(AI::Mind& mind) {
    SceneObject& object = *mind.mc.botEntity.Get<TransformComponent>().transform;
    auto* agent = object.GetComponent<BotMindAgent>();
    if (!agent) return nullptr;
    agent->_owner = object.GetComponent<BehaviourTreeOwner>();
    if (!agent->_owner) throw InvalidDataException("Its BotMindAgent has no BehaviourTreeOwner.");
    agent->_owner->ticksByItself = false;
    agent->_owner->Load();
    mind.mc.botEntity.Add<BotMindAgentComponent>(agent, agent->_owner);
    return std::make_unique<BtExecutor>(mind, *agent);
}

void BotMindAgent::SetBotMind(AI::Mind& mind, const AI::IExecutor& btExecutor) {
    _botMind = &mind;
    _mainExecutor = &btExecutor;
    mind.useAgentPathWithoutValidDestination = true;
    _subscriptions.Add(mind.OnStunStarted.Subscribe([this] {
        _isStunned = true;
        StopTasks();
    }));
    _subscriptions.Add(mind.OnStunEnded.Subscribe([this] { OnStunEnded(); }));
}

void BotMindAgent::OnStunEnded() {
    _isStunned = false;
    if (!_botMind->HasExecutor(*_mainExecutor)) return;
    bool resumes = false;
    onStunEnded.OnNext(&resumes);
    if (!resumes) _owner->Restart();
}

bool BotMindAgent::isDead() const { return !_botMind || !_botMind->mc.botEntity || _botMind->mc.Has<DeadComponent>(); }

void BotMindAgent::StopTasks() {
    if (!isDead()) _botMind->StopAllChildren(*_mainExecutor);
}

} // namespace Gameplay
