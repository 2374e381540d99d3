#include "Bots/Spawning/Spawner.h"

#include "Bots/Mind/Mind.h"
#include "Combat/Characters/BotTimers.h"
#include "Core/GameplayGeometry.h"
#include "Diagnostics/Log.h"
#include "Records/Bots.h"
#include "Records/GameplayConfig.h"
#include "Text/Format.h"

namespace Gameplay::AI {

SpawnerComponent& ArmSpawner(const MindContext& mc, int32_t botsPerSpawn) {
    const BotAttacks& attacks = mc.attacks();
    const auto params = attacks.GetAdditionalRef<SpawnParamsRef>();
    if (!params)
        throw InvalidDataException(Format("The attack {0} has no SpawnParamsRef.", attacks.currentAttackRef->id));
    float weights = 0;
    for (const auto& [assembly, weight] : params->spawnId) weights += weight;
    const float windUp = attacks.delayBeforeAttack(),
                cycle = mc.GetAttackCooldown() + windUp + attacks.delayAfterAttack();
    return mc.botEntity.Add<SpawnerComponent>(SpawnerComponent{.spawnParamsRef = params,
        .cooldown = cycle,
        .delay = windUp,
        .delayTimer = windUp,
        .fullSpawnWeight = weights,
        .botsPerSpawn = botsPerSpawn});
}

void StartSpawnAttack(const MindContext& mc, int32_t botsPerSpawn) {
    AddBotShootDelayTimer(mc.contexts.game, mc.botEntity, ArmSpawner(mc, botsPerSpawn).cooldown);
    if (auto* animation = mc.Find(&TheThingAnimationComponent::theThingAnimation)) animation->PlaySpawnAttack();
}

bool RemoveSpawnerIfDone(GameEntity bot, int32_t spawnsCount) {
    const auto* spawner = FindComponent<SpawnerComponent>(bot);
    if (spawner && spawner->spawnedCount < spawnsCount && !spawner->spawnsLimitReached && !spawner->spawnStopped)
        return false;
    RemoveIfPresent<SpawnerComponent>(bot);
    return true;
}

void SpawnExecutor::SetParams(int32_t spawnCount, float cooldownAfterAttack) {
    _spawnCount = spawnCount;
    _delayTimer = cooldownAfterAttack;
}

void SpawnExecutor::OnStarted() {
    _state = State::Spawn;
    if (!_mc.Has<SpawnerComponent>()) return StartSpawnAttack(_mc, _spawnCount);
    LOG(Warn, "StartSpawn - bot already has spawner!");
}

void SpawnExecutor::Execute() {
    if (_state == State::Spawn) {
        if (RemoveSpawnerIfDone(_mc.botEntity, 1)) _state = State::AfterSpawnCooldown;
    } else if ((_delayTimer -= _mc.deltaTime()) <= 0) {
        Finish(ExecutorResult::TaskComplete);
    }
}

void ScorpyEmergeExecutor::OnStarted() {
    _mind.SetAnchorMode(true);
    _mind.SetAnchorMode(false);
    _state = State::Emerge;
    _delayTimer = _mc.common().bossDelay;
}

void ScorpyEmergeExecutor::Execute() {
    if (_state != State::Emerge) return;
    _delayTimer -= _mc.deltaTime();
    const auto* view = _mc.Find(&ScorpyViewComponent::scorpyView);
    if (!_mc.isEmerging() && (_delayTimer <= 0 || (view && view->IsSpawnComplete()))) {
        _state = State::MoveAway;
        _mind.NavMeshMove(*this, _mc.position() + _mc.forward() + RightOf(_mc.ownTran()));
    } else if (const auto* animation = _mc.Find(&MoveAnimationComponent::moveAnimation)) {
        _mc.botEntity.Replace<BotCachedMoveParametersComponent>(animation->animDeltaPosition() * _mc.deltaTime());
        _mc.botEntity.Replace<BotCachedMoveLookParametersComponent>(_mc.forward());
    }
}

} // namespace Gameplay::AI
