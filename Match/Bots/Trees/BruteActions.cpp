#include "Bots/Trees/BotTasks.h"

namespace Gameplay::AI::BehaviorTreeScripts {

static void SetAimingPose(const MindContext& mc, bool isAiming) {
    if (auto* brute = mc.Find(&BruteSniperAnimationComponent::bruteSniperAnimation))
        brute->SetAimingAnimationEnabled(isAiming);
}

static void EnrageBrute(Mind& mind, Ref<RageParamsRef> rage) {
    SetAimingPose(mind.mc, false);
    if (!rage || mind.mc.Has<EnragedComponent>()) return;
    mind.mc.botEntity.Set<EnragedComponent>(true);
    if (auto* brute = mind.mc.Find(&BruteSniperAnimationComponent::bruteSniperAnimation)) brute->SetEnraged(true);
    mind.SetSpeedCoef(rage->rageMoveSpeedBonus);
}

// Stands and faces the target. It fails when the target comes near.
struct BtAction_BruteDefense final : BtAction_BotActionTask {
    float duration = 0;

    void StartTask() override {
        mind().BruteDefense(main(), duration);
        mind().SetAnchorMode(true);
        SetAimingPose(mc(), false);
    }
};
DESCRIBE(BtAction_BruteDefense, BASE(BtAction_BotActionTask) FIELDS(duration))

struct BtAction_BruteEnraged final : BtAction_BotActionTask {
    String rageParamsId;
    float duration = 0;
    float _time = 0;

    void StartTask() override {
        agent().StopTasks();
        EnrageBrute(mind(), GetEntityRef<RageParamsRef>(rageParamsId));
        _time = 0;
    }
    void OnUpdate() override {
        if ((_time += mc().deltaTime()) > duration) EndAction(true);
    }
};
DESCRIBE(BtAction_BruteEnraged, BASE(BtAction_BotActionTask) FIELDS(rageParamsId, duration))

struct BtAction_BruteEnragedPursuitTask final : BtAttackTask {
    float duration = 0;

    void StartTask() override {
        With(attackId).BruteMelee(main(), duration);
        EnrageBrute(mind(), mc().attacks().GetAdditionalRef<RageParamsRef>());
    }
};
DESCRIBE(BtAction_BruteEnragedPursuitTask, BASE(BtAttackTask) FIELDS(duration))

struct BtAction_BruteShoot final : BtAttackTask {
    int32_t shotsPerAttack = 0;
    bool useLaser = false;
    bool isTargetNear = false; // written: that is why it has failed

    void StartTask() override {
        With(attackId).BruteShooterBt(main(), shotsPerAttack, useLaser);
        mind().SetAnchorMode(true);
        SetAimingPose(mc(), true);
        isTargetNear = false;
    }
    void OnExecutorCompleted(ExecutorResult result) override {
        isTargetNear = result == ExecutorResult::TargetNear;
        BtAttackTask::OnExecutorCompleted(result);
    }
};
DESCRIBE(BtAction_BruteShoot, BASE(BtAttackTask) FIELDS(shotsPerAttack, useLaser, isTargetNear))

struct BtAction_BruteStomp final : BtAttackTask {
    float duration = 0;

    void StartTask() override {
        SetAimingPose(mc(), false);
        With(attackId).Stomp(main(), duration);
    }
};
DESCRIBE(BtAction_BruteStomp, BASE(BtAttackTask) FIELDS(duration))

struct BtAction_BruteStopAiming final : BtAction_BotActionTask {
    void StartTask() override {
        SetAimingPose(mc(), false);
        EndAction(true);
    }
};
DESCRIBE(BtAction_BruteStopAiming, BASE(BtAction_BotActionTask))

} // namespace Gameplay::AI::BehaviorTreeScripts
