#include "Combat/Characters/CharacterBody.h"

#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Views/IThirdPersonView.h"
#include "Physics/Casts.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

DESCRIBE(ViewCharacterId, BASE(Component))
DESCRIBE(CharacterBodyPartInfo, BASE(Component) FIELDS(characterBodyPartType, isCritical, criticalBonusCoef))

GameEntity GetCharacterEntityFromRootGameObject(const GameContext& game, const SceneObject& object) {
    const SceneObject* root = &object;
    while (root->Parent()) root = root->Parent();
    const auto* marker = root->GetComponent<ViewCharacterId>();
    return marker ? game.Find<EntityIdComponent>(marker->entityCharacterId) : nullptr;
}

CharacterBodyPartData GetCharacterBodyPartData(const SceneObject& object) {
    const auto* part = object.GetComponent<CharacterBodyPartInfo>();
    if (!part) return {};
    return {part->characterBodyPartType, part->isCritical, part->criticalBonusCoef};
}

std::vector<Collider*> GetCharacterColliders(GameEntity character) {
    std::vector<Collider*> colliders;
    if (character.Has<GameObjectComponent>() && character.Get<GameObjectComponent>().go)
        character.Get<GameObjectComponent>().go->FindComponents(colliders);
    if (character.Has<CharacterViewComponent>() && character.Get<CharacterViewComponent>().view)
        character.Get<CharacterViewComponent>().view->rootGameObject().FindComponents(colliders);
    return colliders;
}

HitEffectType GetHitEffectType(CharacterBodyPartType part) {
    switch (part) {
    case CharacterBodyPartType::Body: return HitEffectType::Body;
    case CharacterBodyPartType::Head: return HitEffectType::Head;
    case CharacterBodyPartType::Shield:
    case CharacterBodyPartType::ShieldFull: return HitEffectType::Mechanical;
    case CharacterBodyPartType::Detachable: return HitEffectType::Detachable;
    case CharacterBodyPartType::None: break;
    }
    return HitEffectType::None;
}

CharacterHit GetCharacterHit(const GameContext& game, const SceneObject& object, EntityId shooterId) {
    CharacterHit hit{GetCharacterEntityFromRootGameObject(game, object)};
    if (!hit.target || hit.target.Get<EntityIdComponent>().id == shooterId) return hit;
    hit.isHurt = !hit.target.Has<DeadComponent>();
    if (hit.isHurt) hit.part = GetCharacterBodyPartData(object);
    hit.type = hit.isHurt ? GetHitEffectType(hit.part.characterBodyPartType) : HitEffectType::Body;
    return hit;
}

bool IsHidden(const SceneObject& part, Vector3 from) {
    constexpr float onSurface = 0.001f; // the explosion itself may be on a wall
    const Vector3 offset = from - part.transform.position();
    return bool(Physics::Raycast({part.transform.position(), Normalize(offset)}, Length(offset) - onSurface,
        Common::LayerConsts::ExplosionObstacleMask)
            .collider);
}

} // namespace Gameplay
