#include "Combat/Characters/CharacterBody.h"
#include "Physics/Collider.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

// Says which part of the body each collider of a bot's model is, by its name: "skull" is the head, whose hits are
// critical, "shield" stops shots, and all others are the body.
struct BotHitBoxes final : Component {
    float headBonus = 0.5f; // share of the damage that a critical hit adds

    void Awake() override {
        Aabb body = Aabb::Empty();
        for (const Collider* collider : Object().GetComponentsInChildren<Collider>(true)) {
            body.Add(collider->Bounds());
            SceneObject& object = collider->Object();
            if (object.GetComponent<CharacterBodyPartInfo>()) continue;
            auto& part = object.AddComponent<CharacterBodyPartInfo>();
            part.isCritical = object.name == "skull";
            if (part.isCritical) part.criticalBonusCoef = headBonus;
            part.characterBodyPartType = part.isCritical           ? CharacterBodyPartType::Head
                                         : object.name == "shield" ? CharacterBodyPartType::Shield
                                                                   : CharacterBodyPartType::Body;
        }
        if (!body.IsEmpty()) AddAimHelper(body);
    }

private:
    // The aim assistance holds on to the core of the body. It is thinner than the hit boxes, so it hides no bot behind.
    void AddAimHelper(const Aabb& body) const {
        constexpr float fraction = 0.5f;
        const Matrix& toLocal = Object().transform.WorldToLocal();
        const Vector3 low = toLocal.TransformPoint(body.min), high = toLocal.TransformPoint(body.max);
        const Vector3 extents = (high - low) * (fraction / 2);
        const float radius = std::min({extents.x, extents.y, extents.z});
        SceneObject& helper = Object().AddChild("AimHelper");
        helper.layer(Common::LayerConsts::AimHelperLayer);
        helper.transform.localPosition((low + high) / 2);
        auto& capsule = helper.AddComponent<Collider>();
        capsule.size({0, 2 * (extents.y - radius), 0});
        capsule.radius(radius);
    }
};
DESCRIBE(BotHitBoxes, BASE(Component) FIELDS(headBonus))

} // namespace Gameplay
