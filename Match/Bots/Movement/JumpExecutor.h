#pragma once
#include "Bots/Movement/AirborneExecutor.h"

namespace Gameplay {
struct JumpData;
}

namespace Gameplay::AI {

// Carries a bot across a link: a take-off along two curves, a fall, and a pause after the landing.
class JumpExecutor final : public AirborneExecutor {
public:
    using AirborneExecutor::AirborneExecutor;

    // Takes the link until the jump is over.
    void Init(std::shared_ptr<NavMeshLinkInfo> linkInfo);

    void Execute() override;
    void OnStopped() override;
    String GetDbgStr() const override;

private:
    void Begin();
    const JumpData& FindJumpData() const;
    Vector3 TakeOffPosition(float progress) const;
    void UpdateFall();
    void SetJumpMode(int32_t mode);

    std::shared_ptr<NavMeshLinkInfo> _linkInfo;
    const JumpData* _jumpData = nullptr;
    Vector3 _jumpPos; // where the fall begins
    float _fallDuration = 0;
};

} // namespace Gameplay::AI
