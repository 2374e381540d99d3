#pragma once
#include "Bots/Movement/AirborneExecutor.h"
#include "Combat/Projectiles/LaunchData.h"

namespace Gameplay::AI {

// A pouncer's leap: it turns, crouches, flies along an arc, and strikes as it lands.
class JumpAttackExecutor final : public AirborneExecutor {
public:
    using AirborneExecutor::AirborneExecutor;

    void Init(const BallisticLaunchData& jumpLaunchData);

    void Execute() override;
    void OnStopped() override;
    String GetDbgStr() const override;

private:
    void UpdateFlight();
    void StartStrike();
    // Returns the factor on the flight time at this share of the flight.
    float TimeScaleAt(float progress) const;
    void SetPlungeMode(int32_t mode);

    std::optional<BallisticLaunchData> _jumpLaunchData;
    Ref<JumpAttackParamsRef> _jumpAttackParamsRef;
    bool _attackStarted = false, _hasStruck = false;
};

} // namespace Gameplay::AI
