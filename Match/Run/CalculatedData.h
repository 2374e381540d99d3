#pragma once
#include "Core/RunData/ICalculatedData.h"
#include "Records/Forward/Combat.h"
#include "Records/Forward/Rooms.h"
#include "Rules/Expressions/FormulaWrapper.h"

namespace Gameplay {

// Evaluates the formulas of rooms and waves. They know "heroLevel", "health", "attack" and "gearScore"; each result is
// cached for the whole run.
class CalculatedData final : public ICalculatedData {
public:
    CalculatedData(Ref<GameplayCommonRef> common, std::shared_ptr<RunDataManager> runData,
        std::shared_ptr<GameplayOptions> options);

    float GetEnemyHpCoef(GameEntity character) override;
    float GetEnemyDamageCoef(bool isBoss, int32_t waveId) override;
    float GetAdaptiveHealthCoef() const override;
    float GetAdaptiveDamageCoef() const override;
    float GetPlayerPower() override;

private:
    // The room's formula times that of the wave; the last wave's serves for all later ones.
    float Evaluate(StringExpression RoomRef::* ofRoom, StringExpression BotParamsByWaveRef::* ofWave, int32_t waveId);

    const Ref<GameplayCommonRef> _common;
    const std::shared_ptr<RunDataManager> _runData;
    const std::shared_ptr<GameplayOptions> _options;
    FormulaWrapper _evaluator{[] { return 0; }};
};

} // namespace Gameplay
