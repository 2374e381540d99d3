#include "Combat/Buffs/CharacterBuffs.h"
#include "Combat/Buffs/Radius.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Modifiers/HitBuffSystem.h"
#include "Records/Bots.h"
#include "Records/Modifiers.h"

// What follows from the hits of weapons.
namespace Gameplay::ECS::Systems {

namespace {

// The bullet passes through the character.
class PenetrationBuffHandleSystem final : public HitBuffSystem {
public:
    using HitBuffSystem::HitBuffSystem;

private:
    void Handle(
        EventsEntity event, const WeaponHitEventComponent& hit, const std::shared_ptr<WeaponShotData>& shot) override {
        if (!hit.targetId.IsValid() || shot->penetrationsLeft <= 0) return;
        auto next = Follow(*shot, hit.hitPos);
        next->penetrationsLeft--;
        const EventsEntity nextEvent =
            CreateWeaponShotEventEntity(_contexts.events, std::move(next), hit.targetId, EventLife::NextPass);
        if (event.Has<ProjectileHitDataComponent>())
            nextEvent.Add<ProjectileHitDataComponent>(event.Get<ProjectileHitDataComponent>());
    }
};
const MatchSystem<PenetrationBuffHandleSystem> penetrationBuffHandleSystem;

// New bullets fly to the nearest enemies: from a character splinters, from anything else one that ricochets.
class RicochetAndSplinterBulletBuffSystem final : public HitBuffSystem {
public:
    using HitBuffSystem::HitBuffSystem;

private:
    void Handle(
        EventsEntity event, const WeaponHitEventComponent& hit, const std::shared_ptr<WeaponShotData>& shot) override {
        if (shot->isSecondaryShot) return;
        if (hit.targetId.IsValid()) {
            const GameEntity target = _contexts.game.Find<EntityIdComponent>(hit.targetId);
            const Vector3 position = GetPosition(target);
            _splinters.ForEach(shot->invokerId, [&](const SplinterBulletBuffComponent& buff) {
                Shoot(buff, buff.count, *shot, {position.x, hit.hitPos.y, position.z}, target);
            });
            return;
        }
        bool isRicochet = false;
        _ricochets.ForEach(shot->invokerId, [&](const WeaponRicochetBuffComponent& buff) {
            isRicochet |= Shoot(buff, 1, *shot, hit.hitPos - Normalize(shot->shootRay.direction) * 0.1f, nullptr);
        });
        if (isRicochet && event.Has<WeaponHitResultComponent>()) Show(event.Get<WeaponHitResultComponent>().hitEventId);
    }

    template<class Buff>
    bool Shoot(const Buff& buff, int32_t count, const WeaponShotData& shot, Vector3 start, GameEntity ignored) {
        std::vector<std::pair<float, GameEntity>> targets;
        for (const GameEntity enemy : _enemies) {
            const Vector3 offset = GetPosition(enemy) - start;
            if (enemy != ignored && enemy.Get<HealthComponent>().health > 0 &&
                Dot(offset, offset) < buff.radius * buff.radius)
                targets.emplace_back(Dot(offset, offset), enemy);
        }
        std::ranges::stable_sort(targets, {}, &std::pair<float, GameEntity>::first);
        if (targets.size() > static_cast<size_t>(std::max(count, 0))) targets.resize(std::max(count, 0));
        for (const auto& [distance, enemy] : targets) {
            auto next = Follow(shot, start);
            next->shootRay.direction = Normalize(MiddleOf(enemy) - start);
            next->baseDamageCoef *= buff.damageCoef;
            next->penetrationsLeft = -1;
            next->isProjectile &= !buff.secondaryShotIsRaycast;
            CreateWeaponShotEventEntity(_contexts.events, std::move(next),
                ignored ? ignored.Get<EntityIdComponent>().id : EntityId::None, EventLife::NextPass);
        }
        return !targets.empty();
    }

    static Vector3 MiddleOf(GameEntity character) {
        const float height =
            character.Has<BotComponent>() ? character.Get<BotComponent>().config->botPrototypeRef->height : 0;
        return GetPosition(character) + Vector3{0, height / 2, 0};
    }

    void Show(EntityId hitEventId) {
        const EventsEntity hit = _contexts.events.Find<EntityIdComponent>(hitEventId);
        if (hit.Has<HitWeaponEventComponent>() &&
            hit.Get<HitPresentationEventComponent>().type == HitEffectType::Environment)
            hit.Get<HitWeaponEventComponent>().isRicochet = true;
    }

    const CharacterBuffs<SplinterBulletBuffComponent> _splinters{_contexts};
    const CharacterBuffs<WeaponRicochetBuffComponent> _ricochets{_contexts};
    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<CharacterComponent, TransformComponent, HealthComponent, EntityIdComponent>,
            NoneOf<ActiveCharacterComponent, DeadComponent>>();
};
const MatchSystem<RicochetAndSplinterBulletBuffSystem> ricochetAndSplinterBulletBuffSystem;

class ExplodeShotBuffSystem final : public HitBuffSystem {
public:
    using HitBuffSystem::HitBuffSystem;

private:
    void Handle(
        EventsEntity, const WeaponHitEventComponent& hit, const std::shared_ptr<WeaponShotData>& shot) override {
        if (shot->isSecondaryShot) return;
        _buffs.ForEach(shot->invokerId, [&](const ExplodeShotBuffComponent& buff, ModifiersEntity entity) {
            if (buff.chanceCoef <= _contexts.singleton.services().random->Value()) return;
            const ModifierRef& record = *entity.Get<BuffComponent>().modifierRef;
            CreatePlaySfx(_contexts.sfx, record.sfxName.id, hit.hitPos);
            CreateEvent<ExplodeShotEventComponent>(_contexts.events, buff.damageCoef,
                GetRadius(_contexts, shot->invokerId, buff.radius, RadiusOwnerType::ExplodeShot),
                record.vfxNames.IsEmpty() ? String() : record.vfxNames[0], hit.hitPos)
                .Add<WeaponShotDataComponent>(shot);
        });
    }

    const CharacterBuffs<ExplodeShotBuffComponent> _buffs{_contexts};
};
const MatchSystem<ExplodeShotBuffSystem> explodeShotBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
