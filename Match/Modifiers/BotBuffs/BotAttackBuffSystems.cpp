#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Projectiles/IAirStrikeVolume.h"
#include "Combat/Projectiles/LaunchData.h"
#include "Combat/Projectiles/Missiles.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/GameplayGeometry.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Diagnostics/Log.h"
#include "Records/Modifiers.h"
#include "Records/Projectiles.h"
#include "Scene/SceneObject.h"

// Buffs that give a bot one more attack.
namespace Gameplay::ECS::Systems {

namespace {

constexpr Vector3 Up = {0, 1, 0};

// The attack is the bot's current one for as long as this lives.
class BorrowedAttack {
public:
    BorrowedAttack(GameEntity bot, Ref<BotAttackRef> attack)
        : attacks(bot.Get<BotComponent>().config->attacks), _last(std::exchange(attacks.currentAttackRef, attack)) {}
    BorrowedAttack(const BorrowedAttack&) = delete;
    BorrowedAttack& operator=(const BorrowedAttack&) = delete;
    ~BorrowedAttack() { attacks.currentAttackRef = _last; }

    AI::BotAttacks& attacks;

private:
    const Ref<BotAttackRef> _last;
};

bool HasMind(GameEntity bot) { return bot.Has<BotMindComponent>() && bot.Has<BotComponent>(); }

// Missiles rain into a part of the level.
class AirStrikeBuffSystem final : public BuffSystem<AirStrikeBuffComponent> {
public:
    using BuffSystem::BuffSystem;

private:
    void Begin(ModifiersEntity entity, const AirStrikeBuffComponent& buff) override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        const GameEntity owner = Owner(entity);
        if (!match.Has<AirStrikeVolumeComponent>()) {
            LOG(Error, "AirStrikeBuffSystem: no AirStrikeVolume found");
        } else if (!owner) {
            LOG(Error, "AirStrikeBuffSystem: can't find source character with id:{0}",
                entity.Get<BuffComponent>().sourceEntityCharacterId.value);
        } else if (!HasMind(owner)) {
            LOG(Error, "AirStrikeBuffSystem: source character does not have BotMindComponent");
        } else if (!GetCheats(_contexts.singleton).turnOffBotsAffixes && buff.attackRef) {
            if (buff.volumeName.IsNullOrEmpty())
                LOG(Error, "AirStrikeBuffSystem: volumeName is invalid");
            else if (const auto* volume = match.Get<AirStrikeVolumeComponent>().volumes.Find(buff.volumeName);
                volume && *volume)
                Strike(buff, owner, **volume);
            else
                LOG(Error, "AirStrikeBuffSystem: volumeName {0} not found", buff.volumeName);
        }
    }

    void Strike(const AirStrikeBuffComponent& buff, GameEntity owner, const IAirStrikeVolume& volume) {
        IRandomHelper& random = *_contexts.singleton.services().random;
        const GameEntity player = buff.targetPlayer ? GetActiveCharacter(_contexts.game) : nullptr;
        const int32_t atPlayer = player && buff.projectileCount > 0 ? random.GetRange(0, buff.projectileCount) : -1;
        const BorrowedAttack attack(owner, buff.attackRef);
        for (int32_t i = 0; i < buff.projectileCount; i++) {
            const Vector3 min = volume.boxMin(), max = volume.boxMax();
            Vector3 target;
            if (i == atPlayer) {
                target = GetPosition(player);
            } else {
                target.x = random.GetRange(min.x, max.x);
                target.z = random.GetRange(min.z, max.z);
            }
            target.y = min.y;
            Drop(attack.attacks, owner.Get<EntityIdComponent>().id, target, max.y - min.y,
                buff.strikeDuration * i / buff.projectileCount);
        }
        if (!buff.sfxName.IsNullOrEmpty()) CreatePlaySfx(_contexts.sfx, buff.sfxName);
    }

    void Drop(const AI::BotAttacks& attacks, EntityId ownerId, Vector3 target, float height, float delay) {
        SpawnMissileEventComponent missile = MissileOf(_contexts.singleton.services().config, attacks);
        missile.launchData = std::make_shared<StraightLaunchData>(target + Up * height, -Up);
        missile.instigatorEntityCharacterId = ownerId;
        if (const auto zone = attacks.currentAttackRef->telegraph; zone && missile.speed > 0)
            CreateEvent<CreateTelegraphZoneCircleEventComponent>(
                _contexts.events, CreateTelegraphZoneCircleEventComponent{.zoneRef = zone,
                                      .characterId = ownerId,
                                      .radius = GetMarkRadius(missile),
                                      .duration = height / missile.speed + delay,
                                      .position = target - Up * attacks.GetValue(AttackParams::attackHeightOffset)});
        CreateSpawnMissileEvent(_contexts, std::move(missile), delay);
    }
};
const MatchSystem<AirStrikeBuffSystem> airStrikeBuffSystem;

// Missiles fan out of the bot.
class DetonateBuffSystem final : public BuffSystem<DetonateBuffComponent> {
public:
    using BuffSystem::BuffSystem;

private:
    void Begin(ModifiersEntity entity, const DetonateBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner)
            LOG(Error, "DetonateBuffSystem: can't find source character with id:{0}",
                entity.Get<BuffComponent>().sourceEntityCharacterId.value);
        else if (!HasMind(owner))
            LOG(Error, "DetonateBuffSystem: source character does not have BotMindComponent");
        else if (!GetCheats(_contexts.singleton).turnOffBotsAffixes && buff.attackRef &&
                 owner.Has<TransformComponent>())
            Detonate(buff, owner, *entity.Get<BuffComponent>().modifierRef);
    }

    void Detonate(const DetonateBuffComponent& buff, GameEntity owner, const ModifierRef& record) {
        const Handle<SceneObject> body = owner.Get<TransformComponent>().transform;
        const Vector3 center = GetPosition(owner) + Up * buff.offsetHeight;
        const Vector3 forward = body ? ForwardOf(body->transform) : Vector3();
        const float step = buff.projectileCount > 1 ? 2 * buff.sectorAngle / (buff.projectileCount - 1) : 0;
        const BorrowedAttack attack(owner, buff.attackRef);
        SpawnMissileEventComponent missile = MissileOf(_contexts.singleton.services().config, attack.attacks);
        missile.instigatorEntityCharacterId = owner.Get<EntityIdComponent>().id;
        for (int32_t i = 0; i < buff.projectileCount; i++) {
            const Vector3 direction = Quaternion::AngleAxis(i * step - buff.sectorAngle, Up) * forward;
            missile.launchData =
                std::make_shared<StraightLaunchData>(center + direction * buff.offsetRadius, direction);
            SpawnMissileEntity(_contexts, missile);
        }
        CreatePlaySfx(_contexts.sfx, buff.sfxName, center);
        if (!record.vfxNames.IsEmpty())
            VfxEntityFactory(_contexts.vfx).Play(record.vfxNames[0], Up * buff.offsetHeight, body);
    }
};
const MatchSystem<DetonateBuffSystem> detonateBuffSystem;

// The bot will explode when it dies. One that does so already stays as it is.
struct ExplodeOnDeathBuffSystem final : BuffSystem<ExplodeOnDeathBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const ExplodeOnDeathBuffComponent& buff) override {
        const EntityId ownerId = entity.Get<BuffComponent>().sourceEntityCharacterId;
        const GameEntity bot = Owner(entity);
        if (!bot) {
            LOG(Error, "AutoExplodeOnDeathBuffSystem: character with id {0} not found", ownerId.value);
            return;
        }
        if (bot.Has<StaticBotComponent>()) return;
        if (!HasMind(bot)) {
            LOG(Error, "AutoExplodeOnDeathBuffSystem: character with id {0} doesn't have bot mind", ownerId.value);
            return;
        }
        if (!buff.botAttackRef || bot.Has<AutoExplodeOnDeathComponent>() ||
            GetCheats(_contexts.singleton).turnOffBotsMind)
            return;
        const AI::BotAttacks attacks{buff.botAttackRef};
        bot.Add<AutoExplodeOnDeathComponent>(
            AutoExplodeOnDeathComponent{.radius = attacks.GetValue(AttackParams::damageRadius),
                .damageRef = buff.botAttackRef->attackDamageRef,
                .delayBeforeAttack = attacks.GetValue(AttackParams::delayBeforeAttack),
                .fxName = buff.botAttackRef->shotFX,
                .explosionCameraShakeFX = _contexts.singleton.services().gameplayCommonRef->exploderCameraShakeFX,
                .damageZoneAttackZoneRef = attacks.GetAdditionalRef<DamageZoneRef>(),
                .dontExplodeOnHeadshot = buff.dontExplodeOnHeadshot,
                .attackId = buff.botAttackRef->id.id});
    }
};
const MatchSystem<ExplodeOnDeathBuffSystem> explodeOnDeathBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
