#pragma once
#include "Core/Contexts.h"
#include "Records/Forward/Combat.h"
#include "Reference/Reference.h"

// A modifier is a rule of a character: while its trigger holds, it has a buff. Both are entities of the Modifiers
// context; the record of the modifier describes them. A record that makes no sense is an error and leaves nothing
// behind.
namespace Gameplay {

// Creates a modifier of this character. `masterBuffId` is the buff that gave it, if one did.
ModifiersEntity CreateModifierEntity(
    ModifiersContext& modifiers, Ref<ModifierRef> record, GameEntity affectedCharacter, EntityId masterBuffId = {});
// Gives the player the modifiers of all these levels.
void ActivateModifiersForAbilitiesLevels(Contexts& contexts, const List<Ref<AbilityLevelRef>>& levels);
// The player gets this level, in place of the one before, and keeps it for the run unless the ability acts only once.
void AddAbilityLevel(Contexts& contexts, Ref<AbilityLevelRef> level);
// Gives the owner the weapon's modifiers: the passive ones, or those that hold while it is in hand.
void CreateWeaponModifiers(Contexts& contexts, GameEntity weapon, GameEntity owner, bool arePassive);
// The buff of a modifier whose trigger holds, with its effect on the HUD.
ModifiersEntity CreateBuffEntity(
    Contexts& contexts, const IReference& reference, ModifiersEntity modifier, EntityId ownerId);

// What the record says about the trigger, or about the buff.
void SpecifyTriggerEffect(ModifiersEntity modifier, const ModifierRef& record);
void AddBuffEffectComponent(ModifiersEntity buff, const ModifierRef& record, const IReference& reference);

// The buff ends in this pass, with its effect on the HUD. It may be gone already.
void RemoveBuffEffect(Contexts& contexts, EntityId buffId);
// The modifier ends in the next pass, in which the systems take back what its buff has done.
void RemoveModifier(ModifiersEntity modifier);
// Only the first one of this record.
void RemoveModifier(ModifiersContext& modifiers, const EntityRefId& recordId);
void RemoveAllModifierForCharacter(ModifiersContext& modifiers, EntityId characterId);
// Removes the bot's modifiers, and takes back what made the bot stronger.
void ClearBuffedBot(ModifiersContext& modifiers, GameEntity bot);

// Logs an error that names the record. The match goes on without that modifier's effect.
void ReportFaultyModifier(Ref<ModifierRef> record, const std::exception& error);

} // namespace Gameplay
