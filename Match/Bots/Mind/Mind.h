#pragma once
#include "Bots/Mind/Executor.h"
#include "Core/IMind.h"
#include "Streams/Subject.h"

namespace Gameplay::Helpers {
struct BallisticLaunchData;
}

namespace Gameplay::AI {

// A bot's behaviour: a stack of executors, each started by the one below it. At the bottom lies the strategy of the
// bot's type, a wrapper around it, or the stand-in for its behaviour tree. The mind has one executor of each class and
// resets it for every start.
class Mind final : public IMind {
public:
    Mind(GameEntity botEntity, Contexts& contexts) : mc(botEntity, contexts) {}

    // Returns the bot's mind, or nullptr.
    static Mind* Of(GameEntity bot);

    MindContext mc;
    const Subject<> OnDeath, OnStunStarted, OnStunEnded;

    // Chooses the main executor. Throws for a bot that has neither a strategy nor a behaviour tree.
    void Init();
    // Starts over with an empty stack: StartNormal to fight, StartIgnore to wander while the player is invisible.
    void StartNormal(bool usePreWander);
    void StartIgnore();
    // Runs all executors for one frame, from the bottom up.
    void Execute();
    void OnDead() override;
    String GetDbgStr() const override;

    // An executor that is not on the stack can neither finish nor have its children stopped.
    void FinishExecutor(IExecutor& executor, ExecutorResult result);
    void StopAllChildren(const IExecutor& parent);
    // Starts a strategy in place of the parent's children. On an empty stack it becomes the mode executor.
    void StartExecutor(IExecutor& executor, const IExecutor& parent);
    bool HasExecutor(const IExecutor& executor) const;
    template<class T> bool HasExecutor() const {
        return std::ranges::any_of(
            _executors, [](const IExecutor* executor) { return dynamic_cast<const T*>(executor); });
    }
    // Whether the bot jumps or leaps. Stopping that puts it at its landing point at once.
    bool IsJumping() const override;
    // Whether the bot's view should show it moving.
    bool IsMoving() const;
    void ResetBotLogic();
    void ResetTargetList() { RemoveIfPresent<BotTargetComponent>(mc.botEntity); }

    void SetAnchorMode(bool isEnabled);
    bool IsAnchorModeEnabled() const override { return _isAnchorModeEnabled; }
    void SetStunnedMode(bool isEnabled);
    void SetSpeedCoef(float coef) override;
    bool isWaitingForAttack() const override { return _isWaitingForAttack; }
    void isWaitingForAttack(bool value) { _isWaitingForAttack = value; }
    // Returns whether the bot has come out and stands on the ground.
    bool TryFinishEmergence();
    void SetLaser(LaserMode mode);
    // Whether a walker also sets off for a destination that is not on the navigation mesh.
    bool useAgentPathWithoutValidDestination = false;

    // Each of these starts one executor, or a pair, in place of the parent's children. Durations are in seconds;
    // without a duration or a count, an executor goes on until it is stopped.
    void Wait(const IExecutor& parent, std::optional<float> duration = {});
    void NavMeshMove(const IExecutor& parent, Vector3 dstPos);
    void NavMeshChase(const IExecutor& parent);
    void Jump(const IExecutor& parent, std::shared_ptr<NavMeshLinkInfo> linkInfo);
    void JumpAttack(const IExecutor& parent, const Helpers::BallisticLaunchData& jumpLaunchData);
    void Wander(const IExecutor& parent, Ref<BotWanderRef> wanderRef);
    void BufferWander(const IExecutor& parent);
    void ApplyBuffs(const IExecutor& parent, EntityId targetCharacterId);
    void Spawn(const IExecutor& parent, int32_t spawnsCount, float cooldownAfterAttack);
    void ScorpyEmerge(const IExecutor& parent);
    void PursuitMelee(const IExecutor& parent, std::optional<float> maxPursuitDuration = {});
    void BruteMelee(const IExecutor& parent, float maxPursuitDuration);
    void Stomp(const IExecutor& parent, float maxPursuitDuration);
    void AttackAround(const IExecutor& parent, float maxPursuitDuration);
    void PursuitExploder(const IExecutor& parent);
    void PursuitPouncer(const IExecutor& parent);
    void PursuitPuker(const IExecutor& parent, float jetSpeed);
    void PursuitSpitter(const IExecutor& parent, std::optional<int32_t> launchCount = {},
        bool canRotateDuringAttack = false, bool dontInterruptAttack = false);
    void PursuitSniper(const IExecutor& parent, bool stopAimingAfterShot, bool dontRotateInPostAttack);
    void FireSpitterPursuit(const IExecutor& parent);
    void ZyborgFire(const IExecutor& parent, int32_t launchCount, std::vector<Vector3> attackPositionOverrides = {});
    void ZyborgSectorGunFire(const IExecutor& parent, int32_t shotsCount, float aimingTimeOffset);
    void BruteDefense(const IExecutor& parent, std::optional<float> duration);
    void BruteShooterBt(const IExecutor& parent, int32_t launchCount, bool useLaser);
    void Fly(const IExecutor& parent, Vector3 dstPos, bool canIgnorePathfinder = false);
    void FlyChase(const IExecutor& parent);
    void FlyWander(const IExecutor& parent, Ref<BotWanderRef> wanderRef);
    void PursuitFlyingRanger(const IExecutor& parent);
    void FlyingMenacePursuit(const IExecutor& parent, int32_t launchCount);
    void SpawnFlyFlyingMenace(const IExecutor& parent);
    void FlyCircleAndSpawn(const IExecutor& parent, int32_t spawnsCount, float cooldownAfterAttack);
    // Wander or FlyWander, whichever suits the bot.
    void WanderOrFly(const IExecutor& parent, Ref<BotWanderRef> wanderRef);
    // Pushes the executor that ignores the player on top of whatever is running.
    void IgnoreIdle();

private:
    template<class T> T& Instance();
    template<class T> T& Start(const IExecutor& parent);
    template<class T> T& Push();
    void Push(IExecutor& executor);
    void StopFrom(size_t index);
    void StartMode(IExecutor& executor);

    std::vector<std::unique_ptr<IExecutor>> _instances;
    std::vector<IExecutor*> _executors; // the stack, from the bottom up
    IExecutor *_mainModeExecutor = nullptr, *_currentModeExecutor = nullptr;
    const IExecutor* _executorJump = nullptr;
    bool _isAnchorModeEnabled = false, _isStunnedModeEnabled = false, _isWaitingForAttack = false;
};

template<class T> T& Mind::Instance() {
    for (const auto& instance : _instances)
        if (IExecutor& executor = *instance; typeid(executor) == typeid(T)) return static_cast<T&>(executor);
    return static_cast<T&>(*_instances.emplace_back(std::make_unique<T>(*this)));
}

template<class T> T& Mind::Push() {
    T& executor = Instance<T>();
    Push(executor);
    return executor;
}

template<class T> T& Mind::Start(const IExecutor& parent) {
    StopAllChildren(parent);
    return Push<T>();
}

} // namespace Gameplay::AI
