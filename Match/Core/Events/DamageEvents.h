#pragma once
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Contexts.h"
#include "Core/Events/CreateEvent.h"

// Shots, explosions, damage, effects over time and healing.

namespace Gameplay {

// Hurts the target as the record says, and as strong as the invoker is now. More components may say how it came to it.
EventsEntity CreateDamageEventEntity(Contexts& contexts, EntityId invokerId, EntityId targetId,
    const List<Ref<DamageTagRef>>& tags, Ref<EntityRef> source, Ref<BaseDamageRef> damage,
    std::optional<HitDescriptor> hit = {}, std::optional<AnalyticDamageEventInfo> info = {},
    EventLife life = EventLife::UntilHandled);
// Kills the character by its own hand, in the next pass.
EventsEntity AutoSuicideCharacter(Contexts& contexts, GameEntity character);

// With which attack a bot does it; empty for others.
AnalyticDamageEventInfo GetAnalyticDamageEventInfo(GameEntity attacker);
// The attacker strikes the victim. The kinds of damage are those of its current attack.
EventsEntity DamageCharacterEntityWithMelee(Contexts& contexts, GameEntity attacker, GameEntity victim,
    Ref<DamageRef> damage, EventLife life = EventLife::UntilHandled);

// One bullet or projectile; it passes through the character that is to be ignored.
EventsEntity CreateWeaponShotEventEntity(EventsContext& events, std::shared_ptr<WeaponShotData> shot,
    EntityId ignoredCharacterId = {}, EventLife life = EventLife::ThisPass);

// An explosion. It carries the weapon shot that caused it, if any.
EventsEntity CreateSphereDamageInvokeEventEntity(EventsContext& events, SphereDamageInvokeEventComponent explosion,
    std::shared_ptr<WeaponShotData> shot = nullptr, EventLife life = EventLife::ThisPass);

// The one of a missile that has come to its end, with what it struck, if anything.
EventsEntity CreateMissileSphereDamageInvokeEventEntity(
    EventsContext& events, GameEntity missile, std::optional<RaycastHit> hit, float radius);

// Starts the effect on the target, for as long as its record says.
EventsEntity CreateEffectOverTimeAddEventEntity(EventsContext& events, Ref<EffectOverTimeRef> effect,
    EntityId invokerId, EntityId targetId, EventLife life = EventLife::ThisPass);

EventsEntity CreateElementalEffectAppliedEventEntity(EventsContext& events,
    Ref<SizeDependablePresentationRef> presentation, EntityId invokerId, EntityId targetId,
    EventLife life = EventLife::ThisPass);

// Gives health points. Buffs change them when they are modifiable.
EventsEntity CreateHealEvent(EventsContext& events, EntityId targetId, float heal, HUDVFXType vfxType,
    SoundAssetId sfxId, bool modifiable, bool isReviveHeal = false);

} // namespace Gameplay
