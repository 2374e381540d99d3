#pragma once
#include "Core/GameContext.h"
#include "Records/Forward/Combat.h"

namespace Gameplay {

// Creates a skill of the character, with all its charges.
GameEntity CreateSkillEntity(GameContext& game, Ref<SkillRef> record, EntityId characterId);
// Returns none when no character has the skill.
GameEntity FindSkill(GameContext& game, Ref<SkillRef> record);

// Whether the skill can start now: it is idle and has a charge, and no skill that has to act alone is in its way. When
// it is forced, it needs no charge.
bool IsSkillAvailable(GameContext& game, Ref<SkillRef> record, bool isForced);
// Notes that the skill acts from now on, and takes its charge unless it is forced. Returns false when no character has
// the skill.
bool UseCharge(GameContext& game, Ref<SkillRef> record, bool isForced);

} // namespace Gameplay
