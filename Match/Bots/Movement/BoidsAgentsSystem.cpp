#include "Bots/Mind/BotHelpers.h"
#include "Bots/Movement/BoidsJob.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Tasks/Workers.h"

namespace Gameplay::ECS::Systems {

namespace {

// Steers all walking bots, and turns each one's velocity into its wish to move and to turn.
class BoidsAgentsSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        constexpr int32_t batchSize = 30; // to wake a thread for fewer takes longer than it saves
        _snapshots.clear();
        for (const GameEntity bot : _bots)
            _snapshots.emplace_back(*bot.Get<BoidsAgentComponent>().agent, GetBotDeltaTime(_contexts.game, bot));
        if (_snapshots.empty()) return;
        _impulses.resize(_snapshots.size());
        const AI::LocalAvoidance::BoidsJob job{_contexts.singleton.services().config.boidsConfig, _snapshots};
        ParallelFor(_snapshots.size(), batchSize, [&](int32_t first, int32_t end) {
            for (int32_t i = first; i < end; i++) _impulses[i] = job.GetImpulse(_snapshots[i]);
        });
        size_t index = 0;
        for (const GameEntity bot : _bots) {
            Steer(bot, _impulses[index], _snapshots[index].DeltaTime);
            index++;
        }
    }

private:
    void Steer(GameEntity bot, Vector2 impulse, float deltaTime) {
        BoidsAgent& agent = *bot.Get<BoidsAgentComponent>().agent;
        if (agent.HasArrived()) agent.Stop();
        if (!agent.CanMove() || IsPlayingRotation(bot)) return;
        const Vector3 velocity = agent.GetVelocity(impulse, deltaTime);
        if (Dot(velocity, velocity) >= 1e-10f)
            SetDesiredBotRotation(_contexts.game, bot, agent.position() + Normalize(velocity));
        if (!bot.Has<BotCachedMoveParametersComponent>()) bot.Add<BotCachedMoveParametersComponent>(velocity);
    }

    const GameGroup _bots = _contexts.game.GetGroup<AllOf<BotComponent, BoidsAgentComponent>, NoneOf<DeadComponent>>();
    std::vector<AI::LocalAvoidance::JobifiedBoidsAgent> _snapshots;
    std::vector<Vector2> _impulses;
};
const MatchSystem<BoidsAgentsSystem> boidsAgentsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
