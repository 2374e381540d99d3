#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/CharacterBuffs.h"
#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/Configurations/ProjectileData.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Events/CreateEvent.h"
#include "Core/ServiceLocator.h"
#include "Mathematics/MathUtil.h"
#include "Modifiers/SpawnPositions.h"
#include "Records/Damage.h"
#include "Records/Projectiles.h"

// Buffs of grenades and mines.
namespace Gameplay::ECS::Systems {

namespace {

// They fall where the character stands, instead of being thrown.
struct GrenadeSpawnOnBuffSystem final : BuffSystem<GrenadeSpawnOnBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const GrenadeSpawnOnBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner || entity.Has<ToDeleteComponent>() || _contexts.singleton.services().random->Value() >= buff.chance)
            return;
        const auto position = TryToGetFirstSpawnPosition(_contexts.game, entity, buff.sourcePosition);
        std::shared_ptr<ProjectileConfiguration> config;
        if (buff.spawnedEntityRef)
            config = std::make_shared<ProjectileConfiguration>(buff.spawnedEntityRef);
        else if (owner.Has<ProjectileConfigComponent>())
            config = owner.Get<ProjectileConfigComponent>().projectileConfig;
        if (!position || !config) return;
        for (int32_t i = 0; i < buff.numberGrenades; i++)
            CreateEvent<CreateGrenadeEventComponent>(_contexts.events,
                CreateGrenadeEventComponent{.entityCharacterId = owner.Get<EntityIdComponent>().id,
                    .origin = *position,
                    .throwVector = Vector3(),
                    .startTime = _contexts.game.Get<TimeComponent>().time,
                    .targetEntityCharacterId = EntityId::None,
                    .projectileConfig = config,
                    .projectileData = MakeProjectileData(_contexts.singleton, config->projectileRef->damageRef)});
    }
};
const MatchSystem<GrenadeSpawnOnBuffSystem> grenadeSpawnOnBuffSystem;

struct MineSpawnOnBuffSystem final : BuffSystem<MineSpawnOnBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const MineSpawnOnBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (!owner || entity.Has<ToDeleteComponent>()) return;
        for (const GameEntity target : GetTargets(_contexts.game, entity, buff.sourcePosition)) {
            if (_contexts.singleton.services().random->Value() >= buff.chance) continue;
            for (const Ref<MinePropertiesRef> mine : buff.minePropertiesRefs)
                CreateEvent<CreateMineEventComponent>(
                    _contexts.events, CreateMineEventComponent{.entityCharacterId = owner.Get<EntityIdComponent>().id,
                                          .origin = GetPosition(target),
                                          .startTime = _contexts.game.Get<TimeComponent>().time,
                                          .maxNumberOnScene = buff.numberMines,
                                          .mineConfig = std::make_shared<MineConfiguration>(mine),
                                          .projectileData = MakeProjectileData(_contexts.singleton, mine->damageRef)});
        }
    }
};
const MatchSystem<MineSpawnOnBuffSystem> mineSpawnOnBuffSystem;

// Grenades and mines are as critical as the weapon in hand, times their own buffs.
class GrenadeCritChangeBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        Change<CreateGrenadeEventComponent>(_grenades);
        Change<CreateMineEventComponent>(_mines);
    }

private:
    template<class Event> void Change(const EventsGroup& events) {
        for (const EventsEntity entity : events) {
            const Event& event = entity.Get<Event>();
            const EntityId throwerId = event.entityCharacterId;
            const GameEntity thrower = _contexts.game.Find<EntityIdComponent>(throwerId);
            if (!thrower || !event.projectileData) continue;
            const auto [chance, damage] = CalculateWeaponParams(thrower);
            event.projectileData->critChanceCoef =
                chance * _buffs.Sum(throwerId, &GrenadeCritChangeBuffComponent::chanceCoef);
            event.projectileData->critDamageCoef =
                damage * _buffs.Sum(throwerId, &GrenadeCritChangeBuffComponent::damageCoef);
        }
    }

    // The chance and the share of damage that is added.
    std::pair<float, float> CalculateWeaponParams(GameEntity character) const {
        const GameEntity weapon = GetCurrentWeapon(_contexts.game, character);
        if (!weapon.Has<WeaponConfigComponent>()) return {};
        const WeaponConfiguration& config = *weapon.Get<WeaponConfigComponent>().weaponConfig;
        const EntityId id = character.Get<EntityIdComponent>().id;
        return {config.GetValue(WeaponStats::critChance) * Utils::MathUtil::PercentToCoef +
                    _weaponBuffs.Sum(id, &WeaponCritChangeBuffComponent::chanceCoef),
            config.GetValue(WeaponStats::critDamageCoef) +
                _weaponBuffs.Sum(id, &WeaponCritChangeBuffComponent::damageCoef)};
    }

    const EventsGroup _grenades = _contexts.events.GetGroup<AllOf<CreateGrenadeEventComponent>>();
    const EventsGroup _mines = _contexts.events.GetGroup<AllOf<CreateMineEventComponent>>();
    const CharacterBuffs<GrenadeCritChangeBuffComponent> _buffs{_contexts};
    const CharacterBuffs<WeaponCritChangeBuffComponent> _weaponBuffs{_contexts};
};
const MatchSystem<GrenadeCritChangeBuffSystem> grenadeCritChangeBuffSystem;

// The owner throws the grenade of the latest such buff, even if that is another character's.
struct GrenadeOverrideBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        Ref<ProjectilePropertiesRef> latest;
        for (const ModifiersEntity buff : _buffs)
            if (!buff.Has<ToDeleteComponent>()) latest = buff.Get<GrenadeOverrideBuffComponent>().propertiesRef;
        for (const ModifiersEntity buff : _buffs) {
            const bool isNew = std::exchange(buff.Get<BuffComponent>().justAdded, false);
            const GameEntity owner =
                _contexts.game.Find<EntityIdComponent>(buff.Get<BuffComponent>().sourceEntityCharacterId);
            if ((!isNew && !buff.Has<ToDeleteComponent>()) || !owner.Has<ProjectileConfigComponent>()) continue;
            ProjectileConfiguration& config = *owner.Get<ProjectileConfigComponent>().projectileConfig;
            config.projectileRef = latest ? latest : config.defaultRef;
        }
    }

private:
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<GrenadeOverrideBuffComponent, BuffComponent>>();
};
const MatchSystem<GrenadeOverrideBuffSystem> grenadeOverrideBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
