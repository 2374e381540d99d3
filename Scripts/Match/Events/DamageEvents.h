#pragma once
#include "Match/Components/DamageEvents.h"
#include "Match/Components/Weapons.h"
#include "Match/Events/CreateEvent.h"

// Shots, explosions, effects over time and healing.

namespace Gameplay {

// One bullet or projectile; it passes through the character that is to be ignored.
EventsEntity CreateWeaponShotEventEntity(EventsContext& events, std::shared_ptr<WeaponShotData> shot,
    EntityId ignoredCharacterId = {}, EventLife life = EventLife::ThisPass);

// An explosion. It carries the weapon shot that caused it, if any.
EventsEntity CreateSphereDamageInvokeEventEntity(EventsContext& events, SphereDamageInvokeEventComponent explosion,
    std::shared_ptr<WeaponShotData> shot = nullptr, EventLife life = EventLife::ThisPass);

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
