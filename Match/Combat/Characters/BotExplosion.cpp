#include "Combat/Characters/BotExplosion.h"

#include "Combat/Buffs/Radius.h"
#include "Combat/Characters/BotTimers.h"
#include "Combat/Projectiles/Zones.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Entities.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/BotAnimations.h"
#include "Core/Views/HitViews.h"
#include "Records/Bots.h"
#include "Records/Damage.h"

namespace Gameplay {

void StartBotDeathExploding(Contexts& contexts, GameEntity bot, bool autoStarted, float delayBeforeAttack) {
    const EntityId id = bot.Get<EntityIdComponent>().id;
    AddBotAttackTimer(contexts.game, bot, delayBeforeAttack);
    bot.Set<StunResistantComponent>(true);
    if (bot.Has<StunnedComponent>()) {
        if (const GameEntity stun = contexts.game.Find<EntityIdComponent>(bot.Get<StunnedComponent>().timerEntityId))
            stun.Set<ToDeleteComponent>(true);
        bot.Remove<StunnedComponent>();
    }
    bot.Replace<DeathExplodingComponent>(autoStarted);
    if (bot.Has<ExplodeAnimationComponent>())
        bot.Get<ExplodeAnimationComponent>().explodeAnimation->PlayExplodeAttack();
    // The buffs of a dead bot are gone by the time it explodes.
    if (!bot.Has<AutoExplodeOnDeathComponent>()) return;
    float& radius = bot.Get<AutoExplodeOnDeathComponent>().radius;
    radius = GetRadius(contexts, id, radius, RadiusOwnerType::Explosion);
}

void AutoExplode(Contexts& contexts, GameEntity bot) {
    const auto& explosion = bot.Get<AutoExplodeOnDeathComponent>();
    if (bot.Has<BotComponent>()) bot.Get<BotComponent>().config->attacks.SetCurrentAttack(explosion.attackId);
    const Vector3 position = GetPosition(bot) + Vector3{0, 0.2f, 0};
    const AnalyticDamageEventInfo info = GetAnalyticDamageEventInfo(bot);
    CreateSphereDamageInvokeEventEntity(contexts.events,
        {.casterId = bot.Get<EntityIdComponent>().id,
            .position = position,
            .projectileData = MakeProjectileData(contexts.singleton, explosion.damageRef, bot),
            .damageRadius = explosion.radius,
            .isEnemyCaster = bot.Has<EnemyComponent>(),
            .shotHitCameraShakeFX = explosion.explosionCameraShakeFX,
            .shooterBotPrototypeRef = info.botPrototypeRef,
            .shooterBotAttackRef = info.botAttackRef,
            .damageTags = explosion.damageRef ? explosion.damageRef->tags.Clone() : List<Ref<DamageTagRef>>()});
    if (explosion.damageZoneAttackZoneRef)
        CreateDamageZone(contexts, bot, explosion.damageZoneAttackZoneRef, GetPosition(bot));
    VfxEntityFactory(contexts.vfx).PlayScalable(explosion.fxName, position, nullptr, explosion.radius);
    PlayDeathSFX(contexts.sfx, bot, true);
    bot.Set<ToDeleteComponent>(true);
}

void PlayDeathSFX(SfxContext& sfx, GameEntity bot, bool hasExploded) {
    IBotCharacterFX* sounds =
        bot.Has<BotCharacterSFXComponent>() ? bot.Get<BotCharacterSFXComponent>().sfx.Get() : nullptr;
    if (!sounds) return;
    sounds->StopRandomSFXs();
    CreatePlaySfx(sfx, hasExploded ? sounds->DeathExplodeSFX() : sounds->DeathSFX(), GetPosition(bot));
}

} // namespace Gameplay
