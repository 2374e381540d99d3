#pragma once
#include "Physics/Contacts.h"

namespace Gameplay {

// Notes whom an intangible character runs through. Its object has a trigger collider, which is off at first.
class IntangibleController final : public Component, public ITrigger {
public:
    void SetTriggerActivity(bool value);
    // Returns the colliders that have entered the trigger since the last call.
    std::vector<Handle<Collider>> TakeTriggerEnterColliders() { return std::exchange(_entered, {}); }

private:
    void Awake() override { SetTriggerActivity(false); }
    void OnTriggerEnter(Collider& other) override { _entered.emplace_back(&other); }

    std::vector<Handle<Collider>> _entered;
};
DESCRIBED(IntangibleController)

} // namespace Gameplay
