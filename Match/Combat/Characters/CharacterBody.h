#pragma once
#include "Core/GameContext.h"
#include "Scene/Component.h"

// How a hit finds the character, and the part of its body.
namespace Gameplay {

// Names the character that the colliders below this object belong to.
struct ViewCharacterId final : Component {
    EntityId entityCharacterId;
};
DESCRIBED(ViewCharacterId)

// Names the part of the body that this object's collider stands for.
struct CharacterBodyPartInfo final : Component {
    CharacterBodyPartType characterBodyPartType{};
    bool isCritical = false;
    float criticalBonusCoef = 0;
};
DESCRIBED(CharacterBodyPartInfo)

// The character that the object belongs to, or none.
GameEntity GetCharacterEntityFromRootGameObject(const GameContext& game, const SceneObject& object);
CharacterBodyPartData GetCharacterBodyPartData(const SceneObject& object);
// Returns the enabled colliders of the character's own object and of its view; none for no character.
std::vector<Collider*> GetCharacterColliders(GameEntity character);
// How a hit on the part is shown.
HitEffectType GetHitEffectType(CharacterBodyPartType part);

// The character that a shot has hit, and where.
struct CharacterHit {
    GameEntity target;
    CharacterBodyPartData part;
    HitEffectType type{};
    bool isHurt = false; // false for the dead and for the shooter himself
};
CharacterHit GetCharacterHit(const GameContext& game, const SceneObject& object, EntityId shooterId);

// Whether something stands between the part and a point that an explosion comes from.
bool IsHidden(const SceneObject& part, Vector3 from);

} // namespace Gameplay
