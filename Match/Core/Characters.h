#pragma once
#include "Core/Contexts.h"
#include "Records/Forward/Combat.h"

// Queries about characters that many systems share.
namespace Gameplay {

// Returns the character that the player controls; null unless there is exactly one.
GameEntity GetActiveCharacter(GameContext& game);

// Returns the world position of the entity's object; zero without an object.
Vector3 GetPosition(GameEntity entity);
float GetSqrDistance(GameEntity a, GameEntity b);

// Returns the weapon in hand, or null.
GameEntity GetCurrentWeapon(const GameContext& game, GameEntity character);

// Returns the wave that a bot came with; 0 for any other character.
int32_t GetCharacterWaveId(GameEntity character);

// Returns whether the character is a bot of one of these kinds. An empty list matches every character.
bool IsBotCategoriesFit(GameEntity character, const List<Ref<BotCategoryRef>>& categories);
// Returns whether one of these effects is active on the character.
bool IsEotAppliedToCharacter(GameEntity character, const List<Ref<EffectOverTimeRef>>& effects);

bool HasEffectOverTimeWithTag(GameEntity character, const String& tag);

// Changes the health without clamping it.
void ChangeHealth(GameEntity character, float delta);

} // namespace Gameplay
