#include "Bots/Flying/FlyingBots.h"
#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Strategies/BossStrategies.h"
#include "Diagnostics/Log.h"
#include "Mathematics/RandomHelper.h"
#include "Records/Bots.h"
#include "Records/GameplayConfig.h"

namespace Gameplay::AI {

namespace {

// Rises, and then keeps a ranged pursuit going.
class ModeStrategyFlyerRanger final : public Executor {
public:
    using Executor::Executor;

    void Reset() override { _state = State::None; }
    void OnChildCompleted(ExecutorResult) override { _state = State::Decide; }
    String GetDbgStr() const override { return "PvE(Assault) [" + StateName() + "]"; }

    void Execute() override {
        if (_state == State::None) {
            _state = State::MoveUp;
            _mind.Fly(*this, _mc.position() + AIConsts::FLY_OFFSET_UP, true);
        } else if (_state == State::Decide && _mc.isReadyToPursue()) {
            _state = State::Pursuit;
            _mind.PursuitFlyingRanger(*this);
        } else if (_state == State::Decide) {
            _state = State::Wait;
            _mind.Wait(*this);
        } else if (_state == State::Wait && _mc.isReadyToPursue()) {
            _state = State::None;
            StopChildren();
        }
    }

private:
    EXECUTOR_STATES(None, Decide, Pursuit, Wait, MoveUp)
};

// A flying boss: it circles and summons, and then makes two pursuits with random attacks, each with a pause after it.
// Not used by the game.
class ModeStrategyFlyingMenace final : public BossStrategy {
public:
    using BossStrategy::BossStrategy;

    void Reset() override {
        _state = State::Start;
        _delayTimer = _mc.common().bossDelay;
    }
    String GetDbgStr() const override { return "PvE(Assault) [" + StateName() + "]"; }

    void Execute() override {
        const bool isWaiting = _state == State::Start || _state == State::Idle1 || _state == State::Idle2;
        if (!isWaiting || (_delayTimer -= _mc.deltaTime()) > 0 || !_mc.hasBotTarget()) return;
        if (_state == State::Idle1)
            StartPursuit(State::Pursuit2);
        else
            StartCircleSpawn();
    }

    void OnChildCompleted(ExecutorResult) override {
        if (_state == State::CircleSpawn) return StartPursuit(State::Pursuit1);
        _state = _state == State::Pursuit1 ? State::Idle1 : State::Idle2;
    }

private:
    EXECUTOR_STATES(Start, Pursuit1, Idle1, Pursuit2, Idle2, CircleSpawn)

    void StartCircleSpawn() {
        _state = State::CircleSpawn;
        _mind.SpawnFlyFlyingMenace(*this);
    }

    void StartPursuit(State pursuit) {
        _state = pursuit;
        const std::vector<int32_t> found = FindAttacks([](const BotAttackRef& attack, const Options&) {
            return attack.attackType != AttackType::Spawn && BotAttacks::GetAdditionalRef<BossAttackOptionsRef>(attack);
        });
        if (found.empty()) return LOG(Error, "ModeStrategyFlyingMenace StartPursuit: suitable attack not found!");
        const Options options = SelectAttack(found[_mc.random().GetRange(0, static_cast<int32_t>(found.size()))]);
        _delayTimer = options.cooldownAfterAttack;
        _mind.FlyingMenacePursuit(*this, options.shotsPerAttack);
    }

    void OnStunStarted() override { _stateWhenStunned = _state; }
    void OnStunEnded() override {
        switch (_stateWhenStunned) {
        case State::Idle1: return StartPursuit(State::Pursuit2);
        case State::Idle2: return StartCircleSpawn();
        case State::CircleSpawn: return StartPursuit(State::Pursuit1);
        default: _state = _stateWhenStunned == State::Pursuit2 ? State::Idle2 : State::Idle1;
        }
    }

    State _stateWhenStunned{};
};

} // namespace

std::unique_ptr<IExecutor> CreateFlyingStrategy(Mind& mind) {
    if (mind.mc.pveBotType() == BotType::FlyerRanged) return std::make_unique<ModeStrategyFlyerRanger>(mind);
    if (mind.mc.pveBotType() == BotType::FlyingMenace) return std::make_unique<ModeStrategyFlyingMenace>(mind);
    return nullptr;
}

} // namespace Gameplay::AI
