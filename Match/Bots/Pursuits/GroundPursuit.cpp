#include "Bots/Pursuits/GroundPursuit.h"

#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Mathematics/RandomHelper.h"
#include "Navigation/Navigation.h"

namespace Gameplay::AI {

void GroundPursuit::RestartPatience() {
    _standstill.Restart(_mc.position());
    _isEnclosed = false;
}

bool GroundPursuit::TryStepAside(float patience) {
    constexpr float distance = 3, shortestDistance = BoidsAgent::UsualStop + 0.5f;
    if (_standstill.Update(_mc.position(), _mc.deltaTime())) _isEnclosed = false;
    if (_standstill.seconds < patience) return false;
    const Vector3 away = Normalize(Flattened(_mc.position() - _mc.target().moveSensorPosition));
    // At the end of a ledge, the only way may lead past the target.
    const float widest = _isEnclosed || _standstill.seconds > 2 * patience ? 180 : 90;
    const Quaternion turn = Quaternion::AngleAxis(_mc.random().GetRange(-widest, widest), {0, 1, 0});
    const std::optional<Vector3> point =
        Navigation::Sample(_mc.position() + turn * away * distance, distance - shortestDistance, _mc.agent()->areaMask);
    if (!point || Distance(*point, _mc.position()) < shortestDistance) return false;
    _standstill.seconds = 0;
    _mind.SetAnchorMode(false);
    _mind.NavMeshMove(*this, *point);
    if (std::exchange(_isEnclosed, true)) _mc.agent()->PassOthers();
    return true;
}

} // namespace Gameplay::AI
