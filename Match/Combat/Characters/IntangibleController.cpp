#include "Combat/Characters/IntangibleController.h"

#include "Physics/Casts.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

DESCRIBE(IntangibleController, BASE(Component) FIELDS(radius))

void IntangibleController::OnDisable() {
    _entered.clear();
    _inside.clear();
}

void IntangibleController::FixedUpdate() {
    const auto found = Physics::OverlapSphere(Object().transform.position(), radius, Common::LayerConsts::PlayerMask);
    for (Collider* collider : found)
        if (!std::ranges::count(_inside, collider)) _entered.emplace_back(collider);
    _inside = found;
}

} // namespace Gameplay
