#include "Bots/Flying/NodePathfinder.h"
#include "Bots/Flying/PathAgent.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Spawning/Spawner.h"

namespace Gameplay::AI {

namespace {

// Circles above the middle of the level while the bot's spawner releases a number of bots, and for a pause after that.
class FlyCircleAndSpawnExecutor : public Executor {
public:
    using Executor::Executor;

    void SetParams(int32_t spawnCount, float cooldownAfterAttack) {
        _spawnsLeft = spawnCount;
        _delayTimer = cooldownAfterAttack;
    }

    void Reset() override { _state = State::Wait; }
    String GetDbgStr() const override { return "SpawnFlyStrategy: " + StateName() + "; "; }

    void Execute() override {
        if (_state == State::Wait)
            JoinCircle();
        else if (_state == State::MoveInCircle && RemoveSpawnerIfDone(_mc.botEntity, _spawnsLeft))
            _state = State::AfterSpawnCooldown;
        else if (_state == State::AfterSpawnCooldown && (_delayTimer -= _mc.deltaTime()) <= 0)
            Finish(ExecutorResult::TaskComplete);
    }

    void OnChildCompleted(ExecutorResult) override {
        if (!SelectSpawnAttack()) return Finish(ExecutorResult::MovementImpossible);
        _mc.flyAgent()->SetLoopedPath(_route->path, _startIndex);
        _mc.flyAgent()->IsStopped(false);
        if (!_mc.Has<SpawnerComponent>()) ArmSpawner(_mc, 1);
        _state = State::MoveInCircle;
    }

    void OnStopped() override {
        RemoveIfPresent<SpawnerComponent>(_mc.botEntity);
        _mc.flyAgent()->IsStopped(true);
    }

protected:
    EXECUTOR_STATES(Wait, MoveToCircle, MoveInCircle, AfterSpawnCooldown)

    // Returns false when there is no attack to summon with.
    virtual bool SelectSpawnAttack() { return true; }

private:
    void JoinCircle() {
        using NodePathfinder::PathRequestState;
        constexpr float height = 3.2f, leastRadius = 2, radius = 9;
        auto& pathfinder = *_mc.flyAgent()->pathfinder;
        if (!_route)
            _route = pathfinder.RequestLevelCircularPath(
                pathfinder.grid.center() + Vector3{0, height, 0}, leastRadius, radius);
        if (!_route || _route->requestState == PathRequestState::Failed)
            return Finish(ExecutorResult::MovementImpossible);
        if (_route->requestState == PathRequestState::Pending) return;
        const std::vector<Vector3>& points = _route->path;
        const Vector3 position = _mc.position();
        _startIndex = std::ranges::min_element(points, {}, [&](Vector3 point) {
            return SqrDistance(point, position);
        }) - points.begin();
        _state = State::MoveToCircle;
        _mind.Fly(*this, points[_startIndex], false);
    }

    std::shared_ptr<NodePathfinder::PathRequest> _route; // searched once
    size_t _startIndex = 0;
    int32_t _spawnsLeft = 0;
    float _delayTimer = 0;
};

// The same with the boss's first spawn attack that suits its health. Not used by the game.
class SpawnFlyStrategyFlyingMenace final : public FlyCircleAndSpawnExecutor {
public:
    using FlyCircleAndSpawnExecutor::FlyCircleAndSpawnExecutor;

    String GetDbgStr() const override { return "SpawnFlyStrategyFlyingMenace: " + StateName() + "; "; }

private:
    bool SelectSpawnAttack() override {
        BotAttacks& attacks = _mc.attacks();
        const float health = _mc.GetHealthPrc();
        for (int32_t i = 0; i < attacks.GetAttacks().Count(); i++) {
            const Ref<BossAttackOptionsRef> options = attacks.GetBossOptions(i);
            if (attacks.GetAttacks()[i]->attackType != AttackType::Spawn || !options || health < options->hpMin ||
                health > options->hpMax)
                continue;
            attacks.SetCurrentAttack(i);
            SetParams(options->shotsPerAttack, options->cooldownAfterAttack);
            return true;
        }
        return false;
    }
};

} // namespace

void Mind::SpawnFlyFlyingMenace(const IExecutor& parent) { Start<SpawnFlyStrategyFlyingMenace>(parent); }

void Mind::FlyCircleAndSpawn(const IExecutor& parent, int32_t spawnsCount, float cooldownAfterAttack) {
    Start<FlyCircleAndSpawnExecutor>(parent).SetParams(spawnsCount, cooldownAfterAttack);
}

} // namespace Gameplay::AI
