#include "Bots/Strategies/ModeStrategies.h"

#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Spawning/Spawner.h"
#include "Bots/Strategies/BossStrategies.h"
#include "Bots/Strategies/ModeStrategyDodger.h"
#include "Combat/Characters/BotTimers.h"
#include "Core/ServiceLocator.h"
#include "Records/Bots.h"
#include "Records/Projectiles.h"

namespace Gameplay::AI {

void ModeStrategyPursuit::StartIdle() {
    _mind.SetAnchorMode(true);
    _state = State::Idle;
    _delayTimer = _mc.random().GetRange(0.0f, AIConsts::DELAY_MAX);
}

void ModeStrategyPursuit::Execute() {
    if (!_mc.Has<BotEnrangedTimer>()) return Decide();
    if (_mind.IsJumping()) return;
    StopChildren();
    _state = State::None;
}

void ModeStrategyPursuit::Decide() {
    if (_state == State::Wait) {
        if (!_mc.isReadyToPursue()) return;
        StopChildren();
        _state = State::None;
        return;
    }
    if (_state == State::Idle && (_delayTimer -= _mc.deltaTime()) <= 0) {
        _mind.ResetTargetList();
        _state = State::None;
    }
    if (_state != State::None) return;
    _state = _mc.isReadyToPursue() ? State::Pursuit : State::Wait;
    if (_state == State::Pursuit)
        StartPursuit();
    else
        _mind.Wait(*this);
}

void ModeStrategyPursuit::OnChildCompleted(ExecutorResult result) {
    if (result == ExecutorResult::TargetIsInvalid) return StartIdle();
    _state = State::None;
}

namespace {

struct ModeStrategyMelee : ModeStrategyPursuit {
    using ModeStrategyPursuit::ModeStrategyPursuit;
    void StartPursuit() override { _mind.PursuitMelee(*this); }
    String GetDbgStr() const override { return "ModeStrategyMelee [" + StateName() + "]"; }
};

struct ModeStrategyEnrangedMelee final : ModeStrategyMelee {
    using ModeStrategyMelee::ModeStrategyMelee;
    void Reset() override {
        ModeStrategyMelee::Reset();
        const auto rage = _mc.attacks().GetAdditionalRef<RageParamsRef>();
        if (rage && !_mc.Has<EnragedComponent>()) _mc.botEntity.Replace<RageControlComponent>(rage);
    }
};

// Not used by the game.
struct ModeStrategyBuffer final : ModeStrategyPursuit {
    using ModeStrategyPursuit::ModeStrategyPursuit;
    void StartPursuit() override { _mind.BufferWander(*this); }
    String GetDbgStr() const override { return "ModeStrategyBuffer [" + StateName() + "]"; }
};

struct ModeStrategyPouncer final : ModeStrategyPursuit {
    using ModeStrategyPursuit::ModeStrategyPursuit;
    void StartPursuit() override { _mind.PursuitPouncer(*this); }
    String GetDbgStr() const override { return "Pouncer [" + StateName() + "]"; }
};

struct ModeStrategyPuker final : ModeStrategyPursuit {
    static constexpr float JetSpeed = 5; // metres per second
    using ModeStrategyPursuit::ModeStrategyPursuit;
    void StartPursuit() override { _mind.PursuitPuker(*this, JetSpeed); }
    String GetDbgStr() const override { return "Puker [" + StateName() + "]"; }
};

// Pursues as soon as the bot has landed; bots of this kind may be dropped from the air.
struct ModeStrategyClown : Executor {
    using Executor::Executor;
    EXECUTOR_STATES(None, Pursuit, Idle)

    virtual void StartPursuit() { _mind.PursuitMelee(*this); }
    void Reset() override {
        _mind.SetAnchorMode(true);
        _state = State::Idle;
    }
    void Execute() override {
        if (_state == State::Idle) {
            if (_mc.hasBotTarget() && _mind.TryFinishEmergence()) _state = State::None;
        } else if (_state == State::None) {
            if (!_mc.hasBotTarget()) return Reset();
            _state = State::Pursuit;
            StartPursuit();
        }
    }
    void OnChildCompleted(ExecutorResult result) override {
        if (result == ExecutorResult::TargetIsInvalid) return Reset();
        _state = State::None;
    }
    String GetDbgStr() const override { return "ModeStrategyClown [" + StateName() + "]"; }
};

struct ModeStrategyExploder final : ModeStrategyClown {
    explicit ModeStrategyExploder(Mind& mind) : ModeStrategyClown(mind) {
        if (_mc.Has<AutoExplodeOnDeathComponent>()) return;
        const BotAttacks& attacks = _mc.attacks();
        _mc.botEntity.Add<AutoExplodeOnDeathComponent>(AutoExplodeOnDeathComponent{.radius = attacks.damageRadius(),
            .damageRef = attacks.currentAttackDamageRef(),
            .delayBeforeAttack = attacks.delayBeforeAttack(),
            .fxName = attacks.currentAttackRef->shotFX,
            .explosionCameraShakeFX = _mc.common().exploderCameraShakeFX,
            .damageZoneAttackZoneRef = attacks.GetAdditionalRef<DamageZoneRef>(),
            .attackId = attacks.currentAttackRef->id.id});
    }
    void StartPursuit() override { _mind.PursuitExploder(*this); }
    String GetDbgStr() const override { return "ModeStrategyExploder [" + StateName() + "]"; }
};

struct ModeStrategySniper final : Executor {
    using Executor::Executor;
    EXECUTOR_STATES(None, Pursuit, Guard)

    void Reset() override {
        _state = State::None;
        _mind.SetAnchorMode(true);
    }
    void Execute() override {
        if (_state != State::Pursuit && _mc.isReadyToPursue()) {
            _state = State::Pursuit;
            _mind.PursuitSniper(*this, false, false);
        } else if (_state == State::None) {
            _state = State::Guard;
            _mind.Wait(*this);
        }
    }
    void OnChildCompleted(ExecutorResult) override { _state = State::None; }
    String GetDbgStr() const override { return "Sniper [" + StateName() + "]"; }
};

// After emerging it waits for one cooldown before its first spit.
struct ModeStrategySpitter final : Executor {
    using Executor::Executor;
    EXECUTOR_STATES(None, Pursuit, Idle, Emerging)

    void Reset() override {
        _state = State::Idle;
        _mind.SetAnchorMode(true);
    }
    void Execute() override {
        if (_state == State::None) {
            _state = _mc.isReadyToPursue() ? State::Pursuit : State::Idle;
            if (_state == State::Pursuit) return _mind.PursuitSpitter(*this);
            _mind.Wait(*this);
        }
        if (_mc.isEmerging()) _state = State::Emerging;
        if (_state == State::Pursuit || !_mc.isReadyToPursue()) return;
        if (_state == State::Emerging)
            AddBotCooldownTimer(_mc.contexts.game, _mc.botEntity, _mc.attacks().attackCooldown());
        StopChildren();
        _state = State::None;
    }
    void OnChildCompleted(ExecutorResult) override { _state = State::None; }
    String GetDbgStr() const override { return "PvE(Assault) [" + StateName() + "]"; }
};

// Arms the bot's spawner once it has emerged.
struct ModeStrategySummoner final : Executor {
    using Executor::Executor;
    EXECUTOR_STATES(Idle, Spawn)

    void Reset() override { _state = State::Idle; }
    void Execute() override {
        if (_state != State::Idle || _mc.isEmerging()) return;
        _state = State::Spawn;
        if (_mc.Has<SpawnerComponent>()) return;
        SpawnerComponent& spawner = ArmSpawner(_mc, 1);
        spawner.delayTimer = spawner.cooldown;
    }
    String GetDbgStr() const override { return "ModeStrategySummoner [" + StateName() + "]"; }
};

} // namespace

std::unique_ptr<IExecutor> CreateModeStrategy(Mind& mind) {
    switch (mind.mc.pveBotType()) {
    case BotType::Joe:
    case BotType::Runner:
    case BotType::SimpleTank:
    case BotType::Rat: return std::make_unique<ModeStrategyMelee>(mind);
    case BotType::AcidSpitter:
    case BotType::GlueSpitter: return std::make_unique<ModeStrategySpitter>(mind);
    case BotType::ExploderFM:
        mind.mc.botEntity.Replace<OverrideGroundForceComponent>(mind.mc.common().exploderFmGroundForceOverride);
        [[fallthrough]];
    case BotType::Exploder:
    case BotType::Boomer: return std::make_unique<ModeStrategyExploder>(mind);
    case BotType::EnragedTank: return std::make_unique<ModeStrategyEnrangedMelee>(mind);
    case BotType::Sniper: return std::make_unique<ModeStrategySniper>(mind);
    case BotType::Summoner: return std::make_unique<ModeStrategySummoner>(mind);
    case BotType::Dodger: return std::make_unique<ModeStrategyDodger>(mind);
    case BotType::Puker: return std::make_unique<ModeStrategyPuker>(mind);
    case BotType::Pouncer: return std::make_unique<ModeStrategyPouncer>(mind);
    case BotType::Buffer: return std::make_unique<ModeStrategyBuffer>(mind);
    case BotType::Clown: return std::make_unique<ModeStrategyClown>(mind);
    default: return CreateBossStrategy(mind);
    }
}

} // namespace Gameplay::AI
