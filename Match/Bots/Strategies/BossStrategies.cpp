#include "Bots/Strategies/BossStrategies.h"

#include "Bots/Mind/Mind.h"
#include "Bots/Spawning/Spawner.h"
#include "Combat/Characters/BotTimers.h"
#include "Diagnostics/Log.h"
#include "Records/Bots.h"
#include "Records/GameplayConfig.h"
#include "Records/Projectiles.h"

namespace Gameplay::AI {

BossStrategy::BossStrategy(Mind& mind) : Executor(mind) {
    mind.useAgentPathWithoutValidDestination = true;
    _subscriptions.Add(mind.OnStunStarted.Subscribe([this] { OnStunStarted(); }));
    _subscriptions.Add(mind.OnStunEnded.Subscribe([this] {
        if (_mind.HasExecutor(*this) && _mc.hasBotTarget()) OnStunEnded();
    }));
}

BossStrategy::Options BossStrategy::OptionsOf(int32_t index) const {
    const Ref<BossAttackOptionsRef> record = _mc.attacks().GetBossOptions(index);
    if (!record) return {};
    return {record->hpMin, record->hpMax, record->maxDuration, record->cooldownAfterAttack, record->shotsOrder,
        record->shotsPerAttack, record->onPursuitFailed};
}

std::vector<int32_t> BossStrategy::FindAttacks(const Filter& filter) const {
    const float health = std::max(_mc.GetHealthPrc(), 0.0f);
    std::vector<int32_t> found;
    for (int32_t i = 0; i < _mc.attacks().GetAttacks().Count(); i++) {
        const Options options = OptionsOf(i);
        if (options.hpMin <= health && health <= options.hpMax && filter(*_mc.attacks().GetAttacks()[i], options))
            found.push_back(i);
    }
    return found;
}

BossStrategy::Options BossStrategy::SelectAttack(int32_t index) {
    _mc.attacks().SetCurrentAttack(index);
    return OptionsOf(index);
}

std::optional<BossStrategy::Options> BossStrategy::SelectAttack(const Filter& filter) {
    const std::vector<int32_t> found = FindAttacks(filter);
    return found.empty() ? std::nullopt : std::optional(SelectAttack(found.front()));
}

std::optional<BossStrategy::Options> BossStrategy::SelectAttack(AttackType type, bool onPursuitFailed) {
    return SelectAttack([&](const BotAttackRef& attack, const Options& options) {
        return attack.attackType == type && options.onPursuitFailed == onPursuitFailed;
    });
}

BossStrategy::Options BossStrategy::PursueInMelee(const char* error) {
    const std::optional<Options> options = SelectAttack(AttackType::Melee);
    if (options)
        _mind.PursuitMelee(*this, options->maxDuration > 0 ? std::optional(options->maxDuration) : std::nullopt);
    else
        LOG(Error, error);
    return options.value_or(Options());
}

bool BossStrategy::UpdateEntrance() { return (_delayTimer -= _mc.deltaTime()) <= 0 && !_mc.isEmerging(); }

bool BossStrategy::WaitIfTargetIsLost() {
    if (!_mc.hasBotTarget()) _mind.Wait(*this);
    return !_mc.hasBotTarget();
}

namespace {

// What the scorpion and her young share.
struct ScorpionStrategy : BossStrategy {
    using BossStrategy::BossStrategy;
    EXECUTOR_STATES(Emerge, Wait, AcidShot, MeleePursuit, FailedPursuitCooldown)

    static bool IsShot(const BotAttackRef& attack) {
        return attack.attackType == AttackType::ShootArc || attack.attackType == AttackType::ShootStraight;
    }
    // Takes the next of so many shots in turn. When the bot has none for its health, it decides again in the next
    // frame.
    void StartAcidShot(int32_t shotsCount) {
        _shotIndex = (_shotIndex + 1) % std::max(shotsCount, 1);
        const auto options = SelectAttack([&](const BotAttackRef& attack, const Options& options) {
            return IsShot(attack) && options.shotsOrder == _shotIndex + 1;
        });
        _state = options ? State::AcidShot : State::Wait;
        if (options) _mind.PursuitSpitter(*this, options->shotsPerAttack);
    }

    int32_t _shotIndex = 0;
};

// Pursues in melee, shoots when the target gets away, and lets her young out when she dies. Not used by the game.
struct ModeStrategyScorp final : ScorpionStrategy {
    using ScorpionStrategy::ScorpionStrategy;

    void Reset() override {
        _state = State::Emerge;
        _delayTimer = _mc.common().bossDelay;
        _mind.SetAnchorMode(true);
    }
    void Execute() override {
        if (WaitIfTargetIsLost())
            _state = State::Wait;
        else if (_state == State::Wait || (_state == State::Emerge && UpdateEntrance()))
            StartPursuit();
        else if (_state == State::FailedPursuitCooldown && (_delayTimer -= _mc.deltaTime()) <= 0)
            Shoot();
    }
    void OnChildCompleted(ExecutorResult result) override {
        if (_state != State::MeleePursuit || result != ExecutorResult::PursuitTimeout) return StartPursuit();
        _mind.Wait(*this);
        _state = State::FailedPursuitCooldown;
        _delayTimer = _failedPursuitCooldown;
    }
    void OnStopped() override {
        if (_mc.Has<SpawnSequenceComponent>() || !SelectAttack(AttackType::Spawn)) return;
        if (const auto record = _mc.attacks().GetAdditionalRef<SpawnParamsRef>())
            _mc.botEntity.Add<SpawnSequenceComponent>(0, record, _mc.position(), _mc.ownTran().rotation());
    }
    void OnStunStarted() override {
        _wasPursuing = _state == State::MeleePursuit || _state == State::FailedPursuitCooldown;
    }
    void OnStunEnded() override { _wasPursuing ? Shoot() : StartPursuit(); }
    String GetDbgStr() const override { return "ModeStrategyScorp [" + StateName() + "]"; }

    void StartPursuit() {
        _state = State::MeleePursuit;
        _failedPursuitCooldown = PursueInMelee("ModeStrategyScorp: inconsistent data for pursuit").cooldownAfterAttack;
    }
    void Shoot() {
        StartAcidShot(std::ranges::count_if(
            _mc.attacks().GetAttacks(), [](Ref<BotAttackRef> attack) { return IsShot(*attack); }));
    }

    float _failedPursuitCooldown = 0;
    bool _wasPursuing = false;
};

// One of the young: it crawls out, and then attacks without end.
struct ModeStrategyScorpy : ScorpionStrategy {
    using ScorpionStrategy::ScorpionStrategy;

    virtual void Attack() = 0;
    void Reset() override {
        _state = State::Emerge;
        _mind.ScorpyEmerge(*this);
    }
    void Execute() override {
        if (WaitIfTargetIsLost())
            _state = State::Wait;
        else if (_state == State::Wait)
            Attack();
    }
    void OnChildCompleted(ExecutorResult) override { Attack(); }
    void OnStunEnded() override { Attack(); }
};

// Not used by the game.
struct ModeStrategyScorpy1 final : ModeStrategyScorpy {
    using ModeStrategyScorpy::ModeStrategyScorpy;
    void Attack() override {
        _state = State::MeleePursuit;
        PursueInMelee("ModeStrategyScorpy1: inconsistent data for pursuit");
    }
    String GetDbgStr() const override { return "ModeStrategyScorpy1 [" + StateName() + "]"; }
};

struct ModeStrategyScorpy2 final : ModeStrategyScorpy {
    using ModeStrategyScorpy::ModeStrategyScorpy;
    void Attack() override { StartAcidShot(2); }
    String GetDbgStr() const override { return "ModeStrategyScorpy2 [" + StateName() + "]"; }
};

// Pursues, shoots and summons in turn. A pursuit that times out is followed by a summoning of its own. Not used by the
// game.
struct ModeStrategyTheThing final : BossStrategy {
    using BossStrategy::BossStrategy;
    EXECUTOR_STATES(Emerge, Wait, Spawn, SpawnOnFailedPursuit, AcidShot, MeleePursuit)

    void Reset() override {
        _state = State::Emerge;
        _delayTimer = _mc.common().bossDelay;
        _mind.SetAnchorMode(true);
    }
    void Execute() override {
        if (WaitIfTargetIsLost()) {
            _state = State::Wait;
        } else if (_state == State::Wait || (_state == State::Emerge && UpdateEntrance())) {
            StartPursuit();
        } else if (_state == State::Spawn || _state == State::SpawnOnFailedPursuit) {
            RemoveSpawnerIfDone(_mc.botEntity, 1);
            if (!_mc.Has<BotShootDelayTimer>()) ContinueFrom(_state);
        }
    }
    void OnChildCompleted(ExecutorResult result) override {
        if (_state == State::MeleePursuit && result == ExecutorResult::PursuitTimeout) return StartSpawn(true);
        ContinueFrom(_state);
    }
    void OnStopped() override {
        if (!_mc.Has<SpawnerComponent>()) return;
        _mc.botEntity.Remove<SpawnerComponent>();
        RemoveBotTimer<BotShootDelayTimer>(_mc.contexts.game, _mc.botEntity);
    }
    void OnStunStarted() override { _stateWhenStunned = _state; }
    void OnStunEnded() override { ContinueFrom(_stateWhenStunned); }
    String GetDbgStr() const override { return "ModeStrategyTheThing [" + StateName() + "]"; }

    void ContinueFrom(State state) {
        if (state == State::AcidShot) return StartSpawn(false);
        if (state != State::MeleePursuit && state != State::SpawnOnFailedPursuit) return StartPursuit();
        const auto options = SelectAttack(AttackType::ShootArc);
        if (!options) return StartSpawn(false);
        _state = State::AcidShot;
        _mind.PursuitSpitter(*this, options->shotsPerAttack);
    }
    void StartPursuit() {
        _state = State::MeleePursuit;
        PursueInMelee("ModeStrategyTheThing: inconsistent data for pursuit");
    }
    void StartSpawn(bool onFailedPursuit) {
        _state = onFailedPursuit ? State::SpawnOnFailedPursuit : State::Spawn;
        if (_mc.Has<SpawnerComponent>()) return;
        if (const auto options = SelectAttack(AttackType::Spawn, onFailedPursuit))
            StartSpawnAttack(_mc, options->shotsPerAttack);
    }

    State _stateWhenStunned{};
};

// Pursues and fires missiles in turn. A pursuit that times out is followed by acid first.
struct ModeStrategyZyborg final : BossStrategy {
    using BossStrategy::BossStrategy;
    EXECUTOR_STATES(Emerge, Wait, MissileStrike, AcidStrike, MeleePursuit)

    void Reset() override {
        _state = State::Emerge;
        _delayTimer = _mc.common().bossDelay;
        _mind.SetAnchorMode(true);
    }
    void Execute() override {
        if (WaitIfTargetIsLost())
            _state = State::Wait;
        else if (_state == State::Wait || (_state == State::Emerge && UpdateEntrance()))
            ContinueFrom(_state);
    }
    void OnChildCompleted(ExecutorResult result) override {
        if (_state != State::MeleePursuit || result != ExecutorResult::PursuitTimeout || !TryStrike(true))
            ContinueFrom(_state);
    }
    void OnStunStarted() override { _stateWhenStunned = _state; }
    void OnStunEnded() override { ContinueFrom(_stateWhenStunned); }
    String GetDbgStr() const override { return "ModeStrategyZyborg [" + StateName() + "]"; }

    void ContinueFrom(State state) {
        if (state != State::MeleePursuit && state != State::AcidStrike) {
            _state = State::MeleePursuit;
            PursueInMelee("ModeStrategyZyborg StartPursuit: suitable attack not found!");
        } else if (!TryStrike(false)) {
            _state = State::MissileStrike;
            LOG(Error, "ModeStrategyZyborg StartMissileStrike: suitable attack not found!");
        }
    }
    bool TryStrike(bool isAcid) {
        const auto options = SelectAttack([&](const BotAttackRef& attack, const Options& options) {
            return attack.attackType == AttackType::ShootArc && options.onPursuitFailed == isAcid &&
                   bool(BotAttacks::GetAdditionalRef<DamageZoneRef>(attack)) == isAcid;
        });
        if (!options) return false;
        _state = isAcid ? State::AcidStrike : State::MissileStrike;
        _mind.ZyborgFire(*this, options->shotsPerAttack);
        return true;
    }

    State _stateWhenStunned{};
};

} // namespace

std::unique_ptr<IExecutor> CreateBossStrategy(Mind& mind) {
    switch (mind.mc.pveBotType()) {
    case BotType::Scorp: return std::make_unique<ModeStrategyScorp>(mind);
    case BotType::Scorpy1: return std::make_unique<ModeStrategyScorpy1>(mind);
    case BotType::Scorpy2: return std::make_unique<ModeStrategyScorpy2>(mind);
    case BotType::TheThing: return std::make_unique<ModeStrategyTheThing>(mind);
    case BotType::Zyborg: return std::make_unique<ModeStrategyZyborg>(mind);
    default: return nullptr;
    }
}

} // namespace Gameplay::AI
