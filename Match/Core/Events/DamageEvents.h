#pragma once
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Contexts.h"
#include "Core/Events/CreateEvent.h"

// Factories for the events of shots, explosions, damage, effects over time and healing.

namespace Gameplay {

// Damages the target as the record says, with the invoker's current stats. Callers add components for the cause.
EventsEntity CreateDamageEventEntity(Contexts& contexts, EntityId invokerId, EntityId targetId,
    const List<Ref<DamageTagRef>>& tags, Ref<EntityRef> source, Ref<BaseDamageRef> damage,
    std::optional<HitDescriptor> hit = {}, std::optional<AnalyticDamageEventInfo> info = {},
    EventLife life = EventLife::UntilHandled);
// Makes the character kill itself in the next pass.
EventsEntity AutoSuicideCharacter(Contexts& contexts, GameEntity character);

// Returns the name of the attack that a bot uses; empty for other characters.
AnalyticDamageEventInfo GetAnalyticDamageEventInfo(GameEntity attacker);
// Creates a melee hit, with the damage types of the attacker's current attack.
EventsEntity DamageCharacterEntityWithMelee(Contexts& contexts, GameEntity attacker, GameEntity victim,
    Ref<DamageRef> damage, EventLife life = EventLife::UntilHandled);

// Fires one bullet or projectile, which passes through the ignored character.
EventsEntity CreateWeaponShotEventEntity(EventsContext& events, std::shared_ptr<WeaponShotData> shot,
    EntityId ignoredCharacterId = {}, EventLife life = EventLife::ThisPass);

// Creates an explosion, with the weapon shot that caused it, if any.
EventsEntity CreateSphereDamageInvokeEventEntity(EventsContext& events, SphereDamageInvokeEventComponent explosion,
    std::shared_ptr<WeaponShotData> shot = nullptr, EventLife life = EventLife::ThisPass);

// Creates the explosion of a missile at the end of its flight, with what it hit, if anything.
EventsEntity CreateMissileSphereDamageInvokeEventEntity(
    EventsContext& events, GameEntity missile, std::optional<RaycastHit> hit, float radius);

// Starts the effect on the target, for the duration in its record.
EventsEntity CreateEffectOverTimeAddEventEntity(EventsContext& events, Ref<EffectOverTimeRef> effect,
    EntityId invokerId, EntityId targetId, EventLife life = EventLife::ThisPass);

EventsEntity CreateElementalEffectAppliedEventEntity(EventsContext& events,
    Ref<SizeDependablePresentationRef> presentation, EntityId invokerId, EntityId targetId,
    EventLife life = EventLife::ThisPass);

// Heals the target. Buffs change the amount if it is modifiable.
EventsEntity CreateHealEvent(EventsContext& events, EntityId targetId, float heal, HUDVFXType vfxType,
    SoundAssetId sfxId, bool modifiable, bool isReviveHeal = false);

} // namespace Gameplay
