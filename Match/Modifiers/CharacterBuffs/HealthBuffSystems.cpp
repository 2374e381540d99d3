#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/DamageEvents.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"
#include "Types/Numbers.h"

// Buffs that heal their owner, or hurt him, again and again.
namespace Gameplay::ECS::Systems {

namespace {

constexpr int32_t MaxTicksInPass = 100;

// How often something is due that happens at once and then every so many seconds. After a long pass that is several
// times, but never more often than anybody could notice.
int32_t TakeDueTicks(float& lastTime, float interval, float now) {
    if (lastTime < 0) {
        lastTime = now;
        return 1;
    }
    const double count = std::floor((double{now} - lastTime) / interval);
    if (!(count >= 1)) return 0;
    lastTime = lastTime + count * interval;
    return std::min<double>(count, MaxTicksInPass);
}

// Only the strongest one of a character heals.
class HealthRegenBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity entity : _entities) {
            const EntityId ownerId = entity.Get<BuffComponent>().sourceEntityCharacterId;
            const GameEntity owner = _contexts.game.Find<EntityIdComponent>(ownerId);
            auto& buff = entity.Get<HealthRegenBuffComponent>();
            if (!owner.Has<HealthComponent>() || owner.Has<DeadComponent>() ||
                owner.Get<HealthComponent>().health <= 0 || !IsBotCategoriesFit(owner, buff.botCategoryRefs))
                continue;
            const int32_t count =
                TakeDueTicks(buff.lastActivationTime, buff.tickInterval, _contexts.game.Get<TimeComponent>().time);
            const float heal = count > 0 ? HealOf(owner, buff) : 0;
            if (heal <= 0 || !IsMostPowerful(entity, owner, heal / buff.tickInterval)) continue;
            for (int32_t i = 0; i < count; i++) {
                CreateHealEvent(_contexts.events, ownerId, heal, HUDVFXType::None, {}, false);
                CreateEvent<HealthRegenEventComponent>(_contexts.events, ownerId);
            }
        }
    }

private:
    float HealOf(GameEntity owner, const HealthRegenBuffComponent& buff) const {
        float points = buff.amount;
        if (points != 0 && !owner.Has<ActiveCharacterComponent>())
            points *= _contexts.singleton.services().calculatedData->GetEnemyHpCoef(owner);
        return points + owner.Get<HealthComponent>().maxHealth * buff.amountCoef;
    }
    bool IsMostPowerful(ModifiersEntity entity, GameEntity owner, float power) const {
        bool isMostPowerful = true;
        const uint32_t id = entity.Get<EntityIdComponent>().id.value;
        _buffs.ForEach(
            owner.Get<EntityIdComponent>().id, [&](const HealthRegenBuffComponent& buff, ModifiersEntity other) {
            const float otherPower = HealOf(owner, buff) / buff.tickInterval;
            if (otherPower > power || (otherPower == power && other.Get<EntityIdComponent>().id.value < id))
                isMostPowerful = false;
        });
        return isMostPowerful;
    }

    const ModifiersGroup _entities =
        _contexts.modifiers.GetGroup<AllOf<HealthRegenBuffComponent, BuffComponent, EntityIdComponent>>();
    const CharacterBuffs<HealthRegenBuffComponent> _buffs{_contexts};
};
const MatchSystem<HealthRegenBuffSystem> healthRegenBuffSystem;

// While there are bots to fight. The time without any doesn't count.
class SelfDamageBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity entity : _buffs) {
            const auto& time = _contexts.game.Get<TimeComponent>();
            const auto& [ownerId, justAdded, record] = entity.Get<BuffComponent>();
            auto& buff = entity.Get<SelfDamageBuffComponent>();
            const GameEntity owner = _contexts.game.Find<EntityIdComponent>(ownerId);
            if (_bots.IsEmpty() || !buff.healthPercentageDamageRef || !CanBeHurt(owner)) {
                if (buff.lastActivationTime >= 0) buff.lastActivationTime += time.deltaTime;
                continue;
            }
            for (int32_t i = TakeDueTicks(buff.lastActivationTime, buff.tickInterval, time.time); i > 0; i--)
                Hurt(owner, record, buff.healthPercentageDamageRef);
        }
    }

private:
    static bool CanBeHurt(GameEntity owner) {
        return owner.Has<HealthComponent>() && !owner.Has<DeadComponent>() &&
               (!owner.Has<DeathExplodingComponent>() || owner.Get<HealthComponent>().health > 0);
    }

    void Hurt(GameEntity owner, Ref<ModifierRef> record, Ref<HealthPercentageDamageRef> damage) {
        AnalyticDamageEventInfo info;
        if (owner.Has<BotComponent>()) info.botPrototypeRef = owner.Get<BotComponent>().config->botPrototypeRef;
        const EntityId id = owner.Get<EntityIdComponent>().id;
        CreateDamageEventEntity(_contexts, id, id, damage->tags, record, damage,
            HitDescriptor{.hitPosition = GetPosition(owner), .invokerPosition = GetPosition(owner)}, info,
            EventLife::NextPass);
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<SelfDamageBuffComponent, BuffComponent>>();
    const GameGroup _bots =
        _contexts.game.GetGroup<AllOf<CharacterComponent, BotComponent>, NoneOf<DeadComponent, StaticBotComponent>>();
};
const MatchSystem<SelfDamageBuffSystem> selfDamageBuffSystem;

// Brings its owner back before he dies.
class ReviveBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity entity : _buffs) {
            const auto& [ownerId, justAdded, record] = entity.Get<BuffComponent>();
            const auto& buff = entity.Get<ReviveBuffComponent>();
            const GameEntity owner = _contexts.game.Find<EntityIdComponent>(ownerId);
            if (!owner.Has<HealthComponent>() || owner.Get<HealthComponent>().health > 0 ||
                owner.Has<ReviveProhibitedComponent>() || IsBeingRevived(ownerId))
                continue;
            if (buff.usageCount > 0 &&
                !_contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData->HandleModifierUsage(
                    record, buff.usageCount))
                continue;
            CreateHealEvent(_contexts.events, ownerId, owner.Get<HealthComponent>().maxHealth * buff.healAmountCoef,
                record->hudVFXName, record->sfxName, true, true);
            if (buff.stunDuration > 0) TryStunBots(_contexts, GetPosition(owner), buff.stunRadius, buff.stunDuration);
        }
    }

private:
    bool IsBeingRevived(EntityId characterId) const {
        return _revives.Any([&](EventsEntity heal) { return heal.Get<HealEventComponent>().targetId == characterId; });
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<ReviveBuffComponent, BuffComponent>>();
    const EventsGroup _revives = _contexts.events.GetGroup<AllOf<HealEventComponent, ReviveHealComponent>>();
};
const MatchSystem<ReviveBuffSystem> reviveBuffSystem;

struct StunAroundBuffSystem final : BuffSystem<StunAroundBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const StunAroundBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner.Has<TransformComponent>() || owner.Has<DeadComponent>()) return;
        TryStunBots(_contexts, GetPosition(owner), buff.radius, buff.duration);
        CreatePlaySfx(_contexts.sfx, entity.Get<BuffComponent>().modifierRef->sfxName.id, GetPosition(owner));
    }
};
const MatchSystem<StunAroundBuffSystem> stunAroundBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
