#include "Run/CalculatedData.h"

#include "Core/Components/Bots.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Records/Rooms.h"

namespace Gameplay {

CalculatedData::CalculatedData(
    Ref<GameplayCommonRef> common, std::shared_ptr<RunDataManager> runData, std::shared_ptr<GameplayOptions> options)
    : _common(common), _runData(std::move(runData)), _options(std::move(options)) {
    const OutfitSummary& outfit = _options->equipmentData.outfitSummary;
    _evaluator.AddParameter("heroLevel", [this] { return Decimal(_options->playerInfo.playerLevelIndex); });
    _evaluator.AddParameter("health", [&outfit] { return Decimal(outfit.healthTotal); });
    _evaluator.AddParameter("attack", [&outfit] { return Decimal(outfit.attackTotal); });
    _evaluator.AddParameter("gearScore", [&outfit] { return Decimal(outfit.gearScore()); });
}

float CalculatedData::GetEnemyHpCoef(GameEntity character) {
    const int32_t waveId = character.Has<BotSpawnDataComponent>() ? character.Get<BotSpawnDataComponent>().waveId : 0;
    return GetAdaptiveHealthCoef() *
           (character.Has<BossCharacterComponent>()
                   ? Evaluate(&RoomRef::bossHpCoef, &BotParamsByWaveRef::bossHpCoef, waveId)
                   : Evaluate(&RoomRef::enemyHpCoef, &BotParamsByWaveRef::enemyHpCoef, waveId));
}

float CalculatedData::GetEnemyDamageCoef(bool isBoss, int32_t waveId) {
    return GetAdaptiveDamageCoef() *
           (isBoss ? Evaluate(&RoomRef::bossDamageCoef, &BotParamsByWaveRef::bossDamageCoef, waveId)
                   : Evaluate(&RoomRef::enemyDamageCoef, &BotParamsByWaveRef::enemyDamageCoef, waveId));
}

float CalculatedData::GetAdaptiveHealthCoef() const { return _options->gameplayCoeffs.enemiesHealthMultiplier; }

float CalculatedData::GetAdaptiveDamageCoef() const { return _options->gameplayCoeffs.enemiesAttackMultiplier; }

float CalculatedData::GetPlayerPower() { return _evaluator.Evaluate(_common->playerPowerFormula).ToFloat(); }

float CalculatedData::Evaluate(
    StringExpression RoomRef::* ofRoom, StringExpression BotParamsByWaveRef::* ofWave, int32_t waveId) {
    // A formula that is left out changes nothing; as 0 it would make bots without health.
    const auto value = [this](const StringExpression& formula) {
        return formula.id.IsNullOrEmpty() ? 1 : _evaluator.Evaluate(formula).ToFloat();
    };
    const RoomRef& room = *_runData->room();
    const auto& waves = room.botParamsByWaveRefs;
    if (waves.IsEmpty()) return value(room.*ofRoom);
    return value(room.*ofRoom) * value(*waves[std::clamp(waveId, 0, waves.Count() - 1)].*ofWave);
}

} // namespace Gameplay
