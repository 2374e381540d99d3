#include "Bots/Attacks/ApplyBuffExecutor.h"
#include "Bots/Attacks/ShootExecutor.h"
#include "Bots/Attacks/SpitExecutor.h"
#include "Bots/Attacks/ZyborgExecutors.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Mind/StandingExecutors.h"
#include "Bots/Movement/BufferWanderStrategy.h"
#include "Bots/Movement/JumpAttackExecutor.h"
#include "Bots/Movement/JumpExecutor.h"
#include "Bots/Movement/NavMeshMoveExecutor.h"
#include "Bots/Movement/WanderStrategy.h"
#include "Bots/Pursuits/PursuitStrategyFireSpitter.h"
#include "Bots/Pursuits/PursuitStrategyMelee.h"
#include "Bots/Pursuits/PursuitStrategyPouncer.h"
#include "Bots/Pursuits/PursuitStrategyPuker.h"
#include "Bots/Pursuits/PursuitStrategySpitter.h"
#include "Bots/Spawning/Spawner.h"

// The operations of the mind that start executors. A setting that OnStarted needs is written before the start.
namespace Gameplay::AI {

void Mind::Wait(const IExecutor& parent, std::optional<float> duration) {
    Start<WaitExecutor>(parent).SetParams(duration);
}

void Mind::NavMeshMove(const IExecutor& parent, Vector3 dstPos) {
    Start<NavMeshMoveExecutor>(parent).SetDstPos(dstPos);
}

void Mind::NavMeshChase(const IExecutor& parent) { Start<NavMeshChaseExecutor>(parent); }

void Mind::Jump(const IExecutor& parent, std::shared_ptr<NavMeshLinkInfo> linkInfo) {
    auto& jump = Start<JumpExecutor>(parent);
    _executorJump = &jump;
    jump.Init(std::move(linkInfo));
}

void Mind::JumpAttack(const IExecutor& parent, const BallisticLaunchData& jumpLaunchData) {
    auto& leap = Start<JumpAttackExecutor>(parent);
    _executorJump = &leap;
    leap.Init(jumpLaunchData);
}

void Mind::Wander(const IExecutor& parent, Ref<BotWanderRef> wanderRef) {
    Instance<WanderStrategy>().Init(wanderRef);
    Start<WanderStrategy>(parent);
}

void Mind::BufferWander(const IExecutor& parent) { Start<BufferWanderStrategy>(parent); }

void Mind::ApplyBuffs(const IExecutor& parent, EntityId targetCharacterId) {
    Instance<ApplyBuffExecutor>().Init(targetCharacterId);
    Start<ApplyBuffExecutor>(parent);
}

void Mind::Spawn(const IExecutor& parent, int32_t spawnsCount, float cooldownAfterAttack) {
    Instance<SpawnExecutor>().SetParams(spawnsCount, cooldownAfterAttack);
    Start<SpawnExecutor>(parent);
}

void Mind::ScorpyEmerge(const IExecutor& parent) { Start<ScorpyEmergeExecutor>(parent); }

void Mind::PursuitMelee(const IExecutor& parent, std::optional<float> maxPursuitDuration) {
    Start<PursuitStrategyMelee>(parent).SetMaxPursuitDuration(maxPursuitDuration);
}

void Mind::BruteMelee(const IExecutor& parent, float maxPursuitDuration) {
    Start<PursuitStrategyMelee>(parent).LimitToOneStrike(maxPursuitDuration, false);
}

void Mind::Stomp(const IExecutor& parent, float maxPursuitDuration) {
    Start<PursuitStrategyStomp>(parent).LimitToOneStrike(maxPursuitDuration, false);
}

void Mind::AttackAround(const IExecutor& parent, float maxPursuitDuration) {
    Start<PursuitStrategyAttackAround>(parent).LimitToOneStrike(maxPursuitDuration, true);
}

void Mind::PursuitExploder(const IExecutor& parent) { Start<PursuitStrategyExploder>(parent); }

void Mind::PursuitPouncer(const IExecutor& parent) { Start<PursuitStrategyPouncer>(parent); }

void Mind::PursuitPuker(const IExecutor& parent, float jetSpeed) {
    auto& pursuit = Start<PursuitStrategyPuker>(parent);
    if (jetSpeed > 0) pursuit.SetJetSpeed(jetSpeed);
}

void Mind::PursuitSpitter(
    const IExecutor& parent, std::optional<int32_t> launchCount, bool canRotateDuringAttack, bool dontInterruptAttack) {
    auto& spit = Start<SpitExecutor>(parent);
    if (launchCount) spit.SetLaunchParams(*launchCount, dontInterruptAttack);
    Push<PursuitStrategySpitter>().SetParams(canRotateDuringAttack, dontInterruptAttack);
}

void Mind::PursuitSniper(const IExecutor& parent, bool stopAimingAfterShot, bool dontRotateInPostAttack) {
    auto& shoot = Start<ShootExecutor>(parent);
    shoot.StopAimingAfterShot(stopAimingAfterShot, dontRotateInPostAttack);
    shoot.SetLaserUsage(true);
    Push<PursuitStrategySpitter>();
}

void Mind::FireSpitterPursuit(const IExecutor& parent) {
    Start<FireSpitterSpitExecutor>(parent);
    Push<PursuitStrategyFireSpitter>();
}

void Mind::ZyborgFire(const IExecutor& parent, int32_t launchCount, std::vector<Vector3> attackPositionOverrides) {
    Start<ZyborgFireExecutor>(parent).SetLaunchParams(launchCount, std::move(attackPositionOverrides));
}

void Mind::ZyborgSectorGunFire(const IExecutor& parent, int32_t shotsCount, float aimingTimeOffset) {
    Start<SuperZyborgSectorFireExecutor>(parent).SetLaunchParams(shotsCount, aimingTimeOffset);
}

void Mind::WanderOrFly(const IExecutor& parent, Ref<BotWanderRef> wanderRef) {
    if (mc.flyAgent())
        FlyWander(parent, wanderRef);
    else
        Wander(parent, wanderRef);
}

void Mind::IgnoreIdle() {
    if (!HasExecutor<IgnoreIdleExecutor>()) Push<IgnoreIdleExecutor>();
}

} // namespace Gameplay::AI
