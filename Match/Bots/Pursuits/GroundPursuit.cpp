#include "Bots/Pursuits/GroundPursuit.h"

#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Mathematics/RandomHelper.h"
#include "Navigation/Navigation.h"

namespace Gameplay::AI {

void GroundPursuit::RestartPatience() {
    _standingTime = 0;
    _place = _mc.position();
}

bool GroundPursuit::TryStepAside(float patience) {
    constexpr float pause = 0.5f, progress = 1, way = 3, tolerance = 1.5f;
    if (Distance(_mc.position(), _place) > progress) RestartPatience();
    if ((_standingTime += _mc.deltaTime()) < patience) return false;
    _standingTime -= pause; // until the next attempt, if this one leads nowhere
    const Vector3 away = Normalize(Flattened(_mc.position() - _mc.target().moveSensorPosition));
    const Vector3 aside = Quaternion::AngleAxis(_mc.random().GetRange(-90.0f, 90.0f), {0, 1, 0}) * away * way;
    const std::optional<Vector3> point = Navigation::Sample(_mc.position() + aside, tolerance, _mc.agent()->areaMask);
    if (!point) return false;
    _mind.SetAnchorMode(false);
    _mind.NavMeshMove(*this, *point);
    return true;
}

} // namespace Gameplay::AI
