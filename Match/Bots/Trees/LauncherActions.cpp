#include "Bots/Movement/BoidsAgent.h"
#include "Bots/Trees/BotTasks.h"
#include "Navigation/Navigation.h"

// Tasks that start an executor of the same purpose in the bot's mind, and wait for its result.
namespace Gameplay::AI::BehaviorTreeScripts {

struct BtAction_AttackAround final : BtAttackTask {
    float duration = 0;

    void StartTask() override { With(attackId).AttackAround(main(), duration); }
};
DESCRIBE(BtAction_AttackAround, BASE(BtAttackTask) FIELDS(duration))

struct BtAction_FirePursuit final : BtAttackTask {
    int32_t shotsPerAttack = 0; // below 1 for no limit
    bool canRotateDuringAttack = false, dontInterruptAttack = false;

    void StartTask() override {
        With(attackId).PursuitSpitter(main(), shotsPerAttack > 0 ? std::optional(shotsPerAttack) : std::nullopt,
            canRotateDuringAttack, dontInterruptAttack);
    }
};
DESCRIBE(BtAction_FirePursuit, BASE(BtAttackTask) FIELDS(shotsPerAttack, canRotateDuringAttack, dontInterruptAttack))

struct BtAction_FireSpitterPursuit final : BtAction_BotActionTask {
    void StartTask() override { mind().FireSpitterPursuit(main()); }
};
DESCRIBE(BtAction_FireSpitterPursuit, BASE(BtAction_BotActionTask))

struct BtAction_FlyingMenaceFireAttack final : BtAttackTask {
    int32_t shotsPerAttack = 0;

    void StartTask() override { With(attackId).FlyingMenacePursuit(main(), shotsPerAttack); }
};
DESCRIBE(BtAction_FlyingMenaceFireAttack, BASE(BtAttackTask) FIELDS(shotsPerAttack))

struct BtAction_FlyingMenaceFlyCircleAndSpawn final : BtAttackTask {
    int32_t spawnCount = 0;
    float cooldownAfterSpawn = 0;

    void StartTask() override { With(attackId).FlyCircleAndSpawn(main(), spawnCount, cooldownAfterSpawn); }
};
DESCRIBE(BtAction_FlyingMenaceFlyCircleAndSpawn, BASE(BtAttackTask) FIELDS(spawnCount, cooldownAfterSpawn))

struct BtAction_Idle final : BtAction_BotActionTask {
    float duration = 0; // 0 for no limit

    void StartTask() override { mind().Wait(main(), duration > 0 ? std::optional(duration) : std::nullopt); }
};
DESCRIBE(BtAction_Idle, BASE(BtAction_BotActionTask) FIELDS(duration))

struct BtAction_IgnoreIdle final : BtAction_BotActionTask {
    void StartTask() override {
        mind().IgnoreIdle();
        EndAction(true);
    }
};
DESCRIBE(BtAction_IgnoreIdle, BASE(BtAction_BotActionTask))

struct BtAction_MeleePursuit final : BtAttackTask {
    float maxDuration = 0; // 0 for no limit

    void StartTask() override {
        With(attackId).PursuitMelee(main(), maxDuration > 0 ? std::optional(maxDuration) : std::nullopt);
    }
};
DESCRIBE(BtAction_MeleePursuit, BASE(BtAttackTask) FIELDS(maxDuration))

struct BtAction_PouncerPursuit final : BtAttackTask {
    void StartTask() override { With(attackId).PursuitPouncer(main()); }
};
DESCRIBE(BtAction_PouncerPursuit, BASE(BtAttackTask))

struct BtAction_PukerPursuit final : BtAttackTask {
    float jetSpeed = 0;

    void StartTask() override { With(attackId).PursuitPuker(main(), jetSpeed); }
};
DESCRIBE(BtAction_PukerPursuit, BASE(BtAttackTask) FIELDS(jetSpeed))

struct BtAction_ScorpyEmerge final : BtAction_BotActionTask {
    void StartTask() override { mind().ScorpyEmerge(main()); }
};
DESCRIBE(BtAction_ScorpyEmerge, BASE(BtAction_BotActionTask))

struct BtAction_SniperPursuit final : BtAttackTask {
    bool stopAimingAfterShot = false, dontRotateInPostAttack = false;

    void StartTask() override { With(attackId).PursuitSniper(main(), stopAimingAfterShot, dontRotateInPostAttack); }
};
DESCRIBE(BtAction_SniperPursuit, BASE(BtAttackTask) FIELDS(stopAimingAfterShot, dontRotateInPostAttack))

struct BtAction_Spawn final : BtAttackTask {
    int32_t spawnCount = 0;
    float cooldownAfterSpawn = 0;

    void StartTask() override { With(attackId).Spawn(main(), spawnCount, cooldownAfterSpawn); }
};
DESCRIBE(BtAction_Spawn, BASE(BtAttackTask) FIELDS(spawnCount, cooldownAfterSpawn))

struct BtAction_Wander final : BtAction_BotActionTask {
    void StartTask() override { mind().Wander(main(), mc().config().botWanderRef()); }
};
DESCRIBE(BtAction_Wander, BASE(BtAction_BotActionTask))

struct BtAction_BufferWander final : BtAction_BotActionTask {
    void StartTask() override { mind().BufferWander(main()); }
};
DESCRIBE(BtAction_BufferWander, BASE(BtAction_BotActionTask))

struct BtAction_ZyborgFire final : BtAttackTask {
    int32_t shotsPerAttack = 0;

    void StartTask() override { With(attackId).ZyborgFire(main(), shotsPerAttack); }
};
DESCRIBE(BtAction_ZyborgFire, BASE(BtAttackTask) FIELDS(shotsPerAttack))

struct BtAction_ZyborgSectorGunFire final : BtAttackTask {
    int32_t shotsPerAttack = 0;
    float aimingTimeOffset = 0.7f;

    void StartTask() override { With(attackId).ZyborgSectorGunFire(main(), shotsPerAttack, aimingTimeOffset); }
};
DESCRIBE(BtAction_ZyborgSectorGunFire, BASE(BtAttackTask) FIELDS(shotsPerAttack, aimingTimeOffset))

// Lobs its shots at random places of the ground in a ring around the bot. Without enough of them it succeeds at once.
struct BtAction_ZyborgRandomFire final : BtAttackTask {
    int32_t shotsPerAttack = 0;
    float randomRadius1 = 0, randomRadius2 = 0;

    void StartTask() override {
        std::vector<Vector3> points;
        while (std::ssize(points) < shotsPerAttack) {
            const std::optional<Vector3> point = FindAimPoint();
            if (!point) return EndAction(true);
            points.push_back(*point);
        }
        With(attackId).ZyborgFire(main(), shotsPerAttack, std::move(points));
    }

    std::optional<Vector3> FindAimPoint() const {
        constexpr int32_t tries = 10;
        constexpr float sampleDistance = 2;
        const BoidsAgent* walker = mc().agent();
        for (int32_t i = 0; walker && i < tries; i++) {
            const Vector3 offset = mc().random().GetOnUnitCircle(mc().random().GetRange(randomRadius1, randomRadius2));
            const std::optional<Vector3> point =
                Navigation::Sample(mc().position() + offset, sampleDistance, walker->areaMask);
            if (point && Navigation::FindPath(mc().position(), *point, walker->areaMask).IsValid())
                return *point + Vector3{0, 0.1f, 0};
        }
        return std::nullopt;
    }
};
DESCRIBE(BtAction_ZyborgRandomFire, BASE(BtAttackTask) FIELDS(shotsPerAttack, randomRadius1, randomRadius2))

} // namespace Gameplay::AI::BehaviorTreeScripts
