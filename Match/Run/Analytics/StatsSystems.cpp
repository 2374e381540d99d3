#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Diagnostics/Log.h"
#include "Hero/Player.h"
#include "Records/Armory.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/Projectiles.h"
#include "Text/Format.h"

// Collects what the analytics and the run's result report about a room.
namespace Gameplay::ECS::Systems {

namespace {

// Rests in a match without a player or without statistics.
class StatsSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (player && Match().Has<AnalyticGameplayStatsComponent>())
            Collect(*Match().Get<AnalyticGameplayStatsComponent>().stats, player);
    }

protected:
    virtual void Collect(AnalyticGameplayStats& stats, GameEntity player) = 0;

    template<class... T> EventsGroup Events() const {
        return _contexts.events.GetGroup<AllOf<T...>, NoneOf<InactiveComponent>>();
    }
    GameEntity Find(EntityId id) const { return _contexts.game.Find<EntityIdComponent>(id); }
    SingletonEntity Match() const { return _contexts.singleton.uniqueEntity(); }
    RunDataManager& Run() const { return _contexts.singleton.runData(); }
    const EcsEvents& Callbacks() const { return _contexts.singleton.services().events; }
    float DeltaTime() const { return _contexts.game.Get<TimeComponent>().deltaTime; }

    static AnalyticDamageEventInfo GetAttacker(EventsEntity event) {
        return event.Has<AnalyticDamageEventInfoComponent>()
                   ? event.Get<AnalyticDamageEventInfoComponent>().analyticDamageEventInfo
                   : AnalyticDamageEventInfo();
    }
};

struct CharacterLocationHeartbeatSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats&, GameEntity player) override {
        _time += DeltaTime();
        if (!Callbacks().onCharacterLocationHeartbeat ||
            _time < float(_contexts.singleton.services().config.characterLocationHeartbeatInterval))
            return;
        _time = 0;
        Callbacks().onCharacterLocationHeartbeat(GetPosition(player), player.Get<HealthComponent>().health > 0);
    }

    float _time = 0;
};
const MatchSystem<CharacterLocationHeartbeatSystem> characterLocationHeartbeatSystem;

struct WhoKilledMainCharacterSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats&, GameEntity player) override {
        for (const EventsEntity event : _kills) {
            const auto& kill = event.Get<KillEventComponent>();
            if (Find(kill.targetId) != player) continue;
            Run().mainCharacterKillerBotPrototypeRef = GetAttacker(event).botPrototypeRef;
            Run().mainCharacterKillerBotAttackRef = GetAttacker(event).botAttackRef;
            Run().mainCharacterKillerDamageZoneRef = kill.damageSourceRef.As<DamageZoneRef>();
            if (const auto& heartbeat = Callbacks().onCharacterLocationHeartbeat) heartbeat(GetPosition(player), false);
            return;
        }
    }

    const EventsGroup _kills = Events<KillEventComponent>();
};
const MatchSystem<WhoKilledMainCharacterSystem> whoKilledMainCharacterSystem;

// Records each bot that the player kills, for the run's result.
struct EnemyKillInfoSystem final : ReactiveSystem<EventsContext> {
    explicit EnemyKillInfoSystem(Contexts& contexts)
        : ReactiveSystem({contexts.events.GetGroup<AllOf<KillEventComponent>>().Added()}), _contexts(contexts) {}

    void React(const std::vector<EventsEntity>& events) override {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        for (const EventsEntity event : events) {
            const auto& kill = event.Get<KillEventComponent>();
            const GameEntity bot = _contexts.game.Find<EntityIdComponent>(kill.targetId);
            if (player && kill.invokerId == player.Get<EntityIdComponent>().id && bot.Has<BotComponent>())
                Record(kill, bot);
        }
    }

    void Record(const KillEventComponent& kill, GameEntity bot) const {
        EnemyKillInfo info;
        info.botAssemblyRef = bot.Get<BotComponent>().config->botAssemblyRef;
        if (bot.Has<ElementalShieldComponent>())
            info.shieldDamageRef = bot.Get<ElementalShieldComponent>().damageTagRef;
        info.damageTagRefs.AddRange(kill.damageTags);
        info.skill = info.damageTagRefs.Contains(_contexts.singleton.services().gameplayCommonRef->skillDamageTagRef);
        info.headshot = kill.hitEffectType == HitEffectType::Head;
        if (const auto weapon = kill.damageSourceRef.As<WeaponRef>(); weapon && weapon->weaponSkinRef) {
            info.weaponGroupRef = weapon->weaponSkinRef->groupRef;
            for (const auto tag : weapon->weaponSkinRef->elementalDamageTagRefs) info.damageTagRefs.Add(tag);
        }
        _contexts.singleton.runData().AddEnemyKillInfo(std::move(info));
    }

    Contexts& _contexts;
};
const MatchSystem<EnemyKillInfoSystem> enemyKillInfoSystem;

struct HealthStatsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats& stats, GameEntity player) override {
        stats.UpdateHealth(player.Get<HealthComponent>().health, player.Get<HealthComponent>().maxHealth);
    }
};
const MatchSystem<HealthStatsSystem> healthStatsSystem;

// Sums the damage of a room, and reports it once: when the fight is won, or the player is dead.
struct DamageStatisticsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats& stats, GameEntity player) override {
        if (std::exchange(_isFirstPass, false)) {
            Run().damageStatistics.Clear();
            Match().Set<DamageStatistics>(true);
        }
        if (!Match().Has<DamageStatistics>()) return;
        for (const EventsEntity event : _damages) Record(stats, player, event);
        if (!Match().Has<ScenarioCompletedComponent>() && !player.Has<DeadComponent>()) return;
        Match().Set<DamageStatistics>(false);
        if (const auto& report = Callbacks().onReportDamageStatistics)
            report({Run().damageStatistics, stats.damageDoneBySource});
    }

    void Record(AnalyticGameplayStats& stats, GameEntity player, EventsEntity event) const {
        const auto& damage = event.Get<DamageEventComponent>();
        const ApplyDamageResult& result = event.Get<AppliedDamageComponent>().damageResult;
        const GameEntity target = Find(damage.targetId);
        if (target == player) {
            const AnalyticDamageEventInfo attacker = GetAttacker(event);
            const DamageDescriptor source = {
                attacker.botPrototypeRef, attacker.botAttackRef, damage.damageSourceRef, attacker.botShieldTagRef};
            if (source.HasDamageSource())
                Run().damageStatistics.GetOrAdd(source) += result.damage;
            else if (result.damage > 0 && !event.Has<CheatDamageComponent>())
                LOG_AS(AppLogger, Warn,
                    Format("damage event has no damage source invoker = {0} target = {1}",
                        damage.invokerData.entityId.value, damage.targetId.value));
        } else if (Find(damage.invokerData.entityId) == player && target.Has<BotComponent>()) {
            const String kind = ToText(target.Get<BotComponent>().config->botAssemblyRef->id) +
                                (target.Has<ElementalShieldComponent>() ? "_shield" : "");
            stats.HandleDamageByPlayer(
                damage.damageSourceRef, kind, damage.targetId, result.damage, result.elementalDamage);
        }
    }

    const EventsGroup _damages = Events<DamageEventComponent, AppliedDamageComponent>();
    bool _isFirstPass = true;
};
const MatchSystem<DamageStatisticsSystem> damageStatisticsSystem;

struct AmmoUsedStatsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats& stats, GameEntity player) override {
        for (const EventsEntity event : _uses)
            if (const auto& use = event.Get<AmmoUsedEventComponent>(); Find(use.entityCharacterId) == player)
                stats.HandleAmmoUsed(use.ammoRef, use.amount);
    }

    const EventsGroup _uses = Events<AmmoUsedEventComponent>();
};
const MatchSystem<AmmoUsedStatsSystem> ammoUsedStatsSystem;

struct AmmoStatsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats& stats, GameEntity player) override {
        if (player.Has<AmmoStatesComponent>()) stats.UpdateAmmo(GetAmmoByType(_contexts.game, player));
    }
};
const MatchSystem<AmmoStatsSystem> ammoStatsSystem;

struct ChangeWeaponStatsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats& stats, GameEntity player) override {
        for (const EventsEntity event : _changes) {
            const auto& change = event.Get<WeaponChangedEventComponent>();
            const GameEntity weapon = Find(change.weaponId), previous = Find(change.prevWeaponId);
            if (Find(change.weaponOwnerId) != player || !weapon) continue;
            stats.currentWeapon = RecordOf(weapon);
            const bool isKept = previous.Has<WeaponOwnerComponent>() &&
                                previous.Get<WeaponOwnerComponent>().entityCharacterId == change.weaponOwnerId;
            if (change.isPickup)
                stats.HandleWeaponChange(RecordOf(weapon), previous && !isKept ? RecordOf(previous) : Ref<WeaponRef>());
        }
    }

    static Ref<WeaponRef> RecordOf(GameEntity weapon) {
        return weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef;
    }

    const EventsGroup _changes = Events<WeaponChangedEventComponent>();
};
const MatchSystem<ChangeWeaponStatsSystem> changeWeaponStatsSystem;

struct SkillUseStatsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats& stats, GameEntity player) override {
        for (const EventsEntity event : _starts) {
            const auto& start = event.Get<StartSkillEventComponent>();
            if (Find(start.entityCharacterId) != player) continue;
            stats.HandleSkillUsed(start.skillRef);
            Run().SetSkillUsed(start.skillRef);
        }
    }

    const EventsGroup _starts = Events<StartSkillEventComponent>();
};
const MatchSystem<SkillUseStatsSystem> skillUseStatsSystem;

struct LevelDurationStatsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats& stats, GameEntity) override {
        stats.AddRoomDuration(DeltaTime());
        if (Match().Has<MatchEndRequestedComponent>()) return;
        Run().IncTimeInGameplay(GetPlayTime(_contexts));
        Run().IncTimeInRoom(GetPlayTime(_contexts));
    }
};
const MatchSystem<LevelDurationStatsSystem> levelDurationStatsSystem;

struct MedkitStatisticsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats&, GameEntity player) override {
        auto& medkits = Run().medkitUsageStatistics;
        if (std::exchange(_isFirstPass, false)) medkits.Clear();
        for (const EventsEntity event : _pickUps)
            if (const auto& taken = event.Get<MedkitTakenEventComponent>(); Find(taken.targetId) == player)
                medkits.Add({medkits.Count(), taken.itemRef, taken.characterHp});
    }

    const EventsGroup _pickUps = Events<MedkitTakenEventComponent>();
    bool _isFirstPass = true;
};
const MatchSystem<MedkitStatisticsSystem> medkitStatisticsSystem;

// Counts the weapons that bots, chests and the room itself offer.
struct WeaponDropStatsSystem final : StatsSystem {
    using StatsSystem::StatsSystem;

    void Collect(AnalyticGameplayStats& stats, GameEntity) override {
        for (const EventsEntity event : _drops) {
            const auto weapon = event.Get<DropItemEventComponent>().dropItem.As<WeaponVariantDropItemRef>();
            if (weapon && (event.Has<DropItemTriggerObjectComponent>() || event.Has<RoomDropItemComponent>()))
                stats.HandleWeaponOffered(weapon->weaponRef);
        }
    }

    const EventsGroup _drops = Events<DropItemEventComponent, ToDeleteComponent>();
};
const MatchSystem<WeaponDropStatsSystem> weaponDropStatsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
