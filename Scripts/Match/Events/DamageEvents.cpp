/*
 * Builds the event entities for shots, explosions, effects over time and healing. Each function
 * creates one entity in the events context, attaches its payload and returns the entity, so that
 * the caller can add more to it. Apart from the heal, the caller also decides how long the event
 * lives.
 */
#include "Match/Events/DamageEvents.h"

#include "Match/Components/ShotEvents.h"
#include "Records/Projectiles.h"

namespace Gameplay {

EventsEntity CreateWeaponShotEventEntity(
    EventsContext& events, std::shared_ptr<WeaponShotData> shot, EntityId ignoredCharacterId, EventLife life) {
    const EventsEntity event = CreateEvent(events, life);
    event.Add<WeaponShotEventComponent>(ignoredCharacterId);
    event.Add<WeaponShotDataComponent>(std::move(shot));
    return event;
}

EventsEntity CreateSphereDamageInvokeEventEntity(EventsContext& events, SphereDamageInvokeEventComponent explosion,
    std::shared_ptr<WeaponShotData> shot, EventLife life) {
    const EventsEntity event = CreateEvent(events, life);
    event.Add<SphereDamageInvokeEventComponent>(std::move(explosion));
    // Without a shot the component is left out altogether, so a reader has to test for
    // WeaponShotDataComponent before it gets it.
    if (shot) event.Add<WeaponShotDataComponent>(std::move(shot));
    return event;
}

EventsEntity CreateEffectOverTimeAddEventEntity(
    EventsContext& events, Ref<EffectOverTimeRef> effect, EntityId invokerId, EntityId targetId, EventLife life) {
    // The duration is read from the record now and travels in the event beside the effect.
    const float duration = effect->duration;
    const EventsEntity event = CreateEvent(events, life);
    event.Add<EffectOverTimeAddEventComponent>(effect, invokerId, targetId, duration);
    return event;
}

EventsEntity CreateElementalEffectAppliedEventEntity(EventsContext& events,
    Ref<SizeDependablePresentationRef> presentation, EntityId invokerId, EntityId targetId, EventLife life) {
    const EventsEntity event = CreateEvent(events, life);
    event.Add<ElementalEffectAppliedEventComponent>(presentation, invokerId, targetId);
    return event;
}

EventsEntity CreateHealEvent(EventsContext& events, EntityId targetId, float heal, HUDVFXType vfxType,
    SoundAssetId sfxId, bool modifiable, bool isReviveHeal) {
    const EventsEntity event =
        CreateEvent<HealEventComponent>(events, targetId, heal, vfxType, std::move(sfxId), modifiable);
    // A flag: the component is there for a revive heal and absent for an ordinary one.
    event.Set<ReviveHealComponent>(isReviveHeal);
    return event;
}

} // namespace Gameplay
