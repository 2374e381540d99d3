#include "Combat/Characters/CharacterBody.h"
#include "Physics/Collider.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"

namespace Gameplay {

// Says which part of the body each collider of a bot's model is, by its name: "skull" is the head, whose hits are
// critical, "shield" stops shots, and all others are the body.
struct BotHitBoxes final : Component {
    float headBonus = 0.5f; // share of the damage that a critical hit adds

    void Awake() override {
        for (const Collider* collider : Object().GetComponentsInChildren<Collider>(true)) {
            SceneObject& object = collider->Object();
            if (object.GetComponent<CharacterBodyPartInfo>()) continue;
            auto& part = object.AddComponent<CharacterBodyPartInfo>();
            part.isCritical = object.name == "skull";
            if (part.isCritical) part.criticalBonusCoef = headBonus;
            part.characterBodyPartType = part.isCritical           ? CharacterBodyPartType::Head
                                         : object.name == "shield" ? CharacterBodyPartType::Shield
                                                                   : CharacterBodyPartType::Body;
        }
    }
};
DESCRIBE(BotHitBoxes, BASE(Component) FIELDS(headBonus))

} // namespace Gameplay
