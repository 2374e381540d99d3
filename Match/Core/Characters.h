#pragma once
#include "Core/Contexts.h"

// What systems ask about characters.
namespace Gameplay {

// The one that the player controls; none when there isn't exactly one.
GameEntity GetActiveCharacter(GameContext& game);

// Where its object stands in the world; zero without an object.
Vector3 GetPosition(GameEntity entity);
float GetSqrDistance(GameEntity a, GameEntity b);

// None when it has none in hand.
GameEntity GetCurrentWeapon(const GameContext& game, GameEntity character);

// Returns the wave that a bot came with; 0 for any other character.
int32_t GetCharacterWaveId(GameEntity character);

// Whether it is a bot of one of these; none are named: all characters fit.
bool IsBotCategoriesFit(GameEntity character, const List<Ref<BotCategoryRef>>& categories);
// Whether one of these works on it.
bool IsEotAppliedToCharacter(GameEntity character, const List<Ref<EffectOverTimeRef>>& effects);

bool HasEffectOverTimeWithTag(GameEntity character, const String& tag);

// Changes the health as it is: it may pass its limits.
void ChangeHealth(GameEntity character, float delta);

} // namespace Gameplay
