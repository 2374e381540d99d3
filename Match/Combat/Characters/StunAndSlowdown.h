#pragma once
#include "Core/Contexts.h"
#include "Records/Forward/Combat.h"

// Bots that can't act, or act slower, for a while. For a bot in a jump, this begins with the landing. The effects of
// the elements have a look of their own.
namespace Gameplay {

// Stuns the character; returns false when it can't be stunned at all, as the player. Buffs may make the time shorter.
bool TryStunCharacter(
    Contexts& contexts, GameEntity character, float duration, Ref<ElementalEffectVisualRef> visual = nullptr);
// All bots within the radius.
void TryStunBots(Contexts& contexts, Vector3 position, float radius, float duration);

// Slows the character down; returns false when it can't be slowed down at all, as the player. Of several slowdowns the
// strongest counts.
bool TrySlowdownCharacter(Contexts& contexts, GameEntity character, float duration, float slowdownCoef,
    Ref<ElementalEffectVisualRef> visual = nullptr);

} // namespace Gameplay
