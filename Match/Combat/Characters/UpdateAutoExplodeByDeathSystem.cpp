#include "Combat/Buffs/Radius.h"
#include "Combat/Projectiles/Zones.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Records/Damage.h"

namespace Gameplay::ECS::Systems {

namespace {

// Some bots explode a moment after their death.
class UpdateAutoExplodeByDeathSystem final : public System {
public:
    explicit UpdateAutoExplodeByDeathSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const GameEntity bot : _dead) {
            const auto& explosion = bot.Get<AutoExplodeOnDeathComponent>();
            if (bot.Has<DeathExplodingComponent>()) {
                if (IsDue(bot)) Explode(bot, explosion);
            } else if (explosion.dontExplodeOnHeadshot && bot.Has<DeathInfoComponent>() &&
                       bot.Get<DeathInfoComponent>().hitEffectType == HitEffectType::Head) {
                bot.Remove<AutoExplodeOnDeathComponent>();
            } else {
                StartCountdown(bot, explosion.delayBeforeAttack);
            }
        }
    }

private:
    void StartCountdown(GameEntity bot, float seconds) {
        const GameEntity timer = _contexts.game.CreateEntity();
        timer.Add<TimerComponent>(seconds);
        bot.Replace<BotAttackTimer>(timer.Add<EntityIdComponent>(_contexts.game.entityIdFactory->Create()).id);
        bot.Add<DeathExplodingComponent>();
    }

    // Who had begun to explode by itself doesn't wait any more.
    bool IsDue(GameEntity bot) const {
        return bot.Get<DeathExplodingComponent>().autoStarted || !bot.Has<BotAttackTimer>() ||
               !_contexts.game.Find<EntityIdComponent>(bot.Get<BotAttackTimer>().timerId).Has<TimerComponent>();
    }

    void Explode(GameEntity bot, const AutoExplodeOnDeathComponent& explosion) {
        const EntityId id = bot.Get<EntityIdComponent>().id;
        const Vector3 position = GetPosition(bot) + Vector3{0, 0.2f, 0};
        const float radius = GetRadius(_contexts, id, explosion.radius, RadiusOwnerType::Explosion);
        const AnalyticDamageEventInfo info = GetAnalyticDamageEventInfo(bot);
        auto data = MakeProjectileData(_contexts.singleton, explosion.damageRef);
        data->isEnemy = bot.Has<EnemyComponent>();
        data->isBoss = bot.Has<BossCharacterComponent>();
        if (bot.Has<BotSpawnDataComponent>()) data->waveId = bot.Get<BotSpawnDataComponent>().waveId;
        CreateSphereDamageInvokeEventEntity(_contexts.events,
            {.casterId = id,
                .position = position,
                .projectileData = std::move(data),
                .damageRadius = radius,
                .isEnemyCaster = bot.Has<EnemyComponent>(),
                .shotHitCameraShakeFX = explosion.explosionCameraShakeFX,
                .shooterBotPrototypeRef = info.botPrototypeRef,
                .shooterBotAttackRef = info.botAttackRef,
                .damageTags = explosion.damageRef ? explosion.damageRef->tags.Clone() : List<Ref<DamageTagRef>>()});
        if (explosion.damageZoneAttackZoneRef)
            CreateDamageZone(_contexts, bot, explosion.damageZoneAttackZoneRef, GetPosition(bot));
        VfxEntityFactory(_contexts.vfx).PlayScalable(explosion.fxName, position, nullptr, radius);
        bot.Set<ToDeleteComponent>(true);
    }

    Contexts& _contexts;
    const GameGroup _dead =
        _contexts.game.GetGroup<AllOf<BotComponent, DeadComponent, AutoExplodeOnDeathComponent, EntityIdComponent>,
            NoneOf<ToDeleteComponent>>();
};
const MatchSystem<UpdateAutoExplodeByDeathSystem> updateAutoExplodeByDeathSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
