#include "Combat/Movement/CharacterContacts.h"

#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

DESCRIBE(SlideOffCollider, BASE(Component))
DESCRIBE(CharacterSlideOff, BASE(Component))
DESCRIBE(CharacterGroundNormal, BASE(Component))

void SlideOffCollider::Awake() { Object().tag = SlideTagName; }

void CharacterSlideOff::ResetSlideOffCollider() {
    _colliderHit = nullptr;
    _onBotHead = false;
}

void CharacterSlideOff::OnControllerHit(const ControllerHit& hit) {
    constexpr float normalYMin = 0.05f, collisionPointYThreshold = 0.35f;
    if (!hit.collider) return;
    const SceneObject& other = hit.collider->Object();
    const bool isCharacter = other.layer() == Common::LayerConsts::PlayerLayer;
    if (!isCharacter && other.tag != SlideOffCollider::SlideTagName) return;
    if (hit.normal.y < normalYMin || hit.point.y - Object().transform.position().y > collisionPointYThreshold) return;
    _onBotHead = isCharacter;
    if (auto* slide = other.GetComponent<SlideOffCollider>(); slide && !isCharacter) _colliderHit = slide;
}

} // namespace Gameplay
