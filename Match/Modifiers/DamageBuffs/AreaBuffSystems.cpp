#include "Combat/Buffs/BuffSystem.h"
#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Buffs/Radius.h"
#include "Combat/Characters/StunAndSlowdown.h"
#include "Combat/Projectiles/Zones.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/SkillBuffs.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Events/DamageEvents.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Modifiers/SpawnPositions.h"
#include "Records/Damage.h"
#include "Records/Modifiers.h"

// Buffs that reach those around a character.
namespace Gameplay::ECS::Systems {

namespace {

struct EotApplyAroundBuffSystem final : BuffSystem<EotApplyAroundBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const EotApplyAroundBuffComponent& buff) override {
        for (const GameEntity center : GetTargets(_contexts.game, entity, buff.sourcePosition))
            if (_contexts.singleton.services().random->Value() < buff.chance) Apply(entity, buff, center);
    }

private:
    void Apply(ModifiersEntity entity, const EotApplyAroundBuffComponent& buff, GameEntity center) {
        const GameEntity owner = Owner(entity);
        const auto& [ownerId, justAdded, record] = entity.Get<BuffComponent>();
        for (const GameEntity character : _characters) {
            if (character == owner || character == center ||
                GetSqrDistance(character, center) >= buff.distance * buff.distance)
                continue;
            for (const Ref<EffectOverTimeRef> effect : buff.effectOverTimeRefs)
                CreateEffectOverTimeAddEventEntity(
                    _contexts.events, effect, ownerId, character.Get<EntityIdComponent>().id, EventLife::NextPass);
        }
        for (const String& vfx : record->vfxNames)
            VfxEntityFactory(_contexts.vfx).PlayScalable(vfx, GetPosition(center), nullptr, buff.distance);
    }

    const GameGroup _characters =
        _contexts.game
            .GetGroup<AllOf<CharacterComponent, TransformComponent, EntityIdComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<EotApplyAroundBuffSystem> eotApplyAroundBuffSystem;

// Lightning jumps from one enemy to the nearest next one, and hurts all but the one where it begins.
class ChainLightningBuffSystem final : public BuffSystem<ChainLightningBuffComponent> {
public:
    using BuffSystem::BuffSystem;

private:
    void Begin(ModifiersEntity entity, const ChainLightningBuffComponent& buff) override {
        for (const GameEntity start : GetTargets(_contexts.game, entity, buff.sourcePosition))
            Strike(buff, entity.Get<BuffComponent>().sourceEntityCharacterId, start);
    }

    void Strike(const ChainLightningBuffComponent& buff, EntityId ownerId, GameEntity start) {
        int32_t count = buff.count;
        float radius = buff.radius;
        _changes.ForEach(ownerId, [&](const ChainLightningChangeBuffComponent& change) {
            count += change.extraCount;
            radius += change.extraRadius;
        });
        std::vector<GameEntity> chain = {start};
        while (count-- > 0) {
            const GameEntity next = FindNext(chain, radius);
            if (!next) break;
            chain.push_back(next);
        }
        if (chain.size() < 2) return;

        List<EntityId> ids;
        for (const GameEntity character : chain) {
            const EntityId id = ids.Add(character.Get<EntityIdComponent>().id);
            if (character == start) continue;
            CreateDamageEventEntity(
                _contexts, ownerId, id, buff.damageTags, buff.modifierRef, buff.damageRef, {}, {}, EventLife::NextPass);
            TryStunCharacter(_contexts, character, buff.stunDuration);
        }
        CreateEvent<ChainLightingHitEventComponent>(_contexts.events, std::move(ids), HitEffectType::None,
            buff.modifierRef->vfxNames.Clone(), buff.modifierRef->sfxName);
    }

    GameEntity FindNext(const std::vector<GameEntity>& chain, float radius) const {
        GameEntity nearest;
        float limit = radius * radius;
        for (const GameEntity enemy : _enemies) {
            const float distance = GetSqrDistance(enemy, chain.back());
            if (distance >= limit || enemy.Get<HealthComponent>().health <= 0 || std::ranges::count(chain, enemy))
                continue;
            nearest = enemy;
            limit = distance;
        }
        return nearest;
    }

    const CharacterBuffs<ChainLightningChangeBuffComponent> _changes{_contexts};
    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<CharacterComponent, TransformComponent, HealthComponent, EntityIdComponent>,
            NoneOf<ActiveCharacterComponent, DeadComponent, BossCharacterComponent, IgnoreChainLightningComponent>>();
};
const MatchSystem<ChainLightningBuffSystem> chainLightningBuffSystem;

struct CreateDamageZoneBuffSystem final : BuffSystem<CreateDamageZoneBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const CreateDamageZoneBuffComponent& buff) override {
        const GameEntity owner = Owner(entity);
        if (owner && buff.damageZoneRef)
            CreateDamageZone(_contexts, owner, buff.damageZoneRef, GetPosition(owner))
                .Set<DamageZoneFollowCharacterComponent>(buff.followCharacter);
    }
};
const MatchSystem<CreateDamageZoneBuffSystem> createDamageZoneBuffSystem;

// The owner leaves zones behind, each so far from the last one, and at most one a pass: a fast runner leaves them
// later.
struct DamageZoneTailBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const ModifiersEntity entity : _buffs) {
            auto& [sqrDistance, damageZoneRef, lastPosition] = entity.Get<DamageZoneTailBuffComponent>();
            const GameEntity owner =
                _contexts.game.Find<EntityIdComponent>(entity.Get<BuffComponent>().sourceEntityCharacterId);
            if (!owner) continue;
            const Vector3 position = GetPosition(owner), motion = position - lastPosition.value_or(position);
            if (lastPosition && Dot(motion, motion) <= sqrDistance) continue;
            lastPosition = lastPosition ? *lastPosition + Normalize(motion) * std::sqrt(sqrDistance) : position;
            CreateDamageZone(_contexts, owner, damageZoneRef, *lastPosition);
        }
    }

private:
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<DamageZoneTailBuffComponent, BuffComponent>>();
};
const MatchSystem<DamageZoneTailBuffSystem> damageZoneTailBuffSystem;

struct SingularitySpawnOnBuffSystem final : BuffSystem<SingularitySpawnOnBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const SingularitySpawnOnBuffComponent& buff) override {
        if (_contexts.singleton.services().random->Value() >= buff.chanceCoef) return;
        const auto position = TryToGetFirstSpawnPosition(_contexts.game, entity, buff.sourcePosition);
        if (!position) return;
        const auto& [ownerId, justAdded, record] = entity.Get<BuffComponent>();
        CreateSingularityPointEntity(_contexts.game, *position, buff.duration,
            GetRadius(_contexts, ownerId, buff.radius, RadiusOwnerType::Singularity), buff.attractVelocity,
            buff.botCategoryRefs);
        if (!record->vfxNames.IsEmpty())
            VfxEntityFactory(_contexts.vfx).PlayScalable(record->vfxNames[0], *position, nullptr, 1);
        CreatePlaySfx(_contexts.sfx, record->sfxName.id, *position);
    }
};
const MatchSystem<SingularitySpawnOnBuffSystem> singularitySpawnOnBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
