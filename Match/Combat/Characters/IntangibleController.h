#pragma once
#include "Scene/Component.h"
#include "Types/List.h"

namespace Engine {
class Collider;
}

namespace Gameplay {

// While it is switched on, it notes whom an intangible character runs through.
class IntangibleController final : public Component, public IFixedUpdate {
public:
    float radius = 0;

    // Bodies that have come within the radius since the last call.
    std::vector<Handle<Collider>> TakeTriggerEnterColliders() { return std::exchange(_entered, {}); }

private:
    void OnDisable() override;
    void FixedUpdate() override;

    std::vector<Handle<Collider>> _entered;
    std::vector<Collider*> _inside; // in the last step
};
DESCRIBED(IntangibleController)

} // namespace Gameplay
