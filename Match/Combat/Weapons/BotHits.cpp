#include "Combat/Weapons/BotHits.h"

#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Events/DamageEvents.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/BotAttacks.h"

namespace Gameplay {

void HitCharacterEntityMelee(Contexts& contexts, GameEntity attacker, GameEntity victim, Ref<DamageRef> damage) {
    const EventsEntity event = DamageCharacterEntityWithMelee(contexts, attacker, victim, damage);
    event.Set<InvokePlayBodyHitAnimationEventComponent>(true);
    const Vector3 from = GetPosition(attacker), to = GetPosition(victim);
    event.Add<HitPresentationEventComponent>(
        HitPresentationEventComponent{.shooterId = attacker.Get<EntityIdComponent>().id,
            .targetId = victim.Get<EntityIdComponent>().id,
            .type = HitEffectType::Body,
            .position = to,
            .normal = Normalize(to - from),
            .invokerPos = from});
    if (const auto attack = GetAnalyticDamageEventInfo(attacker).botAttackRef)
        CreatePlaySfx(contexts.sfx, attack->shotHitSFX.id, to);
}

void HitCharacterEntityShot(Contexts& contexts, GameEntity shooter, const Ray& ray) {
    const AnalyticDamageEventInfo bot = GetAnalyticDamageEventInfo(shooter);
    CreateEvent<BotShotEventComponent>(
        contexts.events, shooter.Get<EntityIdComponent>().id, bot.botPrototypeRef, bot.botAttackRef, ray);
    if (bot.botAttackRef) CreatePlaySfx(contexts.sfx, bot.botAttackRef->shotSFX.id, ray.origin);
}

} // namespace Gameplay
